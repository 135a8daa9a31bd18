/** The attachment button of the compose area, and the preview of the attached file. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import type { ShellFile } from '~/foundation/runtime/shell';
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { cssUrl } from '~/ui/util/inertHtml';
import { clearFileInput } from '~/ui/util/ui/forms';
import { isSafePictureFile } from '~/ui/written/pictures';

export interface AttachedFile {
  handle: FileHandle;
  name: string;
  isImage: boolean;
  /** Tells files apart, as phones give all pictures the same name. */
  pickedAt: number;
}

/**
 * Picking, removing and restoring a draft all go through `setFile`, which rebuilds the preview and
 * then calls `onChange`.
 */
export class AttachmentField {
  readonly widget = domUtil.createEl('div', 'upload input-group clickable light');
  file?: AttachedFile;
  private readonly input: HTMLElement;
  private previewURL?: string | null;
  private isDisabled = false;

  constructor(private readonly onChange: () => void) {
    const icon = createIcon(IconChar.attachment);
    icon.classList.add('upload-icon');
    this.input = we.useNativeUpload ? this.createNativeInput() : this.createFileInput();
    this.input.ariaLabel = we.i18n.get('widget.chat.conversation.upload');
    this.widget.append(this.input, icon);
  }

  /**
   * The native input is a `div`, on which `disabled` has no effect, so its click listener reads
   * `isDisabled` instead. The loop reaches the file input and the remove button.
   */
  setDisabled(isDisabled: boolean) {
    this.isDisabled = isDisabled;
    this.widget.classList.toggle('disabled', isDisabled);
    this.input.ariaDisabled = isDisabled ? 'true' : null;
    for (const control of this.widget.querySelectorAll('input, button'))
      control.toggleAttribute('disabled', isDisabled);
  }

  /** Without a file it removes the attached one. */
  setFile(file?: AttachedFile) {
    // A blob URL keeps its data in memory until it is revoked.
    if (this.previewURL?.startsWith('blob:')) URL.revokeObjectURL(this.previewURL);
    this.previewURL = undefined;
    for (const element of this.widget.querySelectorAll('.preview, .remove-action')) element.remove();
    // Set before the picture's URL can arrive, because the preview only shows it while `this.file`
    // is still this object.
    this.file = file;
    this.widget.classList.toggle('has-file', !!file);
    if (file) this.widget.append(this.renderPreview(file), this.renderRemoveButton());
    // Comes last: the compose area answers with `setDisabled`, which has to find the new remove
    // button in the widget.
    this.onChange();
  }

  private attach(handle: FileHandle, name: string, isImage: boolean) {
    // A file whose type says image but which fails the picture check is still attached, only with
    // the page icon instead of a thumbnail.
    this.setFile({ handle, name, isImage: isImage && isSafePictureFile(handle), pickedAt: Date.now() });
  }

  private createFileInput() {
    const input = domUtil.createEl('input', 'upload-input', null, { type: 'file', title: '' });
    input.addEventListener('change', () => {
      const file = input.files?.[0];
      if (!file) return;
      const { name, type } = file;
      this.attach(new WebFileHandle(file, name), name, type.startsWith('image'));
      // An input that keeps its value fires no `change` when the same file is picked again, for
      // example after removing it.
      clearFileInput(input);
    });
    return input;
  }

  private createNativeInput() {
    const input = domUtil.createEl('div', 'upload-input', null, { role: 'button', tabindex: 0 });
    input.addEventListener('click', () => this.isDisabled || this.pickNatively().catch(reportLoadFailure));
    return input;
  }

  private async pickNatively() {
    // Loaded only when the user picks a file; if that fails, the `catch` in the click listener
    // reports it.
    const [{ getNativeFile }, { NativeFileHandle }] = await Promise.all([
      import('~/foundation/runtime/native/getNativeFile'),
      import('~/foundation/runtime/native/NativeFileHandle'),
    ]);
    const onFinish = (picked: ShellFile | Blob) => {
      // A missing type counts as not an image, so such a file gets the video label.
      const isImage = !!picked.type?.startsWith('image');
      const name = we.i18n.get(
        isImage ? 'widget.chat.inbox.attachment.image' : 'widget.chat.inbox.attachment.video',
      );
      this.attach(new NativeFileHandle({ ...picked, name: 'attachment' }), name, isImage);
    };
    await getNativeFile({}, { onFinish });
  }

  private renderPreview(file: AttachedFile) {
    const preview = domUtil.createEl('div', 'preview');
    const thumbnail = createIcon(IconChar.page);
    preview.append(thumbnail, createTextEl('span', 'file-name', file.name));
    if (file.isImage)
      void file.handle.previewUri().then(url => {
        // The URL arrives later, when the user may have removed or replaced the file; without this
        // check, the old picture's URL would overwrite the current `previewURL`.
        if (!url || this.file !== file) return;
        this.previewURL = url;
        thumbnail.textContent = '';
        thumbnail.style.backgroundImage = cssUrl(url);
      });
    return preview;
  }

  private renderRemoveButton() {
    const button = createTextEl('button', 'remove-action negative no-styles we-icon', IconChar.trash, {
      type: 'button',
      'aria-label': we.i18n.get('FileUpload.removeBtnTitle'),
    });
    button.classList.toggle('clickable', App.isTouchDevice);
    button.addEventListener('click', () => {
      this.setFile();
      // The pressed button has just been removed together with the preview, so keyboard users
      // would otherwise lose their place.
      this.input.focus();
    });
    return button;
  }
}
