// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import type { RuntimeFormData } from '../../runtime/RuntimeFormData';
import { WebFileHandle } from '../../runtime/web/WebFileHandle';
import { LocalStore } from '../../state/storage/LocalStore';
import type { SessionInfo, User } from '../records';
import type { BuiltRequest } from '../rest/RequestBuilder';
import { setRequestBuilder } from '../rest/requestBuilderStore';
import { SessionRequestBuilder } from '../rest/SessionRequestBuilder';
import { authMgr } from '../session/authMgr';
import { sessionRequestOptions } from '../session/requestOptions';
import { api } from '.';

/**
 * Replaces the last step before the network, so the tests see requests exactly as the builders
 * produce them.
 */
const fetch = vi.spyOn(getRuntimeAdapter(), 'fetch');
const lastRequest = () => fetch.mock.lastCall?.[0] as BuiltRequest;
/**
 * A new Response is created for each request because a body can be read only once. Null stands for
 * a success with an empty body.
 */
const answerWith = (body: unknown, status = 200) =>
  fetch.mockImplementation(async () => (body === null ? new Response() : Response.json(body, { status })));

/**
 * The sessions in these tests belong to this user, so mayAdopt accepts them even while a signed-in
 * app is running.
 */
const user = {
  id: 'u',
  config: { flags: ['session_header'], locale: 'en_US' },
  profile: {},
} as unknown as User;
/**
 * Has both versions and app, the members by which isSessionInfo recognises a session.
 */
const info = (sessionID: string): SessionInfo => ({ sessionID, user, app: {}, versions: { backend: '1' } });

setRequestBuilder(new SessionRequestBuilder(sessionRequestOptions()));
we.reload = vi.fn();

// The tests share one authMgr and one document, so session and root class are set anew each time.
// The default answer has to come after mockReset, which discards the previous one.
beforeEach(() => {
  document.documentElement.className = '';
  authMgr._applySessionInfo({ ...info('s'), csrfToken: 'c' });
  fetch.mockReset();
  answerWith({});
});

test('sends parameters, session and CSRF token where the backend expects them', async () => {
  // In a query, limit 0 is kept while the empty filter is dropped. The expected URL has limit
  // before query although the object lists them the other way round.
  await api.getUsers({ query: 'a b', limit: 0, filter: '' });
  expect(lastRequest().url.href).toBe('https://backend.example/api/users?limit=0&query=a+b');
  expect(lastRequest().headers.get('Trovane-Session')).toBe('s');

  // The slashes and the question mark are escaped, so the id stays one path segment. The sessionID
  // option ends up in the header and replaces 's' for this call only.
  await api.removeGroupUsers('g', 'u/../me?', { sessionID: 't' });
  expect(lastRequest().url.pathname).toBe('/api/groups/g/users/u%2F..%2Fme%3F');
  expect(lastRequest().headers.get('Trovane-Session')).toBe('t');

  // Unlike in a query, empty and null values stay in a JSON body, where they can clear a field.
  await api.updateComment('c', { text: '', image: null });
  expect([lastRequest().method, lastRequest().body]).toEqual(['POST', '{"text":"","image":null}']);
  expect(lastRequest().headers.get('X-Csrf-Token')).toBe('c');

  const image = 'https://media.example/a.jpg?x=1';
  // With both absoluteURL and skipSession the call gets a bare RequestBuilder, hence no headers at
  // all.
  await api.call(image, null, { absoluteURL: true, baseURL: '', apiPath: '', skipSession: true });
  expect([lastRequest().url.href, [...lastRequest().headers], lastRequest().credentials]).toEqual([
    image,
    [],
    undefined,
  ]);
});

// The call does not pass skipSession: the foreign base URL alone must be enough to leave out
// session, token and credentials.
test('does not send the session to other servers', async () => {
  await api.call('translate', {}, { type: 'POST', baseURL: 'https://elsewhere.example' });
  const { url, headers, credentials } = lastRequest();
  expect([url.href, [...headers.keys()], credentials]).toEqual([
    'https://elsewhere.example/api/translate',
    ['accept', 'content-type'],
    undefined,
  ]);
});

