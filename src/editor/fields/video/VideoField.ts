/** The editor field for a video per locale. It shows the video's thumbnail and opens the video dialog. */
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { cssUrl } from '~/ui/util/inertHtml';
import { highlight } from '~/ui/util/ui/feedback';
import { isSafePicture } from '~/ui/written/pictures';
import type { EditorVideoValue } from '../../FormContents';
import { isSameVariant } from '../image/imageVariants';
import { LocalizedField, type LocalizedFieldOptions } from '../LocalizedField';
import { renderMediaFieldFrame } from '../renderMediaFieldFrame';
import { VideoDialog } from './VideoDialog';

interface VideoFieldOptions extends LocalizedFieldOptions<EditorVideoValue> {
  editBtnText?: string;
  placeholder?: string;
  tooltip?: string;
}

/**
 * The value shown is `_value`, and setValue() keeps the picture and buttons in step with it. The
 * dialog works on its own and hands back a complete video, which replaces the value as a whole.
 */
export class VideoField extends LocalizedField<EditorVideoValue, VideoFieldOptions> {
  /** Called after the user has deleted the video. */
  onDelete?: () => void;
  private _value?: EditorVideoValue | null;
  private _elements?: { preview: HTMLElement; addButton: HTMLElement; editButton: HTMLElement };
  /**
   * Set exactly while the dialog is open, which also prevents a second one.
   */
  private _dialog?: VideoDialog;

  /**
   * The add button and the edit button open the same dialog. Which of them gets the focus depends
   * on whether there is a value.
   */
  render(parent: HTMLElement) {
    const { placeholder = '', editBtnText = '' } = this.options;
    this.container = renderMediaFieldFrame(parent, this.options);
    this.container.classList.add('video-upload');
    const preview = domUtil.createEl('div', 'video-field-preview', null, null, this.container);
    const createButton = (className: string, content: Node | string, onClick: () => void) => {
      const button = domUtil.createEl('button', className, null, { type: 'button', tabindex: 0 });
      button.append(content);
      button.addEventListener('click', onClick);
      return button;
    };

    const addButton = createButton(
      'video-upload-placeholder-container clickable file-upload',
      createTextEl('div', 'placeholder', placeholder),
      () => this.openVideoDialog(),
    );
    const editButton = createButton('light neutral clickable video-edit-btn', editBtnText, () =>
      this.openVideoDialog(),
    );
    // The value is cleared before focusing, so the focus goes to the add button and not to the
    // edit button.
    const deleteButton = createButton('clickable we-icon video-delete-btn light', IconChar.trash, () => {
      this.setValue(null);
      this.focus();
      this.onDelete?.();
    });
    deleteButton.setAttribute('aria-label', we.i18n.get('VideoDialog.cancel'));
    const buttons = domUtil.createEl('div', 'video-buttons-container');
    buttons.append(editButton, deleteButton);
    preview.append(addButton, createIcon(IconChar.video), buttons);
    this._elements = { preview, addButton, editButton };
  }

  openVideoDialog() {
    if (!this.container || this._dialog) return;
    // Blocked until _onDialogClosed() or dispose() unblocks the field.
    this.block();
    this._dialog = new VideoDialog({
      data: this._value,
      useIframely: true,
      // The block element is only for the rich-text editor and is not stored.
      onDoneCallback: ({ html: _html, ...video }) => this._onDialogClosed(video),
      onAbortCallback: () => this._onDialogClosed(),
    });
  }

  getValue() {
    return this._value;
  }

  /**
   * Works before render() as well: the value is kept, and the missing elements are skipped. It
   * does not save, so _onDialogClosed() calls saveValue() afterwards.
   */
  setValue(value: EditorVideoValue | null | undefined) {
    this._value = value;
    const thumbnail = value?.thumbnail?.url;
    // Any colleague may write picture posts.
    const isShown = thumbnail && isSafePicture(thumbnail);
    // The empty string removes the previous picture. A video whose thumbnail is not shown still
    // gets `has-video` below.
    if (this.container) this.container.style.backgroundImage = isShown ? cssUrl(thumbnail) : '';
    this._elements?.preview.classList.toggle('has-video', !!value);
  }

  /**
   * Saving first brings the stored contents up to date before the check; `skipSave` leaves them
   * untouched.
   */
  override checkRequired(skipSave = false): boolean {
    if (!skipSave) this.saveValue();
    return !this.options.required || !!this._value;
  }

  /**
   * Without a locale there is nothing to compare, so the content counts as changed.
   */
  override hasContentChanged(locale?: string): boolean {
    if (!locale) return true;
    const value = this.contents[locale];
    const old = this._oldContents[locale];
    // Null and undefined both mean no video: null against undefined is unchanged, while a video
    // against null is a change.
    if (!value || !old) return !value !== !old;
    // Only the URL and the thumbnail count. A different title or size alone is not a change.
    return value.url !== old.url || !isSameVariant(value.thumbnail, old.thumbnail);
  }

  focus() {
    (this._value ? this._elements?.editButton : this._elements?.addButton)?.focus();
  }

  highlight() {
    this.focus();
    highlight(this.container);
    highlight(this._elements?.addButton);
  }

  /**
   * The dialog's hide() calls neither callback, so _onDialogClosed() does not run and the blocks
   * must be released here. The loop releases them all, however many there are.
   */
  dispose() {
    while (this.isBlocked()) this.unblock();
    this._dialog?.hide();
    this.container?.remove();
    this.container = undefined;
  }

  private _onDialogClosed(video?: EditorVideoValue) {
    // Cleared first, so that the dialog can be opened again even after it was cancelled.
    this._dialog = undefined;
    this.unblock();
    // Cancelling keeps the old value and saves nothing.
    if (!video) return;
    this.setValue(video);
    this.saveValue();
    // Must follow setValue(), since focus() picks the button by the new value.
    this.focus();
  }
}
