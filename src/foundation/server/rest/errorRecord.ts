/** Converts a failed request to the error record that the app shows. */
import { type ApiError, ClientErrorType } from '../api/ApiError';
import { HttpError } from './errors';

/**
 * `failure` is the rejection of `readResponse` or of the transport; anything but an `HttpError` counts as a connection
 * failure.
 */
export function toErrorRecord(failure: unknown): ApiError {
  if (!(failure instanceof HttpError)) return { type: ClientErrorType.badConnection };
  const { status, body } = failure;
  // With a success status, something between the app and the backend has sent the response.
  const isSuccess = status >= 200 && status < 300;
  const record = isSuccess ? null : parseRecord(body);
  if (record) return record;
  return { type: isSuccess || status >= 500 ? ClientErrorType.serverDown : ClientErrorType.unknown };
}

/** Whether the backend itself says that the record does not exist, or that the user may not see it. */
export function isGone(failure: unknown): boolean {
  const record = failure instanceof HttpError ? toErrorRecord(failure) : (failure as ApiError | null);
  return record?.type === 'NotFoundException' || record?.type === 'AccessDeniedException';
}

function parseRecord(text: string): ApiError | null {
  try {
    const record = JSON.parse(text) as ApiError | null;
    return typeof record?.type === 'string' ? record : null;
  } catch {
    return null;
  }
}
