/**
 * The editor field for an image per locale, such as a post's header image. On desktops the image is cropped in a
 * dialog; mobile devices toggle between 16:9 and the full image.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { StoredMedia } from '~/foundation/server/records';
import type { ImagePurpose } from '~/foundation/server/rest/ImageUploadApi';
import { IconChar } from '~/ui/icons/IconChar';
import { FileUpload, type UploadValue } from '~/ui/media/upload/FileUpload';
import { createIcon } from '~/ui/util/elements';
import { defaultOnError, highlight } from '~/ui/util/ui/feedback';
import type { Dialog } from '~/ui/widgets/dialog/Dialog';
import { isSafePicture } from '~/ui/written/pictures';
import type { EditorImageValue, FieldContents } from '../../FormContents';
import { LocalizedField, type LocalizedFieldOptions } from '../LocalizedField';
import { renderMediaFieldFrame } from '../renderMediaFieldFrame';
import { isCutTo16to9, isSameVariant, variantNames, withRatio } from './imageVariants';

/** Uploads through the media API have `resourceInfo` instead of variants. */
type ImageValue = EditorImageValue & Partial<StoredMedia>;

interface ImageUploadFieldOptions extends LocalizedFieldOptions<ImageValue> {
  tooltip?: string;
  placeholder?: string;
  allowedFileTypes?: string;
  /** Refuses pictures that are not shown because any colleague could send them. */
  safePicturesOnly?: boolean;
  /** In bytes. */
  fileSizeLimit?: number;
  uploadType?: ImagePurpose;
  useMediaAPI?: boolean;
  /** The property of the value whose `url` is used for the preview. */
  resultProperty?: string;
  previewType?: string;
  showPreview?: boolean;
  autoUpdatePreview?: boolean;
  allowCropping?: boolean;
  /** Called whenever an upload starts or ends. */
  onBlockStateChange?: () => void;
}

/**
 * A value counts as changed only through these members. `resourceInfo` is among them because
 * uploads through the media API have no variants that could differ.
 */
const comparedMembers = [...variantNames, 'resourceInfo'] as const;

export class ImageUploadField extends LocalizedField<ImageValue, ImageUploadFieldOptions> {
  _uploader?: FileUpload;
  /**
   * Exists only on mobile devices with `allowCropping`; without it, `_renderCropToggle` returns at
   * once and `_isOriginalScale` stays false.
   */
  _cropToggle?: HTMLElement;
  /** True while the image is cropped to 16:9; the toggle then offers the full image. */
  _isOriginalScale = false;
  /**
   * Kept so that `dispose` can hide it, and so that a second click does not open another dialog
   * over an open one.
   */
  private _cropDialog?: Dialog;

  render(parent: HTMLElement) {
    const { options } = this;
    const container = renderMediaFieldFrame(parent, options);
    const canCrop = options.allowCropping === true;
    this.container = container;
    this._uploader = new FileUpload({
      className: 'editor-field-upload',
      id: `editor-field-${this.slug}`,
      parent: container,
      accepts: options.allowedFileTypes,
      safePicturesOnly: options.safePicturesOnly,
      allowedFileSize: options.fileSizeLimit,
      resultProperty: options.resultProperty ?? (options.useMediaAPI ? 'resourceInfo' : 'wide'),
      uploadType: options.uploadType,
      useMediaAPI: options.useMediaAPI,
      placeholderText: options.placeholder,
      showPreview: options.showPreview,
      autoUpdatePreview: options.autoUpdatePreview,
      previewType: options.previewType === 'img' ? 'img' : 'figure',
      returnFullResult: true,
      // The native shell reports no progress.
      showProgress: !App.isNative,
      canCancel: true,
      customElements: canCrop && !App.isMobile ? [this._createCropButton()] : [],
      tabindex: 0,
      // The field is blocked from the start of an upload to its end. `PrimaryMediaField` relies on
      // this to refuse a switch while a result is still to come.
      onBeforeUpload: () => this._setUploading(true),
      onAfterUpload: () => this._setUploading(false),
      onUploadDone: result => this._onUploadDone(result),
      onRemoveFile: () => this._onRemoveFile(),
    });
    if (canCrop && App.isMobile) {
      this._cropToggle = domUtil.createEl(
        'button',
        'crop-toggle clickable',
        null,
        { type: 'button' },
        container,
      );
      this._cropToggle.addEventListener('click', () => this._toggleRatio());
      this._renderCropToggle(false);
    }
  }

  /**
   * With a locale this reads the stored contents, which lag behind the uploader until `saveValue`
   * runs. Without one it reads what the uploader holds now.
   */
  getValue(locale?: string) {
    return locale ? this.contents[locale] : (this._uploader?.getValue() as ImageValue | null | undefined);
  }

  /**
   * Changes only the uploader and the toggle, not `contents`. Callers that need the value stored
   * at once call `saveValue` afterwards, as `_toggleRatio` does.
   */
  setValue(value: ImageValue | null | undefined) {
    this._uploader?.setValue(value);
    this._renderCropToggle(!!value && isCutTo16to9(value));
  }

  /**
   * The result is true, the first locale whose entry is empty, or false if there are no entries at
   * all. With `{ en: image, de: null }` it is 'de', with `{}` it is false. Compare the result with
   * true, because a returned locale is truthy as well.
   */
  override checkRequired(skipSave = false): boolean | string {
    if (!this.options.required) return true;
    const contents = this.getContents(skipSave);
    const locales = Object.keys(contents);
    return locales.find(locale => !contents[locale]) ?? locales.length > 0;
  }

