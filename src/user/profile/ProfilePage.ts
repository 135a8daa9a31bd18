/** The profile page of a colleague, or the user's own editable profile. A single page object serves all profiles. */
import { App } from '~/foundation/app/App';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { Id, User } from '~/foundation/server/records';
import type { CloseOptions, NavigationData } from '~/navigation/page';
import { closeOverlay, getOverlayTransition } from '~/navigation/pages/pageButtons';
import { ViewBase } from '~/navigation/pages/ViewBase';
import { returnToPlace } from '~/navigation/returnToPlace';
import type { BasePostPage } from '~/news/posts/BasePostPage';
import { name } from '~/ui/util/ui/people';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { ProfileContent } from './ProfileContent';
import type { SavedProfile } from './ProfileForm';
import './profile.css';

/**
 * Reuses one page object for successive profiles, with `userID` telling which one is shown, if
 * any. For a different ID, `show` disposes of the old content, sets the new state and starts
 * `_load`; for the same ID it leaves the content alone. Loading leads through `onLoaded`, which
 * may first have to refresh the branch data, to `renderProfile`, which builds the
 * `ProfileContent`. Changes saved there come back through `onSaved` and are passed on to other
 * visible pages.
 */
const NAVIGATION_DELAY = 10;

const isHomeAProfile = () => we.getHomeLink().startsWith('/profile/');

class Profile extends ViewBase {
  override id = 'profile';
  /** Set from `show` until `dispose`. */
  userID?: Id;
  /** Undefined until the record is loaded, unless it is cached. */
  user?: User | null;
  toolbarManagingEnabled = false;
  private profile?: ProfileContent;
  /** Whether the profile was opened while the branch had no home page. */
  private wasHome = false;

  constructor() {
    super();
    // Registered once and never removed, which fits an object that is created once and reused.
    if (App.isAndroid) we.authMgr.on('menuChanged', () => this.onMenuChanged());
  }

  get isMyself(): boolean {
    return this.userID === we.authMgr.getUserId();
  }

