/** The forms to write and edit comments, and the "be the first to comment" button. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Id } from '~/foundation/server/records';
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import uiUtil from '~/ui/util/ui';
import { CommentInput } from './CommentInput';
import type { CommentsRenderer, FormKind } from './CommentsRenderer';
import { getEditableText } from './commentText';
import { getDraft, saveDraft } from './drafts';
import { addImageParts } from './upload';

const PICTURE_SIZE = 27;
/**
 * Shared by all threads on the page, so that the field ids, which the labels refer to, do not
 * collide. It is raised before use, so the first id is "comment-field-1".
 */
let labelCount = 0;

/** Threads with a form for new comments, by the id of the post or comment they belong to. */
export const threadsWithForm = new Map<Id, CommentsRenderer>();

function getLabel(isReply: boolean, kind: FormKind): string {
  if (kind === 'edit') return we.i18n.get('rendering.comments.actions.edit');
  return we.i18n.get(
    isReply ? 'rendering.comments.replies.compose.placeholder' : 'rendering.comments.compose.placeholder',
  );
}

/**
 * Renders the form for new comments below the list, or creates the edit form, which the caller inserts into the
 * comment.
 */
export function _renderComposeForm(this: CommentsRenderer, kind: FormKind, text = '', autoFocus = false) {
  const { isReplyThread, accessorLink } = this.options;
  const isEdit = kind === 'edit';
  // For an edit, `_editCommentData` must be set before this call, as `openForm` does. Without an
  // id, `getDraft` finds nothing and the form starts with `text`.
  const draftID = isEdit ? this._editCommentData?.id : this.options.parentID;
  const draft = getDraft(kind, draftID);
  this.widget.classList.remove('hide-comments');
  const form = domUtil.createEl('form', 'comment-form');
  // Only a reply form without a draft starts as a preview; focusing its field removes the class.
  form.classList.toggle('preview', isReplyThread && !isEdit && !draft);
  form.classList.toggle('edit-mode', isEdit);
  form.addEventListener('submit', event => this._onSubmitForm(kind, event));
  form.addEventListener('input', () => this.keepDraft(kind));
  // The names of the fields are built from `kind`: `composeForm` or `editForm`, and likewise for
  // the text field, the button and the image. This lets a new comment and an edit be open side by
  // side.
  this[`${kind}Form`] = form;
  // An edit form is left out of the map and the widget: `openForm` places it before the paragraph
  // of the comment.
  if (!isEdit) {
    this.widget.append(form);
    if (this.options.parentID) threadsWithForm.set(this.options.parentID, this);
  }

  labelCount += 1;
  const id = `comment-field-${labelCount}`;
  if (isReplyThread) form.append(uiUtil.getUserPic(we.authMgr.getUser(), PICTURE_SIZE));
  form.append(createTextEl('label', 'comment-label', getLabel(isReplyThread, kind), { for: id }));
  const container = domUtil.createEl('div', 'comment-field', null, null, form);
  // A draft takes precedence over `text`, even if the draft's text is empty, because `??` falls
  // through only on null and undefined. Otherwise text that the user has deleted would reappear.
  mount(
    container,
    <BaseProviders>
      <CommentInput
        ref={field => {
          this[`${kind}Textarea`] = field;
        }}
        id={id}
        defaultValue={draft?.text ?? text}
        autoFocus={autoFocus}
        defaultHeight={isReplyThread ? 60 : 80}
        accessorLink={accessorLink}
        onFocus={() => form.classList.remove('preview')}
        data-snap-ignore-onfocus={App.isIOS || undefined}
      />
    </BaseProviders>,
  );
  this.recordFormContainer(container);

  addImageParts(this, kind, form);
  this[`${kind}Btn`] = createTextEl(
    'button',
    'save-comment default',
    isEdit ? we.i18n.get('save') : we.i18n.get('rendering.comments.compose.submit'),
    { type: 'submit' },
  );
  form.append(this[`${kind}Btn`] as HTMLElement);
  if (isEdit) {
    // A button in a form submits it unless another type is given, so cancelling needs an explicit
    // one.
    const cancel = createTextEl(
      'button',
      'cancel-edit light neutral',
      we.i18n.get('rendering.comments.compose.cancel'),
      {
        type: 'reset',
      },
    );
    cancel.addEventListener('click', () => this._onCancelEdit());
    form.append(cancel);
  }
  // If there is a draft, its image alone counts, even a missing one. A picture removed during an
  // edit therefore does not return from the record.
  const image = draft ? draft.image : isEdit && this._editCommentData?.image;
  if (image) this._renderImagePreview(kind, image);
  if (draft && draftID) this._followSending(kind, draftID);
}

/** Saves the form's content as a draft, or deletes the draft if nothing has changed. */
export function keepDraft(this: CommentsRenderer, kind: FormKind) {
  // A new comment has no record, so the comparison below is made with an empty text and no image.
  const record = kind === 'edit' ? this._editCommentData : null;
  const id = kind === 'edit' ? record?.id : this.options.parentID;
  if (!id) return;
  const text = this[`${kind}Textarea`]?.value ?? '';
  const image = this[`${kind}ImageData`];
  // The stored text is converted to its editable form first, since the field holds that form: a
  // stored "Caf&eacute;" would otherwise differ from an untouched "Café". Images are compared by
  // the URL of the original; two missing ones count as equal.
  const isUnchanged =
    text === getEditableText(record?.text) && image?.original?.url === record?.image?.original?.url;
  // Passing undefined deletes the draft, so undoing all changes by hand leaves nothing behind.
  saveDraft(kind, id, isUnchanged ? undefined : { text, image });
}

/**
 * Undoes `hideComposeFormBehindBeTheFirst`. The button is merely hidden here and stays referenced
 * until that method removes it.
 */
export function showComposeForm(this: CommentsRenderer, focus?: boolean) {
  this.widget.classList.remove('hide-comments');
  this.bethefirstBtn?.classList.add('hide');
  if (focus) this.composeTextarea?.focus();
}

/** Replaces the form by a "be the first to comment" button, unless something has been written already. */
export function hideComposeFormBehindBeTheFirst(this: CommentsRenderer) {
  const { parentElement } = this.widget;
  // The button is placed beside the widget, not inside it, so a parent is required. A restored
  // draft counts as written text too, because it is the initial value of the field.
  if (!parentElement || this.composeTextarea?.value) return;
  this.widget.classList.add('hide-comments');
  // Removes the button of an earlier call, so that repeated calls do not add a second one.
  this.bethefirstBtn?.remove();
  this.bethefirstBtn = null;
  // Without a form there is nothing the button could open, so the comments are hidden without a
  // replacement.
  if (!this.composeForm) return;
  const button = domUtil.createEl('button', 'light comments-bethefirst', null, {
    type: 'button',
    tabindex: 0,
  });
  button.append(createIcon(IconChar.commentBubble), ' ', we.i18n.get('post.comments.bethefirst'));
  button.addEventListener('click', () => this.showComposeForm(true));
  parentElement.append(button);
  this.bethefirstBtn = button;
}
