/** Uploads the upload field's file to the picture service, the media store or the external video platform. */
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { type ApiError, ClientErrorType } from '~/foundation/server/api/ApiError';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { HttpError, NetworkError } from '~/foundation/server/rest/errors';
import { ImageUploadApi } from '~/foundation/server/rest/ImageUploadApi';
import { MediaApi } from '~/foundation/server/rest/MediaApi';
import { MovingImageApi } from '~/foundation/server/rest/MovingImageApi';
import type { UploadProgress } from '~/foundation/server/rest/uploadInChunks';
import type { CompleteOptions, UploadResult } from './options';

/**
 * Picks the service that receives a file and brings the failures of uploads into one form.
 * FileUpload calls chooseUpload for each upload, so the current options and signal apply, and
 * passes what the returned function rejects with to toUploadError.
 */
export type Upload = (file: FileHandle) => Promise<UploadResult>;

export const isHostedUpload = ({ accepts, movingImageUploadEnabled }: CompleteOptions) =>
  accepts.includes('video') && !!movingImageUploadEnabled;

export function chooseUpload(
  options: CompleteOptions,
  signal: AbortSignal,
  onProgress?: (progress: UploadProgress) => void,
): Upload {
  const { useMediaAPI, uploadType } = options;
  // Checked first, so hosted videos take precedence over useMediaAPI.
  if (isHostedUpload(options)) return file => MovingImageApi.getInstance().upload(file, signal, onProgress);
  if (useMediaAPI) return file => MediaApi.getInstance().upload(file, signal, onProgress);
  return file => ImageUploadApi.getInstance().uploadImage(uploadType, file, signal, onProgress);
}

/** Converts the services' different errors to the records from which messages are made. */
export function toUploadError(failure: unknown): ApiError {
  // Anything that is not an Error is taken to be a finished record and passed on unchanged.
  if (!(failure instanceof Error)) return failure as ApiError;
  // fetch rejects with a TypeError when the network fails, and while offline any error counts as a
  // transport failure.
  const isTransport = failure instanceof NetworkError || failure instanceof TypeError || !navigator.onLine;
  return failure instanceof HttpError || isTransport
    ? toErrorRecord(failure)
    : { type: ClientErrorType.unknown };
}
