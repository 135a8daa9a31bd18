/** The picture of a new comment: selected or dropped, uploaded immediately, and previewed until the comment is sent. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { setMarkup } from '~/foundation/app/markup';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import type { ErrorRecord, ImageVariants } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import textUtil from '~/ui/util/text';
import uiUtil from '~/ui/util/ui';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { isSafePictureFile } from '~/ui/written/pictures';
import type { CommentsRenderer, FormKind } from './CommentsRenderer';
import { createCommentImage } from './images';

/**
 * Lets a comment form take one picture, from a file dialog or by dropping it. `addImageParts`
 * builds the elements and stores them on the thread under names that begin with the form kind, so
 * both kinds share this code. `_onUploadImage` obtains the file, `upload` checks and sends it, and
 * `_renderImagePreview` stores the answer in the `ImageData` field, from which submitting takes
 * it. Because the form can be closed or replaced while waiting, `upload` compares form elements
 * before it touches the thread's state.
 */
export const getInvitation = () =>
  we.i18n.get(
    App.isMobile ? 'rendering.comments.compose.upload' : 'rendering.comments.compose.upload.desktop',
  );

/**
 * During a drag the browser reveals only the types, not the files. Dragged text or links have no
 * `Files` type and are left to the browser.
 */
export const hasFiles = (event: DragEvent): boolean => !!event.dataTransfer?.types.includes('Files');

/** Returns false and shows an error if the file is too large or no safe picture. */
export function checkFile(file: FileHandle): boolean {
  if (!isSafePictureFile(file)) {
    uiUtil.defaultOnError(we.i18n.get('error.FileUpload.wrong-type'));
    return false;
  }
  const limit = textUtil.getMaxFileUploadSize();
  // A file of exactly the limit fits. An unknown size counts as 0 and passes.
  const fits = (file.fileSize() ?? 0) <= limit;
  if (!fits)
    uiUtil.defaultOnError(we.i18n.getMarkup('error.FileUpload.too-big', [textUtil.formatBytes(limit)]));
  return fits;
}

export function reportUploadError(error: Partial<ErrorRecord>) {
  if (error.type?.includes('wrong-type')) uiUtil.defaultOnError(error);
  else uiUtil.defaultOnUploadError(error);
}

export function addImageParts(thread: CommentsRenderer, kind: FormKind, form: HTMLFormElement) {
  const preview = domUtil.createEl('div', 'image-upload-preview', null, null, form);
  const area = domUtil.createEl('div', 'image-upload-area', null, null, form);
  const description = domUtil.createEl('div', 'image-upload-descr', getInvitation(), null, area);
  const input = domUtil.createEl(
    'div',
    'image-upload-input',
    null,
    { role: 'button', tabindex: 0, 'aria-label': we.i18n.get('rendering.comments.compose.upload') },
    area,
  );
  thread[`${kind}ImagePreview`] = preview;
  thread[`${kind}ImageArea`] = area;
  thread[`${kind}ImageInput`] = input;
  thread[`${kind}ImageData`] = null;
  input.addEventListener('click', event => thread._onUploadImage(kind, event));

  const invite = (isOver: boolean) => {
    area.classList.toggle('dropzone', isOver);
    setMarkup(description, isOver ? we.i18n.get('rendering.comments.compose.upload.drop') : getInvitation());
  };
  form.addEventListener('dragover', event => {
    if (!hasFiles(event)) return;
    // Without this the browser would not permit a drop here.
    event.preventDefault();
    // `dragover` fires repeatedly while the pointer is over the form, so the text is changed only
    // once.
    if (!area.classList.contains('dropzone')) invite(true);
  });
  form.addEventListener('dragleave', event => {
    // `dragleave` also fires when the pointer moves onto a child of the form. Only a target
    // outside it, or none when the pointer leaves the window, ends the invitation.
    if (hasFiles(event) && !form.contains(event.relatedTarget as Node | null)) invite(false);
  });
  form.addEventListener('drop', event => {
    if (!hasFiles(event)) return;
    invite(false);
    thread._onUploadImage(kind, event);
  });
}

