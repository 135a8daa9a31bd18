/** Like `fetch`, but reports how much of the request's body has been sent, which `fetch` cannot. */
import type { UploadProgress } from '../../server/rest/uploadInChunks';

export function fetchWithProgress(
  url: string,
  { method = 'POST', headers, body, credentials, signal }: RequestInit,
  onProgress: (progress: UploadProgress) => void,
): Promise<Response> {
  return new Promise((resolve, reject) => {
    // Throwing inside the executor rejects the promise with the signal's reason, so a signal that
    // is already aborted opens no request.
    signal?.throwIfAborted();
    const request = new XMLHttpRequest();
    request.open(method, url);
    // XMLHttpRequest knows only this boolean, so 'omit' and 'same-origin' are treated alike.
    request.withCredentials = credentials === 'include';
    for (const [name, value] of new Headers(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = ({ total, loaded }) => onProgress({ total, loaded });
    request.onerror = () => reject(new TypeError('The request failed.'));
    request.onabort = () => reject(new DOMException('The request was aborted.', 'AbortError'));
    // Runs for error statuses too, so like fetch this resolves on a 404 or 500. An empty text
    // becomes null because Response refuses a body for statuses such as 204.
    request.onload = () =>
      resolve(
        new Response(request.responseText || null, {
          status: request.status,
          headers: { 'Content-Type': request.getResponseHeader('Content-Type') ?? '' },
        }),
      );
    // Rejection follows through onabort.
    signal?.addEventListener('abort', () => request.abort());
    request.send(body as XMLHttpRequestBodyInit);
  });
}
