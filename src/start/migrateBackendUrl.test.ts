// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { Deferred } from '~/foundation/app/Deferred';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { ErrorPage } from './errors/ErrorPage';
import { migrateBackendUrl } from './migrateBackendUrl';

// Also applies to the import that migrateBackendUrl makes at run time.
vi.mock('./errors/ErrorPage', () => ({ ErrorPage: { show: vi.fn() } }));

const former = 'https://former.example';
const key = `${App.branchSlug}__backendURL`;
const session = { sessionID: '1' };

beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
});

// In the last row, migrateSession would fail with an error that stops the move. That the values
// move all the same proves that it was not called.
test.each([
  ['accepts the session', session, undefined, true],
  ['is down', session, 'req-abort-server-down', true],
  ['no longer knows the session', session, 'SessionInvalidException', true],
  ['cannot be reached', session, 'req-abort-bad-connection', false],
  ['is not asked, because there is no session', undefined, 'unexpected', true],
])('values stored for the previous backend move if the new one %s', async (_name, stored, failure, moves) => {
  // These are full keys that already contain the branch or the backend, hence the last argument.
  // Below, login_email is read without it, so it is found only after its prefix has changed.
  LocalStore.setItem(key, former, true);
  LocalStore.setItem(`${former}__login_email`, 'ada@kvor.example', true);
  LocalStore.setItem(`${former}__sessionInfo`, stored, true);
  const migrateSession = () =>
    failure ? new Deferred().reject({ type: failure }) : new Deferred().resolve();
  const [apply, next] = [vi.fn(), vi.fn()];
  Object.assign(we, { api: { migrateSession }, authMgr: { _applySessionInfo: apply } });

  // Also waits for the error page to be imported and shown, as the function returns that promise.
  await migrateBackendUrl(next);
  expect(next).toHaveBeenCalledTimes(Number(moves));
  expect(ErrorPage.show).toHaveBeenCalledTimes(Number(!moves));
  expect(LocalStore.getItem('login_email')).toBe(moves ? 'ada@kvor.example' : null);
  // After a lost connection the former address stays recorded, so the next start tries to migrate
  // again.
  expect(LocalStore.getItem(key, null, true)).toBe(moves ? App.system.baseURL : former);
  if (moves) expect(apply).toHaveBeenCalledWith(stored ?? null);
});
