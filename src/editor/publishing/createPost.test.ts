// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { Post } from '~/foundation/server/records';
import { HttpError } from '~/foundation/server/rest/errors';
import { updatePost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { setUpApp } from '~/testing';
import { createPost } from './createPost';

/**
 * Rejects with a 502, after which the client cannot tell whether the server has created the post.
 */
const lost = () =>
  new Deferred<never, unknown>().reject(new HttpError('POST', '', 502, '')).promise() as never;
const answer = (result: unknown) => new Deferred<unknown>().resolve(result).promise() as never;
/**
 * Only awaits the call. An editor passes a function that can also abort it.
 */
const run = async <Result>(call: PromiseLike<Result>) => await call;

let build: (contents: object, id?: string) => Post;
beforeEach(() => {
  const { user } = setUpApp();
  const published = new Date().toISOString();
  // The author is the signed-in user, because `createPost` accepts only the user's own posts as a
  // match. Posts built within one test share the same `published` time.
  build = (contents, id = 'p') =>
    structuredClone({ id, authorID: user.id, published, contents }) as unknown as Post;
  // Each test starts with a create call that loses its response and with no counted calls. Tests
  // that need an answer replace the return value.
  vi.spyOn(we.api, 'createArticle').mockReset().mockReturnValue(lost());
});

test('a post with a video is recognised after a lost response', async () => {
  const video = { url: 'a.mp4', thumbnail: { url: 'a.jpg', width: 1, height: 1 } };
  const contents = { en: { title: 'Look', video } };
  vi.spyOn(we.api, 'getChannelArticles').mockReturnValue(answer({ data: [build(contents)] }));
  // The create call has failed, so this ID can only come from the channel's list. The video is
  // compared by its URL alone.
  expect((await createPost('c', { contents }, { bodies: [] }, run)).id).toBe('p');
});

test('a post whose response was lost is found below those that others have published since', async () => {
  const contents = { en: { title: 'Late' } };
  // Each of these pages links to a next one, so the list has no end of its own.
  const fill = (id: string) => ({
    data: [build({}, id)],
    links: { next: { href: 'https://api.example/next' } },
  });
  vi.spyOn(we.api, 'getChannelArticles').mockReturnValue(answer(fill('newest')));
  const older = vi.spyOn(we.api, 'call').mockImplementation(() => answer(fill('older')));
  // The post is on the third page: `newest` comes from the channel call, then `newer` and `late`
  // from the two following calls.
  older
    .mockReturnValueOnce(answer(fill('newer')))
    .mockReturnValueOnce(answer({ data: [build(contents, 'late')] }));
  expect((await createPost('f', { contents }, { bodies: [] }, run)).id).toBe('late');
  // A busy channel is not loaded as a whole.
  await expect(createPost('g', { contents }, { bodies: [] }, run)).rejects.toBeTruthy();
  // Two calls found the first post, which leaves five for the second before the search gives up.
  expect(older).toHaveBeenCalledTimes(7);
  older.mockRestore();
});

test('what is changed after a lost response updates the post without notifying its readers again, unless it was deleted', async () => {
  // Shared by all attempts, as in one open editor: it collects the bodies and remembers the post
  // once it is found.
  const attempts = { bodies: [] };
  const send = (values: object) =>
    createPost('d', { contents: { en: { ...values } }, published: true }, attempts, run);
  const former = { title: 'Teh shift', teaser: 'Soon' };
  // The create call and the search both fail, so the first attempt ends without knowing that the
  // post exists.
  vi.spyOn(we.api, 'getChannelArticles').mockReturnValueOnce(lost());
  await expect(send(former)).rejects.toBeTruthy();
  vi.mocked(we.api.getChannelArticles).mockReturnValue(answer({ data: [build({ en: former }, 'q')] }));
  const update = vi.spyOn(we.api, 'updateArticle').mockReturnValueOnce(lost()).mockReturnValue(answer({}));
  // The search recognises `q` by the first body, not by the corrected title. The changed text then
  // goes into an update, whose response is lost too.
  await expect(send({ title: 'The shift' })).rejects.toBeTruthy();
  // `attempts.created` is known by now, so this attempt goes straight to the update.
  await send({ title: 'The shift' });
  expect(we.api.createArticle).toHaveBeenCalledTimes(1);
  // The teaser was in an earlier body and is missing now, so it is sent as null. `published` is
  // left out.
  expect(update.mock.lastCall).toEqual(['q', { contents: { en: { title: 'The shift', teaser: null } } }]);

  // This error clears the attempts, so that the same body is created as a new post.
  const gone = new Deferred<never, unknown>().reject({ type: 'NotFoundException' }).promise();
  update.mockReturnValueOnce(gone as never);
  vi.mocked(we.api.createArticle).mockReturnValue(answer(build({ en: former }, 'new')));
  expect((await send(former)).id).toBe('new');
});

test('an equal post that the app already knows does not make a refused one look published', async () => {
  const contents = { en: { title: 'Gate closed' } };
  // The stored post and the listed one have the same time. The store's copy sets `since`, which
  // keeps the equal post in the list from counting as the result of this attempt.
  store.dispatch(updatePost(build(contents, 'r')));
  vi.spyOn(we.api, 'getChannelArticles').mockReturnValue(answer({ data: [build(contents, 'r')] }));
  await expect(createPost('e', { contents }, { bodies: [] }, run)).rejects.toBeTruthy();
});
