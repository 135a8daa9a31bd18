/** Loads and counts the comments below a post, and scrolls to them. `CommentsRenderer` renders them. */
import { App } from '~/foundation/app/App';
import { retryWhileShown } from '~/foundation/runtime/retryLoads';
import type { ApiCall } from '~/foundation/server/api';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Id } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { getHeaderOffset, scrollToPosition } from '~/ui/util/ui/scrolling';
import { type CommentActionInfo, CommentsRenderer } from '../../comments/CommentsRenderer';
import { getDraft } from '../../comments/drafts';
import { abortOnAction, mayShowComments } from '../../comments/holdInView';
import { ScrollAnchor } from '../../comments/ScrollAnchor';
import { getPostPath } from '../../models/paths';
import { canComment } from '../../models/postState';
import type { BasePostPage } from '../BasePostPage';

const FIRST_PAGE = 5;
const LATER_PAGE = 10;
const FIRST_PAGE_DELAY = 10;
/** In ms. Waits until a newly opened post has scrolled to its top. */
const FORM_DELAY = 20;
/** In px, between the header and the first comment. */
const GAP = 16;
/** In px. Space for the comment field and its buttons at the bottom of the window on desktops. */
const ROOM_FOR_FIELD = 294;

export interface TargetComment {
  id: Id;
  /** The comment to which it replies, once that is known. */
  parentID?: Id;
  /** How many pages may still be loaded for it. */
  pagesLeft: { comments: number; replies: number };
  /** Set while it is looked for. Aborted if the user acts meanwhile. */
  search?: AbortController;
}

export const createTarget = (id: Id): TargetComment => ({ id, pagesLeft: { comments: 4, replies: 5 } });

/** Keeps the page's height until the comments are loaded again, so that a re-rendered post does not jump. */
export function freezeHeight({ scroller }: BasePostPage) {
  if (scroller) scroller.style.minHeight = `${scroller.offsetHeight}px`;
}

const releaseHeight = ({ scroller }: BasePostPage) => scroller?.style.removeProperty('min-height');

/** Hides the comment field until the first comments are loaded, because they would push it down. */
export const showForm = ({ commentsRenderer }: BasePostPage, isShown = true) =>
  commentsRenderer?.widget.classList.toggle('awaits-comments', !isShown);

export function prepareComments(page: BasePostPage) {
  const { post, commentsRenderer: thread, type } = page;
  if (!post || !thread || !canComment(post)) {
    releaseHeight(page);
    return;
  }
  thread.setAccessorHypermedia(linksStore.getAction(post, 'accessors'));
  thread.setParentID(post.id);
  thread.setPageLink(getPostPath(post.id, type));
  thread.setRights(post.comments?.rights ?? []);
  thread.prepare();
  showForm(page, !post.comments?.total);
  const { renderToken, composeForm } = thread;
  const soon = (next: () => void, delay: number) =>
    setTimeout(() => renderToken === thread.renderToken && next(), delay);
  if (post.comments?.total) {
    soon(() => page._loadComments(), FIRST_PAGE_DELAY);
    return;
  }
  if (page.scrollToComments && composeForm)
    soon(() => page.scrollToCommentSection('textarea', composeForm), FORM_DELAY);
  else thread.hideComposeFormBehindBeTheFirst();
  releaseHeight(page);
}

/** Loads the next page that may contain the target, and then scrolls. Returns false if there is none. */
function loadTarget(page: BasePostPage, thread: CommentsRenderer, target: TargetComment): boolean {
  const { pagesLeft, parentID } = target;
  if (!target.search) {
    target.search = new AbortController();
    abortOnAction(target.search);
    const { renderToken } = thread;
    we.api
      .getComment(target.id)
      .done(comment => {
        if (comment?.parentType === 'comment') target.parentID = comment.parentID;
      })
      .always(() => {
        if (page.targetComment === target && renderToken === thread.renderToken) scrollOnce(page);
      });
    return true;
  }
  const parent = parentID && thread._renderedComments.get(parentID);
  if (!parent) {
    if (!thread.hasMore() || !pagesLeft.comments) return false;
    pagesLeft.comments -= 1;
    page._loadComments();
    return true;
  }
  if (parent === true || !parent.repliesRenderer.hasMore() || !pagesLeft.replies) return false;
  pagesLeft.replies -= 1;
  parent.repliesRenderer._onLoadMore(isLoaded => {
    if (!isLoaded) pagesLeft.replies = 0;
    scrollOnce(page);
  });
  return true;
}

function scrollOnce(page: BasePostPage) {
  const { commentsRenderer: thread, targetComment: target } = page;
  if (page.scrollToComments && thread && target) {
    const selector = `[data-comment-id=${JSON.stringify(target.id)}]`;
    const comment = thread.widget.querySelector<HTMLElement>(selector);
    const isOver = target.search?.signal.aborted || !mayShowComments(thread.widget);
    if (!comment && !isOver && loadTarget(page, thread, target)) return;
    page.targetComment = undefined;
    if (isOver) {
      page.scrollToComments = false;
      return;
    }
    if (comment) {
      page.scrollToComments = false;
      comment.tabIndex = -1;
      comment.focus({ preventScroll: true });
      return comment.scrollIntoView({ block: 'center' });
    }
  }
  if (page.scrollToComments) page.scrollToCommentSection();
  page.scrollToComments = false;
}

