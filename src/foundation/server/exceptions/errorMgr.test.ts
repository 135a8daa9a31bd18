// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '../../app/Deferred';
import { LocalStore } from '../../state/storage/LocalStore';
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { authMgr } from '../session/authMgr';
import { handleError } from './errorMgr';

/**
 * The part of the dialog's options that the tests call themselves to play the user's decision.
 */
interface TermsOptions {
  onAccept(close: () => void): void;
  onDeny(): void;
}
/**
 * Vitest moves `vi.mock` above the imports, so whatever the factories use has to be created by
 * `vi.hoisted`. Each constructed dialog leaves its options here, and the array's length tells how
 * many have been opened.
 */
const dialogs = vi.hoisted(() => [] as TermsOptions[]);
vi.mock('~/signin/legal/TermsConfirmationDialog', () => ({
  TermsConfirmationDialog: class {
    constructor(options: TermsOptions) {
      dialogs.push(options);
    }
  },
}));
/**
 * The default, an empty object, is truthy and so leads to the dialog; `false` makes the handler
 * sign the user out instead.
 */
const needsTermsConfirmation = vi.hoisted(() => vi.fn((): object | false => ({})));
vi.mock('~/signin/legal/LegalDocuments', () => ({
  LegalDocuments: { needsTermsConfirmation, getConfirmedLegalDocuments: () => [] },
}));
const openSignIn = vi.hoisted(() => vi.fn());
vi.mock('./signInPages', () => ({
  openSignIn,
  // Reads `page` only when called, so the variable may be declared further down and changed within
  // a test.
  isLoginShown: () => page?.id === 'login',
  showCompleteProfile: vi.fn(),
}));
vi.mock('~/start/startSpinner', () => ({ hideStartSpinner: () => {} }));

/**
 * Matches what the handlers compare with, 'GET /auth/discover', the request of the app's start.
 */
const discovery: ErrorContext = { callParams: { type: 'GET', apiPath: 'auth/', apiMethodName: 'discover' } };
const callOf = (apiMethodName: string): ErrorContext => ({
  callParams: { type: 'GET', apiPath: 'api/', apiMethodName },
});
const call = vi.fn();
const updateUserConfig = vi.fn();
const logout = vi.fn();
const close = vi.fn();
const defaultOnError = vi.fn();
let page: { id: string } | null;

beforeEach(() => {
  dialogs.length = 0;
  close.mockReset();
  // By default these requests stay pending, so nothing continues until a test supplies a settled
  // result. The reset also drops return values that an earlier test has left unused.
  for (const mock of [call, updateUserConfig, logout])
    mock.mockReset().mockImplementation(() => new Deferred());
  page = { id: 'feed' };
  Object.assign(globalThis, {
    NavigationMgr: { getPage: () => page, getCurrentURL: () => 'news', isTransitioning: null },
  });
  Object.assign(we, {
    reload: vi.fn(),
    api: { call, updateUserConfig, logout },
    util: { ui: { applyTheming: vi.fn(), defaultOnError } },
    _completeProfileLink: undefined,
  });
  // Without 'loggedin' or 'loggedout' the app counts as not yet initialized. Tests of the running
  // app set one of the classes.
  document.documentElement.className = '';
  LocalStore.clear();
  authMgr._applySessionInfo(null);
});

const password: ApiError = { type: 'PasswordRequiredException', identifier: 403042, sessionID: 't' };

test('passes on an unknown error, and uses its CSRF token at once', () => {
  const error = { type: 'AccessDeniedException', csrfToken: 'new' };
  const failed = vi.fn();
  // The result is already rejected when this callback is attached, and the callback still runs at
  // once, so no waiting is needed.
  handleError(error).fail(failed);
  expect(failed).toHaveBeenCalledWith(error);
  expect(authMgr.getCsrfToken()).toBe('new');
});

