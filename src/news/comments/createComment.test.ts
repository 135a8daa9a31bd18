// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { Comment, ImageVariants } from '~/foundation/server/records';
import { HttpError } from '~/foundation/server/rest/errors';
import { setUpApp } from '~/testing';
import { createComment } from './createComment';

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
  const send = vi.fn(async () => build('new')).mockRejectedValueOnce(new HttpError('POST', '', 502, ''));
  const create = () =>
    createComment({ parentID: picture, isReply: false, body, shown: former.slice(0, shownCount) }, send);
  await expect(create()).rejects.toBeTruthy();
  expect((await create()).id).toBe('new');
});
