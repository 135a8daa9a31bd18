/** The media store: pictures, videos and other files that people upload. */
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import type { FileHandle } from '../../runtime/FileHandle';
import type { StoredMedia } from '../records';
import { BaseApi } from './BaseApi';
import { MovingImageApi } from './MovingImageApi';
import type { UploadProgress } from './uploadInChunks';

/**
 * Uploads a file to one of two places, chosen by MIME type. A video goes to the hosted platform if
 * the feature flag and the backend's configuration both allow it; everything else is posted here
 * as the raw body, described by a JSON header. One lazily created instance is shared.
 */
export class MediaApi extends BaseApi {
  private static instance?: MediaApi;

  constructor() {
    super({ pathPrefix: '/api/media' });
  }

  static getInstance(): MediaApi {
    return (MediaApi.instance ??= new MediaApi());
  }

  /** Whether this branch stores its videos on the external video platform. */
  async isMovingImageUploadEnabled(): Promise<boolean> {
    const config = await MovingImageApi.getInstance().getClientConfig();
    // Only the boolean true counts: a null configuration or the string "true" keeps videos in this
    // store.
    return config?.uploadEnabled === true;
  }

  async upload(
    file: FileHandle,
    signal?: AbortSignal,
    onProgress?: (progress: UploadProgress) => void,
  ): Promise<StoredMedia> {
    const mimeType = file.mimeType();
    // "image/png" gives "image", while "application/pdf" matches neither kind and becomes "raw".
    const type = ['image', 'video'].find(kind => mimeType.includes(kind)) ?? 'raw';
    // The order of the checks matters: the configuration is requested only for a video with the
    // flag on.
    const isHosted =
      type === 'video' && FlagMgr.has(FeatureFlag.MOVING_IMAGE) && (await this.isMovingImageUploadEnabled());
    if (isHosted) return MovingImageApi.getInstance().upload(file, signal, onProgress);

    // Header values cannot carry arbitrary Unicode, so the name is percent-encoded: "Büro
    // Plan.pdf" becomes "B%C3%BCro%20Plan.pdf". A file without a name is called after its type.
    const meta = { type, fileName: encodeURIComponent(file.fileName() || type) };
    const headers = { 'Trovane-Media-Meta': JSON.stringify(meta) };
    return this.post({ body: file, headers, signal, onUploadProgress: onProgress });
  }
}

/** Lets code outside the app's bundles upload files in the app's session. */
export function registerMediaUpload(
  hook: (media: { upload(file: FileHandle): Promise<StoredMedia> }) => void,
) {
  hook({ upload: file => MediaApi.getInstance().upload(file) });
}
