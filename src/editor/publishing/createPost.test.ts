// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { Post } from '~/foundation/server/records';
import { HttpError } from '~/foundation/server/rest/errors';
import { setUpApp } from '~/testing';
import { createPost } from './createPost';

test('a post with a video is recognised after a lost response', async () => {
  const { user } = setUpApp();
  const video = { url: 'a.mp4', thumbnail: { url: 'a.jpg', width: 1, height: 1 } };
  const contents = { en: { title: 'Look', video } };
  const post = {
    id: 'p',
    authorID: user.id,
    published: new Date().toISOString(),
    contents,
  } as unknown as Post;
  const newest = new Deferred<unknown>().resolve({ data: [structuredClone(post)] }).promise();
  vi.spyOn(we.api, 'createArticle').mockReturnValue(
    new Deferred<never, unknown>().reject(new HttpError('POST', '', 502, '')).promise() as never,
  );
  vi.spyOn(we.api, 'getChannelArticles').mockReturnValue(newest as never);
  expect((await createPost('c', { contents }, async call => await call)).id).toBe('p');
});
