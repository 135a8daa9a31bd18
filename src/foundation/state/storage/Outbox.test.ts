// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { endSession } from '../../server/session/signOut';
import { state } from '../../server/session/state';
import { DraftStore } from './DraftStore';
import { LocalStore } from './LocalStore';
import { Outbox } from './Outbox';

beforeEach(() => void setUpApp());

test('if two tabs send at the same time, the end of one does not delete what the other could not send', async () => {
  const returned: string[] = [];
  // Each call creates an outbox with its own map of running calls. As with real tabs, the two
  // share only the stored entries.
  const openTab = () =>
    new Outbox<{ text: string }, string>({
      storageKey: 'outbox',
      toStored: ({ text }) => ({ text }),
      putBack: (_id, { text }) => void returned.push(text),
    });
  // Both placeholders are replaced during `send`, which runs the given function at once.
  let finishFirst = (_result: string) => {};
  let failSecond = (_error: Error) => {};
  const first = openTab().send('a', { text: 'One' }, () => new Promise(resolve => (finishFirst = resolve)));
  // Overwrites the stored entry of the first call, since both use the id `a`.
  const second = openTab().send(
    'a',
    { text: 'Two' },
    () => new Promise((_, reject) => (failSecond = reject)),
  );
  // When the first call ends, the stored text is `Two` and not its own `One`, so the entry stays.
  // The failing second call still finds it and puts its draft back.
  finishFirst('sent');
  await first;
  failSecond(new Error('Not sent'));
  await expect(second).rejects.toThrow();
  expect(returned).toEqual(['Two']);
});

test('after a sign-out, only deleting a draft changes the storage', async () => {
  const drafts = new DraftStore<{ text: string }>('drafts');
  drafts.save('a', { text: 'Stored' });
  const refusal = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  // The refused write keeps both drafts in memory, while the device still holds only `a`.
  expect(drafts.save('b', { text: 'Only in memory' })).toBe(false);
  refusal.mockRestore();
  endSession();
  // The result is true although nothing is stored: after a sign-out, `save` returns before it
  // reads or writes.
  expect(drafts.save('c', { text: 'Put back' })).toBe(true);
  const getStored = () => Object.keys(LocalStore.getItem<object>('drafts') ?? {});
  expect(getStored()).toEqual([expect.stringContaining('/a')]);
  // After the sign-out, the drafts in memory are dropped before the deletion. Otherwise this write
  // would also store `b`.
  drafts.save('a');
  expect(getStored()).toHaveLength(0);
  state.hasEnded = false;
});

test('what cannot be sent after somebody else has signed in waits for its writer', async () => {
  const putBack = vi.fn();
  const open = () =>
    new Outbox<{ text: string }, string>({ storageKey: 'outbox', toStored: draft => draft, putBack });
  const result = open().send('a', { text: 'One' }, () => Promise.reject(new Error('Not sent')));
  // The rejection is handled in a later microtask, so the session has already ended when the
  // outbox decides whether to put the draft back.
  endSession();
  await expect(result).rejects.toThrow();
  state.hasEnded = false;
  expect(putBack).not.toHaveBeenCalled();
  // A new outbox has no running calls, so the text can only come from the storage. The stored
  // entry also has `savedAt`, which is why only a part is matched.
  expect(open().get('a')).toMatchObject({ text: 'One' });
});
