/**
 * A news page of the menu. It shows its channels with their latest posts, or the newest posts of all of them; where
 * both are offered, a switch leads from one to the other. The page keeps what it has drawn for the next visit.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import type { Channel, EntityList, MenuItem, Post } from '~/foundation/server/records';
import type { FeedType } from '~/foundation/server/session/user';
import { PostReferrer } from '~/foundation/state/links/postReferrer';
import { unreadManager } from '~/navigation/menus/unreadManager';
import type { NavigationData } from '~/navigation/page';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { markAsMain } from '~/navigation/router/layers';
import { loadPostPage } from '~/navigation/routes/postPages';
import { classNames } from '~/ui/util/classNames';
import { diffArrays } from '~/ui/util/common';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import { NewsListPage } from '../paging/NewsListPage';
import { prefetchWhenIdle } from '../posts/prefetchWhenIdle';
import { createFeedRenderer } from './createFeedRenderer';
import { addSwitchBar, focusFeedType, markFeedType } from './feedTypeSwitch';
import type { FeedRenderer } from './renderer/FeedRenderer';

type FeedAnswer = EntityList<Channel> | EntityList<Post>;

const POSTS_PER_PAGE = 15;
/** The switch above the list starts out of sight. */
const SWITCH_HEIGHT = 71;

const getFeedTypes = ({ feedTypes }: MenuItem): FeedType[] => (feedTypes?.length ? feedTypes : ['dashboard']);

export class LegacyFeedPage extends NewsListPage<FeedAnswer> {
  readonly id = 'feed';
  menuItemID = '';
  menuItemData: MenuItem | null = null;
  feedType?: FeedType;
  feedTypes: FeedType[] = ['dashboard'];
  readonly renderers: Partial<Record<FeedType, FeedRenderer>> = {};
  /** What has not been drawn yet, and whether the list has still to be scrolled past the switch. */
  readonly isInitial = { dashboard: true, posts: true, scrollOffset: true };
  initialScrollOffset = 0;
  private early?: { feedType: FeedType; call: ApiCall<FeedAnswer> };
  /** Else as an overlay. */
  renderAsPage = false;
  switchBar: HTMLElement | null = null;

