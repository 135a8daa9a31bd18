/** Sends a comment or an edit and shows the result in the thread. */
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { limitTime } from '~/foundation/server/api/limitTime';
import type { Comment, Id } from '~/foundation/server/records';
import { signInOffer } from '~/foundation/server/signInOffer';
import uiUtil from '~/ui/util/ui';
import type { CommentsRenderer, FormKind } from './CommentsRenderer';
import { getSentText } from './commentText';
import { threadsWithForm } from './composing';
import { createComment } from './createComment';
import { followComment, sendComment } from './sendComment';

/**
 * Submits the compose or edit form and brings the answer into whichever thread now shows that
 * form. `_onSubmitForm` starts the request through `sendComment`, and `lockWhile` keeps the form
 * unchanged until the promise settles. A form rendered while a request is still running joins it
 * through `_followSending`. On both paths a new comment ends in `insertNewComment`, where
 * `_renderedComments` keeps it from appearing twice, while an edit goes to `_onEditDone`.
 */
export function _onSubmitForm(this: CommentsRenderer, kind: FormKind, event: Event) {
  event.preventDefault();
  const { defaultOnError } = uiUtil;
  const { parentID, isReplyThread } = this.options;
  const form = this[`${kind}Form`];
  const field = this[`${kind}Textarea`];
  const button = this[`${kind}Btn`];
  const edited = kind === 'edit' ? this._editCommentData : null;
  // An edit is sent under the edited comment's own id, a new comment under the id of its parent.
  const id = edited?.id ?? parentID;
  if (!form || !field || !id) return;
  const text = field.value.trim();
  if (!text) return defaultOnError(we.i18n.get('rendering.comments.compose.submit.error'));
  // `setUploading` disables the button during an upload, so no comment goes out before its picture
  // is there.
  if (button?.disabled) return;

  const image = this[`${kind}ImageData`];
  const sentText = getSentText(text, edited?.text);
  const body = { text: sentText, ...(image && { image }) };
  const shown = this._commentsByID.values();
  const result = sendComment(kind, id, { text, image }, () =>
    edited
      ? limitTime(we.api.updateComment(id, { text: sentText, image }))
      : createComment({ parentID: id, isReply: isReplyThread, body, shown }, () =>
          (isReplyThread ? we.api.createCommentReply : we.api.createComment)(id, body),
        ),
  );
  // `clearComments` assigns a new object, so comparing identities later shows whether the list was
  // emptied meanwhile.
  const { renderToken } = this;
  // This registers the unlocking before the handlers below, so the form is unlocked by the time
  // the error handler focuses the button.
  lockWhile(this, kind, result);
  result.then(
    comment => {
      // The thread may have been rendered again while the request was running.
      const thread = renderToken === this.renderToken ? this : threadsWithForm.get(parentID || '');
      if (!thread) return;
      if (edited) return thread._onEditDone(comment);
      showNewComment(thread, comment, text);
      thread.notifyParent(thread.options.showComposeForm, parentID);
    },
    error => {
      if (this.isDisposed) return;
      if (!signInOffer.isOpen) Accessibility.attemptFocus(button);
      defaultOnError(error);
    },
  );
}

/** The form contains what is being sent until that has arrived. */
function lockWhile(thread: CommentsRenderer, kind: FormKind, result: Promise<Comment>) {
  // Both elements are held here, so exactly what was locked is unlocked, even if the thread has a
  // new form by then.
  const field = thread[`${kind}Textarea`];
  const button = thread[`${kind}Btn`];
  uiUtil.setBtnLoading(button, true, we.i18n.get('rendering.comments.compose.submit.loading'), true);
  field?.readonly(true);
  const unlock = () => {
    field?.readonly(false);
    uiUtil.setBtnLoading(button, false);
  };
  result.then(unlock, unlock);
}

/** For a form that is rendered while its content is being sent, or after a restart. */
export function _followSending(this: CommentsRenderer, kind: FormKind, id: Id) {
  const result = followComment(kind, id, this.options.isReplyThread);
  if (!result) return;
  const form = this[`${kind}Form`];
  const text = this[`${kind}Textarea`]?.value.trim() ?? '';
  lockWhile(this, kind, result);
  result.then(
    comment => {
      // If the form was replaced meanwhile, this handler leaves its successor alone.
      if (form !== this[`${kind}Form`]) return;
      if (kind === 'edit') return this._onEditDone(comment);
      clearForm(this, text);
      // Another tab may have sent it. A page that is still loading contains it.
      if (!this.spinner) insertNewComment(this, comment);
    },
    () => {},
  );
}

function clearForm(thread: CommentsRenderer, sentText: string) {
  const { composeForm: form, composeTextarea: field } = thread;
  // Only a form that still contains the sent text is emptied. After sending "Hi", a field with "Hi
  // " is cleared, but "Hi there" stays.
  if (!form || field?.value.trim() !== sentText) return;
  form.classList.toggle('preview', thread.options.isReplyThread);
  form.reset();
  field.value = '';
  thread._resetComposeImage();
}

function insertNewComment(thread: CommentsRenderer, comment: Comment) {
  if (thread._renderedComments.has(comment.id)) return;
  thread.count(1);
  // `render` leaves ids in this set out of its offset: a page of 5 that contains this comment
  // advances it by 4.
  thread.countedAhead.add(comment.id);
  thread.renderComment([comment], 0, !thread.isAscending);
}

function showNewComment(thread: CommentsRenderer, comment: Comment, sentText: string) {
  const { isReplyThread } = thread.options;
  clearForm(thread, sentText);
  insertNewComment(thread, comment);
  if (!isReplyThread) return void Accessibility.attemptFocus(thread.composeBtn);
  const element = thread.findComment(comment.id);
  // A plain element takes focus from a script only with a `tabindex`; -1 keeps it out of the tab
  // order.
  element?.setAttribute('tabindex', '-1');
  element?.focus();
}
