/** The video dialog's view for video files: upload and preview image. */
import { App } from '~/foundation/app/App';
import type { ResourceInfo, StoredMedia } from '~/foundation/server/records';
import { FileUpload } from '~/ui/media/upload/FileUpload';
import text from '~/ui/util/text';
import { resizeImage } from '~/ui/util/ui/images';
import type { EditorVideoValue } from '../../FormContents';
import { showSpinnerUntilLoaded } from './showSpinnerUntilLoaded';
import { DEFAULT_FRAME, ThumbnailPicker } from './ThumbnailPicker';
import {
  getThumbnailSize,
  getThumbnailUrl,
  renderColumn,
  type VideoSettings,
  type VideoSettingsHost,
} from './videoSettings';

/** In ms. How long the external platform needs before a new video's preview image is available. */
const HOSTED_PREVIEW_DELAY = 5000;

/**
 * The fields are picked by name, so a thumbnail or title on the passed record is dropped; the
 * dialog adds the thumbnail again from getThumbnail(). The id is a separate parameter because
 * upload results spell it `publicID` and the editor's value `publicId`.
 */
function toVideo(
  { url, width, height, duration, format, size }: EditorVideoValue | ResourceInfo,
  publicId?: string,
) {
  return { url, width, height, duration, format, size, publicId };
}

/**
 * The upload column is rendered first, and the returned pair keeps that order for the
 * destructuring in the constructor. In the compact app `isHosted` makes no difference: the upload
 * column gets the mobile description instead of a title, and the preview column gets only a title.
 */
function renderColumns(
  container: HTMLElement,
  isHosted: boolean,
): [upload: HTMLElement, preview: HTMLElement] {
  const previewTitle = we.i18n.get('VideoDialog.upload.title.preview');
  if (App.isCompact)
    return [
      renderColumn(
        container,
        'column-upload',
        undefined,
        we.i18n.get('VideoDialog.upload.descr.upload.mobile'),
      ),
      renderColumn(container, 'column-preview', previewTitle),
    ];
  const advice = isHosted ? undefined : we.i18n.get('VideoDialog.upload.descr.upload');
  return [
    renderColumn(container, 'column-upload', we.i18n.get('VideoDialog.upload.title.upload'), advice),
    renderColumn(container, 'column-preview', previewTitle, we.i18n.get('VideoDialog.upload.descr.preview')),
  ];
}

/**
 * A finished upload replaces `video` first and then waits for its preview image. Every change of
 * `video` or `pending` must be followed by update(), since that is the only place where the host
 * learns whether saving is possible.
 */
export class UploadSettings implements VideoSettings {
  private readonly upload: FileUpload;
  private readonly thumbnails: ThumbnailPicker;
  /**
   * Undefined while there is no file. Each upload stores a new object, so comparing references
   * tells whether a result is still the current one.
   */
  private video?: EditorVideoValue;
  /** Number of uploads and previews that must finish before saving. */
  private pending = 0;

  /** `isHosted`: uploads go to the external video platform. */
  constructor(
    private readonly host: VideoSettingsHost,
    isHosted: boolean,
  ) {
    const { container, data } = host;
    container.classList.add('custom');
    const [uploadColumn, previewColumn] = renderColumns(container, isHosted);
    // A record without a URL counts as no video, so saving stays disabled until a file is
    // uploaded.
    this.video = data?.url ? toVideo(data, data.publicId) : undefined;
    this.thumbnails = new ThumbnailPicker({
      parent: previewColumn,
      data,
      isHosted,
      // The picker's uploads share the counter with the video upload, so saving waits for both.
      onUploading: isUploading => this.setPending(isUploading),
    });
    // The preview is not updated automatically, because onUploadDone() sets it once the image has
    // loaded.
    this.upload = new FileUpload({
      id: 'video',
      className: 'video-upload',
      parent: uploadColumn,
      accepts: App.isMobile ? 'video/*' : 'video/mp4',
      useMediaAPI: true,
      movingImageUploadEnabled: isHosted,
      showProgress: true,
      allowedFileSize: text.getMaxVideoUploadSize(),
      returnFullResult: true,
      previewType: 'figure',
      autoUpdatePreview: false,
      placeholderText: we.i18n.get('VideoDialog.upload.placeholder.upload'),
      previewSrc: data?.url && resizeImage(data.url, { so: DEFAULT_FRAME, format: 'jpg' }),
      onBeforeUpload: () => this.setPending(true),
      onAfterUpload: () => this.setPending(false),
      onUploadDone: result => void this.onUploadDone(result as StoredMedia),
      onRemoveFile: () => {
        this.video = undefined;
        this.thumbnails.clear();
        this.update();
      },
    });
    // This first report must happen inside the constructor: the dialog treats calls made after it
    // has stored the settings as changes by the user.
    this.update();
  }

  getVideoData() {
    return this.video ?? { url: '' };
  }

  getThumbnail() {
    return this.thumbnails.getThumbnail();
  }

  dispose() {
    this.upload.dispose();
    this.thumbnails.dispose();
  }

  private async onUploadDone({ publicID, resourceInfo, transformations }: StoredMedia) {
    const isHosted = publicID?.startsWith('movingimage:');
    // Mobile devices accept any video format, so the MP4 rendition is preferred there if the
    // response has one. Elsewhere only MP4 files are accepted and the upload itself is used.
    const source = (App.isMobile && !isHosted && transformations?.t_mp4?.resourceInfo) || resourceInfo;
    const video = toVideo(source, source.publicID);
    this.video = video;

    const { status, resourceInfo: still } = transformations?.t_preview ?? {};
    // Without a finished still image, the preview is the video's frame at DEFAULT_FRAME.
    const hasStill = isHosted && status === 'FINISHED' && still?.type === 'image';
    const preview = hasStill
      ? { url: still.url, ...getThumbnailSize(still) }
      : { url: getThumbnailUrl(video.url, DEFAULT_FRAME), ...getThumbnailSize(resourceInfo) };
    const awaitedUrl = hasStill ? still.url : this.thumbnails.loadFrames(video.url);
    this.thumbnails.setDefault(preview);

    // If the upload is still counted here, `pending` goes from 1 to 2, so the end of the upload
    // alone does not enable saving.
    this.setPending(true);
    await showSpinnerUntilLoaded(
      this.upload.elements.container,
      awaitedUrl,
      isHosted ? HOSTED_PREVIEW_DELAY : 0,
    );
    // The user may have removed the file or uploaded another one during the wait, and its preview
    // must not be overwritten. The counter is lowered in either case.
    if (this.video === video) this.upload.updatePreview(preview.url);
    this.setPending(false);
  }

  /**
   * Each call with true needs exactly one later call with false, or saving stays disabled.
   */
  private setPending(isStarting: boolean) {
    this.pending += isStarting ? 1 : -1;
    this.update();
  }

  private update() {
    this.host.container.classList.toggle('with-preview', !!this.video);
    this.host.onChange(!!this.video && !this.pending);
  }
}
