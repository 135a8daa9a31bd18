/** The hand-built post page, with the post, its actions and its comments. */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { Post } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { safeUnmount } from '~/foundation/state/dom/mount';
import type VideoElementHandler from '~/ui/media/video/VideoElementHandler';
import type { FeedRenderer } from '../feed/renderer/FeedRenderer';
import { BasePostPage } from './BasePostPage';
import * as actions from './postView/actions';
import * as collection from './postView/collection';
import * as comments from './postView/comments';
import { completePost } from './postView/completePost';
import { createPage } from './postView/createPage';
import { getPostButtons, listenToHeader } from './postView/header';
import { _onClickLink } from './postView/links';
import * as photos from './postView/photos';
import * as share from './postView/share';
import { getPostClasses, getPostTitle, isCollection, type ShownPost } from './postView/shownPost';
import { trackVisit } from './postView/trackVisit';

/**
 * Draws a post with a feed renderer and plain DOM helpers, and keeps it up to date by hand.
 * Preparing the page builds the widget and the header, then loads: a full cached record is drawn
 * at once, a partial one is fetched first. Drawing marks collections, completes the card and then
 * prepares the comments. Changes by the user are merged into the cached record and announced to
 * other views, while updates patch or replace just the card. A single instance serves one post
 * after another, so answers of the server are checked against the current post, and disposing
 * clears what belonged to the former one.
 */
export class LegacyPostPage extends BasePostPage {
  override readonly id = 'post';
  /**
   * Remembered apart from the record, so that showUpdate can notice a difference and renew the
   * header.
   */
  isCollection = false;
  renderer: FeedRenderer | null = null;
  videoHandler: VideoElementHandler | null = null;
  /** The bookmark button in the header (phones only). */
  bookmarkLink: HTMLElement | null = null;
  /** The bookmark button below the post. */
  bookmarkButton: HTMLElement | null = null;
  translationEl: HTMLElement | null = null;
  /** Whether the translation link gets the focus back after the language has changed. */
  focusesTranslation = false;

  /**
   * These functions live in the postView modules. As fields of the page they are called like
   * methods and get the page as their receiver.
   */
  readonly _onClickActions = actions._onClickActions;
  readonly _onLikeClick = actions._onLikeClick;
  readonly _onBookmarkClick = actions._onBookmarkClick;
  readonly _onShareClick = share._onShareClick;
  readonly _getPostSubject = share._getPostSubject;
  readonly _getPostContent = share._getPostContent;
  readonly _onClickLink = _onClickLink;
  readonly _onOpenImage = photos._onOpenImage;
  readonly _renderCollectionSection = collection._renderCollectionSection;
  readonly _renderCollectionPost = collection._renderCollectionPost;
  readonly scrollToCommentSection = comments.scrollToCommentSection;

  protected prepare() {
    this.isCollection = !!this.post && isCollection(this.post);
    if (!this.widget) this.render();
    if (!this.header) this.refreshHeader();
    // Content that is still in the scroller stays as it is, without another request.
    if (!this.scroller?.firstChild) this._load();
  }

  protected getTitle(): string {
    return getPostTitle(this.type);
  }

  render() {
    createPage(this);
  }

  /** With a record: renders the changed post after editing or translating. Without one: renders the post again. */
  refresh(record?: Post) {
    const { type } = this;
    if (!record) return this.showUpdate(true);
    // If the page does not take the record, nothing is disposed and no other view is notified.
    if (!this.takeRecord(record)) return;
    // Has to be read before the page is disposed, which unmounts the translation element and
    // forgets it.
    const wasTranslating = !!this.translationEl?.contains(document.activeElement);
    // Called while the old content is still in place, because disposing empties both renderers.
    comments.freezeHeight(this);
    this.dispose(true);
    this.focusesTranslation = wasTranslating;
    // With preventTracking, the redrawn post neither counts as another visit nor is requested
    // again.
    this.beforeShow({ postID: record.id, postType: type, preventTracking: true });
    we.cacheMgr.dispatchPostsChanged(record.id);
  }

  refreshHeader() {
    this.headerButtons = getPostButtons(this);
    this._refreshHeader();
    // Comes last, when the header that it listens to has been built.
    listenToHeader(this);
  }

  /** Saves the user's changes and notifies all other views. Returns whether the post is still shown. */
  change(changes: Partial<Post>, changed = this.post): boolean {
    if (!changed) return false;
    // Ids are compared instead of objects, because every saved change makes a new record.
    const isShown = this.post?.id === changed.id;
    const latest = isShown ? this.post : we.cacheMgr.getPost(changed.id);
    // The changes are laid over the latest record, not over the one passed in, which may be
    // outdated. If a caller holds a copy with 3 comments while the latest has 5, a changed
    // bookmark leaves the 5 alone. The merge is shallow: a nested object in the changes replaces
    // the whole former one.
    const post = { ...(latest ?? changed), ...changes };
    const saved = we.cacheMgr.savePost(post) ?? post;
    // Set before the others are notified, so that a listener that reads the page's post finds the
    // new record.
    if (isShown) this.post = saved;
    we.cacheMgr.dispatchPostsChanged(post.id);
    return isShown;
  }

