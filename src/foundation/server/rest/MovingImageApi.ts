/** Uploads videos to the outside platform that hosts them: the backend opens and ends the upload, the file goes
 * there directly, piece by piece. */
import type { FileHandle } from '../../runtime/FileHandle';
import type { HostedVideoUpload, StoredMedia } from '../records';
import { MovingImageApiBase } from './MovingImageApiBase';
import { path } from './path';
import { type UploadProgress, uploadInChunks } from './uploadInChunks';

export class MovingImageApi extends MovingImageApiBase {
  static readonly CHUNK_SIZE = 2 * 1024 * 1024;
  /** Failed attempts at one piece before the upload fails. */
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