  focus() {
    this._uploader?.elements.input.focus();
  }

  highlight() {
    this.focus();
    highlight(this._uploader?.elements.container);
  }

  /**
   * Selecting the current locale again returns early, so a running upload goes on. On a real
   * switch the upload is cancelled, because `_onUploadDone` puts its result into whichever
   * language the field shows by then.
   */
  override switchLanguage(locale?: string, skipSave = false) {
    if (locale === this._currentLocale) return;
    super.switchLanguage(locale, skipSave);
    this._uploader?.cancelCalls();
  }

  /**
   * Builds the change set for saving: a new or different image is listed with its whole value, a
   * removed one as null, and an unchanged one is left out. Locales are taken from `getAllLocales`,
   * so one that has only a baseline is covered, too.
   */
  override getUpdatedContents(skipSave = false): FieldContents<ImageValue> {
    const contents = this.getContents(skipSave);
    const updated: FieldContents<ImageValue> = {};
    for (const locale of this.getAllLocales()) {
      const value = contents[locale];
      const old = this._oldContents[locale];
      // Empty on both sides is no change, whether the entry is null or missing.
      if (!value && !old) continue;
      const isSame = value && old && comparedMembers.every(name => isSameVariant(value[name], old[name]));
      if (!isSame) updated[locale] = value ?? null;
    }
    return updated;
  }

  /** Unlike in the change set, a variant that exists only in the baseline is not a change. */
  override hasContentChanged(locale?: string): boolean {
    // Without a locale there is nothing to compare, so the answer is the cautious one: changed.
    if (!locale) return true;
    const value = this.contents[locale];
    const old = this._oldContents[locale];
    // If either side is empty, it is a change only when the other is not: an added or a removed
    // image.
    if (!value || !old) return !value !== !old;
    return comparedMembers.some(name => value[name] && !isSameVariant(value[name], old[name]));
  }

  dispose() {
    // Blocks have to be released before `container` is cleared: from then on `_setUploading`
    // ignores the end of an upload and would never unblock. The loop covers more than one open
    // block.
    while (this.isBlocked()) this.unblock();
    this._cropDialog?.hide();
    this._uploader?.dispose();
    this.container?.remove();
    this.container = undefined;
  }

  private _setUploading(isUploading: boolean) {
    // The uploader may still report after `dispose`; such calls are dropped.
    if (!this.container) return;
    if (isUploading) this.block();
    else this.unblock();
    // Called after the state has changed, so a listener that asks `isBlocked` gets the new state.
    this.options.onBlockStateChange?.();
  }

  private _onUploadDone(result: UploadValue) {
    // Only a full result object can be stored; an empty or plain string result leaves the field as
    // it is.
    if (!this.container || !result || typeof result === 'string') return;
    // The server merges contents, so the previous image's crop must be removed explicitly with null.
    this.setValue({ ...result, crop: null });
    this.saveValue();
    // `setValue` has derived the toggle from the size of `wide` and shows "off" if the result has
    // no size. A new upload has no custom crop, so the toggle is set to the 16:9 state regardless.
    this._renderCropToggle(true);
  }

  private _onRemoveFile() {
    const locale = this._requireLocale();
    // If the baseline has an image, the null entry records its removal. An image that was never
    // stored just loses its entry.
    if (this._oldContents[locale]) this.contents[locale] = null;
    else delete this.contents[locale];
    this.focus();
  }

  private _createCropButton(): HTMLElement {
    const button = domUtil.createEl('button', 'light neutral action-crop', null, { type: 'button' });
    button.textContent = we.i18n.get('editor.field.upload.crop');
    button.addEventListener('click', () => this._openCropDialog().catch(reportLoadFailure));
    return button;
  }

  /**
   * The dialog's code is loaded on the first use, so the field can change between the click and
   * the opening. That is why the state is checked again after the import.
   */
  private async _openCropDialog() {
    const image = this.getValue();
    if (!image?.original?.url) return;
    // Checked before anything is loaded, because the cropper is given this very URL.
    if (this.options.safePicturesOnly && !isSafePicture(image.original.url))
      return defaultOnError(we.i18n.get('error.FileUpload.wrong-type'));
    const { openCropDialog } = await import('./openCropDialog');
    // Compares by identity: if another image was set or the language was switched during the
    // import, the dialog would edit an image that is no longer shown. Two quick clicks both get
    // this far, and the second one finds the first dialog open.
    const isStale = !this.container || image !== this.getValue();
    if (isStale || this._cropDialog?.widget.classList.contains('open')) return;
    // The cropped image goes into the uploader only; it reaches `contents` with the next
    // `saveValue`.
    this._cropDialog = openCropDialog(image, cropped => this.setValue(cropped));
  }

  private _toggleRatio() {
    const image = this.getValue();
    if (!image?.original) return;
    // `_isOriginalScale` is true while the image is cut to 16:9, so its negation asks for the
    // other state. `setValue` then updates the flag from the new variants.
    this.setValue(withRatio(image, !this._isOriginalScale));
    this.saveValue();
  }

  /**
   * The only place that writes `_isOriginalScale`, which keeps the flag and the label in step. The
   * label names the state passed in, and the former icon and text are replaced.
   */
  private _renderCropToggle(is16to9: boolean) {
    if (!this._cropToggle) return;
    this._isOriginalScale = is16to9;
    const label = is16to9
      ? we.i18n.get('editor.field.upload.crop.switch-ratio.on')
      : we.i18n.get('editor.field.upload.crop.switch-ratio.off');
    this._cropToggle.replaceChildren(createIcon(IconChar.croppingIcon), label);
  }
}
