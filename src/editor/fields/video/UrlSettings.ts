/** The video dialog's view for an external video: its URL and an optional preview image. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ImageVariant } from '~/foundation/server/records';
import type { FileUpload } from '~/ui/media/upload/FileUpload';
import { isURL } from '~/ui/util/text/urls';
import { sanitizeURL } from '~/ui/util/ui/links';
import {
  createPreviewUpload,
  renderColumn,
  type VideoSettings,
  type VideoSettingsHost,
} from './videoSettings';

export class UrlSettings implements VideoSettings {
  /**
   * Public because the dialog focuses it after the user has chosen an external video.
   */
  readonly input: HTMLInputElement;
  private readonly previewUpload: FileUpload;
  /** Undefined once the user has removed a preview. */
  private storedThumbnail?: ImageVariant;
  /**
   * The preview that would be saved now. It is the same object as `storedThumbnail` until it is
   * dropped or replaced, and onInput() relies on that identity.
   */
  private thumbnail?: ImageVariant;
  private hasUrl: boolean;
  private isUploading = false;

  constructor(private readonly host: VideoSettingsHost) {
    const { container, data } = host;
    const title = we.i18n.get('VideoDialog.url.title.url');
    const isWide = !App.isCompact;
    const urlColumn = renderColumn(
      container,
      'column-url',
      isWide ? title : undefined,
      we.i18n.get('VideoDialog.url.descr.url'),
    );
    const previewColumn = renderColumn(
      container,
      'column-preview',
      isWide ? we.i18n.get('VideoDialog.url.title.preview') : undefined,
      isWide ? we.i18n.get('VideoDialog.url.descr.preview') : undefined,
    );

    const group = domUtil.createEl('div', 'input-group file', null, null, urlColumn);
    const placeholder = we.i18n.get('VideoDialog.url.placeholder.url');
    this.input = domUtil.createEl(
      'input',
      'url',
      null,
      { type: 'url', placeholder, 'aria-label': title },
      group,
    );
    this.input.value = data?.url ?? '';
    this.input.addEventListener('input', () => this.onInput());
    // A stored URL is accepted as it is; the format is checked only when the user types.
    this.hasUrl = !!data?.url;
    // A thumbnail whose URL is blank counts as none.
    this.storedThumbnail = data?.thumbnail?.url?.trim() ? data.thumbnail : undefined;
    this.thumbnail = this.storedThumbnail;

    this.previewUpload = createPreviewUpload(
      {
        parent: previewColumn,
        placeholderText: we.i18n.get('VideoDialog.url.placeholder.preview'),
        previewSrc: this.thumbnail?.url,
        onBeforeUpload: () => this.setUploading(true),
        onAfterUpload: () => this.setUploading(false),
        // The stored preview is forgotten too, otherwise retyping the stored URL would bring it
        // back.
        onRemoveFile: () => {
          this.storedThumbnail = undefined;
          this.setThumbnail();
        },
      },
      thumbnail => this.setThumbnail(thumbnail),
    );
    this.update();
  }

  getVideoData() {
    return { url: this.input.value.trim() };
  }

  getThumbnail() {
    return this.thumbnail;
  }

  dispose() {
    this.previewUpload.dispose();
  }

  /**
   * With a stored URL ending in "/1", typing "/12" drops the stored preview, and going back to
   * "/1" restores it. A picture the user uploaded stays while one valid URL is changed to another,
   * but is dropped as soon as the URL is invalid or empty.
   */
  private onInput() {
    const { url } = this.getVideoData();
    this.hasUrl = isURL(url) && !!sanitizeURL(url);
    // Without a URL there is no video that a running preview upload could belong to.
    if (!this.hasUrl) this.previewUpload.cancelCalls();
    // A stored preview belongs to the stored video, and is often that video's own picture.
    if (url && url === this.host.data?.url) this.setThumbnail(this.thumbnail ?? this.storedThumbnail);
    else if (!this.hasUrl || this.thumbnail === this.storedThumbnail) this.setThumbnail();
    this.update();
  }

  /**
   * Sets the value and the visible image together, so that what is shown is what getThumbnail()
   * returns.
   */
  private setThumbnail(thumbnail?: ImageVariant) {
    this.thumbnail = thumbnail;
    this.previewUpload.updatePreview(thumbnail?.url);
  }

  /**
   * A flag is enough here, as only the one preview upload reports to it.
   */
  private setUploading(isUploading: boolean) {
    this.isUploading = isUploading;
    this.update();
  }

  /**
   * Saving needs a URL and no running upload; the preview itself is optional.
   */
  private update() {
    this.host.container.classList.toggle('with-preview', this.hasUrl);
    this.host.onChange(this.hasUrl && !this.isUploading);
  }
}