  show(data?: NavigationData): unknown {
    if (!data?.menuItemID) {
      this.goHome();
      return;
    }
    this.menuItemID = String(data.menuItemID);
    this.menuItemData = we.authMgr.getMenuItem(this.menuItemID) ?? null;
    const isTopLevel = !!this.menuItemData && !this.menuItemData.parent;
    const isOverlay =
      !!data.forceOverlay || (App.isMobile && (!isTopLevel || NavigationMgr.hasSearchOverlay()));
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

  /** Takes over a changed menu item, or loads the list anew. */
  refresh() {
    if (!this.menuItemID || !this.menuItemData) return;
    const held = this.menuItemData;
    this.menuItemData = we.authMgr.getMenuItem(this.menuItemID) ?? held;
    if (diffArrays(held.feedTypes ?? [], this.menuItemData.feedTypes ?? []).length) {
      this._setFeedTypes();
      this._load();
    } else this.reload();
  }

  switchType(type?: FeedType) {
    const former = this.feedType;
    if (!type || type === former || (type === 'posts' && this.feedTypes.length < 2)) return;
    this.abortRequests();
    markFeedType(this.switchBar, type);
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

  refreshHeader() {
    Object.assign(this, NavigationMgr.getPageTitles(this, this.menuItemData?.config.localization));
    this._renderHeader();
  }

  /** The count of unread things stands in the header. */
  readonly handleUnreadUpdate = () => this._renderHeader();

  dispose() {
    this.abortRequests();
    unreadManager.off('hasUnreadsChanged', this.handleUnreadUpdate);
    this._removeScrollHandler();
    this.widget?.remove();
    this.removeHeader();
    this.renderers.posts?.trim();
    this.widget = this.content = this.scroller = this.switchBar = null;
    this.menuItemData = null;
    this.renderAsPage = false;
    this._onClose = undefined;
  }

  _initUI() {
    const classes = [
      'page feed',
      this.menuItemID && `feed-${this.menuItemID}`,
      !this.renderAsPage && getOverlayTransition(),
    ];
    this.createPageElement(classNames(...classes), PostReferrer.FEED);
    this.isInitial.scrollOffset = true;
    this._setActiveRenderer();
    unreadManager.on('hasUnreadsChanged', this.handleUnreadUpdate);
    we.cacheMgr.saveView('feed', this.menuItemID, this);
  }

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

  _initRenderer(): FeedRenderer {
    const type = this.feedType ?? 'dashboard';
    this.renderers[type] ??= createFeedRenderer(this.content as HTMLElement, type);
    return this.renderers[type];
  }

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
    const hadFocus = !!this.switchBar?.contains(document.activeElement);
    const header = this.createHeader();
    if (!App.isMobile) header.classList.toggle('no-title', !this.headerTitle);
    this.switchBar?.remove();
    this.switchBar = addSwitchBar(this, type => this.switchType(type));
    this.placeHeader(header);
    if (hadFocus) focusFeedType(this.switchBar);
    if (App.isMobile && this.switchBar && this.isInitial.scrollOffset)
      requestAnimationFrame(() => {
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
        if (this._apiCall === call) this._apiCall = null;
      })
      .done(item => this.applyMenuItem(item))
      .fail(error => {
        if (this.isUndrawn) this._hideLoading();
        this._onError(error);
      });
  }

  _onError(error: Partial<ApiError>) {
    if (error.type === 'req-abort-by-user') return;
    if (this.isUndrawn) this._initRenderer().showError(() => this._load());
    defaultOnError(error);
  }

  protected requestPage(isFirst: boolean): ApiCall<FeedAnswer> {
    if (isFirst) this.offerNewPost();
    const { early, feedType = 'dashboard' } = this;
    this.early = undefined;
    if (isFirst && early?.feedType === feedType) return early.call;
    we.api.abortCall(early?.call);
    return this.request(feedType, isFirst ? 0 : this._initRenderer().getOffset());
  }

  protected override abortRequests() {
    super.abortRequests();
    we.api.abortCall(this.early?.call);
    this.early = undefined;
  }

  protected renderPage(page: FeedAnswer, isFirst: boolean) {
    const renderer = this._initRenderer();
    if (isFirst) {
      this.markRead();
      renderer.empty();
    }
    renderer.render(page);
    prefetchWhenIdle(loadPostPage);
    this.isInitial[this.feedType ?? 'dashboard'] = false;
  }

  protected hasMorePages(): boolean {
    return this._initRenderer().hasMore();
  }

  protected get isShownAsOverlay(): boolean {
    return !this.renderAsPage;
  }

  protected updateHeader() {
    this.refreshHeader();
  }

  private get isUndrawn(): boolean {
    return !this.feedType || this.isInitial[this.feedType];
  }

  /** The menu may have heard of newer posts than the page's own record. */
  private markRead() {
    const { unreadMarker } = we.authMgr.getMenuItem(this.menuItemID) ?? {};
    const ref = (unreadMarker ?? this.menuItemData?.unreadMarker)?.ref;
    if (ref) unreadManager.markRead(ref);
  }

  private request(feedType: FeedType, offset: number): ApiCall<FeedAnswer> {
    return we.api.getMenuItemNewsfeed(this.menuItemID, feedType, { limit: POSTS_PER_PAGE, offset });
  }

  /** The menu already tells what the page will show: its posts need not wait for the page's own record. */
  private requestEarly() {
    if (!this.menuItemData || this.early) return;
    const feedType = this.chooseFeedType(getFeedTypes(this.menuItemData));
    this.early = { feedType, call: this.request(feedType, 0) };
  }

  private chooseFeedType(allowed: FeedType[]): FeedType {
    const preferred = we.authMgr.getFeedTypePreference(this.menuItemID);
    const choices = [this.feedType, preferred, 'dashboard' as const];
    return choices.find(type => type && allowed.includes(type)) ?? allowed[0];
  }

  private applyMenuItem(item: MenuItem | null) {
    if (!item) {
      this._onError({});
      return;
    }
    const isKnown = !!this.menuItemData;
    this.menuItemData = item;
    if (isKnown && !item.unreadMarker) {
      this._setFeedTypes();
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

  private offerNewPost() {
    const isMainPage = NavigationMgr.isMainPage(this);
    const isLeft = !App.isMobile || (App.isIOS && !isMainPage);
    this.loadCreatePostButton({
      menuItemID: this.menuItemID,
      asOverlay: !this.renderAsPage,
      isMainPage,
      position: !this.renderAsPage ? 'right' : isLeft ? 'left' : 'right right-2',
      isAllowed: we.authMgr.hasRight('ACCESS_ADMIN_DASHBOARD'),
    });
  }
}

declare global {
  interface WeUi {
    feed?: typeof LegacyFeedPage;
  }
}
export default zura.deploy('we.ui.feed', () => LegacyFeedPage);
