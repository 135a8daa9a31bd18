/** Edits one of the user's own comments in place. Only one can be edited at a time. */
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Comment, Id } from '~/foundation/server/records';
import { safeUnmount } from '~/foundation/state/dom/mount';
import uiUtil from '~/ui/util/ui';
import type { CommentsRenderer } from './CommentsRenderer';
import { getEditableText } from './commentText';
import { saveDraft } from './drafts';

export function _onEdit(this: CommentsRenderer, element: HTMLElement | undefined, id: Id, focus = true) {
  const record = this._commentsByID.get(id);
  if (!element || !record) return;
  // The draft of another edit stays until that is saved.
  this._editCommentEl?.classList.remove('editing');
  this._onFinishEdit();
  if (!linksStore.hasAction(record, 'retranslate')) return openForm(this, element, record, focus);

  // Load the original first, so that a translation does not replace it.
  const { renderToken } = this;
  linksStore
    .performAction<Comment>(record, 'retranslate')
    ?.done(original => {
      if (renderToken !== this.renderToken) return;
      this.replaceComment(original);
      openForm(this, this.findComment(id), original, focus);
    })
    .fail(uiUtil.defaultOnError);
}

function openForm(
  thread: CommentsRenderer,
  element: HTMLElement | undefined,
  record: Comment,
  focus: boolean,
) {
  if (!element) return;
  thread._editCommentEl = element;
  thread._editCommentData = record;
  const accessors = linksStore.getAction(record.parent, 'accessors');
  if (accessors) thread.setAccessorHypermedia(accessors);
  thread._renderComposeForm('edit', getEditableText(record.text), focus);
  if (thread.editForm) element.querySelector(':scope > p')?.before(thread.editForm);
  element.classList.add('editing');
  if (focus) thread.editTextarea?.focus();
}

export function _onCancelEdit(this: CommentsRenderer) {
  const element = this._editCommentEl;
  element?.classList.remove('editing');
  if (this._editCommentData) saveDraft('edit', this._editCommentData.id);
  this._onFinishEdit();
  returnFocus(element);
}

export function _onEditDone(this: CommentsRenderer, comment: Comment) {
  if (this._editCommentData?.id === comment.id) this._onFinishEdit();
  this.replaceComment(comment);
  returnFocus(this.findComment(comment.id));
}

/** The removed form had the focus: move it to the comment's menu button. */
function returnFocus(comment?: HTMLElement | null) {
  if (!document.activeElement || document.activeElement === document.body)
    Accessibility.attemptFocus(comment?.querySelector(':scope > .comment-actions'));
}

/** Removes the form; each edit creates a new one. */
export function _onFinishEdit(this: CommentsRenderer) {
  const { editForm } = this;
  this._editCommentEl = this._editCommentData = null;
  this.editForm = this.editImageData = null;
  safeUnmount(editForm?.querySelector('.comment-field'));
  editForm?.remove();
}
