/**
 * Base class of the older and the current post page: chooses the post to show, handles changed records, and opens as a
 * page or an overlay. A single page object serves all posts: opening a post from another one replaces it.
 */
import { App } from '~/foundation/app/App';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Post, User } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import type { NavigationData } from '~/navigation/page';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { ViewBase } from '~/navigation/pages/ViewBase';
import { returnToPlace } from '~/navigation/returnToPlace';
import { name } from '~/ui/util/ui/people/names';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import type { CommentsRenderer } from '../comments/CommentsRenderer';
import { isCommentBegun } from '../comments/drafts';
import * as comments from './postView/comments';
import type { PostHeaderButton } from './postView/header';
import { createPlaceholder, getAppearance, getPostType, type ShownPost } from './postView/shownPost';

/** Stay open beneath a post that is opened from above them. */
const keptPages = ['bookmarks', 'editor'];

export abstract class BasePostPage extends ViewBase {
  override post: ShownPost | null = null;
  /** Content type in the singular, as in URLs. Undefined until it is known. */
  type?: string;
  preventTracking = false;
  /** The comment to scroll to, such as that of a notification. */
  targetComment?: comments.TargetComment;
  /** Null in the public area, whose visitors see no comments. */
  commentsRenderer: CommentsRenderer | null = null;
  adminLink: PostHeaderButton | null = null;
  statsLink: PostHeaderButton | null = null;

  abstract scrollToCommentSection(target?: 'textarea' | null, field?: Element | null): void;
  /** Call it when a comment has been added to (1) or removed from (-1) the post's count. */
  abstract countComments(change: 1 | -1): void;
  protected abstract getTitle(): string;
  /** Shows a newer record of the post, which is already in `post`. */
  protected abstract showUpdate(hasNewAppearance: boolean): void;
  /** Shows a message instead of the post. */
  protected abstract replaceContent(message: HTMLElement): void;
  /** Builds the missing parts of the page for the post chosen by `beforeShow`. */
  protected abstract prepare(data: NavigationData, state: { wasShown: boolean; isOther: boolean }): void;

  readonly _loadComments = comments._loadComments;

  beforeShow(data?: NavigationData): Promise<void> | undefined {
    if (this.isClosing) return this.showOnceClosed(data);
    const postID = String(data?.postID ?? '').replace(/\s+/g, '');
    if (!postID) {
      this._skipNavigation = true;
      setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
      return undefined;
    }
    const post: ShownPost = we.cacheMgr.getPost(postID) ?? createPlaceholder(postID);
    const wasShown = NavigationMgr.history.includes(this);
    const isOther = this.post?.id !== post.id;
    if (!wasShown) returnToPlace.remember(post.id);
    else {
      this.uncover(isOther);
      if (isOther) this.dispose(true);
    }

    this.post = post;
    this.preventTracking = !!data?.preventTracking;
    this.scrollToComments = !!data?.scrollToComments;
    this.targetComment =
      data?.commentID && !data.focusComments ? comments.createTarget(String(data.commentID)) : undefined;
    this.type = getPostType(post, data?.postType);
    this.title = this.headerTitle = this.getTitle();
    this._asOverlay = App.isMobile;
    this._classes = [`post-${post.id}`, ...(this._asOverlay ? [getOverlayTransition()] : [])];

    this.prepare(data ?? {}, { wasShown, isOther });
    // For example a notification about a new comment on the open post.
    if (wasShown && !isOther && data?.scrollToComments && !data.focusComments) this.loadChanges();
    this._skipNavigation = wasShown;
    if (isOther && (App.isMobile || wasShown))
      setTimeout(() => scrollToTop(App.isMobile ? this.content : null), App.isIOS ? 10 : 0);
    return undefined;
  }

  /** Loads the open post and its comments again. */
  loadChanges() {
    this.reload();
    comments.reloadComments(this);
  }

  /** Call it after a user has changed their name. */
  updateAuthorName(user: User) {
    const authors = this.widget?.querySelectorAll<HTMLElement>('.comment [data-author-id]') ?? [];
    for (const author of authors) if (author.dataset.authorId === user.id) author.textContent = name(user);
  }