test('a required password during the start leads to the sign-in, with the session for setting it', () => {
  page = null;
  const succeeded = vi.fn();
  // The type is replaced but the identifier stays 403042, which is enough to find the handler.
  handleError({ ...password, type: 'ApiException' }, discovery).done(succeeded);
  expect(succeeded).toHaveBeenCalled();
  expect([LocalStore.getItem('enforce-change-password'), authMgr.getSessionID()]).toEqual([true, 't']);

  // The flag from the discovery is still stored and no page is shown yet. In that state the
  // handler must not reload, or the start would repeat endlessly.
  document.documentElement.className = 'loggedin';
  expect(handleError(password, callOf('menu')).state()).toBe('rejected');
  expect(we.reload).not.toHaveBeenCalled();
});

test('a required password reloads the running app once, but not on the sign-in page', async () => {
  document.documentElement.className = 'loggedin';
  const failed = vi.fn();
  handleError(password, callOf('posts/1')).fail(failed);
  expect(failed).toHaveBeenCalledWith({ type: 'req-abort-by-user' });
  // Fails while the first failure is still waiting for a pause in typing, so both share a single
  // reload.
  handleError(password, callOf('posts/2'));
  await vi.waitFor(() => expect(we.reload).toHaveBeenCalledOnce());
  // The user has stayed.
  handleError(password, callOf('menu'));
  await Promise.resolve();
  // The flag is stored by now and the call is a GET, so no further restart is scheduled. Only a
  // call of another type would ask again.
  expect(we.reload).toHaveBeenCalledOnce();
  const signIn = { callParams: { type: 'POST', apiPath: 'api/', apiMethodName: 'sessions' } };
  expect(handleError(password, signIn).state()).toBe('rejected');
});

test('missing profile data is requested during the start and in the running app, if there is a link to send it', () => {
  const error: ApiError = { type: 'InputRequiredException', identifier: 403010, ref: 'e', sessionID: 't' };
  page = null;
  // There is a `ref` but no link for it, so the error is passed on and nothing is enforced.
  expect(handleError(error, discovery).state()).toBe('rejected');
  const update = { href: 'https://backend.example/api/users/me?a=1', method: 'POST' as const };
  const complete = { ...error, links: { update } };
  expect(handleError(complete, discovery).state()).toBe('resolved');
  expect(we._completeProfileLink).toMatchObject({ action: 'update', sessionID: 't' });
  expect(LocalStore.getItem('enforce-complete-profile')).toBe(true);

  page = { id: 'feed' };
  we._completeProfileLink = undefined;
  document.documentElement.className = 'loggedin';
  expect(handleError(complete, callOf('posts/1')).state()).toBe('rejected');
  expect(openSignIn).toHaveBeenCalledOnce();

  // The handler strips scheme and host from the link, which gives 'POST /api/users/me?a=1', the
  // same as this call. A failure of the request that sends the data must not open the sign-in
  // again.
  const own = { callParams: { type: 'POST', apiPath: '', apiMethodName: 'api/users/me?a=1' } };
  expect(handleError(complete, own).state()).toBe('rejected');
  expect(openSignIn).toHaveBeenCalledOnce();
});

const legal: ApiError = {
  type: 'LegalNotificationNotConfirmedException',
  identifier: 40325,
  sessionID: 's2',
};

test('shows one dialog for the legal terms, then repeats the waiting calls one by one', async () => {
  document.documentElement.className = 'loggedin';
  // All three fail before the dialog exists. The first creates the confirmation, and each later
  // one waits for the repetition of the one before it.
  const results = ['a', 'b', 'c'].map(name => handleError(legal, callOf(name)));
  // The dialog's modules are imported dynamically, so it appears only some time after the failure.
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));

  const saved = new Deferred<null>();
  updateUserConfig.mockReturnValue(saved);
  const repeats = ['a', 'b'].map(() => new Deferred<string, ApiError>());
  for (const repeat of repeats) call.mockReturnValueOnce(repeat);
  dialogs[0].onAccept(close);
  // The session of the error is taken over before the acceptance is sent, while the calls wait
  // until it is saved.
  expect([authMgr.getSessionID(), call.mock.calls.length]).toEqual(['s2', 0]);
  saved.resolve(null);
  expect(call.mock.calls.map(([name]) => name)).toEqual(['a']);
  repeats[0].resolve('done');
  expect(call.mock.calls.map(([name]) => name)).toEqual(['a', 'b']);
  // The failure of 'b' also rejects 'c', which is never sent: two repetitions for three calls.
  repeats[1].reject({ type: 'NotFoundException' });
  expect(results.map(result => result.state())).toEqual(['resolved', 'rejected', 'rejected']);
  expect(call).toHaveBeenCalledTimes(2);
});

