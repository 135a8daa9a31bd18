/**
 * The people who like a post or comment, or who have acknowledged a post: an overlay on phones, a dialog on desktops.
 * Loads more on scrolling.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { EntityList, Id, LikeEntry } from '~/foundation/server/records';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { createOverlayFrame } from '~/navigation/pages/createOverlayFrame';
import { EndlessListPage } from '~/navigation/pages/EndlessListPage';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import type { Header } from '~/navigation/shell/header/Header';
import { createAppLink, createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { name } from '~/ui/util/ui/people/names';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import type { Dialog } from '~/ui/widgets/dialog/Dialog';
import './userList.css';

export type UserListType = 'likes' | 'commentLikes' | 'acknowledges';
type PeoplePage = EntityList<LikeEntry>;
type LoadPeople = (id: Id, page: { limit: number; offset: number }) => ApiCall<PeoplePage>;

const PEOPLE_PER_PAGE = 20;

/**
 * Functions that read `we.api` when a request is made, so this module can be loaded before
 * `we.api` exists.
 */
const loaders: Record<UserListType, () => LoadPeople> = {
  likes: () => we.api.getPostLikes,
  commentLikes: () => we.api.getCommentLikes,
  acknowledges: () => we.api.getPostAcknowledges,
};

export class UserList extends EndlessListPage<PeoplePage> implements Page {
  readonly id = 'userList';
  /** Id of the post or comment. */
  postID: Id | null = null;
  type: UserListType = 'likes';
  title = '';
  headerTitle = '';
  isOverlay = false;
  /**
   * Number of entries loaded so far, which is also where the next request starts. Zero means that
   * nothing has been loaded, and `_onError` and `renderPage` rely on that.
   */
  offset = 0;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  dialog: Dialog | null = null;
  private headerRef: Header | null = null;
  private hasMore = false;

  /**
   * Opens the list for `postID` and `type`. On desktops the list is rebuilt for each call; on
   * phones a widget that has not been disposed of is shown again without a new request.
   */
  show(data?: NavigationData): unknown {
    // The previous dialog may still be fading out.
    if (!App.isMobile) this.dispose();
    this.postID = String(data?.postID ?? '');
    this.type = (data?.type as UserListType | undefined) ?? 'likes';
    this.isOverlay = App.isMobile;
    // Must be set before `_initUI`, because `createPage` passes the title to the overlay frame.
    this.title = this.headerTitle = we.i18n.get(`userList.${this.type}.title`);
    if (!this.widget) {
      this._initUI();
      this._loadFeed();
    }
    return App.isMobile ? NavigationMgr.showOverlay(this) : this.openDialog().catch(defaultOnError);
  }

  getWidget(): HTMLElement {
    return this.widget ?? this._initUI();
  }

  /**
   * Does nothing on desktops, where the dialog closes itself and reports it through `onHide`.
   */
  _onClose(event?: Event, options?: CloseOptions) {
    if (App.isMobile) closeOverlay(this, event, options);
  }

  /**
   * Returns the object to its unloaded state, so that the next `show` builds a new widget and
   * starts at offset 0. It does not close the dialog. Clearing `dialog` means that a later
   * `onHide` of the old dialog no longer matches and cannot dispose of a newer list.
   */
  dispose() {
    this.abortRequests();
    this._removeScrollHandler();
    this.widget?.remove();
    this.headerRef?.dispose();
    this.widget = this.header = this.content = this.scroller = null;
    this.headerRef = this.spinner = this.dialog = this.postID = null;
    this.offset = 0;
    this.hasMore = false;
  }

  _initUI(): HTMLElement {
    const widget = App.isMobile ? this.createPage() : domUtil.createEl('div', 'userList scrollable');
    this.widget = widget;
    // Keeps a scroller that `createPage` has assigned from the frame's parts. Otherwise the widget
    // itself scrolls.
    this.scroller ??= widget;
    // One handler on the container also covers the entries that later pages append.
    domUtil.on(this.scroller, 'click', 'a', (event, link) => {
      event.preventDefault();
      NavigationMgr.goTo(link.getAttribute('href') ?? '');
    });
    return widget;
  }

  override _showLoading(container?: Element | null) {
    super._showLoading(container);
    // The shared skeleton has the shape of post cards.
    this.spinner?.wrapper.classList.remove('list-skeleton');
  }

  /**
   * An abort is silent. Other errors are reported, but the message replaces the content only if no
   * people have been loaded yet.
   */
  _onError(error: Partial<ApiError>) {
    if (isAborted(error)) return;
    defaultOnError(error);
    // Keeps the loaded people.
    if (this.offset) return;
    this.scroller?.replaceChildren(
      createTextEl('div', 'blank-slate', we.i18n.get(`userList.${this.type}.error`)),
    );
  }

  protected requestPage() {
    return loaders[this.type]()(this.postID ?? '', { limit: PEOPLE_PER_PAGE, offset: this.offset });
  }

  /**
   * Appends one page and works out whether another follows. With a total of 45 and pages of 20,
   * the offset goes to 20, 40 and 45, and `hasMore` is true, true and false.
   */
  protected renderPage(page?: PeoplePage) {
    // Reset first, so that an answer without data, which returns early, also ends the loading on
    // scroll.
    this.hasMore = false;
    if (!page?.data) return this._onError({});
    // Removes the message of a failed attempt.
    if (!this.offset) this.scroller?.replaceChildren();
    this.scroller?.append(...page.data.map(createEntry));
    for (const { user } of page.data) if (user) we.cacheMgr.saveUser(user);
    // Counts entries without a user too, as the offset refers to entries and is compared with
    // `total`.
    this.offset += page.data.length;
    // An empty page ends the list even if `total` promises more; otherwise the same offset would
    // be requested again and again.
    this.hasMore = page.total > this.offset && page.data.length > 0;
    // The new entries change the height of the dialog. There is none on phones, or while its code
    // is still being imported.
    this.dialog?.recalcPos();
  }

  protected hasMorePages() {
    return this.hasMore;
  }

  /** The dialog scrolls, not the window. */
  protected override getScrollContainer() {
    // On desktops this is null until `openDialog` sets it, which is why the scroll handler is
    // added there.
    return this.content;
  }

  private createPage(): HTMLElement {
    const { widget, ...parts } = createOverlayFrame('userList', this.title, event => this._onClose(event));
    Object.assign(this, parts);
    return widget;
  }

  /**
   * Remembers the widget before waiting for the import. If the list has been disposed of or shown
   * anew meanwhile, `this.widget` is a different one and this call opens nothing. Of two quick
   * calls, just the later one gets a dialog.
   */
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
    this.content = widget;
    // The first people may have been loaded before the dialog.
    this._addScrollHandler();
  }
}

function createEntry({ user }: LikeEntry): HTMLElement {
  // Without an id, or with profiles switched off, the entry is a `span`, which the click handler
  // for links ignores.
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