test('encodes the body according to the content type', async () => {
  const send = (contentType: string) =>
    api.call('x', { a: 'b c', d: [1, 2], e: null }, { type: 'POST', contentType });
  // The array becomes one field per entry and the null disappears.
  await send('application/x-www-form-urlencoded; charset=UTF-8');
  expect(lastRequest().body).toBe('a=b+c&d=1&d=2');
  await send('multipart/form-data');
  const { body, headers } = lastRequest();
  expect([(body as FormData).getAll('d'), headers.has('Content-Type')]).toEqual([['1', '2'], false]);
});

test('sends the version of the operating system once it is known', async () => {
  // The request builder already exists at this point, so the value must be read when a request is
  // built, not when the builder is created.
  we.os_version = '14.2';
  await api.getAchievements();
  expect(lastRequest().headers.get('Trovane-App')).toContain('osVersion=14.2');
});

test('asks for statistics from the start of a day', async () => {
  // No period is given, so the default of seven days ago applies. Only the time of day is
  // compared, which keeps the test independent of the current date.
  await api.getRanking('posts');
  expect(lastRequest().url.searchParams.get('since')).toContain('T00:00:00');
});

// Escaping does not help with an id of two dots, since URL parsing would remove the segment before
// it. The failure is expected without awaiting anything, so it must be synchronous.
test('fails without a request if an id would change the path', async () => {
  const failed = vi.fn();
  api.getArticle('..').fail(failed);
  expect(failed).toHaveBeenCalledWith(expect.objectContaining({ type: 'NotFoundException' }));
  expect(fetch).not.toHaveBeenCalled();
});

test('distinguishes connection errors, server errors and errors of the API', async () => {
  // Turns the failure into a resolved value, so that the error record can be compared directly.
  const failure = () => new Promise(resolve => void api.getAchievements().fail(resolve));
  fetch.mockRejectedValue(new TypeError('Failed to fetch'));
  expect(await failure()).toEqual({ type: 'req-abort-bad-connection' });
  // A gateway's HTML page is no error record, so it counts as the server being down. The JSON
  // answer below passes through unchanged.
  fetch.mockResolvedValue(new Response('<html>', { status: 502 }));
  expect(await failure()).toEqual({ type: 'req-abort-server-down' });
  answerWith({ type: 'NotFoundException', message: 'gone' }, 404);
  expect(await failure()).toEqual({ type: 'NotFoundException', message: 'gone' });
});

test('aborting rejects a running call, and does not change a finished one', async () => {
  const failed = vi.fn();
  const running = api.getAchievements().fail(failed);
  // Rejects at once, without waiting for the request. The answer that still arrives is ignored
  // because the deferred is no longer pending.
  expect(api.abortCall(running)).toBeNull();
  expect(failed).toHaveBeenCalledWith({ type: 'req-abort-by-user' });
  const finished = api.getAchievements();
  await finished;
  // The abort function is still registered for a finished call, but rejecting a settled deferred
  // has no effect.
  api.abortCall(finished);
  expect(finished.state()).toBe('resolved');
});

test('uses the session in a response unless the caller opts out, and reloads the app after a login', async () => {
  answerWith(info('new'));
  // The answer contains session 'new', yet 's' stays current because the caller opted out. The
  // next call, without the option, adopts 'new' and must not reload.
  await api.discover({ sessionID: 't' }, { sessionProcessing: false });
  expect(authMgr.getSessionID()).toBe('s');
  await api.discover();
  expect([authMgr.getSessionID(), vi.mocked(we.reload).mock.calls.length]).toEqual(['new', 0]);
  // With this class on the root element, the login has to reload the app. beforeEach removes it
  // again.
  document.documentElement.className = 'loggedout';
  await api.login('ada', 'secret');
  expect(we.reload).toHaveBeenCalledOnce();
});

