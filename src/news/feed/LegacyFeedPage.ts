/**
 * The hand-built news page. It shows either its channels with their latest posts, or the newest posts of all channels,
 * with a switch if both are available. The rendered lists are kept for the next visit.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { MenuItem } from '~/foundation/server/records';
import type { FeedType } from '~/foundation/server/session/user';
import { PostReferrer } from '~/foundation/state/links/postReferrer';
import { afterFirstContent, isBeforeFirstContent, markFirstContent } from '~/navigation/firstContent';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { markAsMain } from '~/navigation/router/layers';
import { loadPostPage } from '~/navigation/routes/postPages';
import { keepHeaderFocus } from '~/navigation/shell/header/keepHeaderFocus';
import { classNames } from '~/ui/util/classNames';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import { prefetchWhenIdle } from '../posts/prefetchWhenIdle';
import { BaseFeedPage, type FeedAnswer, getFeedTypes, SWITCH_HEIGHT } from './BaseFeedPage';
import { createFeedRenderer } from './createFeedRenderer';
import { addSwitchBar, markFeedType } from './feedTypeSwitch';
import type { FeedRenderer } from './renderer/FeedRenderer';

/** Number of cards that fill a phone's screen. At the start they are painted before the others are rendered. */
const FIRST_SCREEN_CARDS = 5;

/**
 * A visit runs from `_load` through `applyMenuItem`, which picks the feed type and asks for the
 * posts, to `renderPage`. `feedType` decides which renderer all these methods draw into, so it has
 * to be set before any of them runs for a new type.
 */
export class LegacyFeedPage extends BaseFeedPage {
  /**
   * One renderer per feed type, created on first use by `_initRenderer` and kept, so that
   * switching back shows the former list at once while it reloads.
   */
  readonly renderers: Partial<Record<FeedType, FeedRenderer>> = {};
  /** Which lists are not rendered yet, and whether the page must still be scrolled past the switch. */
  readonly isInitial = { dashboard: true, posts: true, scrollOffset: true };
  /**
   * Height of the switch if both feed types are allowed, otherwise 0. `_setFeedTypes` sets it, and
   * `_renderHeader` scrolls by it once.
   */
  initialScrollOffset = 0;
  readonly marksFirstContent = true;

  /**
   * Does nothing without a type, for the current type, or for posts on a page with fewer than two
   * types. Requests are aborted before `feedType` changes, because `renderPage` draws into the
   * renderer of the type that is current when the answer arrives.
   */
  switchType(type?: FeedType) {
    const former = this.feedType;
    if (!type || type === former || (type === 'posts' && this.feedTypes.length < 2)) return;
    this.abortRequests();
    markFeedType(this.switchBar, type);
    // A blank slate is not worth keeping: the list is emptied and counts as not rendered, so
    // returning to it shows the loading state again.
    if (former && this.renderers[former]?.blankSlate) {
      this.renderers[former].empty();
      this.isInitial[former] = true;
    }
    this.feedType = type;
    this._setActiveRenderer();
    we.authMgr.setFeedTypePreference(this.menuItemID, type);
    scrollToTop(App.isMobile ? this.content : null);
    if (type === 'posts') this._addScrollHandler();
    else {
      this.scrollHandler?.off('scrollend', this._onScrollEnd);
      this.renderers.posts?.trim();
    }
    this._load();
  }

  /** A running reload is cancelled, because it may have begun before the change that is to be shown. */
  override refresh() {
    // While nothing is drawn yet, the running call is left alone, as there is no outdated list to
    // correct.
    if (!this.isUndrawn) this._apiCall = we.api.abortCall(this._apiCall);
    super.refresh();
  }

  dispose() {
    this.removePage();
    this.renderers.posts?.trim();
  }

  _initUI() {
    const classes = [
      'page feed',
      this.menuItemID && `feed-${this.menuItemID}`,
      !this.renderAsPage && getOverlayTransition(),
    ];
    this.createPageElement(classNames(...classes), PostReferrer.FEED);
    // Set again for each new page element, so that `_renderHeader` scrolls past the switch once
    // more.
    this.isInitial.scrollOffset = true;
    this._setActiveRenderer();
    unreadManager.on('hasUnreadsChanged', this.handleUnreadUpdate);
    we.cacheMgr.saveView('feed', this.menuItemID, this);
  }

  /**
   * The scroll offset is updated only until the page has been scrolled past the switch. The feed
   * type must be chosen before `_setActiveRenderer`, which reads it to find the list.
   */
  _setFeedTypes() {
    if (!this.menuItemData) return;
    const allowed = getFeedTypes(this.menuItemData);
    this.feedTypes = allowed;
    if (this.isInitial.scrollOffset) {
      this.initialScrollOffset = allowed.length > 1 ? SWITCH_HEIGHT : 0;
      if (App.isTouchDevice && App.isAndroid && allowed.length > 1)
        this.pullToRefresh?.updateScrollOffset(this.initialScrollOffset);
    }
    this.feedType = this.chooseFeedType(allowed);
    this._setActiveRenderer();
    this.refreshHeader();
  }

