/**
 * Uploads videos to the external platform that hosts them. The backend starts and finishes the upload; the file is
 * sent directly to the platform, in chunks.
 */
import type { FileHandle } from '../../runtime/FileHandle';
import type { HostedVideoUpload, StoredMedia } from '../records';
import { MovingImageApiBase } from './MovingImageApiBase';
import { path } from './path';
import { type UploadProgress, uploadInChunks } from './uploadInChunks';

export class MovingImageApi extends MovingImageApiBase {
  static readonly CHUNK_SIZE = 2 * 1024 * 1024;
  /** Failed attempts per chunk before the upload fails. */
  static readonly MAX_RETRIES = 8;
  private static ownInstance?: MovingImageApi;

  static override getInstance(): MovingImageApi {
    return (MovingImageApi.ownInstance ??= new MovingImageApi());
  }

  async upload(
    file: FileHandle,
    signal?: AbortSignal,
    onProgress?: (progress: UploadProgress) => void,
  ): Promise<StoredMedia> {
    const mimeType = file.mimeType();
    if (!mimeType.startsWith('video'))
      throw new Error(`Can only upload videos to moving image, received: ${mimeType}`);

    const body = { fileName: file.fileName() || 'unnamed' };
    const { uploadId, uploadUrl } = await this.post<HostedVideoUpload>({ endpoint: '/upload', body, signal });
    await uploadInChunks(await file.toBlob(), uploadUrl, {
      pieceSize: MovingImageApi.CHUNK_SIZE,
      maxAttempts: MovingImageApi.MAX_RETRIES,
      signal,
      onProgress,
    });
    return this.post<StoredMedia>({ endpoint: path`/upload/${uploadId}`, body, signal });
  }
}
