// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { SessionInfo } from '~/foundation/server/records';
import { setUpApp } from '~/testing';
import { channelManager } from '../channels/ChannelManager';
import { groupManager } from '../groups/GroupManager';
import type { SubscriptionManager } from './SubscriptionManager';

/**
 * The promise is already resolved, and Deferred runs its callbacks synchronously, which the tests
 * need: they click rows right after loading, without awaiting anything.
 */
const answer = (value: unknown) => new Deferred<unknown>().resolve(value).promise() as never;
/**
 * readSubscription turns these into a visible checkbox with subscribed and forcedSubscription both
 * false.
 */
const rights = ['VIEW_SUBSCRIPTION', 'SUBSCRIBE'];
/**
 * Queries the boxes anew on each call, because the list may have been rendered again.
 */
const getBoxes = ({ widget }: SubscriptionManager) => [
  ...(widget?.querySelectorAll<HTMLInputElement>('.subscribe-input') ?? []),
];
const isChecked = (manager: SubscriptionManager) => getBoxes(manager).map(box => box.checked);

afterEach(() => void vi.restoreAllMocks());

// The three boxes start checked although each node has the SUBSCRIBE right. Clicking b leaves a
// and c, which is what the request contains, and its rejection checks b again.
test('a failed save restores the selection of a user who has followed all channels', async () => {
  setUpApp({ device: 'phone' });
  const nodes = ['a', 'b', 'c'].map(id => ({ installationID: id, localization: {}, rights }));
  vi.spyOn(we.api, 'getChannelStructure').mockReturnValue(answer(nodes));
  const save = vi
    .spyOn(we.api, 'updateUserSubscriptions')
    .mockReturnValue(new Deferred<unknown>().reject({ type: 'req-abort-server-down' }).promise() as never);
  channelManager.show();
  getBoxes(channelManager)[1].click();
  expect(isChecked(channelManager)).toEqual([true, false, true]);
  await vi.waitFor(() => expect(save).toHaveBeenCalledWith(null, ['a', 'c']));
  expect(isChecked(channelManager)).toEqual([true, true, true]);
});

// Removing a sends b and c, and that request stays pending. Then b is removed and a added, each
// followed by _onSave. Once the first request resolves, a single second one carries the final a
// and c; the state in between, only c, is never sent.
test('a channel selection is saved after the former one, not beside it', async () => {
  setUpApp({ device: 'phone' });
  const nodes = ['a', 'b', 'c'].map(id => ({ installationID: id, localization: {}, rights }));
  vi.spyOn(we.api, 'getChannelStructure').mockReturnValue(answer(nodes));
  const first = new Deferred<unknown>();
  const save = vi
    .spyOn(we.api, 'updateUserSubscriptions')
    .mockReturnValueOnce(first.promise() as never)
    .mockReturnValue(answer(null));
  channelManager.show();
  getBoxes(channelManager)[0].click();
  await vi.waitFor(() => expect(save.mock.lastCall?.[1]).toEqual(['b', 'c']));
  for (const index of [1, 0]) {
    getBoxes(channelManager)[index].click();
    channelManager._onSave();
  }
  expect(save).toHaveBeenCalledOnce();
  first.resolve(null);
  expect(save.mock.calls.map(([, ids]) => ids)).toEqual([
    ['b', 'c'],
    ['a', 'c'],
  ]);
});

// The first click joins and stays pending, so the second must wait. The request to leave never
// resolves, so the last line checks that the box is unchecked before the server has answered.
test('joining and leaving a group at once sends one request after the other', () => {
  const { user } = setUpApp();
  vi.spyOn(we.api, 'getGroups').mockReturnValue(answer({ data: [{ id: 'g', name: 'Choir', rights }] }));
  const joining = new Deferred<unknown>();
  vi.spyOn(we.api, 'addGroupUsers').mockReturnValue(joining.promise() as never);
  const leave = vi.spyOn(we.api, 'removeGroupUsers').mockReturnValue(new Deferred().promise() as never);
  // Builds the embedded list without show, so no dialog or page is opened.
  groupManager.getWidget(true);
  groupManager.init({ sessionID: 's', user } as SessionInfo);
  for (let clicks = 0; clicks < 2; clicks++) getBoxes(groupManager)[0].click();
  expect(leave).not.toHaveBeenCalled();
  joining.resolve(null);
  expect(leave).toHaveBeenCalledOnce();
  expect(isChecked(groupManager)).toEqual([false]);
});
