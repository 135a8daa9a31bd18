/** Sends a comment or an edit and shows the result in the thread. */
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { Comment } from '~/foundation/server/records';
import { signInOffer } from '~/foundation/server/signInOffer';
import uiUtil from '~/ui/util/ui';
import type { CommentsRenderer, FormKind } from './CommentsRenderer';
import { getSentText } from './commentText';
import { threadsWithForm } from './composing';
import { createComment } from './createComment';
import { saveDraft } from './drafts';

export function _onSubmitForm(this: CommentsRenderer, kind: FormKind, event: Event) {
  event.preventDefault();
  const { setBtnLoading, defaultOnError } = uiUtil;
  const { parentID, isReplyThread } = this.options;
  const form = this[`${kind}Form`];
  const field = this[`${kind}Textarea`];
  const button = this[`${kind}Btn`];
  const edited = kind === 'edit' ? this._editCommentData : null;
  const id = edited?.id ?? parentID;
  if (!form || !field || !id) return;
  const text = field.value.trim();
  if (!text) return defaultOnError(we.i18n.get('rendering.comments.compose.submit.error'));
  if (!setBtnLoading(button, true, we.i18n.get('rendering.comments.compose.submit.loading'), true)) return;

  field.readonly(true);
  const image = this[`${kind}ImageData`];
  const sentText = getSentText(text, edited?.text);
  const body = { text: sentText, ...(image && { image }) };
  const call = edited
    ? we.api.updateComment(id, { text: sentText, image })
    : createComment({ parentID: id, isReply: isReplyThread, body, shown: this._commentsByID.values() }, () =>
        (isReplyThread ? we.api.createCommentReply : we.api.createComment)(id, body),
      );
  const { renderToken } = this;
  call
    .always(() => {
      field.readonly(false);
      setBtnLoading(button, false);
    })
    .done(comment => {
      saveDraft(kind, id);
      // The thread may have been rendered again while the request was running.
      const thread = renderToken === this.renderToken ? this : threadsWithForm.get(parentID || '');
      if (!thread) return;
      if (edited) return thread._onEditDone(comment);
      showNewComment(thread, comment, text);
      thread.notifyParent(thread.options.showComposeForm, parentID);
    })
    .fail(error => {
      if (this.isDisposed) return;
      if (!signInOffer.isOpen) Accessibility.attemptFocus(button);
      defaultOnError(error);
    });
}

function showNewComment(thread: CommentsRenderer, comment: Comment, sentText: string) {
  const { composeForm: form, composeTextarea: field } = thread;
  const { isReplyThread } = thread.options;
  if (form && field?.value.trim() === sentText) {
    form.classList.toggle('preview', isReplyThread);
    form.reset();
    field.value = '';
    thread._resetComposeImage();
  }
  if (!thread._renderedComments.has(comment.id)) {
    thread.count(1);
    thread.countedAhead.add(comment.id);
    thread.renderComment([comment], 0, !thread.isAscending);
  }
  if (!isReplyThread) return void Accessibility.attemptFocus(thread.composeBtn);
  const element = thread.findComment(comment.id);
  element?.setAttribute('tabindex', '-1');
  element?.focus();
}
