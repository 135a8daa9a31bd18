// @vitest-environment jsdom
/** The steps that the backend may ask for, taken against the demo backend. */
import { beforeEach, expect, test, vi } from 'vitest';
import accounts from '../../../demo/accounts.json';
import { createDemo } from '../../../demo/app';
import { App } from '../app/App';
import { getRuntimeAdapter } from '../runtime/RuntimeAdapter';
import { LocalStore } from '../state/storage/LocalStore';
import { api } from './api';
import type { ApiError } from './api/ApiError';
import type { ApiCall } from './api/call';
import './exceptions/install';
import { linksStore } from './links/LinksStore';
import { authMgr } from './session/authMgr';
import { startUp } from './session/startUp';

/**
 * Created through vi.hoisted so that it already exists when the mocks below, which Vitest moves
 * above the imports, refer to it.
 */
const accepted = vi.hoisted(() => vi.fn());
vi.mock('~/signin/legal/TermsConfirmationDialog', () => ({
  TermsConfirmationDialog: class {
    /**
     * Accepts the terms as soon as the dialog is constructed, with a close function that does
     * nothing, and counts the dialogs.
     */
    constructor({ onAccept }: { onAccept(close: () => void): void }) {
      onAccept(() => undefined);
      accepted();
    }
  },
}));
vi.mock('~/signin/legal/LegalDocuments', () => ({
  LegalDocuments: { needsTermsConfirmation: () => ({}) },
}));
vi.mock('~/start/startSpinner', () => ({ hideStartSpinner: () => {} }));

App.appConfig.system.baseURL = 'http://localhost:4000';
Object.assign(we, { reload: vi.fn(), util: { ui: { applyTheming: () => {} } } });

const [{ userName, password }] = accounts.accounts;
let demo: ReturnType<typeof createDemo>;
// `demo` is read at each request, not when the mock is installed, so one mock serves the new
// instance of every test.
vi.spyOn(getRuntimeAdapter(), 'fetch').mockImplementation(({ url, method, headers, body }) =>
  demo.fetch(new Request(url, { method, headers, body: body as string | undefined })),
);

// The new demo comes first, so that any request from here on reaches it. The class name is reset
// because the document is shared and the last test sets it.
beforeEach(async () => {
  demo = createDemo();
  document.documentElement.className = '';
  LocalStore.clear();
  authMgr._applySessionInfo(null);
  await startUp();
});

/**
 * Turns the failure into a value that a test can await. It resolves only through `fail`, so a call
 * that never fails leaves the test waiting until its timeout.
 */
const failureOf = (call: ApiCall<unknown>) => new Promise<ApiError>(resolve => void call.fail(resolve));

test('a new password can be set with the session from the error, at the sign-in and on a later start', async () => {
  const ask = () => demo.control({ users: { [userName]: { mustSetPassword: true } } });
  ask();
  authMgr.applyTemporarySessionInfo(await failureOf(api.signin(userName, password)));
  await api.updatePassword('quiet-harbour-1');
  expect((await api.discover()).user?.userName?.value).toBe(userName);

  // The same demand again, now with a session in place: `discover` resolves with the exception as
  // its result, where `signin` failed with it.
  ask();
  expect(api.isPasswordRequiredException(await api.discover())).toBe(true);
  await api.updatePassword('quiet-harbour-2');
  expect((await api.discover()).user).toBeDefined();
});

test('missing profile data can be sent through the link in the error', async () => {
  demo.control({ users: { [userName]: { missingInput: ['firstName'] } } });
  const { ref = '' } = await failureOf(api.signin(userName, password));
  // Without a matching link the optional call sends nothing, so the name read back from the
  // backend is the real check.
  await linksStore.getLink(ref, 'update')?.perform({ firstName: 'Ada' });
  expect((await api.discover()).user?.profile.firstName).toBe('Ada');
});

test('calls blocked by the legal terms succeed after they are accepted', async () => {
  await api.signin(userName, password);
  document.documentElement.className = 'loggedin';
  demo.control({ legalConfirmation: true });
  // Both calls are started together, so both meet the block. Each must still deliver its result,
  // while the count below shows that they shared a single dialog.
  const [menu, achievements] = await Promise.all([authMgr.getMenuAsync(), api.getAchievements()]);
  expect([menu?.length, achievements.levelData.level].every(Boolean)).toBe(true);
  expect(accepted).toHaveBeenCalledOnce();
});
