// @vitest-environment jsdom
import { focusManager } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Comment, EntityList } from '~/foundation/server/records';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { NewsQueryKey, QUERY_STALE_TIME } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import { render, setUpApp } from '~/testing';
import { noteLikes } from '../social/ownLikes';
import { changeComment } from './cacheComments';
import { useComment, usePostComments } from './newsHooks';

/**
 * Renders a thread on stubbed requests to check how the list of comments and the cache entries of
 * single comments work together. The list supplies only the ids, and the text is read from each
 * comment's own entry, so the rendered text shows both order and content. The query cache outlives
 * a test, which is why the later ones clear it first.
 */
const Entry = ({ id }: { id: string }) => useComment(id).data?.text;
const Thread = () =>
  usePostComments('p').data?.flatMap(({ data = [] }) => data.map(({ id }) => <Entry key={id} id={id} />));

test('returning to the tab reloads the list of comments, and none of them singly', async () => {
  setUpApp();
  let text = 'first';
  const getList = vi
    .spyOn(NewsApi.prototype, 'getPostComments')
    .mockImplementation(async () => ({ total: 1, data: [{ id: 'c', text }] }) as EntityList<Comment>);
  const getComment = vi.spyOn(NewsApi.prototype, 'getComment').mockRejectedValue(new Error('not needed'));
  const root = render(<Thread />);
  await vi.waitFor(() => expect(root.textContent).toBe('first'));

  // One millisecond past the stale time, so that the list is due for reloading when the focus
  // returns.
  const later = Date.now() + QUERY_STALE_TIME + 1;
  vi.spyOn(Date, 'now').mockReturnValue(later);
  text = 'changed';
  // Focus must be lost first, as only a change of state notifies the queries.
  focusManager.setFocused(false);
  focusManager.setFocused(true);
  await vi.waitFor(() => expect(root.textContent).toBe('changed'));
  // The list is requested at the start and on return. Single comments never go stale, so the
  // entries filled by the list suffice.
  expect([getList.mock.calls.length, getComment.mock.calls.length]).toEqual([2, 0]);
});

test('new comments do not push those that are shown out of the list', async () => {
  setUpApp();
  queryClient.clear();
  let times = [2, 1];
  const getPage = (start: number) => {
    const data = times
      .slice(start, start + 2)
      .map(time => ({ id: `${time}`, text: `${time}`, created: `${time}` }));
    return { total: times.length, data, start } as EntityList<Comment> & { start: number };
  };
  vi.spyOn(NewsApi.prototype, 'getPostComments').mockImplementation(async () => getPage(0));
  vi.spyOn(linksStore, 'getAction').mockImplementation(page => {
    // Pages hold two comments: with six, the starts are 0, 2 and 4, and 6 ends the list.
    const start = (page as { start: number }).start + 2;
    return start < times.length ? ({ performPromise: async () => getPage(start) } as never) : null;
  });
  const root = render(<Thread />);
  await vi.waitFor(() => expect(root.textContent).toBe('21'));
  // The first page is now 6 and 5, but 1 was the oldest shown. Loading therefore goes on through
  // 4, 3 and 2, 1 and joins them into one page.
  times = [6, 5, 4, 3, 2, 1];
  await queryClient.invalidateQueries({ queryKey: [NewsQueryKey.POST_COMMENTS_LIST] });
  await vi.waitFor(() => expect(root.textContent).toBe('654321'));
});

test('a response to an earlier request does not revert a like', async () => {
  setUpApp();
  queryClient.clear();
  const list = { total: 1, data: [{ id: 'c', likes: { isLiked: false, total: 0 } }] } as EntityList<Comment>;
  const likes = { isLiked: true, total: 1 };
  const isLiked = () => queryClient.getQueryData<Comment>([NewsQueryKey.SINGLE_COMMENT, 'c'])?.likes?.isLiked;
  const reload = () => queryClient.invalidateQueries({ queryKey: [NewsQueryKey.POST_COMMENTS_LIST] });
  const getList = vi.spyOn(NewsApi.prototype, 'getPostComments').mockResolvedValue(list);
  render(<Thread />);
  await vi.waitFor(() => expect(isLiked()).toBe(false));

  const now = Date.now();
  // Applies to the next request only. The like happens while it is under way, with the clock 1000
  // ms further on, and the response still says `isLiked: false`. Later requests get the same list
  // without a new like.
  getList.mockImplementationOnce(async () => {
    vi.spyOn(Date, 'now').mockReturnValue(now + 1000);
    noteLikes('c', likes);
    changeComment('c', { likes });
    return list;
  });
  await reload();
  expect(isLiked()).toBe(true);
  // A later response may say that it was taken back on another device.
  await reload();
  expect(isLiked()).toBe(false);
});
