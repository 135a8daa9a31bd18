/** The older list of a user's comments below their profile. It loads further pages while scrolling. */
import type { ApiError } from '~/foundation/server/api';
import type { Comment, EntityList, Id } from '~/foundation/server/records';
import { EndlessListPage } from '~/navigation/pages/EndlessListPage';
import { CommentsRenderer } from '~/news/comments/CommentsRenderer';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';

const PAGE_SIZE = 10;

interface Options {
  userID: Id;
  /** Plain text shown for users without comments. */
  emptyText: string;
  parent: HTMLElement;
  /** The scroll container on phones. */
  content: HTMLElement;
}

/**
 * The base class provides the endless list, while the methods here supply its requests and output.
 * The renderer holds the loaded comments, so offset, emptiness and the question of further pages
 * are all answered by it.
 */
export class ProfileCommentStream extends EndlessListPage<EntityList<Comment>> {
  private readonly commentsRenderer: CommentsRenderer;
  private readonly userID: Id;

  constructor({ userID, emptyText, parent, content }: Options) {
    super();
    this.userID = userID;
    this.content = content;
    this.scroller = parent;
    this.commentsRenderer = new CommentsRenderer({
      parent,
      showParentPost: true,
      showHeadline: we.i18n.get('profile.comments'),
      showBlankSlate: emptyText,
      pageLink: `/profile/${userID}`,
      useSynchronousRendering: true,
    });
    // The renderer has to exist and be prepared before the first load, because the request takes
    // its offset from it.
    this.commentsRenderer.prepare();
    this._loadFeed();
  }

  dispose() {
    // Requests and scrolling are stopped before the renderer is disposed, since both could lead to
    // methods here that still use it.
    this.abortRequests();
    this._removeScrollHandler();
    this.commentsRenderer.dispose();
    this.scroller = null;
  }

  override _showLoading() {
    this.commentsRenderer.showLoading();
  }

  override _hideLoading() {
    this.commentsRenderer.hideLoading();
  }

  /**
   * The renderer handles each error. The additional slate appears only while the list is empty,
   * and its button starts the same load again.
   */
  _onError(error: ApiError) {
    const { commentsRenderer } = this;
    commentsRenderer.onError(error);
    // An empty list cannot be scrolled, so it needs a retry button.
    if (commentsRenderer.isEmpty)
      commentsRenderer.commentsList?.append(
        createBlankSlate(we.i18n.get('rendering.comments.error'), () => this._loadFeed()),
      );
  }

  /**
   * No page number is kept. If the renderer reports an offset of 20, the next request asks for up
   * to 10 comments from there.
   */
  protected requestPage() {
    return we.api.getUserComments(this.userID, {
      limit: PAGE_SIZE,
      offset: this.commentsRenderer.getOffset(),
    });
  }

  protected renderPage(page: EntityList<Comment>) {
    this.commentsRenderer.render(page);
  }

  protected hasMorePages() {
    return this.commentsRenderer.hasMore();
  }
}
