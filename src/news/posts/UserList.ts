/**
 * The people who like a post or comment, or who have acknowledged a post: an overlay on phones, a dialog on desktops.
 * Loads more on scrolling.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import type { EntityList, Id, LikeEntry } from '~/foundation/server/records';
import { Mouse } from '~/foundation/state/dom/Mouse';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { createOverlayFrame } from '~/navigation/pages/createOverlayFrame';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import type { Header } from '~/navigation/shell/header/Header';
import { createAppLink, createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { name } from '~/ui/util/ui/people/names';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import type { Dialog } from '~/ui/widgets/dialog/Dialog';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import './userList.css';

export type UserListType = 'likes' | 'commentLikes' | 'acknowledges';
type PeoplePage = EntityList<LikeEntry>;
type LoadPeople = (id: Id, page: { limit: number; offset: number }) => ApiCall<PeoplePage>;

const PEOPLE_PER_PAGE = 20;
const NEXT_PAGE_DELAY = 150;
/** In ms. How long a request blocks the next one after its people were rendered. */
const REST = 100;
const TOLERANCE = 10;

const loaders: Record<UserListType, () => LoadPeople> = {
  likes: () => we.api.getPostLikes,
  commentLikes: () => we.api.getCommentLikes,
  acknowledges: () => we.api.getPostAcknowledges,
};

export class UserList implements Page {
  readonly id = 'userList';
  /** Id of the post or comment. */
  postID: Id | null = null;
  type: UserListType = 'likes';
  title = '';
  headerTitle = '';
  isOverlay = false;
  offset = 0;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  content: HTMLElement | null = null;
  scroller: HTMLElement | null = null;
  dialog: Dialog | null = null;
  _apiCall: ApiCall<PeoplePage> | null = null;
  private headerRef: Header | null = null;
  private spinner: Spinner | null = null;
  private scrollHandler: Mouse | null = null;
  private hasMissedEnd = false;
  private nextPageTimer?: ReturnType<typeof setTimeout>;

  show(data?: NavigationData): unknown {
    // The previous dialog may still be fading out.
    if (!App.isMobile) this.dispose();
    this.postID = String(data?.postID ?? '');
    this.type = (data?.type as UserListType | undefined) ?? 'likes';
    this.isOverlay = App.isMobile;
    this.title = this.headerTitle = we.i18n.get(`userList.${this.type}.title`);
    if (!this.widget) {
      this._initUI();
      this._load();
    }
    return App.isMobile ? NavigationMgr.showOverlay(this) : this.openDialog().catch(defaultOnError);
  }

  getWidget(): HTMLElement {
    return this.widget ?? this._initUI();
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (App.isMobile) closeOverlay(this, event, options);
  }

  dispose() {
    clearTimeout(this.nextPageTimer);
    this._apiCall = we.api.abortCall(this._apiCall);
    this.stopWatching();
    this.widget?.remove();
    this.headerRef?.dispose();
    this.widget = this.header = this.content = this.scroller = null;
    this.headerRef = this.spinner = this.dialog = this.postID = null;
    this.offset = 0;
  }

  _initUI(): HTMLElement {
    const widget = App.isMobile ? this.createPage() : domUtil.createEl('div', 'userList scrollable');
    this.widget = widget;
    this.scroller ??= widget;
    domUtil.on(this.scroller, 'click', 'a', (event, link) => {
      event.preventDefault();
      NavigationMgr.goTo(link.getAttribute('href') ?? '');
    });
    return widget;
  }

  _load() {
    const { postID, scroller, type } = this;
    if (!postID || !scroller) return;
    this.spinner ??= new Spinner({ parent: scroller });
    scroller.append(this.spinner.wrapper);
    this.hasMissedEnd = false;
    const call = loaders[type]()(postID, { limit: PEOPLE_PER_PAGE, offset: this.offset });
    this._apiCall = call;
    call
      .always(() => this.spinner?.wrapper.remove())
      .done(page => {
        if (!page?.data) return this.onError({});
        this.renderContent(page.data);
        if (page.total > this.offset && page.data.length) this.watch();
        else this.stopWatching();
        setTimeout(() => {
          if (this._apiCall !== call) return;
          this._apiCall = null;
          if (this.hasMissedEnd) this._load();
        }, REST);
      })
      .fail(error => this.onError(error));
  }