export function _loadComments(this: BasePostPage) {
  const { post, commentsRenderer: thread } = this;
  if (!post || !thread) return;
  const { loadMoreButton: button, renderToken } = thread;
  const showButton = (isShown: boolean) => {
    if (!button) return;
    button.style.display = isShown ? '' : 'none';
    button.setAttribute('aria-hidden', String(!isShown));
  };
  // Another post, or the same one rendered again, has a new thread.
  const isCurrent = () => this.post?.id === post.id && renderToken === thread.renderToken;
  showButton(false);
  thread.showLoading();
  const offset = thread.getOffset();
  we.api
    .getArticleComments(post.id, { limit: offset ? LATER_PAGE : FIRST_PAGE, offset })
    .always(() => {
      if (!isCurrent()) return;
      thread.hideLoading();
      showForm(this);
    })
    .done(page => {
      if (!isCurrent()) return;
      // New comments have moved this page: load all of them, so that none is missing or in the wrong place.
      const added = (page?.total ?? 0) - (thread.total ?? 0);
      const reload = offset && added > 0 && reloadComments(this, offset + LATER_PAGE + added);
      if (reload) return void reload.fail(() => isCurrent() && thread.render(page));
      thread.render(page ?? {});
      releaseHeight(this);
      scrollOnce(this);
    })
    .fail(error => {
      if (!isCurrent()) return;
      thread.onError(error);
      releaseHeight(this);
      showButton(true);
      // Meanwhile, the button may have been pressed.
      const isMissing = () => isCurrent() && !thread.spinner && thread.getOffset() === offset;
      retryWhileShown(thread.widget, () => isMissing() && this._loadComments());
    });
}

/**
 * Loads the comments again, and then replaces the shown ones. `count` is the number to load; by default as many as are
 * shown.
 */
export function reloadComments(page: BasePostPage, count?: number): ApiCall<unknown> | undefined {
  const { post, commentsRenderer: thread } = page;
  if (!post || !thread?.commentsList) return undefined;
  const { renderToken } = thread;
  const limit = Math.max(FIRST_PAGE, count ?? thread.getOffset());
  return we.api.getArticleComments(post.id, { limit, offset: 0 }).done(list => {
    if (page.post?.id !== post.id || renderToken !== thread.renderToken || !list?.total) return;
    const first = thread.commentsList?.querySelector<HTMLElement>(':scope > .comment');
    const place = ScrollAnchor.of(first);
    freezeHeight(page);
    thread.clearComments();
    // This may be the first page: in a busy or hidden window, the post's new record arrives before `_loadComments` runs.
    showForm(page);
    thread.showComposeForm();
    thread.render(list);
    showWhetherClosed(page);
    releaseHeight(page);
    const same = thread.findComment(first?.dataset.commentId ?? '');
    if (same) place?.restore(same);
    scrollOnce(page);
  });
}

/** Says below each begun comment or reply why it can no longer be sent. Without `reason`, removes that. */
export function showRefusal(thread: CommentsRenderer | null, reason?: string) {
  if (!thread) return;
  const { composeForm: form, options } = thread;
  form?.querySelector('.comment-refusal')?.remove();
  if (reason && getDraft('compose', options.parentID))
    form
      ?.querySelector('.comment-field')
      ?.after(createTextEl('p', 'comment-refusal', reason, { role: 'status' }));
  for (const entry of thread._renderedComments.values())
    if (entry !== true) showRefusal(entry.repliesRenderer, reason);
}

const showWhetherClosed = ({ post, commentsRenderer }: BasePostPage) =>
  showRefusal(
    commentsRenderer,
    post && !canComment(post) ? we.i18n.get('rendering.comments.compose.closed') : undefined,
  );

/** Call it when the post's record has changed: comments may have been switched on or off, or be the first ones. */
export function updateComments(page: BasePostPage) {
  const { post, commentsRenderer: thread } = page;
  if (!post || !thread) return;
  showWhetherClosed(page);
  if (!canComment(post)) {
    if (!page.isCommentBegun) thread.empty();
  } else if (!thread.commentsList) prepareComments(page);
  else if (thread.isEmpty && !thread.spinner && post.comments?.total) reloadComments(page);
}

export function onCommentSent(page: BasePostPage, parentID: Id) {
  if (page.post?.id === parentID) page.countComments(1);
}

export function onCommentAction(
  page: BasePostPage,
  action: 'delete' | 'publish' | 'unpublish',
  parentID: Id,
  info?: CommentActionInfo,
) {
  // Unpublished comments are already excluded from the count.
  if (page.post?.id !== parentID || info?.stateBeforeDelete === 'unpublished') return;
  page.countComments(action === 'publish' ? 1 : -1);
}

const getTop = (element: Element) => element.getBoundingClientRect().top + window.scrollY;

/** Scrolls to the comments or to the field for a new one. */
export function scrollToCommentSection(
  this: BasePostPage,
  target?: 'textarea' | (string & {}) | null,
  textarea?: Element | null,
) {
  const { content, commentsRenderer } = this;
  if (target === 'textarea' && textarea) {
    if (App.isMobile) scrollToPosition(content, content?.scrollHeight ?? 0);
    else scrollToPosition(window, getTop(textarea) + ROOM_FOR_FIELD - window.innerHeight);
    return;
  }
  const list = commentsRenderer?.commentsList;
  if (!list) return;
  if (App.isMobile) list.scrollIntoView();
  else scrollToPosition(window, getTop(list) - (getHeaderOffset() ?? 0) - GAP);
}

export const createCommentsRenderer = (page: BasePostPage, parent: HTMLElement) =>
  new CommentsRenderer({
    parent,
    showActions: {
      translate: true,
      delete: (parentID, info) => onCommentAction(page, 'delete', parentID, info),
      unpublish: parentID => onCommentAction(page, 'unpublish', parentID),
      publish: parentID => onCommentAction(page, 'publish', parentID),
      like: true,
      reply: true,
      edit: true,
    },
    showAuthorLinks: true,
    showLoadMoreButton: () => page._loadComments(),
    showComposeForm: parentID => onCommentSent(page, parentID),
    sort: 'ASC',
    useSynchronousRendering: true,
  });