  /**
   * Saves a changed record of the current post. Returns false if there is nothing to show; if the post is gone, the
   * page closes.
   */
  protected takeRecord(record: Post): boolean {
    const former = this.post;
    if (record.id !== former?.id) return false;
    if (record.deleted) {
      we.cacheMgr.removePost(record);
      we.cacheMgr.dispatchPostsChanged(record.id);
      this.leave();
      return false;
    }
    const isOwnDraft = !former.published && we.authMgr.hasRight('MODIFY', record.rights);
    // Without the channel, the record would be loaded again and a translation lost.
    const complete = record.channel ? record : { ...record, channel: former.channel };
    this.post = we.cacheMgr.savePost(complete) ?? complete;
    if (!record.published && !isOwnDraft) {
      this.leave();
      for (const id of ['feed', 'archive', 'bookmarks']) {
        const page = NavigationMgr.isPageShown(id);
        if (page) page.refresh?.();
      }
      return false;
    }
    return true;
  }

  /** Call it after rendering a cached post, which may be outdated. It stays if the request fails. */
  protected reload() {
    const { post } = this;
    if (!post || post.short || linksStore.hasAction(post, 'original')) return;
    const cached = we.cacheMgr.getPost(post.id);
    const call = we.api.getArticle(post.id);
    call.fail(error => {
      if (this.post?.id !== post.id || !isGone(error) || App.isPublic) return;
      if (!this.isCommentBegun) return this.showGone();
      comments.showRefusal(this.commentsRenderer, we.i18n.get('rendering.comments.compose.gone'));
    });
    call.done((answer: ShownPost | null) => {
      const shown = this.post;
      if (shown?.id !== post.id || !answer?.id || answer.short) return;
      // The user has liked or translated it meanwhile, which the response may not contain.
      if (we.cacheMgr.getPost(post.id) !== cached) return;
      const appearance = getAppearance(shown);
      const record = answer.channel ? answer : { ...answer, channel: shown.channel };
      this.post = we.cacheMgr.savePost(record) ?? record;
      const hasNewAppearance = getAppearance(record) !== appearance;
      if (hasNewAppearance) we.cacheMgr.dispatchPostsChanged(record.id);
      this.showUpdate(hasNewAppearance);
      comments.updateComments(this);
    });
  }

  /** For a post that was deleted, or that this user may no longer see. */
  protected showGone() {
    const { post } = this;
    if (post && we.cacheMgr.removePost(post)) we.cacheMgr.dispatchPostsChanged(post.id);
    this.commentsRenderer?.empty();
    // Only the back button stays.
    this._getHeaderButtons(true);
    this._refreshHeader();
    const wayOut = we.i18n.get(this._asOverlay ? 'back' : 'external.home');
    this.replaceContent(createBlankSlate(we.i18n.get('post.gone'), () => this.leave(), wayOut));
  }

  /** Whether somebody has begun a comment, a reply or an edit here, which must not vanish while they write. */
  get isCommentBegun(): boolean {
    const comments = this.commentsRenderer?.widget.querySelectorAll<HTMLElement>('.comment') ?? [];
    const ids = [...comments].map(({ dataset }) => dataset.commentId);
    return isCommentBegun([this.post?.id, ...ids]);
  }

  private get isClosing(): boolean {
    const transition = NavigationMgr.isTransitioning as { method?: unknown; page?: unknown } | null;
    return transition?.page === this && transition.method === NavigationMgr.hideOverlay;
  }

  /** Another post may be opened while the previous one is still closing. */
  private showOnceClosed(data?: NavigationData) {
    return new Promise<void>(resolve => {
      const stop = NavigationMgr.on('onOverlayClosed', () => {
        stop();
        resolve(this.beforeShow(data));
      });
    });
  }

  /** Closes everything above the post. On desktops these are dialogs, which belong to the previous post. */
  private uncover(isOther: boolean) {
    if (!App.isMobile && isOther) NavigationMgr.hideAllDialogs();
    if (!App.isMobile || NavigationMgr.getPage() === this) return;
    const kept = keptPages.map(id => NavigationMgr.isPageShown(id)).filter(page => !!page);
    // For the same post (refreshed beneath the editor) also keep the overlays below it, to which Back leads.
    const beneath = isOther ? [] : NavigationMgr.history.slice(0, NavigationMgr.history.indexOf(this));
    NavigationMgr.hideAllOverlays([this, ...kept, ...beneath], { skipTransition: 'allExceptLast' });
  }

  private leave() {
    if (this._asOverlay) this._onClose();
    else NavigationMgr.goTo(we.getHomeLink());
  }
}
