/** Renders the comment list, page by page, with its "load more" button. */
import { domUtil } from '~/foundation/app/domUtil';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import type { Comment } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { CommentModel } from './CommentModel';
import type { CommentsRenderer } from './CommentsRenderer';
import { getDraft } from './drafts';
import type { CommentPage } from './options';
import { ScrollAnchor } from './ScrollAnchor';

const REPLIES_PER_PAGE = 5;
const footerActions = '.action-like, .action-unlike, .comment-like-count, .action-reply';

/** Builds the thread. Call it before the first page, and again after `empty`. */
export function prepare(this: CommentsRenderer) {
  const { options, widget } = this;
  if (options.showHeadline) widget.append(createTextEl('h2', '', options.showHeadline));
  const list = domUtil.createEl('div', 'comments-list', null, null, widget);
  this.commentsList = list;
  domUtil.on(list, 'click', '.comment-actions', event => this._onClickActions(event));
  domUtil.on(list, 'click', footerActions, event => this._onFooterAction(event));

  if (options.showLoadMoreButton) {
    const kind = options.isReplyThread ? 'replies.' : '';
    const text = we.i18n.get(`rendering.comments.${kind}${this.isAscending ? 'load-older' : 'load-more'}`);
    const button = createTextEl('button', 'load-more light', text, { type: 'button', tabindex: 0 });
    this.loadMoreButton = button;
    showButton(button, false);
    if (this.isAscending) list.before(button);
    else list.after(button);
    button.addEventListener('click', () => this._onLoadMore());
  }
  const mayWrite = options.rights.includes(AccessRight.CREATE_COMMENT);
  // What was begun before the comments were switched off stays.
  if (options.showComposeForm && (mayWrite || getDraft('compose', options.parentID)))
    this._renderComposeForm('compose');
  options.parent.append(widget);
  AppVisibility.unsubscribe(this.dateWatcher);
  this.dateWatcher = AppVisibility.subscribe('resume', () => updateDates(this));
}

function updateDates({ _commentsByID, commentsList }: CommentsRenderer) {
  for (const element of commentsList?.querySelectorAll<HTMLElement>(':scope > .comment') ?? []) {
    const comment = _commentsByID.get(element.dataset.commentId ?? '');
    const date = element.querySelector(':scope > h4 > .published');
    if (comment && date) date.textContent = new CommentModel(comment).creationDate ?? '';
  }
}

/** Removes the comments, but not the form for a new one, which may be in use. Unsent replies and edits are drafts. */
export function clearComments(this: CommentsRenderer) {
  this._onFinishEdit();
  for (const entry of this._renderedComments.values()) if (entry !== true) entry.repliesRenderer.dispose();
  this._renderedComments.clear();
  this._commentsByID.clear();
  this.countedAhead.clear();
  this.commentsList?.replaceChildren();
  this.spinner = this.blankSlate = null;
  this.renderToken = {};
  this.total = null;
  this.offset = 0;
  this.isEmpty = true;
}

function showButton(button: HTMLElement, isShown: boolean) {
  button.style.display = isShown ? '' : 'none';
  if (isShown) button.removeAttribute('aria-hidden');
  else button.setAttribute('aria-hidden', 'true');
}

/** Renders a page. In an ascending thread, older comments are inserted at the top while the scroll position is kept. */
export function render(this: CommentsRenderer, { data = [], total = 0 }: CommentPage) {
  if (!total || !data.length) return showBlankSlate(this);
  this.isEmpty = false;
  this.blankSlate?.remove();
  this.blankSlate = null;
  this.total = total;
  this.offset += data.filter(({ id }) => !this.countedAhead.delete(id)).length;

  const place = this.heldPlace ?? ScrollAnchor.of(this.commentsList?.querySelector(':scope > .comment'));
  this.heldPlace = null;
  this.renderComment(data, 0, this.isAscending);
  if (this.loadMoreButton && this.hasMore()) showButton(this.loadMoreButton, true);
  if (this.isAscending) place?.restore();
  returnFocus(this);
}

function showBlankSlate(thread: CommentsRenderer) {
  const { showBlankSlate: text } = thread.options;
  if (!thread.isEmpty || !text || thread.blankSlate) return;
  thread.blankSlate = createTextEl('div', 'blank-slate', text);
  thread.commentsList?.append(thread.blankSlate);
}

