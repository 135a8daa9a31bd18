/** A news page whose list component loads further pages itself. Each visit creates a new page object. */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { loadSilently } from '~/foundation/runtime/retryLoads';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { MenuItem } from '~/foundation/server/records';
import type { FeedType } from '~/foundation/server/session/user';
import { PostReferrer } from '~/foundation/state/links/postReferrer';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { loadNewPostPage } from '~/navigation/routes/postPages';
import type { HeaderButton } from '~/navigation/shell/header/Header';
import { classNames } from '~/ui/util/classNames';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import { getPublicLoginHint } from '~/ui/util/ui/signInHint';
import { watchReload } from '~/ui/util/watchRows';
import { MountedFeed } from '../paging/MountedFeed';
import { prefetchWhenIdle } from '../posts/prefetchWhenIdle';
import { BaseFeedPage, type FeedAnswer, getFeedTypes, SWITCH_HEIGHT } from './BaseFeedPage';
import { FeedTypeSwitchBar } from './FeedTypeSwitchBar';
import { addSwitchBar, markFeedType } from './feedTypeSwitch';

/**
 * Shows the posts of a menu item in a `MountedFeed`, so this class only requests the first page.
 * `_load` restores a kept list where possible and refreshes it silently. Otherwise it requests the
 * menu item, and the posts alongside if the item is cached. `applyMenuItem` then settles the feed
 * type and calls `_loadFeed`, and `renderPage` hands the posts to the list. Whether the list is
 * mounted decides between a spinner or error in its place and leaving the present posts visible.
 */
export class FeedPage extends BaseFeedPage {
  feed?: MountedFeed;

  switchType(type?: FeedType) {
    if (!type || type === this.feedType || (type === 'posts' && this.feedTypes.length < 2)) return;
    // Must come before the type changes: `renderPage` builds its key from the current type, so a
    // late answer would be stored under the wrong one.
    this.abortRequests();
    markFeedType(this.switchBar, type);
    this.feedType = type;
    we.authMgr.setFeedTypePreference(this.menuItemID, type);
    scrollToTop(App.isMobile ? this.content : null);
    this._load();
  }

  dispose() {
    this.feed?.empty();
    this.feed = undefined;
    this.removePage();
  }

  _initUI() {
    const classes = [
      'page new-feed feed',
      `feed-${this.menuItemID}`,
      !this.renderAsPage && getOverlayTransition(),
    ];
    this.createPageElement(classNames(...classes), PostReferrer.FEED, App.isNative && App.isAndroid);
    if (!this.content) return;
    this.content.classList.add('no-bottom-padding');
    this.feed = new MountedFeed(this.content);
    this.scroller = this.feed.element;
    unreadManager.on('hasUnreadsChanged', this.handleUnreadUpdate);
  }

  _setFeedTypes() {
    if (!this.menuItemData) return;
    this.feedTypes = getFeedTypes(this.menuItemData);
    if (App.isTouchDevice && App.isAndroid && this.feedTypes.length > 1)
      this.pullToRefresh?.updateScrollOffset(SWITCH_HEIGHT);
    this.feedType = this.chooseFeedType(this.feedTypes);
    this.refreshHeader();
  }

  _renderHeader() {
    const header = this.createHeader(this._getFeedTypeSwitchBar());
    if (!App.isMobile) header.classList.toggle('no-title', !this.headerTitle);
    this.placeHeader(header);
  }

  _getFeedTypeSwitchBar(): HeaderButton | undefined {
    // Phones get the switch from `renderPage`, above the posts, instead of in the header.
    if (App.isMobile || !this.feedType || this.feedTypes.length < 2) return undefined;
    const component = (
      <FeedTypeSwitchBar currentType={this.feedType} onSwitch={type => this.switchType(type)} />
    );
    return Object.assign(document.createElement('div'), { component, position: 'right' as const });
  }

  _load() {
    // Only an unmounted list is restored. After a switch of type the list is already mounted, so
    // the posts are requested.
    if (!this.feed?.isMounted && this.restore()) {
      // A colleague may have published meanwhile, or the user.
      loadSilently(() => this._loadFeed());
      watchReload(this);
      return;
    }
    // A mounted list keeps showing its posts until the new ones arrive.
    if (!this.feed?.isMounted) this._showLoading(this.scroller);
    this.requestEarly();
    we.api.abortCall(this._apiCall);
    const call = we.api.getMenuItem(this.menuItemID);
    this._apiCall = call;
    call
      .always(() => {
        // A later `_load` may have stored its own call here, which must not be cleared.
        if (this._apiCall === call) this._apiCall = null;
      })
      .done(item => this.applyMenuItem(item))
      .fail(error => {
        if (isAborted(error)) return;
        // This also cancels the early request for posts, which would otherwise arrive after the
        // error is shown.
        this.abortRequests();
        this._hideLoading();
        this.feed?.showError(() => this._load());
      });
  }

  /** Always loads the first page, and cancels a pending request, which would be stale. */
  override _loadFeed() {
    // Without a type the menu item has not been applied yet, so loading starts from there.
    if (!this.feedType) return this._load();
    this._apiCall = we.api.abortCall(this._apiCall);
    if (this.feed) this.feed.requested = Date.now();
    super._loadFeed(true);
  }

  _onError(error: Partial<ApiError>) {
    if (isAborted(error)) return;
    // An empty list offers another attempt in its place; a mounted one keeps its posts, and only
    // the message appears.
    if (!this.feed?.isMounted) this.feed?.showError(() => this._load());
    defaultOnError(error);
  }

  protected renderPage({ data, total, links }: FeedAnswer) {
    if (!this.feed) return;
    // Read before `render`, which mounts the list. The switch and the sign-in hint are thus added
    // once, not with each refresh.
    const isFirstRender = !this.feed.isMounted;
    this.markRead();
    this.feed.render(this.listKey, { data, total, links });
    prefetchWhenIdle(loadNewPostPage);
    if (!isFirstRender || !App.isMobile) return;
    this.switchBar = addSwitchBar(this, type => this.switchType(type));
    this.switchBar?.setAttribute('data-testid', 'feed-switcher');
    if (App.isPublic) this.content?.prepend(getPublicLoginHint());
  }

  protected hasMorePages(): boolean {
    // The list gets `links` and `total` and continues from there, so the base class must not
    // request more.
    return false;
  }

  private get listKey(): string {
    // Each feed type has its own stored list: item 12 with `posts` gives `feed/12/posts`.
    return `feed/${this.menuItemID}/${this.feedType}`;
  }

  private restore(): boolean {
    if (App.isMobile) return false;
    // The key contains the feed type, so the type has to be chosen before the lookup.
    this._setFeedTypes();
    return !!this.feed?.restore(this.listKey);
  }

  private applyMenuItem(item: MenuItem | null) {
    if (!item) {
      this._hideLoading();
      this._onError({});
      return;
    }
    // Stored before `_setFeedTypes`, which reads it. If the fresh record leads to another type
    // than the cached one did, `requestPage` discards the early call.
    this.menuItemData = item;
    if (item.unreadMarker) unreadManager.discoveredUnreadMarker(item.unreadMarker);
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    this._setFeedTypes();
    this._loadFeed();
    NavigationMgr.updateTitle(this);
  }
}

declare global {
  interface TrovaneUi {
    feed?: typeof FeedPage;
  }
}
export default zura.deploy('trovane.ui.feed', () => FeedPage);
