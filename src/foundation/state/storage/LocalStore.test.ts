// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '../../app/App';
import { LocalStore } from './LocalStore';

const prefix = `${App.system.baseURL}__`;
const former = 'https://former.example';

beforeEach(() => {
  localStorage.clear();
  we.publicMode = false;
  // Without this, the throwing `setItem` of one test would stay on `Storage.prototype` and break
  // the setup of the next.
  vi.restoreAllMocks();
});

test('values stored for a previous backend move to the current one, including falsy ones', () => {
  // As JSON, these values are the texts `false`, `0` and a pair of quotes. None of them is an
  // empty text, so `getItem` parses them instead of returning its fallback.
  const values = { login_view: 'login', no_discover: false, time_of_last_reload: 0, login_email: '' };
  for (const [key, value] of Object.entries(values))
    localStorage.setItem(`${former}__${key}`, JSON.stringify(value));
  // The separator belongs to the compared prefix, so this key does not match, although it begins
  // with the same URL.
  localStorage.setItem(`${former}.other__sessionInfo`, '{}');

  LocalStore.changePrefix(former);
  for (const [key, value] of Object.entries(values)) expect(LocalStore.getItem(key)).toBe(value);
  // `getKeys` takes the URL as an unanchored pattern, so it finds every remaining key that
  // contains it. The moved ones must be gone.
  expect(LocalStore.getKeys(former)).toEqual([`${former}.other__sessionInfo`]);
});

test.each([
  [
    'the storage is full',
    () =>
      vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
        throw new Error('full');
      }),
  ],
  [
    'the public area is simulated',
    () => {
      // `setItem` now returns true without writing. `changePrefix` therefore cannot go by that
      // result and compares the stored texts before it removes the old key.
      we.publicMode = true;
    },
  ],
])('a value that cannot be moved is kept: %s', (_name, prepare) => {
  localStorage.setItem(`${former}__sessionInfo`, '{"sessionID":"1"}');
  // Comes after the entry has been written, because a mocked `setItem` would refuse that one too.
  prepare();
  LocalStore.changePrefix(former);
  expect(localStorage.getItem(`${former}__sessionInfo`)).toBe('{"sessionID":"1"}');
});

test('clearing keeps values that the next sign-in needs, and those of other apps', () => {
  LocalStore.setItem('sessionInfo', { sessionID: '1' });
  LocalStore.setItem('merla_ID', 'client');
  // Stored raw, so the key lacks the prefix that `clear` looks for.
  LocalStore.setItem('k-vor__backendURL', former, true);
  localStorage.setItem(`${former}__sessionInfo`, '{}');
  LocalStore.clear();
  expect(Object.keys(localStorage).sort()).toEqual(
    [`${prefix}merla_ID`, `${former}__sessionInfo`, 'k-vor__backendURL'].sort(),
  );
  LocalStore.setItem('merla_ID', null);
  // This is not JSON, so parsing fails and the fallback 5 is returned. `sessionInfo` was removed
  // by `clear` and yields its fallback 6.
  localStorage.setItem(`${prefix}merla_ID`, 'written by others');
  expect([LocalStore.getItem('merla_ID', 5), LocalStore.getItem('sessionInfo', 6)]).toEqual([5, 6]);
});

test('a full storage can still be read', async () => {
  LocalStore.setItem('sessionInfo', { sessionID: '1' });
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  // The storage is probed once, when the module creates its store, so only a fresh import meets
  // the full storage. One key exists by then, so the probe succeeds without writing.
  vi.resetModules();
  const { LocalStore: restarted } = await import('./LocalStore');
  expect(restarted.getItem('sessionInfo')).toEqual({ sessionID: '1' });
});
