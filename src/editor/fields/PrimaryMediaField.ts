/**
 * Lets the editor choose between a header image and a video. It has no value of its own: it shows one of the form's two
 * fields, or the choice between them, and clears the hidden field.
 */
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { copy } from '~/ui/util/common';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { highlight } from '~/ui/util/ui/feedback';
import { PrimaryMediaMode } from '../constants';
import type { EditorImageValue, FieldContents } from '../FormContents';
import type { ImageUploadField } from './image/ImageUploadField';
import { LocalizedField, type LocalizedFieldOptions } from './LocalizedField';
import { renderMediaFieldFrame } from './renderMediaFieldFrame';
import type { VideoField } from './video/VideoField';

interface PrimaryMediaFieldOptions extends LocalizedFieldOptions<string> {
  /** Label of the button that returns to the choice. */
  switchLabel?: string;
  imgBtnText?: string;
  videoBtnText?: string;
  imageField: ImageUploadField;
  videoField: VideoField;
}

const { CHOOSER, IMAGE, VIDEO } = PrimaryMediaMode;

function setShown(element: HTMLElement | undefined, isShown: boolean) {
  if (element) element.style.display = isShown ? '' : 'none';
}

export class PrimaryMediaField extends LocalizedField<string, PrimaryMediaFieldOptions> {
  currentMode: PrimaryMediaMode = CHOOSER;
  private _cancelBtn?: HTMLElement;
  private _btnWrapper?: HTMLElement;
  private _dividerLabel?: HTMLElement;
  /** Stored images that are hidden because of a video, by locale. They are removed from the image field's baseline. */
  private _hiddenImages: FieldContents<EditorImageValue> = {};

  get hiddenImages(): Readonly<FieldContents<EditorImageValue>> {
    return this._hiddenImages;
  }

  get mode() {
    return this.currentMode;
  }

  get imageField() {
    return this.options.imageField;
  }

  get videoField() {
    return this.options.videoField;
  }

  render(parent: HTMLElement) {
    const { switchLabel = '', imgBtnText = '', videoBtnText = '' } = this.options;
    this.container = renderMediaFieldFrame(parent, this.options);
    this.container.classList.add('primary-media-toggle');
    this._cancelBtn = this._createButton(
      'primary-media-cancel-btn clickable light no-styles',
      CHOOSER,
      switchLabel,
    );
    parent.append(this._cancelBtn);

    this._dividerLabel = createTextEl('span', '', we.i18n.get('or'));
    const divider = domUtil.createEl('div', 'divider');
    divider.append(this._dividerLabel);
    this._btnWrapper = domUtil.createEl('div', 'upload-btn-container', null, null, this.container);
    this._btnWrapper.append(
      this._createButton('image-upload-btn light', IMAGE, createIcon(IconChar.picture2), imgBtnText),
      divider,
      this._createButton('video-upload-btn light', VIDEO, createIcon(IconChar.video), videoBtnText),
    );

    this.imageField.render(parent);
    this.videoField.render(parent);
    this.videoField.onDelete = () => this._showHiddenImage();
  }

  /** Clears only the inputs; the two fields store the change when they are saved. */
  switchMode(mode: PrimaryMediaMode, openDialog = false) {
    if (!this.container) return;
    const { imageField, videoField } = this;
    this.currentMode = mode === IMAGE || mode === VIDEO ? mode : CHOOSER;
    if (mode !== IMAGE) imageField.setValue(null);
    if (mode !== VIDEO) videoField.setValue(null);
    setShown(imageField.container, mode === IMAGE);
    setShown(videoField.container, mode === VIDEO);
    setShown(this.container, this.currentMode === CHOOSER);
    setShown(this._cancelBtn, this.currentMode !== CHOOSER);
    if (mode === VIDEO && openDialog) requestAnimationFrame(() => videoField.openVideoDialog());
  }

  override switchLanguage(locale?: string) {
    if (!locale || locale === this._currentLocale) return;
    this._currentLocale = locale;
    this._showStoredMedia();
  }

  /** The form has already refreshed the two fields. */
  override refreshContents() {
    this._hiddenImages = {};
    if (this._currentLocale) this._showStoredMedia();
  }

  override checkRequired(): boolean {
    return !this.options.required || !!this.imageField.getValue() || !!this.videoField.getValue();
  }

  highlight() {
    if (this.mode === IMAGE) return this.imageField.highlight();
    if (this.mode === VIDEO) return this.videoField.highlight();
    this._focus();
    highlight(this._btnWrapper);
    highlight(this._dividerLabel);
  }

  dispose() {
    this._cancelBtn?.remove();
    this.container?.remove();
    this.container = undefined;
  }

  getValue() {
    return '';
  }

  setValue() {}
  override saveValue() {}
  override addLanguage() {}
  override removeLanguage() {}
  override setContentsForLocale() {}
  override setBaseline() {}

  private _showStoredMedia() {
    const locale = this._requireLocale();
    const { imageField, videoField } = this;
    const hasImage = !!imageField.getContents(true)[locale];
    if (!videoField.getContents(true)[locale]) return this.switchMode(hasImage ? IMAGE : CHOOSER);
    this.switchMode(VIDEO);
    if (!hasImage) return;
    // Showing the video must not delete the stored image.
    imageField.saveValue();
    this._hiddenImages[locale] = imageField._oldContents[locale];
    imageField._oldContents[locale] = null;
  }

  /** Readers see the hidden image as soon as the video is gone, so the editor must see it, too. */
  private _showHiddenImage() {
    const locale = this._requireLocale();
    const image = this._hiddenImages[locale];
    if (!image) return;
    delete this._hiddenImages[locale];
    this.imageField._oldContents[locale] = image;
    this.switchMode(IMAGE);
    this.imageField.setValue(copy(image));
    this._focus();
  }

  private _choose(mode: PrimaryMediaMode) {
    // The result of a running upload would end up in a hidden field.
    if (this.imageField.isBlocked()) return;
    const locale = this._requireLocale();
    // The editor now clears both, so the hidden image must be deleted, too.
    if (this._hiddenImages[locale]) this.imageField._oldContents[locale] = this._hiddenImages[locale];
    delete this._hiddenImages[locale];
    this.switchMode(mode, true);
    this._focus();
  }

  private _focus() {
    if (this.mode === IMAGE) this.imageField.focus();
    else if (this.mode === VIDEO) this.videoField.focus();
    else this._btnWrapper?.querySelector('button')?.focus();
  }

  private _createButton(className: string, mode: PrimaryMediaMode, ...content: (Node | string)[]) {
    const button = domUtil.createEl('button', className, null, { type: 'button', tabindex: 0 });
    button.append(...content);
    button.addEventListener('click', () => this._choose(mode));
    return button;
  }
}
