// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { NotificationEntry, NotificationInbox } from '~/foundation/server/records';
import { notificationsApi } from '~/foundation/server/rest/NotificationsApi';
import { setUpApp } from '~/testing';
import { NotificationStore } from './NotificationStore';

/**
 * Runs the store against a simulated server whose data is the `stored` array. Each test starts
 * with three stored entries, of which the first page holds 3 and 2, so that entry 1 is still to be
 * loaded. Tests then change `stored` between calls and compare the ids in the store's list.
 * Delayed responses let an older request finish after a newer one.
 */
const at = (second: number) => new Date(second * 1000).toISOString();
/**
 * The number serves as id and as time in seconds, so a higher number means a newer entry.
 */
const entry = (n: number): NotificationEntry => ({
  id: `${n}`,
  createdAt: at(n),
  updatedAt: at(n),
  content: {},
});
const ids = () => store.entries.map(({ id }) => Number(id));

let stored: NotificationEntry[];
let store: NotificationStore;

function respond(query: Record<string, unknown> = {}): NotificationInbox {
  const field = query.orderBy === 'updated' ? 'updatedAt' : 'createdAt';
  // ISO times of equal length sort as text in the order of time; comparing `other` with `one` puts
  // the newest first.
  const sorted = [...stored].sort((one, other) => other[field].localeCompare(one[field]));
  // The cursor is simply an offset: with three entries and a limit of 2, the first page ends with
  // cursor `2`, and the page from there has one entry and no cursor.
  const start = Number(query.cursor ?? 0);
  const end = start + Number(query.limit ?? 2);
  return {
    data: sorted.slice(start, end),
    cursor: end < sorted.length ? `${end}` : undefined,
    unseen: 1,
    newestId: '3',
  };
}
const inbox = () => vi.mocked(notificationsApi.inbox);

function delayNextResponse() {
  let resolve!: () => void;
  const promise = new Promise<void>(settle => {
    resolve = settle;
  });
  inbox().mockImplementationOnce(query => {
    // Computed when the request is made, not when it is answered, so the response is outdated if
    // `stored` changes in between.
    const response = respond(query);
    return promise.then(() => response);
  });
  return resolve;
}

beforeEach(async () => {
  setUpApp();
  stored = [1, 2, 3].map(entry);
  vi.spyOn(notificationsApi, 'inbox').mockImplementation(async query => respond(query));
  store = new NotificationStore();
  await store.reload();
  await store.refreshUpdates();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('merges changes while the list is open, and adds new entries after it was closed', async () => {
  store.isInboxActive = true;
  // Both entries are changed, but only 2 is in the list. Entry 1 must not be added by the update,
  // hence the expected ids 3 and 2.
  const changed = [1, 2].map(n => ({ ...entry(n), updatedAt: at(5), readAt: at(5) }));
  const added = Array.from({ length: 12 }, (_, index) => entry(21 - index));
  stored = [...changed, entry(3), ...added];
  await store.refreshUpdates();
  expect([ids(), store.entries[1].readAt, store.hasPendingUpdates]).toEqual([[3, 2], at(5), true]);

  store.isInboxActive = false;
  // Closing the inbox starts the update without returning a promise, so the test has to poll for
  // the result.
  await vi.waitFor(() => expect(ids()).toEqual([...added.map(({ id }) => Number(id)), 3, 2]));
  expect(store.hasPendingNewEntries).toBe(false);
});

test('adds each entry once if the next page overlaps the list', async () => {
  // Entry 4 shifts the others by one: offset 2 now points to entry 2, which the list already has.
  stored.push(entry(4));
  await store.loadMore();
  expect([ids(), store.hasMore]).toEqual([[3, 2, 1], false]);
});

test('outdated responses do not replace a newer list or unseen count', async () => {
  const finishReload = delayNextResponse();
  const staleReload = store.reload();
  stored.push(entry(4));
  await store.reload();
  finishReload();
  await staleReload;
  // The late response holds 3 and 2; the newer list with 4 and 3 has to remain.
  expect(ids()).toEqual([4, 3]);

  vi.spyOn(notificationsApi, 'markAsSeen').mockResolvedValue(null);
  const finishCount = delayNextResponse();
  const staleCount = store.refreshUnseen();
  await store.markAsSeen();
  finishCount();
  await staleCount;
  // The delayed response still reports one unseen entry, which must not undo the reset by
  // `markAsSeen`.
  expect(store.unseen).toBe(0);
});

test('runs a single update cycle until it is stopped, and none without polling', async () => {
  vi.useFakeTimers();
  const probe = vi.spyOn(store, 'refreshUpdates');
  await Promise.all([store.startLiveUpdate(), store.startLiveUpdate()]);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(probe).toHaveBeenCalledTimes(3);

  void store.startLiveUpdate();
  store.stopLiveUpdate();
  await vi.advanceTimersByTimeAsync(60_000);
  setUpApp({ flags: [FeatureFlag.NO_POLLING] });
  await store.startLiveUpdate();
  // Only one more call than before: the start that is stopped at once accounts for it, and neither
  // the following 60 seconds nor the start without polling adds another.
  expect(probe).toHaveBeenCalledTimes(4);
});
