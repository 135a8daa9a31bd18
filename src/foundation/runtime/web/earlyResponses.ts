/**
 * Responses to requests that were sent before the app asked for them. They are held in memory only, and each is used
 * once, for the same request in the same session.
 */
import type { BuiltRequest } from '../../server/rest/RequestBuilder';

/** When the app has already waited this long (ms), a failed early request is not retried. */
const MAX_WAIT_BEFORE_RETRY = 3000;

interface Outcome {
  response?: Response;
  error?: unknown;
}

const held = new Map<string, Promise<Outcome>>();
let isSameSession = () => false;
let onRequest: ((url: URL) => void) | undefined;

/** Includes the session, unless that is only in a cookie. */
const keyOf = ({ method, url, credentials, headers }: BuiltRequest) =>
  JSON.stringify([method, url, credentials, [...headers].filter(([name]) => name !== 'x-request-id')]);

/** Reads the whole body, so that a connection lost halfway counts as a failed request. */
async function receive({ url, ...init }: BuiltRequest): Promise<Outcome> {
  try {
    const response = await fetch(url.href, init as RequestInit);
    await response.clone().arrayBuffer();
    return { response };
  } catch (error) {
    return { error };
  }
}

/** `checkSession` says whether the session that the requests were built for is still the current one. */
export function sendEarly(requests: BuiltRequest[], checkSession: () => boolean) {
  isSameSession = checkSession;
  for (const request of requests) held.set(keyOf(request), receive(request));
}

export const dropEarlyResponses = () => held.clear();

/** Reports the URL of each GET request. Call it without a listener to stop. */
export function watchRequests(listener?: (url: URL) => void) {
  onRequest = listener;
}

/** The early response to this request if there is a good one; otherwise the result of `send`. */
export function takeEarlyResponse(request: BuiltRequest, send: () => Promise<Response>): Promise<Response> {
  if (request.method === 'GET') onRequest?.(request.url);
  if (!held.size) return send();
  if (!isSameSession()) dropEarlyResponses();
  const key = keyOf(request);
  const outcome = held.get(key);
  held.delete(key);
  return outcome ? unlessAborted(handOut(outcome, send), request.signal) : send();
}

/** A proxy may respond with its own page. */
const isPage = ({ headers }: Response) => !!headers.get('Content-Type')?.includes('html');

async function handOut(outcome: Promise<Outcome>, send: () => Promise<Response>): Promise<Response> {
  const askedAt = Date.now();
  const { response, error } = await outcome;
  if (response?.ok && !isPage(response)) return response;
  // The user may have to complete a sign-in step first, after which the other responses would be stale.
  dropEarlyResponses();
  if (Date.now() - askedAt < MAX_WAIT_BEFORE_RETRY) return send();
  return response ?? Promise.reject(error);
}

const unlessAborted = (response: Promise<Response>, signal?: AbortSignal) =>
  new Promise<Response>((resolve, reject) => {
    response.then(resolve, reject);
    signal?.throwIfAborted();
    signal?.addEventListener('abort', () => reject(signal.reason));
  });
