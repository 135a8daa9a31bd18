// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { HttpError, NetworkError } from '../rest/errors';
import { createOnce, forgetAttempts, prepareSearch } from './createOnce';

let stored: { id: string; text: string; created: string }[];
/**
 * Makes only `getNewest` fail. `send` ignores it, so a record can be stored while each search for
 * it fails.
 */
let isOffline: boolean;
/** In minutes. */
let clockDifference = 0;

// `void` drops the result of `setUpApp`, as vitest would treat a returned function as a cleanup to
// run after the test.
beforeEach(() => void setUpApp());

/** The backend stores the text unless it refuses it; then the response is lost. */
const create = (text: string, failure?: unknown, isStored = true) =>
  createOnce({
    key: `parent ${text}`,
    send: async () => {
      // The time is that of the backend's clock: with a `clockDifference` of 60, the record is
      // stamped an hour ahead of the device.
      const created = new Date(Date.now() + clockDifference * 60_000).toISOString();
      // The number of stored records makes the ids of equal texts differ, such as "0 OK" and "1
      // OK". `createOnce` excludes records by id that it has already confirmed.
      const record = { id: `${stored.length} ${text}`, text, created };
      // This comes before the throw, so a failed call can still leave its record behind. The
      // newest is first, and the tests rely on that when they expect `stored[0]`.
      if (isStored) stored.unshift(record);
      if (failure) throw failure;
      return record;
    },
    getNewest: async () => {
      if (isOffline) throw new NetworkError('');
      return { data: stored };
    },
    matches: record => record.text === text,
    getTime: record => record.created,
  });

test('a record whose response was lost is found instead of being created twice', async () => {
  // The same text, but from long before the attempt, so the search must pass over it.
  stored = [{ id: 'old', text: 'One', created: '2020-01-01T00:00:00Z' }];
  isOffline = false;
  expect(await create('One', new NetworkError(''))).toBe(stored[0]);
  isOffline = true;
  await expect(create('Two', { type: 'req-abort-bad-connection' })).rejects.toBeTruthy();
  // The former attempt is still unresolved and the search fails, so this call rejects without
  // sending. Otherwise "Two" would be stored twice.
  await expect(create('Two')).rejects.toBeTruthy();
  isOffline = false;
  expect(await create('Two')).toBe(stored[0]);
  // The old record, "One" and a single "Two".
  expect(stored).toHaveLength(3);

  // The same text again is a new record, and an earlier one does not make a failure look like a success.
  await create('Two');
  await expect(create('Two', new HttpError('POST', '', 200, '<html>'), false)).rejects.toBeTruthy();
  await create('Two');
  // Three from before, plus the two successful calls. The refused one in between stored nothing,
  // and the known ids keep the search from returning an earlier "Two" for it.
  expect(stored).toHaveLength(5);
});

test('after the field was emptied, the same text is another record', async () => {
  stored = [];
  isOffline = true;
  await expect(create('OK', new NetworkError(''))).rejects.toBeTruthy();
  isOffline = false;
  // Without this, the next call would find the record of the first one and return it, leaving one
  // record instead of two.
  forgetAttempts('parent');
  await create('OK');
  expect(stored).toHaveLength(2);
});

test('what the user has created elsewhere long after a failed attempt is not its record', async () => {
  stored = [];
  isOffline = false;
  await expect(create('Yes', new NetworkError(''), false)).rejects.toBeTruthy();
  // The failed attempt was noted with an end 10 minutes after it. The record from the phone is
  // created 60 minutes after it and the next attempt follows at 120, so the phone's record lies
  // outside the window and a second one is sent.
  vi.useFakeTimers({ now: Date.now() + 60 * 60_000 });
  stored.unshift({ id: 'phone', text: 'Yes', created: new Date().toISOString() });
  vi.setSystemTime(Date.now() + 60 * 60_000);
  await create('Yes');
  vi.useRealTimers();
  expect(stored).toHaveLength(2);
});

// A difference of 4 minutes is covered by the tolerance of 5: the window starts 5 minutes back, so
// a record stamped 4 minutes back is still inside. With 60, the first successful call teaches
// `createOnce` the difference, and the window moves along by an hour.
test.each([4, -4, 60, -60])('a lost record is found if the clocks differ by %i minutes', async minutes => {
  stored = [];
  isOffline = false;
  clockDifference = minutes;
  // A larger difference is known only after a response.
  if (Math.abs(minutes) > 5) await create(`First ${minutes}`);
  expect(await create(`Now ${minutes}`, new NetworkError(''))).toBe(stored[0]);
  // The search right after the failure has no upper time limit. Failing it here leaves the record
  // to the next attempt, which uses the stored window with its end.
  isOffline = true;
  await expect(create(`Later ${minutes}`, new NetworkError(''))).rejects.toBeTruthy();
  isOffline = false;
  expect(await create(`Later ${minutes}`)).toBe(stored[0]);
});

test('a search that ends first does not hide the record from the next attempt', async () => {
  stored = [];
  isOffline = true;
  await expect(create('Twice', new NetworkError(''))).rejects.toBeTruthy();
  const creation = {
    key: 'parent Twice',
    getNewest: async () => ({ data: stored }),
    matches: ({ text }: (typeof stored)[number]) => text === 'Twice',
    getTime: ({ created }: (typeof stored)[number]) => created,
  };
  // The noted attempt is read here, not when `search` runs, so the failed call above has to come
  // first.
  const search = prepareSearch(creation);
  const send = vi.fn(async () => stored[0]);
  // Runs the other search to its end within this one. That confirms the record and adds its id to
  // the known ones, yet `createOnce` still finds it because it copied the known ids before calling
  // `getNewest`.
  const getNewest = () => search().then(creation.getNewest);
  expect(await createOnce({ ...creation, getNewest, send })).toBe(stored[0]);
  expect(send).not.toHaveBeenCalled();
});