  private createPage(): HTMLElement {
    const { widget, ...parts } = createOverlayFrame('userList', this.title, event => this._onClose(event));
    Object.assign(this, parts);
    return widget;
  }

  private async openDialog() {
    const { widget } = this;
    const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
    if (!widget || widget !== this.widget) return;
    const dialog: Dialog = new Dialog({
      type: 'alert',
      cssClass: `dialog-user-list dialog-user-list-${this.type}`,
      headline: we.i18n.get(`userList.${this.type}.dialog.title`),
      content: widget,
      okButtonText: we.i18n.get('userList.close'),
      okButtonClass: 'light',
      nativeUI: false,
      // Called however the dialog is closed.
      onHide: () => dialog === this.dialog && this.dispose(),
    });
    this.dialog = dialog;
    // The first people may have been loaded before the dialog.
    if (this.scroller?.classList.contains('more')) this.watch();
  }

  private renderContent(entries: LikeEntry[]) {
    this.scroller?.append(...entries.map(createEntry));
    for (const { user } of entries) if (user) we.cacheMgr.saveUser(user);
    this.offset += entries.length;
    this.dialog?.recalcPos();
  }

  /** Loads more people immediately if the list does not fill its container, otherwise when the user reaches the end. */
  private watch(waitForScroll = false) {
    requestAnimationFrame(() => {
      this.scroller?.classList.add('more');
      const element = App.isMobile ? this.content : this.dialog && this.widget;
      if (!element) return;
      const { scrollHeight, clientHeight, scrollTop } = element;
      const isAtEnd = clientHeight + Math.ceil(scrollTop) >= scrollHeight;
      if (!waitForScroll && (scrollHeight <= clientHeight + TOLERANCE || isAtEnd)) {
        clearTimeout(this.nextPageTimer);
        this.nextPageTimer = setTimeout(() => this._load(), NEXT_PAGE_DELAY);
        return;
      }
      this.scrollHandler ??= new Mouse(element);
      this.scrollHandler.on('scrollend', this.onScrollEnd);
    });
  }

  private stopWatching() {
    this.scroller?.classList.remove('more');
    this.scrollHandler?.off('scrollend', this.onScrollEnd);
    this.scrollHandler = null;
  }

  /** If the last request still blocks, the next page is loaded right after it. */
  private readonly onScrollEnd = () => {
    if (this._apiCall) this.hasMissedEnd = true;
    else this._load();
  };

  private onError(error: Partial<ApiError>) {
    this._apiCall = null;
    if (error.type === 'req-abort-by-user') return;
    defaultOnError(error);
    // Keeps the loaded people; the next scroll retries.
    if (this.offset) return this.watch(true);
    this.stopWatching();
    this.scroller?.replaceChildren(
      createTextEl('div', 'blank-slate', we.i18n.get(`userList.${this.type}.error`)),
    );
  }
}

function createEntry({ user }: LikeEntry): HTMLElement {
  const hasProfile = user?.id && !App.getWhitelabelOption('disableProfile');
  const entry = hasProfile
    ? createAppLink(`/profile/${user.id}`, 'user-list-item')
    : domUtil.createEl('span', 'user-list-item');
  entry.append(getUserPic(user, App.isMobile ? 32 : 28), user ? name(user) : we.i18n.get('user.deleted'));
  return entry;
}

/** The list that opens without a route. On phones each route has its own, as several can be open at once. */
export const userList = new UserList();

declare global {
  interface WeUi {
    userList?: UserList;
  }
}
export default zura.deploy('we.ui.userList', () => userList);