  /**
   * Without navigation data there is no profile to choose, so it goes to the home link instead.
   * Data without a `userID` means the user's own profile.
   */
  override show(data?: NavigationData): unknown {
    if (!data) return void setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), NAVIGATION_DELAY);
    const userID = (data.userID as Id | undefined) ?? we.authMgr.getUserId();
    // This and the next two values must be read before `dispose`, which clears `userID`.
    const wasShown = !!this.userID;
    const isOther = this.userID !== userID;
    // A profile that is already shown keeps its form, so going from one colleague to another does
    // not turn an overlay into a page.
    const asOverlay = wasShown ? !!this._asOverlay : this.opensAsOverlay(data);
    if (wasShown && App.isMobile && NavigationMgr.getPage() !== this)
      NavigationMgr.hideAllOverlays(this, { skipTransition: 'allExceptLast' });

    if (isOther) {
      // Has to precede the assignments below, as `_onDispose` would clear the new ID and record.
      this.dispose(true);
      this.userID = userID;
      // A cached record lets the header show the name at once, before the request is answered.
      this.user = userID ? we.cacheMgr.getUser(userID) : null;
      this._asOverlay = asOverlay;
      this.wasHome = isHomeAProfile();
      this._classes = asOverlay ? [getOverlayTransition()] : [];
      this.getWidget();
      this.refreshHeader();
      this._load();
      // On desktop, the first opening and a return to an earlier place keep the scroll position;
      // only a change from one profile to another goes to the top.
      if (App.isMobile || (wasShown && !returnToPlace.isReturning()))
        setTimeout(() => scrollToTop(App.isMobile ? this.content : null), App.isIOS ? NAVIGATION_DELAY : 0);
    }
    if (!asOverlay) return NavigationMgr.showPage(this);
    // An overlay that was already shown has its new content by now and needs no second opening.
    return wasShown ? undefined : NavigationMgr.showOverlay(this);
  }

  /** The form is rendered before it is in the document, when text areas have no height. */
  afterShow() {
    this.profile?.form?.resizeTextAreas();
  }

  refreshHeader() {
    // The user's own profile has the general title. So has a colleague's while the name is
    // unknown, because both fallbacks of `name` are switched off and it yields an empty text.
    const userName = !this.isMyself && name(this.user, '', { skipExternalID: true, skipFallback: true });
    this.title = this.headerTitle = userName || we.i18n.get('profile.title');
    this._refreshHeader();
  }

  enableToolbarManaging() {
    this.toolbarManagingEnabled = true;
  }

  disableToolbarManaging() {
    this.toolbarManagingEnabled = false;
  }

  override _onClose(event?: Event, options?: CloseOptions) {
    // As the base page, the profile has nothing beneath it to return to.
    if (!this._asOverlay) return;
    closeOverlay(this, event, options);
    if (this.toolbarManagingEnabled) trovane.ui?.nav?.toolbar?.hide();
  }

  _onDispose() {
    this.profile?.dispose();
    this.profile = undefined;
    this.userID = undefined;
    this.user = undefined;
  }

  private opensAsOverlay({ asPage, forceOverlay }: NavigationData): boolean {
    // `forceOverlay` wins over everything else. Otherwise `asPage`, or a home link that leads to a
    // profile, passes false to `_renderAsOverlay`.
    return !!forceOverlay || this._renderAsOverlay(!asPage && !isHomeAProfile());
  }

  /**
   * Also run by the retry button of the error message. The user's own record is at hand and needs
   * no request.
   */
  private _load() {
    const own = this.isMyself && we.authMgr.getUser();
    if (own) return this.onLoaded(own);
    this.request(we.api.getUser(this.userID ?? ''), user =>
      this.onLoaded(we.cacheMgr.saveUser(user) ?? user),
    );
  }

  private onLoaded(user: User) {
    this.user = user;
    // Old branch snapshots do not have `visible`, so all fields would be hidden.
    const [firstField] = we.authMgr.getSortedBranchProfileFields();
    // The first field stands for all of them. After `discover`, the profile is rendered without a
    // second check, so this cannot loop.
    if (firstField && firstField.visible === undefined)
      this.request(we.api.discover(), () => this.renderProfile(user));
    else this.renderProfile(user);
  }

  /**
   * `always` is registered before `onDone`, because `onDone` may start the next request. Clearing
   * `_apiCall` and the loading state after that would hit the new request.
   */
  private request<T>(call: ApiCall<T>, onDone: (result: T) => void) {
    this._showLoading(this.scroller);
    this._apiCall = call;
    call
      .always(() => {
        this._apiCall = null;
        this._hideLoading();
      })
      .done(onDone)
      .fail(error => this.onLoadError(error));
  }

  private onLoadError(error: ApiError) {
    // An aborted request is no failure to report, so neither message nor retry button appears.
    if (isAborted(error)) return;
    this.scroller?.append(createBlankSlate(we.i18n.get('profile.error'), () => this._load()));
    this._onError(error);
  }

  private renderProfile(user: User) {
    const { widget, content, scroller, isMyself } = this;
    if (!widget || !content || !scroller) return;
    const onSaved = (saved: SavedProfile) => this.onSaved(saved);
    this.profile = new ProfileContent(user, { isMyself, widget, content, scroller, onSaved });
    // The title may still be the general one or come from an older cached record. `onLoaded` has
    // set `user` by now, so the header picks up the current name.
    if (!isMyself && this.title !== name(user)) {
      this.refreshHeader();
      NavigationMgr.updateTitle(this);
    }
    if (this.toolbarManagingEnabled) trovane.ui?.nav?.toolbar?.show();
  }

  /** Updates the user's own name and description wherever they are visible. Another page may be open by now. */
  private onSaved({ hasChanges, hasNewName }: SavedProfile) {
    const user = we.authMgr.getUser();
    if (!user) return;
    // The page may show a colleague by now, whose record must not be replaced.
    if (this.isMyself) this.user = user;
    if (hasNewName) {
      const post = NavigationMgr.isPageShown('post') as Partial<BasePostPage> | false;
      // The call is optional because not every post page needs to have this method.
      if (post) post.updateAuthorName?.(user);
      for (const author of this.scroller?.querySelectorAll<HTMLElement>('.comment .author') ?? [])
        if (author.dataset.authorId === user.id) author.textContent = name(user);
    }
    const directory = NavigationMgr.isPageShown('network') as { updateUser?(user: User): void } | false;
    if (hasChanges && directory) directory.updateUser?.(user);
  }

  /** Once the branch has a home page, opens that as the base page and the profile above it. */
  private onMenuChanged() {
    // Kept in a constant, since the navigation below may dispose of the page before the timeout
    // reads the ID. It acts only while the profile is the base page and a home page has appeared
    // since it was opened.
    const { userID } = this;
    if (NavigationMgr.page !== this || !userID || !this.wasHome || isHomeAProfile()) return;
    NavigationMgr.hideAllOverlays(undefined, { skipTransition: true });
    NavigationMgr.goTo(we.getHomeLink());
    setTimeout(() => NavigationMgr.goTo(`/profile/${userID}`), NAVIGATION_DELAY);
  }
}

export const ProfilePage = new Profile();
