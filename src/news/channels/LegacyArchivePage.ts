/**
 * All posts of one channel, or those that are older than the ones shown elsewhere. One page serves all channels: it
 * keeps its place on the screen when another channel is opened from above it.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import type { Channel, EntityList, Post, UnreadMarker } from '~/foundation/server/records';
import { PostReferrer } from '~/foundation/state/links/postReferrer';
import { unreadManager } from '~/navigation/menus/unreadManager';
import type { NavigationData, Page } from '~/navigation/page';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { copy } from '~/ui/util/common';
import { getChannelTitle } from '~/ui/util/ui/admin/newPost';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import { FeedRenderer } from '../feed/renderer/FeedRenderer';
import { isContentType } from '../models/contentTypes';
import { NewsListPage } from '../paging/NewsListPage';
import './archive.css';

const POSTS_PER_PAGE = 10;

export class LegacyArchivePage extends NewsListPage<EntityList<Post>> {
  readonly id = 'archive';
  channelID: string | null = null;
  channelData: Channel | null = null;
  /** What the channel holds; without it the title speaks of posts. */
  type?: string | null;
  initialOffset = 0;
  /** Until the first posts have been drawn. */
  isInitial = true;
  /** Small phones show the channel below the title. */
  withSubTitle = false;
  asOverlay = false;
  renderer: FeedRenderer | null = null;
  drawer?: Page['drawer'];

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
    // The first post is large only where the list begins with the newest.
    if (formerOffset !== offset) this.disposeRenderer();
    this._initRenderer();
    this._createPostButton = null;
    if (!this.header) this._refreshHeader();
    if (!this.renderer?.getWidget().firstChild) {
      this.renderer?.setOffset(offset);
      this._load();
    }
    const shown = this.place(wasShown);
    if (!isSame && (App.isMobile || wasShown))
      setTimeout(() => scrollToTop(App.isMobile ? this.content : null), App.isIOS ? 10 : 0);
    return shown;
  }

  refresh() {
    if (this.channelID && this.channelData) this.reload();
  }

  /** For another channel the page stays where it is, and so may what lets it be swiped away. */
  dispose(keepWidget = false, keepDrawer = false) {
    this.abortRequests();
    if (!keepWidget) {
      this.widget?.remove();
      this.asOverlay = false;
    }
    this.widget?.classList.remove(`archive-${this.channelID}`);
    this._removeScrollHandler();
    this.renderer?.empty();
    this.isInitial = true;
    this.channelID = this.channelData = null;
    this.type = undefined;
    if (!keepDrawer) this.drawer?.disable();
    this.removeHeader();
    this._onClose = undefined;
  }

  _initUI() {
    const classes = `page archive archive-${this.channelID} ${getOverlayTransition()}`;
    this.createPageElement(classes, PostReferrer.ARCHIVE);
  }

  _initRenderer() {
    if (this.renderer || !this.content) return;
    const isWide = !App.isCompact;
    const isClassic = isWide && App.getWhitelabelOption('velmarkAdjustments');
    this.renderer = new FeedRenderer({
      parent: this.content,
      type: 'posts',
      postsWithChannel: true,
      useChannelHeadlines: false,
      useFirstPostEnlarging: this.initialOffset === 0 && !isClassic,
      noInteractions: App.isPublic,
      noAuthor: App.isPublic,
      cancelOnEmptyChannel: true,
      forceParentChannel: true,
      allowSmallPicturePosts: isWide,
      listenForPostsChanges: true,
      useSynchronousRendering: !App.isPublic,
    });
    this.scroller = this.renderer.getWidget();
    this.scroller.classList.add('scroller');
  }

  _refreshHeader() {
    const titles = NavigationMgr.getPageTitles(this, this.channelData?.config.localization);
    const key = isContentType(this.type) ? `archive.title.${this.type}` : 'archive.title';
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

  /** A channel that is known from elsewhere needs no request of its own. */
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

  _onError(error: Partial<ApiError>) {
    if (error.type === 'req-abort-by-user') return;
    if (error.type === 'NotFoundException' && this.channelData) {
      this.goHome();
      return;
    }
    if (this.isInitial) this.renderer?.showError(() => this._load());
    defaultOnError(error);
  }

  protected requestPage(isFirst: boolean): ApiCall<EntityList<Post>> {
    if (isFirst && this.channelData)
      this.loadCreatePostButton({
        channels: [this.channelData],
        asOverlay: this.asOverlay,
        position: this.asOverlay ? 'right' : App.isAndroid ? 'right right-2' : 'left',
      });
    const offset = isFirst ? this.initialOffset : this.renderer?.getOffset();
    return we.api.getChannelArticles(this.channelID ?? '', { limit: POSTS_PER_PAGE, offset });
  }

  protected renderPage(page: EntityList<Post>, isFirst: boolean) {
    const { renderer, channelData } = this;
    if (!renderer || !channelData) return;
    if (isFirst) {
      renderer.empty();
      renderer.setOffset(this.initialOffset);
    }
    renderer.render({ data: [{ ...copy(channelData), articles: page }], total: page?.data?.length ?? 0 });
    this.isInitial = false;
  }

  protected hasMorePages(): boolean {
    return !!this.renderer?.hasMore();
  }

  protected get isShownAsOverlay(): boolean {
    return this.asOverlay;
  }

  protected updateHeader() {
    this._refreshHeader();
  }

  /** Closes what lies above the archive, and tells whether it is an overlay itself. */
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

  /** What was known of the channel does not say what is unread now. */
  private markRead() {
    we.api.getInstallation(this.channelID ?? '').done(channel => {
      if (channel?.unreadMarker) this._handleUnread(channel.unreadMarker);
    });
  }

  private disposeRenderer() {
    this.renderer?.dispose();
    this.renderer = null;
  }
}

export const legacyArchivePage = new LegacyArchivePage();

declare global {
  interface WeUi {
    archive?: LegacyArchivePage;
  }
}
export default zura.deploy('we.ui.archive', () => legacyArchivePage);
