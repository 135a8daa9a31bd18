// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { Comment, ImageVariants } from '~/foundation/server/records';
import { HttpError } from '~/foundation/server/rest/errors';
import { setUpApp } from '~/testing';
import { createComment } from './createComment';

// The last column is the number of former comments passed as `shown`. In the first row the picture
// "a" differs from the "b" being sent; in the second, text and picture are equal, and only `shown`
// tells the two comments apart.
test.each([
  ['with another picture', 'a', 0],
  ['that is already shown', 'b', 1],
])('the same text %s is another comment', async (_name, picture, shownCount) => {
  const { user } = setUpApp();
  const created = new Date().toISOString();
  const build = (url: string) =>
    ({ id: url, authorID: user.id, created, text: 'Look', image: { original: { url } } }) as Comment;
  const former = [build(picture)];
  const page = new Deferred<unknown>().resolve({ data: former }).promise();
  vi.spyOn(we.api, 'getArticleComments').mockReturnValue(page as never);
  const body = { text: 'Look', image: { original: { url: 'b' } } as ImageVariants };
  // The first call fails with status 502, later ones return "new". The second attempt must yield
  // that and not mistake the former comment for the lost one.
  const send = vi.fn(async () => build('new')).mockRejectedValueOnce(new HttpError('POST', '', 502, ''));
  // Using the picture as the parent gives each row its own key, so the attempts of one row do not
  // affect the other.
  const create = () =>
    createComment({ parentID: picture, isReply: false, body, shown: former.slice(0, shownCount) }, send);
  await expect(create()).rejects.toBeTruthy();
  expect((await create()).id).toBe('new');
});

test('another tab waits longer than a comment is searched, sent and searched again', async () => {
  setUpApp();
  vi.useFakeTimers();
  // Durations are in milliseconds. A wait of 1e9 lasts over eleven days and so stands for a
  // request that gets no answer within the test.
  const wait = (time: number, value?: unknown) =>
    new Promise(resolve => setTimeout(() => resolve(value), time)) as never;
  const created = new Date().toISOString();
  const page = { data: [{ id: 'other', created }], links: { next: { href: 'https://api.example/next' } } };
  vi.spyOn(we.api, 'getArticleComments').mockImplementation(() => wait(30_000, page));
  const loadOlder = vi.spyOn(we.api, 'call').mockImplementation(() => wait(1e9));
  const send = vi.fn(() => wait(1e9));
  const create = () =>
    createComment({ parentID: 'post', isReply: false, body: { text: 'Slow' } }, send).then(({ id }) => id);
  // The expectation is attached before the clock moves, so that the rejection already has a
  // handler when it occurs.
  const lost = expect(create()).rejects.toBeTruthy();
  await vi.advanceTimersByTimeAsync(110_000);
  await lost;

  // One request for older comments now ends after 4 seconds; the next one hangs again. Together
  // with the 30 seconds of the first page, a complete search takes 34 seconds.
  loadOlder.mockImplementationOnce(() => wait(4000, { data: [] }));
  const lostAgain = expect(create()).rejects.toBeTruthy();
  await vi.advanceTimersByTimeAsync(149_000);
  await lostAgain;
  expect(send).toHaveBeenCalledTimes(2);

  loadOlder.mockImplementationOnce(() => wait(4000, { data: [] }));
  // Sending now takes 60 seconds: 30 + 4 + 60 = 94, just within the 95 seconds by which the clock
  // is advanced.
  send.mockImplementation(() => wait(60_000, { id: 'sent', created }));
  const sent = expect(create()).resolves.toBe('sent');
  await vi.advanceTimersByTimeAsync(95_000);
  await sent;
  vi.useRealTimers();
});