/** Restores the focus to the "load more" button, which is hidden while the next page is loading. */
function returnFocus(thread: CommentsRenderer) {
  const isLost = !document.activeElement || document.activeElement === document.body;
  if (thread.hadFocusOnLoadMore && isLost)
    (thread.hasMore() ? thread.loadMoreButton : thread.widget)?.focus({ preventScroll: true });
  thread.hadFocusOnLoadMore = false;
}

/**
 * Renders the comments from `index` on, skipping known ones. With `isUpdate`, the new element is stored in
 * `_editCommentUpdatedEl` for the caller to insert.
 */
export function renderComment(
  this: CommentsRenderer,
  comments: Comment[],
  index = 0,
  prepend = false,
  isUpdate = false,
): void {
  if (index >= comments.length) return;
  const comment = comments[index];
  const goOn = () => this.renderComment(comments, index + 1, this.isAscending, isUpdate);
  if (!comment?.id || (this._renderedComments.has(comment.id) && !isUpdate)) {
    goOn();
    return;
  }

  if (!this._renderedComments.has(comment.id)) this._renderedComments.set(comment.id, true);
  this._commentsByID.set(comment.id, comment);
  let element: HTMLElement;
  try {
    element = this._renderComment(comment);
  } catch (error) {
    reportError(error);
    goOn();
    return;
  }
  const insert = () => {
    insertComment(this, element, comment, prepend, isUpdate);
    goOn();
  };
  const { renderToken } = this;
  if (this.options.useSynchronousRendering || isUpdate) insert();
  else requestAnimationFrame(() => renderToken === this.renderToken && insert());
}

function insertComment(
  thread: CommentsRenderer,
  element: HTMLElement,
  { id, comments }: Comment,
  prepend: boolean,
  isUpdate: boolean,
) {
  const hasReplies = !!comments?.total && !!comments.data?.length;
  if (hasReplies) element.classList.add('has-replies');
  if (isUpdate) {
    thread._editCommentUpdatedEl = element;
    return;
  }
  if (prepend) thread.commentsList?.prepend(element);
  else thread.commentsList?.append(element);
  if (element.classList.contains('can-edit') && !thread._editCommentEl && getDraft('edit', id))
    thread._onEdit(element, id, false);
  if (hasReplies) thread._createReplyRenderer(element, id, comments.rights ?? [], comments);
  else if (thread.options.showActions.reply && getDraft('compose', id))
    thread._createReplyRenderer(element, id, comments?.rights ?? []);
}

/** Renders a changed comment again. An open edit form is kept. */
export function replaceComment(this: CommentsRenderer, comment: Comment) {
  const former = this.findComment(comment.id);
  if (!former) return;
  this.renderComment([comment], 0, false, true);
  const element = this._editCommentUpdatedEl;
  this._editCommentUpdatedEl = null;
  if (!element) return;
  if (this._editCommentEl === former && this.editForm) {
    element.classList.add('editing');
    element.querySelector('p')?.before(this.editForm);
    this._editCommentEl = element;
  }
  former.replaceWith(element);
}

/**
 * Further comments of a post are loaded by the owner, further replies by the thread itself, which then calls `onSettled`.
 */
export function _onLoadMore(this: CommentsRenderer, onSettled?: (isLoaded: boolean) => void) {
  const { loadMoreButton: button, options, renderToken } = this;
  if (!button) return;
  this.hadFocusOnLoadMore = document.activeElement === button;
  if (typeof options.showLoadMoreButton === 'function') {
    options.showLoadMoreButton(button);
    return;
  }
  const { isReplyThread, parentID } = options;
  if (!isReplyThread || !parentID) return;

  showButton(button, false);
  this.showLoading();
  const settle = (next: () => void) => {
    if (renderToken !== this.renderToken) return;
    this.hideLoading();
    next();
  };
  const load = (offset: number, limit: number) => {
    we.api
      .getCommentReplies(parentID, { limit, offset })
      .done(page =>
        settle(() => {
          // New replies have moved this page: load all of them, so that none is missing or in the wrong place.
          const added = (page?.total ?? 0) - (this.total ?? 0);
          if (offset && added > 0) return load(0, offset + limit + added);
          if (!offset) this.clearComments();
          this.render(page);
          onSettled?.(true);
        }),
      )
      .fail(error =>
        settle(() => {
          this.onError(error);
          showButton(button, true);
          onSettled?.(false);
        }),
      );
  };
  load(this.offset, REPLIES_PER_PAGE);
}
