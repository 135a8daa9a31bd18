// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '../../app/Deferred';
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import type { ApiError } from '../api/ApiError';
import { type ErrorContext, registerErrorMgr } from '../api/serverExceptions';
import { ApiClient } from './ApiClient';
import { toErrorRecord } from './errorRecord';
import { HttpError, NetworkError } from './errors';

/**
 * The client asks for the runtime adapter on each call, so this one spy answers every request in
 * these tests.
 */
const send = vi.spyOn(getRuntimeAdapter(), 'fetch');
// Drops answers still queued and the call counts of the test before. `void` matters: Vitest runs a
// function returned from `beforeEach` as cleanup, and `mockReset` returns the spy, which is a
// function.
beforeEach(() => void send.mockReset());

const json = (text: string, status = 200) =>
  new Response(text, { status, headers: { 'Content-Type': 'application/json;charset=UTF-8' } });
const client = new ApiClient({ baseUrl: '/api' });
/**
 * Queues the answer before the request starts, for exactly one fetch. Each use needs a new
 * Response, because a body can be read only once.
 */
const call = (answer: Response, options = {}) => {
  send.mockResolvedValueOnce(answer);
  return client.get({ endpoint: '/posts', ...options });
};

test('parses a response by its content type, and returns null if it is empty', async () => {
  expect(await call(json('{"id":"1"}'))).toEqual({ id: '1' });
  expect(await call(json(''))).toBeNull();
  // A Response made from a string without headers has the type text/plain, so this markup comes
  // back as text; the same kind of body sent as text/html is rejected in the next test.
  expect(await call(new Response('<p>'))).toBe('<p>');
  expect(await call(new Response('', { headers: { 'Content-Type': 'text/html' } }))).toBeNull();
});

test('a failure status, a page and invalid JSON are HTTP errors, a failed request is a network error', async () => {
  const refused = call(json('{"type":"NotFoundException"}', 404));
  await expect(refused).rejects.toMatchObject({ status: 404, body: '{"type":"NotFoundException"}' });
  await expect(refused).rejects.toBeInstanceOf(HttpError);
  // The status is 200 here, so the unreadable body alone makes the call fail.
  await expect(call(json('{"id":'))).rejects.toMatchObject({ name: 'HttpError', status: 200 });
  const page = new Response('<h1>Sign in', { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
  await expect(call(page)).rejects.toMatchObject({ name: 'HttpError', status: 200 });
  send.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await expect(client.get({})).rejects.toBeInstanceOf(NetworkError);
});

test('an invalid session is reported to the error manager', async () => {
  const handleError = vi.fn(() => new Deferred<unknown, ApiError>());
  registerErrorMgr(async () => ({ handleError }));
  document.documentElement.className = 'loggedin';
  // The Deferred from `handleError` stays unsettled, so this rejection also shows that the call
  // does not wait for the error manager to finish.
  await expect(call(json('{"type":"SessionInvalidException"}', 401))).rejects.toBeInstanceOf(HttpError);
  await expect(call(json('{"type":"AccessDeniedException"}', 403))).rejects.toBeInstanceOf(HttpError);
  // The manager comes from an async factory, so its call may follow the rejection and has to be
  // waited for.
  await vi.waitFor(() => expect(handleError).toHaveBeenCalledOnce());
  expect(handleError).toHaveBeenCalledWith({ type: 'SessionInvalidException' }, {});
});

test('a call that needs new terms is repeated after they have been accepted, and fails if they are declined', async () => {
  const terms = () => json('{"type":"LegalNotificationNotConfirmedException"}', 403);
  const handling = new Deferred<unknown, ApiError>();
  const handleError = vi.fn((_error: ApiError, context?: ErrorContext) => {
    // Repeating is what lets the call go on: `handling` itself is never settled. The first fetch
    // gets the 403, the second the record with id 1.
    context?.repeat?.();
    return handling;
  });
  registerErrorMgr(async () => ({ handleError }));
  document.documentElement.className = 'loggedin';
  send.mockResolvedValueOnce(terms()).mockResolvedValueOnce(json('{"id":"1"}'));
  expect(await client.get({})).toEqual({ id: '1' });
  // Replaces the implementation above for one call, so `repeat` is not called and the caller gets
  // the original 403.
  handleError.mockReturnValueOnce(new Deferred<unknown, ApiError>().reject({ type: 'req-abort-by-user' }));
  await expect(call(terms())).rejects.toMatchObject({ status: 403 });
});

test('an aborted call never settles, even while its response is being read', async () => {
  const settled = vi.fn();
  const aborted = new DOMException('gone', 'AbortError');
  send.mockRejectedValueOnce(aborted);
  client.get({}).then(settled, settled);
  // A plain object replaces the Response so that `text()` can reject, as when the abort comes
  // after the headers have arrived.
  send.mockResolvedValueOnce({ status: 200, headers: new Headers(), text: () => Promise.reject(aborted) });
  client.get({}).then(settled, settled);
  // A timer runs after the promise callbacks already queued, so a call that had settled by then
  // would have been recorded.
  await new Promise(resolve => setTimeout(resolve));
  expect(settled).not.toHaveBeenCalled();
});

test('the error callback handles failures, unless the call disables it', async () => {
  const onError = vi.fn();
  const lenient = new ApiClient({ onError });
  // Builds a new Response per call, since two calls read a body here.
  send.mockImplementation(async () => new Response('no', { status: 500 }));
  expect(await lenient.post({})).toBeUndefined();
  expect(onError).toHaveBeenCalledWith(expect.any(HttpError));
  await expect(lenient.post({ disableDefaultErrorHandling: true })).rejects.toBeInstanceOf(HttpError);
  // Still one call in total: the second failure went to the caller alone.
  expect(onError).toHaveBeenCalledOnce();
});

// The body counts as well as the status: text that is not JSON gives "req-abort-server-down" with
// 502 and with 200, while the valid JSON `null`, which has no type, gives "unknown-error".
test.each([
  [new HttpError('GET', '', 403, '{"type":"AccessDeniedException","message":"No"}'), 'AccessDeniedException'],
  [new HttpError('GET', '', 502, '<h1>Bad gateway</h1>'), 'req-abort-server-down'],
  [new HttpError('GET', '', 404, 'null'), 'unknown-error'],
  [new HttpError('GET', '', 200, 'Unexpected end'), 'req-abort-server-down'],
  [new NetworkError(new TypeError('Failed to fetch')), 'req-abort-bad-connection'],
])('%s is shown as %s', (error, type) => {
  expect(toErrorRecord(error).type).toBe(type);
});