test('accepting the legal terms during the start reloads the app, declining them signs the user out', async () => {
  page = null;
  handleError(legal, discovery);
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  updateUserConfig.mockReturnValue(new Deferred<null>().resolve(null));
  dialogs[0].onAccept(close);
  expect(we.reload).toHaveBeenCalledOnce();

  // A new dialog is possible because the settled confirmation has been cleared.
  handleError(legal, discovery);
  await vi.waitFor(() => expect(dialogs).toHaveLength(2));
  expect(LocalStore.getItem('ongoing-confirmation')).toBe(true);
  const ending = new Deferred<null>();
  logout.mockReturnValue(ending);
  dialogs[1].onDeny();
  expect(logout).toHaveBeenCalledWith('declined legal terms');
  // The mark is removed on declining, without waiting for the sign-out to finish.
  expect(LocalStore.getItem('ongoing-confirmation')).toBeNull();
  ending.reject({ type: 'req-abort-bad-connection' });
  expect(we.reload).toHaveBeenCalledTimes(2);
});

test('shows an error if accepting the terms fails, and lets the user try again', async () => {
  document.documentElement.className = 'loggedin';
  const waiting = handleError(legal, callOf('a'));
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  const failure = { type: 'req-abort-bad-connection' };
  updateUserConfig.mockReturnValue(new Deferred<null>().reject(failure));
  dialogs[0].onAccept(close);
  expect(defaultOnError).toHaveBeenCalledWith(failure);
  // Only an ended session closes the dialog. After another failure the call keeps waiting, and the
  // same dialog can accept again.
  expect([waiting.state(), call.mock.calls.length, close.mock.calls.length]).toEqual(['pending', 0, 0]);
  updateUserConfig.mockReturnValue(new Deferred<null>().resolve(null));
  dialogs[0].onAccept(close);
  expect([call.mock.calls.map(([name]) => name), close.mock.calls.length]).toEqual([['a'], 1]);
});

test('if the session has ended meanwhile, the terms make way for a new sign-in', async () => {
  // The app counts as initialized but signed out, so the handler closes the dialog and drops the
  // step's session without preparing a new start.
  document.documentElement.className = 'loggedout';
  page = { id: 'login' };
  authMgr.applyTemporarySessionInfo({ sessionID: 's2' });
  const waiting = handleError(legal, callOf('a'));
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  const failure = { type: 'SessionInvalidException' };
  updateUserConfig.mockReturnValue(new Deferred<null>().reject(failure));
  dialogs[0].onAccept(close);
  expect([waiting.state(), authMgr.getSessionID(), close.mock.calls.length]).toEqual([
    'rejected',
    undefined,
    1,
  ]);
  handleError(legal, callOf('a'));
  await vi.waitFor(() => expect(dialogs).toHaveLength(2));
  // The pending confirmation lives in the handler's module and outlasts a test. Unless it is
  // settled here, the next test would join it and never reach its own sign-out.
  dialogs[1].onDeny();
});

test('signs the user out if there are no terms to accept, without repeating the call', async () => {
  document.documentElement.className = 'loggedin';
  needsTermsConfirmation.mockReturnValueOnce(false);
  logout.mockReturnValue(new Deferred<null>().resolve(null));
  const stopped = handleError(legal, callOf('a'));
  await vi.waitFor(() => expect(logout).toHaveBeenCalledOnce());
  // A successful sign-out leaves the confirmation pending, as the reload ends the page. A test
  // that needs a new dialog therefore has to come before this one.
  expect([stopped.state(), call.mock.calls.length]).toEqual(['pending', 0]);
});

test('a legal page can be opened before the terms are accepted', () => {
  // Resolves to the path '/legal/terms', whose first segment is 'legal'. This is checked before
  // any confirmation, so the one still pending does not matter.
  NavigationMgr.getCurrentURL = () => 'legal/terms';
  expect(handleError(legal, callOf('menu')).state()).toBe('resolved');
});
