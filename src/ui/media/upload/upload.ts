/** Where a file of the upload field goes: to the picture service, the media store, or the outside video platform. */
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { type ApiError, ClientErrorType } from '~/foundation/server/api/ApiError';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { HttpError, NetworkError } from '~/foundation/server/rest/errors';
import { ImageUploadApi } from '~/foundation/server/rest/ImageUploadApi';
import { MediaApi } from '~/foundation/server/rest/MediaApi';
import { MovingImageApi } from '~/foundation/server/rest/MovingImageApi';
import type { UploadProgress } from '~/foundation/server/rest/uploadInChunks';
import type { CompleteOptions, UploadResult } from './options';

export type Upload = (file: FileHandle) => Promise<UploadResult>;

export function chooseUpload(
  { useMediaAPI, uploadType }: CompleteOptions,
  signal: AbortSignal,
  onProgress?: (progress: UploadProgress) => void,
): Upload {
  if (onProgress) return file => MovingImageApi.getInstance().upload(file, signal, onProgress);
  if (useMediaAPI) return file => MediaApi.getInstance().upload(file, signal);
  return file => ImageUploadApi.getInstance().uploadImage(uploadType, file);
}

/** The services fail in different ways; messages are made from records. */
export function toUploadError(failure: unknown): ApiError {
  if (!(failure instanceof Error)) return failure as ApiError;
  const isTransport = failure instanceof NetworkError || failure instanceof TypeError || !navigator.onLine;
  return failure instanceof HttpError || isTransport
    ? toErrorRecord(failure)
    : { type: ClientErrorType.unknown };
}
