/**
 * Responses to requests that were sent before the app asked for them. They are held in memory only, and each is handed
 * out once, to the same request of the same session.
 */
import type { BuiltRequest } from '../../server/rest/RequestBuilder';

/** A failure that the app has waited this long for is not worth a second wait. */
const MAX_WAIT_BEFORE_RETRY = 3000;

interface Outcome {
  response?: Response;
  error?: unknown;
}

const held = new Map<string, Promise<Outcome>>();
let isSameSession = () => false;
let onRequest: ((url: URL) => void) | undefined;

/** Holds the session too, unless that travels in a cookie alone. */
const keyOf = ({ method, url, credentials, headers }: BuiltRequest) =>
  JSON.stringify([method, url, credentials, [...headers].filter(([name]) => name !== 'x-request-id')]);

/** Reads the body at once: a connection that breaks in the middle of it is a failed request, too. */
async function receive({ url, ...init }: BuiltRequest): Promise<Outcome> {
  try {
    const response = await fetch(url.href, init as RequestInit);
    await response.clone().arrayBuffer();
    return { response };
  } catch (error) {
    return { error };
  }
}

/** `checkSession` says whether the session that the requests were built for is the one in force. */
export function sendEarly(requests: BuiltRequest[], checkSession: () => boolean) {
  isSameSession = checkSession;
  for (const request of requests) held.set(keyOf(request), receive(request));
}

export const dropEarlyResponses = () => held.clear();

/** Reports the URL of each GET request of the app, until it is called without a listener. */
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

async function handOut(outcome: Promise<Outcome>, send: () => Promise<Response>): Promise<Response> {
  const askedAt = Date.now();
  const { response, error } = await outcome;
  if (response?.ok) return response;
  // A step of the sign-in may follow, after which the other responses would be stale.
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
