/** The record under which the app words and shows a failed request. */
import { type ApiError, ClientErrorType } from '../api/ApiError';
import { HttpError } from './errors';

/** `failure` is what `readResponse` or the transport rejected with; any other than an `HttpError` counts as the connection's. */
export function toErrorRecord(failure: unknown): ApiError {
  if (!(failure instanceof HttpError)) return { type: ClientErrorType.badConnection };
  const { status, body } = failure;
  const isSuccess = status >= 200 && status < 300;
  const record = isSuccess ? null : parseRecord(body);
  if (record) return record;
  return { type: status >= 500 ? ClientErrorType.serverDown : ClientErrorType.unknown };
}

function parseRecord(text: string): ApiError | null {
  try {
    const record = JSON.parse(text) as ApiError | null;
    return typeof record?.type === 'string' ? record : null;
  } catch {
    return null;
  }
}
