// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import type { ApiError } from '~/foundation/server/api/ApiError';
import '~/foundation/server/api';
import { setUpApp } from '~/testing';
import { UserSetting } from './UserSetting';

// Plays through three saves with fake requests, which the test settles by hand and in order. A
// lost connection triggers one repeat, while a second loss or another error ends in a failure.
test('a choice whose response was lost is sent once more, and others are not', () => {
  setUpApp();
  const calls: Deferred<unknown, ApiError>[] = [];
  vi.spyOn(we.api, 'updateUserConfig').mockImplementation(() => {
    calls.push(new Deferred<unknown, ApiError>());
    return calls.at(-1)?.promise() as never;
  });
  const results: string[] = [];
  const setting = new UserSetting(
    'chatOptOut',
    () => results.push('saved'),
    () => results.push('failed'),
  );
  setting.save(true);
  calls[0].reject({ type: 'req-abort-bad-connection' });
  // The repeat already exists here, because rejecting the first request sent it synchronously.
  calls[1].resolve();
  setting.save(false);
  calls[2].reject({ type: 'req-abort-bad-connection' });
  calls[3].reject({ type: 'req-abort-bad-connection' });
  setting.save(false);
  calls[4].reject({ type: 'req-abort-server-down' });
  // Two requests each for the first two saves, one for the third.
  expect([calls.length, results]).toEqual([5, ['saved', 'failed', 'failed']]);
});
