// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { Deferred } from '~/foundation/app/Deferred';
import { testConfig } from '~/foundation/app/testConfig';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { initializeApp } from './initializeApp';
import { startSession } from './startSession';

/**
 * Vitest moves `vi.mock` above the imports, so the object that the factory returns must be hoisted
 * as well. The tests change this one object to switch embedding and popup on and off.
 */
const ui = vi.hoisted(() => ({ embedMode: '', SSOFlowInPopup: false }));
vi.mock('~/ui/util/ui', () => ({ default: ui }));
// Must return a promise, because `startSession` chains `catch` and `then` to the call.
vi.mock('./initializeApp', () => ({ initializeApp: vi.fn(async () => {}) }));
vi.mock('./startFailure', () => ({ failStart: vi.fn() }));

const signedIn = { user: { id: '1' }, versions: {}, app: {} };
const signedOut = { versions: {}, app: {} };
const withPublicArea = { ...signedOut, token: { menuNodes: { data: [{}] } } };
/**
 * `rediscover` recognises an exception by its `identifier` key and hands it on without asking for
 * a session.
 */
const exception = { type: 'PasswordRequiredException', identifier: 403042 };
/**
 * `discover` below compares answers with this object by identity to decide whether to reject. Its
 * type must also equal `ClientErrorType.serverDown`, which the case with the answer `{}` expects.
 */
const failure = { type: 'req-abort-server-down' };

interface Start {
  stored?: boolean;
  parameters?: Record<string, string>;
  /** Responses of the discovery requests, in order. */
  answers?: object[];
  skipsDiscovery?: boolean;
  publicPlatforms?: ('web' | 'ios' | 'android')[];
  embedded?: boolean;
  autoLogin?: boolean;
}

/** Starts a session. Returns the result passed to `initializeApp` and what happened next. */
function start({ stored, parameters = {}, answers = [], ...options }: Start) {
  // Turns false once the backend has answered `signedOut`. Without that, `rediscover` would call
  // `startSession`, find a user again and request the session once more.
  let hasUser = !!stored;
  const left = [...answers];
  // The promises are settled before they are returned, and their callbacks have to run
  // synchronously, since `start` collects the results right after `startSession`. Once the answers
  // run out, it resolves with `{}`, which is no session.
  const discover = vi.fn(() => {
    const answer = left.shift() ?? {};
    if (answer === failure) return new Deferred().reject(answer).promise();
    if (answer === signedOut) hasUser = false;
    return new Deferred<object>().resolve(answer).promise();
  });
  Object.assign(testConfig, {
    publicArea: options.publicPlatforms && { apiToken: 'abc', restrictedPlatforms: options.publicPlatforms },
    options: options.autoLogin ? { autoLogin_user: 'kiosk', autoLogin_password: 'secret' } : undefined,
  });
  ui.embedMode = options.embedded ? 'sharepoint' : '';
  // The storage outlives a test, so null clears what an earlier one left.
  LocalStore.setItem('no_discover', options.skipsDiscovery || null);
  Object.assign(we, {
    urlParameters: parameters,
    isPublic: undefined,
    _haltLoadErrorOrUpdate: undefined,
    authMgr: {
      hasUser: () => hasUser,
      requestMenuEarly: () => undefined,
      getUser: () => (hasUser ? signedIn.user : undefined),
      getSessionID: () => 'stored',
      hasFlag: () => false,
    },
    api: { discover, login: vi.fn(() => new Deferred().resolve().promise()) },
    hasPublicArea: (answer: typeof withPublicArea) => !!answer.token,
    afterSignupStep: vi.fn(),
  });
  startSession();
  return {
    results: vi.mocked(initializeApp).mock.calls.map(([result]) => result),
    discoveries: discover.mock.calls.length,
    logins: vi.mocked(we.api.login).mock.calls,
    isPublic: !!we.isPublic,
    halted: we._haltLoadErrorOrUpdate,
  };
}

beforeEach(() => {
  // `start` returns the results of all recorded calls, so those of earlier tests must go.
  vi.mocked(initializeApp).mockClear();
  vi.spyOn(App, 'disablePublicArea').mockReturnValue();
});

