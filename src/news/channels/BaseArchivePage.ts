/** Base class of channel archives: loads the channel, sets the titles, and opens as a page or an overlay. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import type { Channel, EntityList, Post, UnreadMarker } from '~/foundation/server/records';
import { unreadManager } from '~/navigation/menus/unreadManager';
import type { NavigationData, Page } from '~/navigation/page';
import { getChannelTitle } from '~/ui/util/ui/admin/newPost';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import { isContentType } from '../models/contentTypes';
import { NewsListPage } from '../paging/NewsListPage';
import './archive.css';

const POSTS_PER_PAGE = 10;

export abstract class BaseArchivePage extends NewsListPage<EntityList<Post>> {
  readonly id = 'archive';
  channelID: string | null = null;
  channelData: Channel | null = null;
  /** The channel's content type, used in the title. Without it the title just says "posts". */
  type?: string | null;
  initialOffset = 0;
  /** True until the first posts have been rendered. */
  isInitial = true;
  /** Small phones show the channel's name below the title. */
  withSubTitle = false;
  asOverlay = false;
  drawer?: Page['drawer'];

  abstract _initUI(): void;
  abstract override _onError(error: Partial<ApiError>): void;
  /** Called by every `show`, even if the archive is already visible. */
  protected abstract showPosts(formerOffset: number): void;
  protected abstract removePosts(): void;

  show(data?: NavigationData): unknown {
    if (!data?.installationID) {
      this.goHome();
      return;
    }
    const channelID = String(data.installationID);
    const offset = Number.parseInt(String(data.offset), 10) || 0;
    const wasShown = !!this.channelID;
    const isSame = wasShown && this.channelID === channelID && this.initialOffset === offset;
    const formerOffset = this.initialOffset;
    const formerOverlay = wasShown && App.isMobile ? this.uncover() : undefined;
    if (wasShown && !isSame) this.dispose(true, formerOverlay);

    this.channelID = channelID;
    this.channelData = we.cacheMgr.getChannel(channelID);
    this.type = data.type as string | null | undefined;
    this.initialOffset = offset;
    this.withSubTitle = App.isIOS && App.isCompact && offset !== 0;
    const opensAsOverlay = data.asPage !== true || !!data.forceOverlay || NavigationMgr.hasSearchOverlay();
    this.asOverlay = formerOverlay ?? (App.isMobile && opensAsOverlay);
    this.offerClosing();

    if (!this.widget) this._initUI();
    this._createPostButton = null;
    if (!this.header) this._refreshHeader();
    this.showPosts(formerOffset);
    const shown = this.place(wasShown);
    if (!isSame && (App.isMobile || wasShown))
      setTimeout(() => scrollToTop(App.isMobile ? this.content : null), App.isIOS ? 10 : 0);
    return shown;
  }

  refresh() {
    if (this.channelID && this.channelData) this.reload();
  }

  /**
   * `keepWidget` and `keepDrawer` are for showing another channel in the same page: the element stays, and on phones
   * also the swipe gesture that closes it.
   */
  dispose(keepWidget = false, keepDrawer = false) {
    this.abortRequests();
    if (!keepWidget) {
      this.widget?.remove();
      this.asOverlay = false;
    }
    this.widget?.classList.remove(`archive-${this.channelID}`);
    this._removeScrollHandler();
    this.removePosts();
    this.isInitial = true;
    this.channelID = this.channelData = null;
    this.type = undefined;
    if (!keepDrawer) this.drawer?.disable();
    this.removeHeader();
    this._onClose = undefined;
  }

  _refreshHeader() {
    // The menu knows the title while the channel is loading.
    const named = this.channelData ?? we.authMgr.getInstallation(this.channelID ?? '');
    const titles = NavigationMgr.getPageTitles(this, named?.config.localization);
    const key = isContentType(this.type) ? (`archive.title.${this.type}` as const) : 'archive.title';
    const prefix = this.initialOffset ? we.i18n.get(key) : '';
    const start = prefix && `${prefix}: `;
    this.title = start + titles.title;
    this.headerTitle = this.withSubTitle ? prefix : start + titles.headerTitle;
    this._renderHeader();
  }

  _renderHeader() {
    const header = this.createHeader();
    if (this.withSubTitle) {
      header.classList.add('with-subtitle');
      const subtitle = domUtil.createEl('span', 'subtitle', null, null, header.firstElementChild);
      subtitle.textContent = this.channelData ? getChannelTitle(this.channelData) : '';
    }
    this.placeHeader(header);
  }

  _handleUnread(marker: UnreadMarker) {
    unreadManager.handleUnread(marker);
  }

  /** Loads the channel, unless it is cached, and its posts. */
  _load() {
    if (this.isInitial) this._showLoading(this.scroller);
    if (this.channelData) {
      this.widget?.classList.add(`archive-${this.channelID}`);
      if (this.isInitial) this._loadFeed(true);
      else this.refresh();
      return;
    }
    const call = we.api.getInstallation(this.channelID ?? '');
    this._apiCall = call;
    call
      .always(() => {
        if (this._apiCall === call) this._apiCall = null;
      })
      .done(channel => this.applyChannel(channel as Channel | null))
      .fail(error => {
        if (this.isInitial) this._hideLoading();
        this._onError(error);
      });
  }

  override _loadFeed(isFirst = false, skipUnread = false) {
    if (isFirst && !skipUnread && !this.initialOffset) this.markRead();
    super._loadFeed(isFirst);
  }

  protected requestPage(isFirst: boolean): ApiCall<EntityList<Post>> {
    if (isFirst) this.offerNewPost();
    const offset = isFirst ? this.initialOffset : this.getOffset();
    return we.api.getChannelArticles(this.channelID ?? '', { limit: POSTS_PER_PAGE, offset });
  }

  /** Offset of the next page, if this page object requests it. */
  protected getOffset(): number | undefined {
    return undefined;
  }

  protected offerNewPost() {
    if (this.channelData)
      this.loadCreatePostButton({
        channels: [this.channelData],
        asOverlay: this.asOverlay,
        position: this.asOverlay ? 'right' : App.isAndroid ? 'right right-2' : 'left',
      });
  }

  protected get isShownAsOverlay(): boolean {
    return this.asOverlay;
  }

  protected updateHeader() {
    this._refreshHeader();
  }

  /** Closes overlays above the archive. Returns whether the archive itself is an overlay. */
  private uncover(): boolean {
    if (NavigationMgr.getPage() !== this)
      NavigationMgr.hideAllOverlays(this, { skipTransition: 'allExceptLast' });
    return this.asOverlay;
  }

  private place(wasShown: boolean): unknown {
    if (!this.asOverlay) return NavigationMgr.showPage(this);
    if (wasShown) return;
    this.drawer?.enable();
    return NavigationMgr.showOverlay(this);
  }

  private applyChannel(channel: Channel | null) {
    if (!channel) {
      this._onError({});
      return;
    }
    const { unreadMarker, ...record } = channel;
    const isMarked = !!unreadMarker && !this.initialOffset;
    this.channelData = isMarked ? record : channel;
    this.channelID = channel.id;
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    this.widget?.classList.add(`archive-${channel.id}`);
    this.type = channel.contentType;
    if (isMarked) this._handleUnread(unreadMarker);
    this._loadFeed(true, true);
    this._refreshHeader();
    NavigationMgr.updateTitle(this);
    we.cacheMgr.saveChannel(channel.id, this.channelData);
  }

  /** Requests the channel again, because a cached record has no current unread marker, and maybe former settings. */
  protected markRead() {
    we.api.getInstallation(this.channelID ?? '').done(channel => {
      if (!channel) return;
      const { unreadMarker, ...record } = channel as Channel;
      if (unreadMarker) this._handleUnread(unreadMarker);
      we.cacheMgr.saveChannel(channel.id, record);
    });
  }
}
