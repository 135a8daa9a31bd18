// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { Comment, ImageVariants } from '~/foundation/server/records';
import { HttpError } from '~/foundation/server/rest/errors';
import { setUpApp } from '~/testing';
import { createComment } from './createComment';

test('the same text with another picture is another comment', async () => {
  const { user } = setUpApp();
  const created = new Date().toISOString();
  const build = (url: string) =>
    ({ id: url, authorID: user.id, created, text: 'Look', image: { original: { url } } }) as Comment;
  const page = new Deferred<unknown>().resolve({ data: [build('a')] }).promise();
  vi.spyOn(we.api, 'getArticleComments').mockReturnValue(page as never);
  const body = { text: 'Look', image: { original: { url: 'b' } } as ImageVariants };
  const send = vi.fn(async () => build('b')).mockRejectedValueOnce(new HttpError('POST', '', 502, ''));
  const create = () => createComment({ parentID: 'p', isReply: false, body }, send);
  await expect(create()).rejects.toBeTruthy();
  expect((await create()).id).toBe('b');
});