// Example of the expired session: the first discovery answers `signedOut`, so `hasUser` becomes
// false and `startSession` runs again. It now reaches `startPublicArea`, whose discovery takes the
// second answer, and 'web' is among the platforms, so `isPublic` stays true.
test.each<[string, Start, object]>([
  ['a stored session is requested again', { stored: true, answers: [signedIn] }, { results: [signedIn] }],
  [
    'a pending sign-in step ends the discovery',
    { stored: true, answers: [exception] },
    { results: [exception], discoveries: 1 },
  ],
  [
    'an expired session is replaced by the public area',
    { stored: true, answers: [signedOut, withPublicArea], publicPlatforms: ['web'] },
    { results: [withPublicArea], isPublic: true },
  ],
  [
    'the public area is not available on this platform',
    { answers: [withPublicArea], publicPlatforms: ['ios', 'android'] },
    { results: [withPublicArea], isPublic: false },
  ],
  [
    'an embedded app never uses the public area',
    { answers: [withPublicArea], publicPlatforms: ['web'], embedded: true },
    { results: [withPublicArea], isPublic: false },
  ],
  [
    'a failure stops the start',
    { stored: true, answers: [failure] },
    { results: [undefined], halted: failure },
  ],
  [
    'a response that is no session stops the start',
    { stored: true, answers: [{}] },
    { results: [undefined], discoveries: 1, halted: failure },
  ],
  [
    'a kiosk signs in automatically',
    { autoLogin: true },
    { results: [undefined], logins: [['kiosk', 'secret']] },
  ],
  ['a new visitor needs no discovery', {}, { results: [undefined], discoveries: 0 }],
])('%s', (_name, options, outcome) => {
  // Compares only the fields that a case lists, so a case without `discoveries` says nothing about
  // their number.
  expect(start(options)).toMatchObject(outcome);
});

test('skips the discovery once', async () => {
  expect(start({ stored: true, skipsDiscovery: true })).toMatchObject({
    results: [undefined],
    discoveries: 0,
  });
  // The entry is removed in a `then` after `initializeApp`, so it is still there when `start`
  // returns.
  await vi.waitFor(() => expect(LocalStore.getItem('no_discover')).toBeNull());
});

test.each([
  ['', false],
  [', also in a popup that has lost its opener', true],
])('continues with the session after single sign-on, and removes it from the URL%s', (_name, inPopup) => {
  // The address and `parameters` are set separately: `startSession` reads the id from
  // `we.urlParameters`, but cleans the real address.
  history.replaceState(null, '', '/?sessionID=abc');
  // The window has no opener here, so `isPopup` is false even with this flag, and the session is
  // used instead of being passed on.
  ui.SSOFlowInPopup = inPopup;
  start({ parameters: { sessionID: 'abc' } });
  ui.SSOFlowInPopup = false;
  expect(we.afterSignupStep).toHaveBeenCalledWith(
    undefined,
    'abc',
    expect.any(Function),
    expect.any(Function),
  );
  expect(location.search).toBe('');
});

// The id in the URL wins over the stored user and is passed on without a discovery. Otherwise the
// id comes from `getSessionID`, and only after an answer with a user.
test.each<[string, Start, string | undefined]>([
  ['after single sign-on', { stored: true, parameters: { sessionID: 'new' } }, 'new'],
  ['after a sign-in by password', { stored: true, answers: [signedIn] }, 'stored'],
  ['not an expired one', { stored: true, answers: [signedOut] }, undefined],
  ['not after a failure', { stored: true, parameters: { error: '{}' } }, undefined],
  ['not before the sign-in', {}, undefined],
])('a popup passes its session to its opener: %s', (_name, options, sessionID) => {
  const postMessage = vi.fn();
  // `isPopup` needs an opener as well as the flag. `passToOpener` also closes the window, hence
  // the spy on `close`.
  vi.stubGlobal('opener', { postMessage });
  vi.spyOn(window, 'close').mockReturnValue();
  ui.SSOFlowInPopup = true;
  start(options);
  ui.SSOFlowInPopup = false;
  vi.unstubAllGlobals();
  // Without a message there is no first call, which gives the undefined that the last three cases
  // expect.
  expect(postMessage.mock.calls[0]?.[0].sessionID).toBe(sessionID);
});
