/**
 * The archive of a channel: all its posts, or those after an offset. A single page object serves all channels and stays
 * in place when another channel is opened from above it.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { EntityList, Post } from '~/foundation/server/records';
import { PostReferrer } from '~/foundation/state/links/postReferrer';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { copy } from '~/ui/util/common';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { FeedRenderer } from '../feed/renderer/FeedRenderer';
import { BaseArchivePage } from './BaseArchivePage';

/**
 * The renderer holds the posts on screen and the paging state, and this class feeds it pages.
 * showPosts prepares the renderer and loads if it is empty, and renderPage then adds what arrives.
 */
export class LegacyArchivePage extends BaseArchivePage {
  renderer: FeedRenderer | null = null;

  _initUI() {
    const classes = `page archive archive-${this.channelID} ${getOverlayTransition()}`;
    this.createPageElement(classes, PostReferrer.ARCHIVE);
  }

  _initRenderer() {
    // An existing renderer is kept together with its posts. To get one with other options,
    // disposeRenderer must run first.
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

  /**
   * Aborted requests are ignored. If the channel is known but no longer found, the user is sent
   * home without a message. Other errors are reported, and on the initial load the list also
   * offers a retry, since it has nothing else to show.
   */
  _onError(error: Partial<ApiError>) {
    if (isAborted(error)) return;
    if (error.type === 'NotFoundException' && this.channelData) {
      this.goHome();
      return;
    }
    if (this.isInitial) this.renderer?.showError(() => this._load());
    defaultOnError(error);
  }

  protected showPosts(formerOffset: number) {
    // Only a list that starts with the newest post shows the first one large.
    if (formerOffset !== this.initialOffset) this.disposeRenderer();
    this._initRenderer();
    // Posts that are already there stay as they are, without a new request.
    if (this.renderer?.getWidget().firstChild) return;
    // Must be set before loading, because getOffset reads the position from the renderer.
    this.renderer?.setOffset(this.initialOffset);
    this._load();
  }

  protected removePosts() {
    this.renderer?.empty();
  }

  protected override getOffset(): number | undefined {
    return this.renderer?.getOffset();
  }

  protected renderPage(page: EntityList<Post>, isFirst: boolean) {
    const { renderer, channelData } = this;
    if (!renderer || !channelData) return;
    // The renderer expects a list of channels with articles, so the page is wrapped as the
    // articles of this one channel. The total is the number of posts in this page: 20 posts give
    // 20. The channel data is copied, so adding the articles does not change the original.
    const list = { data: [{ ...copy(channelData), articles: page }], total: page?.data?.length ?? 0 };
    if (isFirst) renderer.replace(list, this.initialOffset);
    else renderer.render(list);
    // From now on an error leaves the posts in place and is merely reported.
    this.isInitial = false;
  }

  protected hasMorePages(): boolean {
    return !!this.renderer?.hasMore();
  }

  /**
   * The field must become null, or _initRenderer would keep the disposed renderer.
   */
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
