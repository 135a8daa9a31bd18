// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { noteSignOut } from '~/foundation/server/session/signOut';
import { state } from '~/foundation/server/session/state';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { buildUser } from '~/testing';
import { watchSignOut } from './watchSignOut';

test('a sign-out closes the page, but not an earlier one, even if the clock was fast then', () => {
  we.reload = vi.fn();
  state.session = { sessionID: 's', user: buildUser({ id: 'ada' }) };
  LocalStore.setItem('sessionInfo', state.session);
  // One hour ahead of the clock (3,600,000 ms). It must be stored before `watchSignOut` runs,
  // because that call reads it as the sign-out that was already known.
  LocalStore.setItem('signed-out', Date.now() + 3_600_000);
  watchSignOut();
  // Dispatched by hand, since browsers send `storage` events to other documents, not to the one
  // that made the change.
  const report = () =>
    window.dispatchEvent(new StorageEvent('storage', { key: LocalStore.getPrefixedKey('sessionInfo') }));
  report();
  expect(we.reload).not.toHaveBeenCalled();
  noteSignOut();
  report();
  expect(we.reload).toHaveBeenCalledOnce();
});