  countComments(change: 1 | -1) {
    const { comments } = this.post ?? {};
    // The merge in change replaces the comments object as a whole, so its other fields are copied
    // here. The total never falls below zero: 0 with -1 stays 0, and a missing total with 1
    // becomes 1.
    this.change({
      comments: { rights: [], ...comments, total: Math.max(0, (comments?.total ?? 0) + change) },
    });
    this.renderer?.updateCommentCount(this.post);
  }

  _load() {
    const { post, renderer } = this;
    if (!post || !renderer) return;
    // A full record that knows its channel is drawn without waiting and then reloaded, since a
    // cached one may be outdated.
    if (!post.short && post.channel) {
      this.renderContent();
      if (!this.preventTracking) this.reload();
      return;
    }
    this._showLoading(this.scroller);
    this._spinner?.wrapper.classList.add('post-skeleton');
    // Trying again first clears the message, then starts over with the post that the page has by
    // then.
    const showError = () =>
      renderer.showError(() => {
        renderer.empty();
        this._load();
      });
    const call = we.api.getArticle(post.id);
    this._apiCall = call;
    call
      .always(() => {
        // A newer call may have taken this field meanwhile and must stay registered.
        if (this._apiCall === call) this._apiCall = null;
        this._hideLoading();
      })
      .done((answer: ShownPost | null) => {
        // The user may have moved on to another post while this one was loading.
        if (this.post?.id !== post.id) return;
        // A request can succeed and still bring no full record. That is treated like a failure,
        // with the offer to try again.
        if (!answer?.id || answer.short) return showError();
        this.post = we.cacheMgr.savePost(answer) ?? answer;
        this.renderContent();
        // Has to follow renderContent, which sets the flag from the full record.
        if (this.isCollection) this.title = this.headerTitle = getPostTitle('collection');
        // Only the full record contains the user's editing rights.
        this.refreshHeader();
      })
      .fail(error => {
        if (this.post?.id !== post.id || isAborted(error)) return;
        // A deleted post gets its own message. Public visitors see the general error instead, as
        // for other failures.
        if (isGone(error) && !App.isPublic) this.showGone();
        else showError();
      });
  }

  /**
   * With keep, the post, its type and the video handler survive, as needed when the same post is
   * drawn again. The drawn content and the header go in either case.
   */
  _onDispose(keep = false) {
    // The classes are derived from the record, so they must be removed before it is cleared.
    if (this.post) this.widget?.classList.remove(...getPostClasses(this.post));
    if (!keep) {
      this.post = null;
      this.type = undefined;
      this.videoHandler?.dispose();
      this.videoHandler = null;
    }
    safeUnmount(this.translationEl);
    this.renderer?.empty();
    this.commentsRenderer?.empty();
    this.translationEl = null;
    this.adminLink = this.statsLink = null;
    this.bookmarkLink = this.bookmarkButton = null;
    this._headerRef?.dispose();
    this.header?.remove();
    // Without a header, prepare builds a new one, which then fits the next post.
    this._headerRef = this.header = null;
  }

  protected showUpdate(hasNewAppearance: boolean) {
    const { post, renderer } = this;
    const former = post && renderer?.posts.get(post.id)?.el;
    // If the post has no card yet, there is nothing to update.
    if (!former) return;
    // Counts and buttons are patched in place, so the rest of the card keeps its elements and
    // state.
    if (!hasNewAppearance) {
      renderer.updateLikeCount(post);
      renderer.updateLikeButton(post);
      renderer.updateBookmarkButton(post);
      if (this.bookmarkLink) actions.renderBookmark(this.bookmarkLink, post);
      renderer.updateCommentCount(post);
      return;
    }
    // Only the post is replaced: its comments may be in use.
    safeUnmount(this.translationEl);
    this.translationEl = null;
    // These references point into the old card. They are cleared so that later updates do not go
    // to elements that have left the page.
    renderer.likeCount = renderer.commentCount = renderer.likeButton = null;
    renderer.bookmarkButton = renderer.acknowledgeButton = null;
    // The renderer has to forget the old card, because the lookup after rendering must return the
    // new one.
    renderer.posts.delete(post.id);
    renderer.setOffset(0);
    renderer.render({ data: [post], total: 1 });
    const card = renderer.posts.get(post.id)?.el;
    // Moves the new card to exactly the place of the former one, wherever the renderer has put it.
    if (card) former.replaceWith(card);
    // The record that a post has of its collection does not say that it is one.
    if (this.isCollection !== isCollection(post)) {
      this.markCollection(post);
      this.refreshHeader();
    }
    completePost(this);
  }

  protected replaceContent(message: HTMLElement) {
    this.renderer?.empty();
    this.renderer?._showBlankSlate(message);
  }

  private renderContent() {
    const { post, renderer } = this;
    if (!post || !renderer) return;
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    this.widget?.classList.add(...getPostClasses(post));
    renderer.render({ data: [post], total: 1 });
    this.markCollection(post);
    completePost(this);
    comments.prepareComments(this);
    // A redraw after editing or translating is not another visit.
    if (!this.preventTracking) trackVisit(post);
  }

  private markCollection(post: ShownPost) {
    this.isCollection = isCollection(post);
    this.widget?.classList.toggle('collection', this.isCollection);
  }
}

export const legacyPostPage = new LegacyPostPage();

declare global {
  interface WeUi {
    post?: LegacyPostPage;
  }
}
export default zura.deploy('we.ui.post', () => legacyPostPage);