  /**
   * Before a feed type is known, the dashboard renderer stands in. If posts are chosen later, a
   * second renderer is created and `_setActiveRenderer` swaps the lists.
   */
  _initRenderer(): FeedRenderer {
    const type = this.feedType ?? 'dashboard';
    this.renderers[type] ??= createFeedRenderer(this.content as HTMLElement, type);
    return this.renderers[type];
  }

  /**
   * Can be called repeatedly: if the list is already in place, nothing happens. A former list is
   * replaced where it stands, otherwise the list is appended to the content.
   */
  _setActiveRenderer() {
    const list = this._initRenderer().getWidget();
    const former = this.scroller;
    if (list === former) return;
    this.scroller = list;
    list.classList.add('scroller');
    if (former?.id) markAsMain(this);
    if (former) former.replaceWith(list);
    else this.content?.append(list);
    if (this.feedType && this.isInitial[this.feedType]) this._showLoading(list);
  }

  _renderHeader() {
    // On phones the switch is not in the header, but it is replaced as well.
    const restoreFocus = keepHeaderFocus(this.switchBar);
    const header = this.createHeader();
    if (!App.isMobile) header.classList.toggle('no-title', !this.headerTitle);
    this.switchBar?.remove();
    this.switchBar = addSwitchBar(this, type => this.switchType(type));
    this.placeHeader(header);
    if (this.switchBar) restoreFocus(this.switchBar);
    if (App.isMobile && this.switchBar && this.isInitial.scrollOffset)
      requestAnimationFrame(() => {
        // Waits for the next frame, when the new header and list are in place. Clearing the flag
        // afterwards keeps later header updates from moving a page that the user has scrolled.
        if (this.content) this.content.scrollTop = this.initialScrollOffset;
        this.isInitial.scrollOffset = false;
      });
  }

  _load() {
    if (this.isUndrawn) {
      this._showLoading(this.scroller);
      this.requestEarly();
    }
    const call = we.api.getMenuItem(this.menuItemID);
    this._apiCall = call;
    call
      .always(() => {
        // `refresh` may have put a newer call in this field, which the end of an older one must
        // not clear.
        if (this._apiCall === call) this._apiCall = null;
      })
      .done(item => this.applyMenuItem(item))
      .fail(error => {
        if (!isAborted(error)) this.abortEarlyRequest();
        if (this.isUndrawn) this._hideLoading();
        this._onError(error);
      });
  }

  /**
   * An aborted request is no error and stays silent. An undrawn page gets an error with a retry,
   * while a drawn list stays and only the message appears.
   */
  _onError(error: Partial<ApiError>) {
    if (isAborted(error)) return;
    if (this.isUndrawn) this._initRenderer().showError(() => this._load());
    markFirstContent();
    defaultOnError(error);
  }

  protected renderPage(page: FeedAnswer, isFirst: boolean) {
    const renderer = this._initRenderer();
    if (isFirst) this.markRead();
    // The pause must be set before drawing and removed right after it, so that it applies to this
    // page of posts alone. `markFirstContent` follows the drawing, since the remaining cards wait
    // for the first content.
    if (App.isCompact && isBeforeFirstContent())
      renderer.pause = { afterCards: FIRST_SCREEN_CARDS, until: afterFirstContent() };
    if (isFirst) renderer.replace(page);
    else renderer.render(page);
    renderer.pause = undefined;
    markFirstContent();
    prefetchWhenIdle(loadPostPage);
    // From now on `isUndrawn` is false for this type, so later loads reload the list instead of
    // drawing it for the first time.
    this.isInitial[this.feedType ?? 'dashboard'] = false;
  }

  protected override getOffset(): number {
    return this._initRenderer().getOffset();
  }

  protected hasMorePages(): boolean {
    return this._initRenderer().hasMore();
  }

  private get isUndrawn(): boolean {
    return !this.feedType || this.isInitial[this.feedType];
  }

  private applyMenuItem(item: MenuItem | null) {
    if (!item) {
      this._onError({});
      return;
    }
    // Must be read before the next line, which would make it true in every case.
    const isKnown = !!this.menuItemData;
    this.menuItemData = item;
    if (isKnown && !item.unreadMarker) {
      this._setFeedTypes();
      // Checked after `_setFeedTypes`, which may have changed to a type whose list has not been
      // drawn.
      if (this.isUndrawn) this._loadFeed(true);
      else this.reload();
      return;
    }
    if (item.unreadMarker) unreadManager.discoveredUnreadMarker(item.unreadMarker);
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    this._setFeedTypes();
    this._loadFeed(true);
    NavigationMgr.updateTitle(this);
  }
}

declare global {
  interface WeUi {
    feed?: typeof LegacyFeedPage;
  }
}
export default zura.deploy('we.ui.feed', () => LegacyFeedPage);
