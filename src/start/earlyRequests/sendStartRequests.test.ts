// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dropEarlyResponses } from '~/foundation/runtime/web/earlyResponses';
import { WebRuntime } from '~/foundation/runtime/web/WebRuntime';
import { describeApp, features } from '~/foundation/server/rest/appIdentity';
import { SessionRequestBuilder } from '~/foundation/server/rest/SessionRequestBuilder';
import { sendStartRequests } from './sendStartRequests';

const backend = 'https://backend.example';
const discover = '/auth/discover';
const posts = '/api/menu/home/posts?limit=15';
/**
 * Belongs to the same user as `note`, which is a condition for sending anything. The flag makes
 * the entry script build its requests with the session header, as `ask` does.
 */
const session = { sessionID: 's1', user: { id: 'ada', branch: { config: { flags: ['session_header'] } } } };
const note = { userID: 'ada', branchSlug: 'k-vor', distMode: 'web', common: [discover], home: [posts] };

const server = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
/**
 * The mocked `authMgr` reads this at each call, so a test can change the user or session after the
 * early requests were sent.
 */
let current: { userID?: string; sessionID?: string };

interface Start {
  stored?: object;
  address?: string;
  platform?: Partial<We>;
}

/** Returns the URLs that were sent, without the backend's address. */
function start({ stored, address = '/', platform }: Start = {}) {
  // The values in `stored` override the defaults. A null is stored as the text "null", which is
  // read back like a missing key.
  for (const [key, value] of Object.entries({ sessionInfo: session, 'start-requests': note, ...stored }))
    localStorage.setItem(`${backend}__${key}`, JSON.stringify(value));
  history.replaceState(null, '', address);
  Object.assign(we, platform);
  sendStartRequests();
  // The requests go out synchronously, so the mock has already recorded them here.
  return server.mock.calls.map(([url]) => url.replace(backend, ''));
}

/** Sends a request as the running app does. The response's text tells which request to the server it belongs to. */
async function ask(endpoint: string, call: object = {}, options: object = {}) {
  // Repeats the values that the entry script uses, except for `requestId`. An early response must
  // therefore be found although the two ids differ.
  const builder = new SessionRequestBuilder({
    baseUrl: backend,
    sessionId: current.sessionID,
    sessionHeader: true,
    withCredentials: true,
    trovaneApp: describeApp('k-vor', 'web'),
    xTrovaneAppVersion: we.version,
    xTrovaneFeatures: features,
    requestId: 'another',
    ...options,
  });
  return (await new WebRuntime().fetch(builder.buildRequest({ endpoint, ...call }))).text();
}

// Early responses are kept outside the tests, so those left by the previous test have to be
// dropped. The responses are numbered in the order of the calls, starting with "request 1".
beforeEach(() => {
  localStorage.clear();
  dropEarlyResponses();
  current = { userID: 'ada', sessionID: 's1' };
  const authMgr = { getUser: () => ({ id: current.userID }), getSessionID: () => current.sessionID };
  Object.assign(we, { native: false, simulated: undefined, authMgr });
  server.mockReset().mockImplementation(async () => new Response(`request ${server.mock.calls.length}`));
  vi.stubGlobal('fetch', server);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

// A start sends `common` on each page but `home` only at `/`, and any query in the address stops
// both. The incomplete record has no lists to spread, and the resulting exception is caught, so
// the start goes on without early requests.
test.each<[string, Start, string[]]>([
  ['at home', {}, [discover, posts]],
  ['on a page other than home', { address: '/settings' }, [discover]],
  ['with a query', { address: '/?sessionID=s2' }, []],
  ['in a simulation', { platform: { simulated: '#__simulateios' } }, []],
  ['in the shell', { platform: { native: 'ios' } }, []],
  ['signed out', { stored: { sessionInfo: null } }, []],
  ['with only a session id', { stored: { sessionInfo: { sessionID: 's1' } } }, []],
  ['with a pending session', { stored: { sessionInfo: { ...session, pending: true } } }, []],
  ['for another user', { stored: { sessionInfo: { ...session, user: { id: 'jonas' } } } }, []],
  ['without discovery', { stored: { no_discover: true } }, []],
  ['before a new password', { stored: { 'enforce-change-password': true } }, []],
  ['before missing profile data', { stored: { 'enforce-complete-profile': true } }, []],
  ['before the legal terms', { stored: { 'ongoing-confirmation': true } }, []],
  ['with an incomplete record of start requests', { stored: { 'start-requests': { userID: 'ada' } } }, []],
])('requests sent early by a start %s', (_name, conditions, sent) => {
  expect(start(conditions)).toEqual(sent);
});

// The start itself makes requests 1 and 2, the second for the posts. Four calls that differ in
// method, backend, session or credentials go to the server as 3 to 6. The fifth matches and takes
// response 2, which is then used up, so the sixth becomes request 7.
test('uses a response once, and only for an identical request', async () => {
  start();
  expect([
    await ask(posts, { method: 'DELETE' }),
    await ask(posts, {}, { baseUrl: 'https://other.example' }),
    await ask(posts, {}, { sessionId: 'given-with-the-call' }),
    await ask(posts, {}, { withCredentials: false }),
    await ask(posts),
    await ask(posts),
  ]).toEqual(['request 3', 'request 4', 'request 5', 'request 6', 'request 2', 'request 7']);
});

// Without a session id both sides compare undefined with undefined, so only the user's id can tell
// the sessions apart. Ada gets response 1; after the change to Jonas, the stored response 2 is
// passed over and request 3 is sent.
test('another user gets none of the responses if the session is only in the cookie', async () => {
  current.sessionID = undefined;
  start({ stored: { sessionInfo: { user: session.user } } });
  expect(await ask(discover)).toBe('request 1');
  current.userID = 'jonas';
  expect(await ask(posts)).toBe('request 3');
});

/**
 * The response arrives with a good status, and the error appears only when its body is read.
 */
const brokenBody = () => new ReadableStream({ pull: stream => stream.error(new TypeError('lost')) });

test.each([
  ['is refused', async () => new Response('refused', { status: 403 })],
  ['cannot connect', () => Promise.reject(new TypeError('offline'))],
  ['breaks off', async () => new Response(brokenBody())],
])('if an early request %s, the app sends its own', async (_name, failure) => {
  // Only the first early request fails, the discovery. The posts were answered as request 2, yet
  // the app is expected to send them again as request 4: one failure makes the other early
  // response unused too.
  server.mockImplementationOnce(failure);
  start();
  expect([await ask(discover), await ask(posts)]).toEqual(['request 3', 'request 4']);
});

test('an early request that hangs can be aborted, and is not repeated', async () => {
  vi.useFakeTimers();
  // Neither request is answered; each rejects with the text "timeout" after 30 seconds.
  server.mockImplementation(() => new Promise((_, reject) => setTimeout(reject, 30_000, 'timeout')));
  start();
  const aborter = new AbortController();
  // Both calls have to be waiting before the abort and before the clock moves on. `allSettled` is
  // needed because both of them reject.
  const results = Promise.allSettled([ask(discover), ask(posts, { signal: aborter.signal })]);
  aborter.abort('aborted');
  await vi.advanceTimersByTimeAsync(30_000);
  // Two calls in total are the early requests themselves, so neither the timeout nor the abort led
  // to another one.
  expect([await results, server.mock.calls.length]).toMatchObject([
    [{ reason: 'timeout' }, { reason: 'aborted' }],
    2,
  ]);
});