export function _onUploadImage(this: CommentsRenderer, kind: FormKind, event: MouseEvent | DragEvent) {
  event.preventDefault();
  const form = this[`${kind}Form`];
  // The input is a `div`, on which `disabled` has no effect of its own, so this check is what
  // stops a second upload.
  if (!form || !this[`${kind}ImageArea`] || this[`${kind}ImageInput`]?.hasAttribute('disabled')) return;
  if (event.type === 'click') {
    // The form is passed along because the dialog can stay open for long; `upload` drops the file
    // if the form has changed by then.
    getRuntimeAdapter().requestFile({ type: 'image' }, file => void upload(this, kind, form, file, 'click'));
    return;
  }
  // If several files are dropped, the first one is used.
  const [file] = (event as DragEvent).dataTransfer?.files ?? [];
  if (file) void upload(this, kind, form, new WebFileHandle(file, file.name), 'drop');
}

/** Disables the upload and submit buttons during an upload. */
function setUploading(thread: CommentsRenderer, kind: FormKind, isUploading: boolean) {
  thread[`${kind}Form`]?.classList.toggle('uploading', isUploading);
  thread[`${kind}ImageInput`]?.toggleAttribute('disabled', isUploading);
  thread[`${kind}Btn`]?.toggleAttribute('disabled', isUploading);
}

async function upload(
  thread: CommentsRenderer,
  kind: FormKind,
  form: HTMLFormElement,
  file: FileHandle,
  source: 'click' | 'drop',
) {
  const { blur, preloadImgProm } = uiUtil;
  const isOpen = () => thread[`${kind}Form`] === form;
  const area = thread[`${kind}ImageArea`];
  if (!isOpen() || !area) return;
  if (!checkFile(file)) return;
  if (App.isTouchDevice) blur();
  setUploading(thread, kind, true);
  const spinner = new Spinner({ parent: area });
  try {
    const image = await thread.imageUploadApi.uploadImage('comment', file);
    we.api.trackFileUpload(source, 1, 'comment-image');
    const preview = image.compact ?? image.original_scaled;
    // The `catch` below receives this, so an answer without a usable address is reported like a
    // failed upload.
    if (!preview?.url) throw { type: 'unknown-error' };
    // Waiting lets the preview appear with its picture loaded. A failure here is ignored, since
    // the upload itself has succeeded.
    await preloadImgProm(preview.url).catch(() => null);
    if (isOpen()) {
      // The former picture is removed first, because `_renderImagePreview` changes nothing if it
      // cannot create the new one.
      thread._resetComposeImage(kind);
      thread._renderImagePreview(kind, image);
      thread.keepDraft(kind);
    }
  } catch (failure) {
    if (isOpen()) reportUploadError(failure as Partial<ErrorRecord>);
  } finally {
    spinner.wrapper.remove();
    // A form opened meanwhile has its own button state, which this upload must not change.
    if (isOpen()) setUploading(thread, kind, false);
  }
}

export function _renderImagePreview(this: CommentsRenderer, kind: FormKind, image: ImageVariants) {
  const picture = createCommentImage(image, this[`${kind}Textarea`]?.value.trim() ?? '');
  const preview = this[`${kind}ImagePreview`];
  if (!picture || !preview) return;
  // Set only after the check above, so a picture that cannot be previewed is not sent either.
  this[`${kind}ImageData`] = image;
  this[`${kind}Form`]?.classList.add('with-image');
  const label = we.i18n.get('rendering.comments.compose.upload.remove');
  const remove = createTextEl('span', 'remove-action we-icon', IconChar.trash, {
    role: 'button',
    tabindex: 0,
    'aria-label': label,
    title: App.isTouchDevice ? null : label,
  });
  remove.classList.toggle('clickable', App.isTouchDevice);
  remove.addEventListener('click', () => {
    this._resetComposeImage(kind);
    this.keepDraft(kind);
    // The focused button has just been removed with the preview, so the focus would otherwise be
    // lost.
    this[`${kind}ImageInput`]?.focus();
  });
  preview.replaceChildren(picture, remove);
}

export function _resetComposeImage(this: CommentsRenderer, kind: FormKind = 'compose') {
  if (!this[`${kind}ImageArea`]) return;
  this[`${kind}ImageData`] = null;
  this[`${kind}Form`]?.classList.remove('with-image');
  this[`${kind}ImagePreview`]?.replaceChildren();
  this[`${kind}ImageInput`]?.removeAttribute('disabled');
}