test('saved settings and profile are in the session before the caller is notified', async () => {
  // Filled inside the done callbacks, so it shows what the session held at that moment rather than
  // after the await.
  const seen: unknown[] = [];
  answerWith(null);
  const settings = { posts: { push: false } };
  await api
    .updateUserConfig({ notificationSettings: settings, acceptedLegalNotification: true })
    .done(() => seen.push(authMgr.getNotificationSettings()));
  // The foreign sessionID keeps the new locale out of the current session, which is why it is
  // still en_US at the end.
  await api.updateUserConfig({ locale: 'de_DE', sessionID: 'of somebody else' });
  answerWith({ ...user, firstName: 'Ada' });
  await api.updateUser('me', { firstName: 'Ada' }).done(() => seen.push(authMgr.getUser()?.firstName));
  expect(seen).toEqual([settings, 'Ada']);
  expect(authMgr.getUserConfig('locale')).toBe('en_US');
});

test('the caller can still store values for the next start after a logout', async () => {
  // The login test has left one call on this mock, which beforeEach does not clear.
  vi.mocked(we.reload).mockClear();
  answerWith(null);
  // The reload must wait until the caller's callbacks have run, and the value written in them must
  // survive the logout while sessionInfo is gone.
  await api.logout('why').done(() => {
    expect(we.reload).not.toHaveBeenCalled();
    LocalStore.setItem('after-signin-url', '/news');
  });
  await vi.waitFor(() => expect(we.reload).toHaveBeenCalledOnce());
  expect([LocalStore.getItem('after-signin-url'), LocalStore.getItem('sessionInfo')]).toEqual([
    '/news',
    null,
  ]);
});

// File and text share the field name message, so getAll returns both in the order in which they
// were appended.
test('sends a chat message as a form, with the file first', async () => {
  const file = new WebFileHandle(new Blob(['x']), 'x.txt');
  await api.sendMessage('c', { message: 'Hello' }, file);
  expect((lastRequest().body as RuntimeFormData).getAll('message')).toEqual([file, 'Hello']);
});

// The file name is percent-encoded as UTF-8, so ü becomes %C3%BC, and a PDF is reported as raw.
test('an upload sends the type and name of the file', async () => {
  const form = new FormData();
  form.append('file', new File(['x'], 'Büro.pdf', { type: 'application/pdf' }));
  await api.uploadMedia(form);
  expect(lastRequest().headers.get('Trovane-Media-Meta')).toBe('{"type":"raw","fileName":"B%C3%BCro.pdf"}');
});

// Paths join without a doubled slash and queries are merged, giving t=1&a=1. The deep link's
// fragment replaces the plugin's, which otherwise stays. If the plugin's route lies in its
// fragment, as in #/app, the deep link is added there.
test.each([
  ['https://shop.example/app/', '/orders/1', 'https://shop.example/app/orders/1'],
  ['https://shop.example/app/', '?a=1', 'https://shop.example/app/?a=1'],
  ['https://shop.example/app/', null, 'https://shop.example/app/'],
  ['https://shop.example/#/app', 'orders?a=1', 'https://shop.example/#/app/orders?a=1'],
  ['https://shop.example/app?t=1#top', '/orders?a=1#new', 'https://shop.example/app/orders?t=1&a=1#new'],
  ['https://shop.example/app?t=1#top', '?a=1', 'https://shop.example/app?t=1&a=1#top'],
])('joins the URL of the plugin %s and the deep link %s', (href, deepLink, url) => {
  const installation = { links: { frontend: { href } } };
  // The installation may be passed wrapped in an object or, as below, by itself. A link that it
  // does not have gives an empty string.
  expect(api.getPluginLink({ installation } as never, '', deepLink)).toBe(url);
  expect(api.getPluginLink(installation, 'backoffice', deepLink)).toBe('');
});
