/** Reads a response of the backend: null if it is empty, otherwise the parsed JSON or the text. */
import type { RuntimeResponse } from '../../runtime/RuntimeAdapter';
import { HttpError } from './errors';
import type { ApiCallOptions } from './RequestBuilder';

/**
 * Rejects with an `HttpError`, or with the transport's error when the body cannot be read. The backend never responds
 * with a page: that comes from a proxy, a Wi-Fi portal or a maintenance server in between.
 */
export async function readResponse(
  response: RuntimeResponse,
  { method = 'GET', endpoint = '' }: Pick<ApiCallOptions, 'method' | 'endpoint'>,
): Promise<unknown> {
  const text = await response.text();
  const { status } = response;
  if (status < 200 || status >= 300) throw new HttpError(method, endpoint, status, text);
  if (!text) return null;
  const type = response.headers.get('Content-Type')?.toLowerCase() ?? '';
  if (type.includes('html')) throw new HttpError(method, endpoint, status, text);
  if (!type.includes('application/json')) return text;
  try {
    return JSON.parse(text);
  } catch (error) {
    throw new HttpError(method, endpoint, status, (error as Error).message);
  }
}
