/**
 * Base class of the older and the current news pages: loads the menu item, chooses the feed type and requests the
 * posts.
 */
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { ApiCall } from '~/foundation/server/api';
import type { Channel, EntityList, MenuItem, Post } from '~/foundation/server/records';
import type { FeedType } from '~/foundation/server/session/user';
import { unreadManager } from '~/navigation/menus/unreadManager';
import type { NavigationData } from '~/navigation/page';
import { diffArrays } from '~/ui/util/common';
import { NewsListPage } from '../paging/NewsListPage';

/**
 * Holds the state and steps that news pages share, while subclasses supply the interface and
 * `_load`. `show` finds the menu item, decides between page and overlay, builds the elements if
 * there are none, and starts loading. `requestEarly` can ask for the first posts before the final
 * feed type is known; `requestPage` then takes over that call if its type still matches, or aborts
 * it. `removePage` cancels requests and clears the element fields, so that `show` would build them
 * again.
 */
export type FeedAnswer = EntityList<Channel> | EntityList<Post>;

const POSTS_PER_PAGE = 15;
/** Height of the feed-type switch, which is initially scrolled out of view on phones. */
export const SWITCH_HEIGHT = 71;

/**
 * The result has at least one entry, which the fallback to `allowed[0]` in `chooseFeedType` relies
 * on.
 */
export const getFeedTypes = ({ feedTypes }: MenuItem): FeedType[] =>
  feedTypes?.length ? feedTypes : ['dashboard'];

export abstract class BaseFeedPage extends NewsListPage<FeedAnswer> {
  readonly id = 'feed';
  menuItemID = '';
  menuItemData: MenuItem | null = null;
  feedType?: FeedType;
  feedTypes: FeedType[] = ['dashboard'];
  private early?: { feedType: FeedType; call: ApiCall<FeedAnswer> };
  /** Whether it is shown as a page or as an overlay. */
  renderAsPage = false;
  switchBar: HTMLElement | null = null;

  abstract _initUI(): void;
  abstract _setFeedTypes(): void;
  abstract _renderHeader(): void;
  abstract _load(): void;

  show(data?: NavigationData): unknown {
    if (!data?.menuItemID) {
      this.goHome();
      return;
    }
    this.menuItemID = String(data.menuItemID);
    this.menuItemData = we.authMgr.getMenuItem(this.menuItemID) ?? null;
    const isTopLevel = !!this.menuItemData && !this.menuItemData.parent;
    // On phones, only a known top-level item becomes a page, and not while a search overlay is
    // open. Elsewhere, only `forceOverlay` leads to an overlay.
    const isOverlay =
      !!data.forceOverlay || (App.isMobile && (!isTopLevel || NavigationMgr.hasSearchOverlay()));
    // Must be set before `_initUI`, which in `FeedPage` chooses the page's classes by it.
    this.renderAsPage = !isOverlay;
    this.offerClosing();

    if (!this.widget) this._initUI();
    this._createPostButton = null;
    if (!this.header) this.refreshHeader();
    this._load();
    const shown = isOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
    Accessibility.focusHeader(this.header);
    return shown;
  }

  /** Applies a changed menu item, or reloads the list. */
  refresh() {
    if (!this.menuItemID || !this.menuItemData) return;
    const held = this.menuItemData;
    // If the cached menu no longer contains the item, the held record stays in use.
    this.menuItemData = we.authMgr.getMenuItem(this.menuItemID) ?? held;
    if (diffArrays(held.feedTypes ?? [], this.menuItemData.feedTypes ?? []).length) {
      this._setFeedTypes();
      this._load();
    } else this.reload();
  }

  refreshHeader() {
    Object.assign(this, NavigationMgr.getPageTitles(this, this.menuItemData?.config.localization));
    this._renderHeader();
  }

  /** The header shows the unread count. */
  readonly handleUnreadUpdate = () => this._renderHeader();

  protected requestPage(isFirst: boolean): ApiCall<FeedAnswer> {
    if (isFirst) this.offerNewPost();
    const { early, feedType = 'dashboard' } = this;
    // The early call is used at most once. If it was made for `dashboard` but the type is now
    // `posts`, it is aborted and `posts` is requested from offset 0.
    this.early = undefined;
    if (isFirst && early?.feedType === feedType) return early.call;
    we.api.abortCall(early?.call);
    return this.request(feedType, isFirst ? 0 : this.getOffset());
  }

  protected override abortRequests() {
    super.abortRequests();
    this.abortEarlyRequest();
  }

  protected abortEarlyRequest() {
    we.api.abortCall(this.early?.call);
    this.early = undefined;
  }

  protected get isShownAsOverlay(): boolean {
    return !this.renderAsPage;
  }

  protected updateHeader() {
    this.refreshHeader();
  }

  /** The cached menu can have a newer marker than the page's own record. */
  protected markRead() {
    const { unreadMarker } = we.authMgr.getMenuItem(this.menuItemID) ?? {};
    const ref = (unreadMarker ?? this.menuItemData?.unreadMarker)?.ref;
    if (ref) unreadManager.markRead(ref);
  }

  private request(feedType: FeedType, offset: number): ApiCall<FeedAnswer> {
    return we.api.getMenuItemNewsfeed(this.menuItemID, feedType, { limit: POSTS_PER_PAGE, offset });
  }

  /** Requests the posts without waiting for the page's menu item, if the cached menu already contains it. */
  protected requestEarly() {
    if (!this.menuItemData || this.early) return;
    const feedType = this.chooseFeedType(getFeedTypes(this.menuItemData));
    this.early = { feedType, call: this.request(feedType, 0) };
  }

  protected chooseFeedType(allowed: FeedType[]): FeedType {
    const preferred = we.authMgr.getFeedTypePreference(this.menuItemID);
    // The current type comes first, so a reload does not switch it, then the saved preference,
    // then `dashboard`. With no current type, the preference `posts` and only `dashboard` allowed,
    // the result is `dashboard`.
    const choices = [this.feedType, preferred, 'dashboard' as const];
    return choices.find(type => type && allowed.includes(type)) ?? allowed[0];
  }

  protected offerNewPost() {
    const isMainPage = NavigationMgr.isMainPage(this);
    // Off phones the button of a page is on the left. On phones this holds only for iOS pages
    // other than the main page; an Android phone gets `right right-2`.
    const isLeft = !App.isMobile || (App.isIOS && !isMainPage);
    this.loadCreatePostButton({
      menuItemID: this.menuItemID,
      asOverlay: !this.renderAsPage,
      isMainPage,
      position: !this.renderAsPage ? 'right' : isLeft ? 'left' : 'right right-2',
      isAllowed: we.authMgr.hasRight('ACCESS_ADMIN_DASHBOARD'),
    });
  }

  protected removePage() {
    // Requests are cancelled first, while the fields that their handlers use are still set.
    this.abortRequests();
    // This works because the handler is an instance field: `off` gets the same function that was
    // registered.
    unreadManager.off('hasUnreadsChanged', this.handleUnreadUpdate);
    this._removeScrollHandler();
    this.widget?.remove();
    this.removeHeader();
    this.widget = this.content = this.scroller = this.switchBar = null;
    this.menuItemData = null;
    this.renderAsPage = false;
    this._onClose = undefined;
  }

  /** Offset of the next page, if this page object requests it. */
  protected getOffset(): number {
    return 0;
  }
}
