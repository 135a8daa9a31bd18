/** Lets the editor choose an uploaded video's preview image: one of three frames, an uploaded image, or the default. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ImageVariant } from '~/foundation/server/records';
import type { FileUpload } from '~/ui/media/upload/FileUpload';
import { cssUrl } from '~/ui/util/inertHtml';
import type { EditorVideoValue } from '../../FormContents';
import { showSpinnerUntilLoaded } from './showSpinnerUntilLoaded';
import { createPreviewUpload, getThumbnailUrl } from './videoSettings';

/**
 * Not one of the offered percentages, so no frame is marked while the default is in use.
 */
export const DEFAULT_FRAME = '10p';
const FRAME_PERCENTAGES = [25, 50, 75];

interface Options {
  parent: HTMLElement;
  data?: EditorVideoValue | null;
  /** Whether the video is on the external video platform, which provides no frames. */
  isHosted: boolean;
  onUploading(isUploading: boolean): void;
}

export class ThumbnailPicker {
  private readonly figures: HTMLElement[];
  private readonly upload: FileUpload;
  /**
   * Used while `chosenUrl` is undefined; undefined there means "the default", not "no thumbnail".
   */
  private defaultUrl?: string;
  private chosenUrl?: string;
  /** The thumbnail's size, whichever image is chosen. */
  private size: Pick<ImageVariant, 'width' | 'height'>;

  /**
   * The order matters: the frames need their URLs before `isFrame` can recognize a stored choice,
   * and `choose` uses `upload`, so it comes last.
   */
  constructor({ parent, data, isHosted, onUploading }: Options) {
    const container = domUtil.createEl('div', 'preview-container', null, null, parent);
    const { url, width, height } = data?.thumbnail ?? {};
    this.defaultUrl = url;
    this.size = { width, height };
    this.figures = FRAME_PERCENTAGES.map(percentage => this.renderFrame(container, percentage, isHosted));
    this.setFrames(data?.url);
    for (const figure of this.figures) this.paint(figure);

    // A stored thumbnail that equals the video's '10p' frame is the default, so nothing is chosen.
    // Any other URL is a choice: either one of the frames, or an own image, which alone is shown
    // in the upload's preview.
    const chosen = data?.url && url !== getThumbnailUrl(data.url, DEFAULT_FRAME) ? url : undefined;
    this.upload = createPreviewUpload(
      {
        parent: container,
        className: isHosted && !App.isMobile ? 'preview-upload expand' : 'preview-upload',
        placeholderText: we.i18n.get('VideoDialog.upload.placeholder.preview'),
        previewSrc: this.isFrame(chosen) ? undefined : chosen,
        autoUpdatePreview: false,
        onBeforeUpload: () => onUploading(true),
        onAfterUpload: () => onUploading(false),
        // The size belonged to the removed image, so it is dropped before the default applies
        // again.
        onRemoveFile: () => {
          this.size = {};
          this.choose();
        },
      },
      thumbnail => void this.showOwnImage(thumbnail),
    );
    this.choose(chosen);
  }

  /**
   * Falls back from the choice to the default, and returns undefined if there is neither. The
   * width and height can be undefined even when there is a URL.
   */
  getThumbnail(): ImageVariant | undefined {
    const url = this.chosenUrl ?? this.defaultUrl;
    return url ? { url, ...this.size } : undefined;
  }

  /**
   * Leaves the current choice alone, but the size applies to that as well.
   */
  setDefault({ url, ...size }: ImageVariant) {
    this.defaultUrl = url;
    this.size = size;
  }

  /** Shows the frames of a new video and resets the choice. Returns the URL of the last frame. */
  loadFrames(videoUrl: string): string | undefined {
    // The new URLs must be set before the choice is reset and the images load, since both steps
    // read `dataset.src`.
    this.setFrames(videoUrl);
    this.choose();
    for (const figure of this.figures) {
      // Removes the former video's frame, which would otherwise stay visible until the new one has
      // loaded.
      figure.style.backgroundImage = '';
      void showSpinnerUntilLoaded(figure, figure.dataset.src).then(() => this.paint(figure));
    }
    return this.figures.at(-1)?.dataset.src;
  }

  clear() {
    this.defaultUrl = undefined;
    this.size = {};
    // Cancelled first, so that a running upload does not bring back an image after the reset.
    this.upload.cancelCalls();
    this.upload.updatePreview();
    // Removes the URLs, so that the painting below empties the figures.
    this.setFrames();
    for (const figure of this.figures) this.paint(figure);
    this.choose();
  }

  dispose() {
    this.upload.dispose();
  }

  /**
   * Frames of a hosted video are rendered but hidden. The figure is returned instead of the
   * button, which `choose` reaches as its parent.
   */
  private renderFrame(parent: HTMLElement, percentage: number, isHidden: boolean): HTMLElement {
    const attributes = {
      type: 'button',
      'data-testid': 'video-dialog-image-container',
      'aria-label': we.i18n.get('VideoDialog.upload.frame', percentage),
      hidden: isHidden ? '' : null,
    };
    const button = domUtil.createEl('button', 'image-container', null, attributes, parent);
    const figure = domUtil.createEl('figure', 'image-preview', null, null, button);
    // A click on the chosen frame undoes the choice and returns to the default. The URL is read at
    // the time of the click, so the listener stays valid when another video is loaded.
    button.addEventListener('click', () =>
      this.choose(figure.dataset.src === this.chosenUrl ? undefined : figure.dataset.src),
    );
    return figure;
  }

  private setFrames(videoUrl?: string) {
    this.figures.forEach((figure, index) => {
      if (videoUrl) figure.dataset.src = getThumbnailUrl(videoUrl, `${FRAME_PERCENTAGES[index]}p`);
      else delete figure.dataset.src;
    });
  }

  private paint(figure: HTMLElement) {
    figure.style.backgroundImage = figure.dataset.src ? cssUrl(figure.dataset.src) : '';
  }

  private isFrame(url?: string) {
    return this.figures.some(figure => figure.dataset.src === url);
  }

  /**
   * Every change of the choice goes through here, which keeps the markings and `aria-pressed` in
   * line with `chosenUrl`. Without an argument the default applies.
   */
  private choose(url?: string) {
    this.chosenUrl = url;
    for (const figure of this.figures) {
      // Without the check for a URL, figures that have none would all match an undefined choice
      // and be marked.
      const isChosen = !!url && figure.dataset.src === url;
      figure.classList.toggle('selected', isChosen);
      figure.parentElement?.setAttribute('aria-pressed', String(isChosen));
    }
    this.upload.elements.preview?.classList.toggle('selected', !!url && !this.isFrame(url));
  }

  private async showOwnImage({ url, ...size }: ImageVariant) {
    this.size = size;
    this.choose(url);
    await showSpinnerUntilLoaded(this.upload.elements.container, url);
    // Another choice may have been made while the image was loading. If the editor has clicked the
    // 50% frame by then, `chosenUrl` differs and the preview is left alone.
    if (this.chosenUrl === url) this.upload.updatePreview(url);
  }
}
