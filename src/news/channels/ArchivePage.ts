/**
 * The posts of a channel, in a list component that loads further pages itself. A single page object serves all
 * channels.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { loadSilently } from '~/foundation/runtime/retryLoads';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { EntityList, Post } from '~/foundation/server/records';
import { PostReferrer } from '~/foundation/state/links/postReferrer';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { classNames } from '~/ui/util/classNames';
import { copy } from '~/ui/util/common';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { watchReload } from '~/ui/util/watchRows';
import { MountedFeed } from '../paging/MountedFeed';
import { BaseArchivePage } from './BaseArchivePage';

/**
 * Shows a channel's posts in a MountedFeed, while BaseArchivePage decides when to load the channel
 * and its posts. Its show method creates the page element if there is none and then calls
 * showPosts, which restores a feed kept under the same key and refreshes it, or else starts a
 * load. The result arrives in renderPage, which passes the posts, the total and the links on to
 * the feed. Since one instance serves all channels, feed and isInitial outlive a switch, and
 * removePosts has to empty the feed.
 */
export class ArchivePage extends BaseArchivePage {
  /**
   * Missing until _initUI has found a content element, so the other methods check for it.
   */
  feed?: MountedFeed;

  _initUI() {
    const classes = [
      'page new-feed archive',
      `archive-${this.channelID}`,
      App.isMobile && getOverlayTransition(),
    ];
    this.createPageElement(classNames(...classes), PostReferrer.ARCHIVE);
    if (!this.content) return;
    this.content.classList.add('no-bottom-padding');
    this.feed = new MountedFeed(this.content);
    this.scroller = this.feed.element;
  }

  /** Always loads the first page, and cancels a pending request, which would be stale. */
  override _loadFeed(_isFirst?: boolean, skipUnread = false) {
    // Without the channel, _load requests it first and comes back here through applyChannel.
    if (!this.channelData) return this._load();
    this._apiCall = we.api.abortCall(this._apiCall);
    if (this.isInitial) this._showLoading(this.scroller);
    if (this.feed) this.feed.requested = Date.now();
    super._loadFeed(true, skipUnread);
  }

  _onError(error: Partial<ApiError>) {
    // _loadFeed cancels its predecessor, and that must not appear as an error.
    if (isAborted(error)) return;
    if (error.type === 'NotFoundException' && this.channelData) return this.goHome();
    this._hideLoading();
    // Posts that are already visible stay; the error with its retry callback only fills an empty
    // feed.
    if (!this.feed?.isMounted) this.feed?.showError(() => this._load());
    if (this.channelData || !error.type) defaultOnError(error);
  }

  protected showPosts() {
    // The order matters: restore is tried only if the channel is cached and nothing has been
    // rendered yet.
    if (!this.channelData || !this.isInitial || !this.feed?.restore(this.listKey)) return this._load();
    // Must be set before _loadFeed, which would otherwise show the loading state over the restored
    // posts.
    this.isInitial = false;
    this.widget?.classList.add(`archive-${this.channelID}`);
    // The second argument skips markRead here, because it follows below when the request is done.
    loadSilently(() => this._loadFeed(true, true));
    watchReload(this);
    // The posts may not arrive.
    if (!this.initialOffset) this._apiCall?.done(() => this.markRead());
  }

  protected removePosts() {
    this.feed?.empty();
  }

  protected renderPage(page: EntityList<Post> | null) {
    const { feed, channelData } = this;
    if (!feed || !channelData) return;
    // Stays true after a failed or empty page, so that the next load shows the loading state
    // again.
    this.isInitial = !page?.total;
    if (!page) {
      feed.empty();
      feed.showError(() => this._load());
      return;
    }
    const data = (page.data ?? []).map(post => ({ ...post, channel: copy(channelData) }));
    feed.render(this.listKey, { data, total: page.total, links: page.links });
  }

  protected hasMorePages(): boolean {
    return false;
  }

  /**
   * Channel 42 at offset 10 gives "archive/42/10". The offset is included so that older posts are
   * not restored as the newest ones. Restoring and rendering must use the same key.
   */
  private get listKey(): string {
    return `archive/${this.channelID}/${this.initialOffset}`;
  }
}

export const archivePage = new ArchivePage();

declare global {
  interface TrovaneUi {
    archive?: ArchivePage;
  }
}
export default zura.deploy('trovane.ui.archive', () => archivePage);
