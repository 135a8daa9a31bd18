// @vitest-environment jsdom
import { createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Post } from '~/foundation/server/records';
import { removePost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { buildChannel, buildPost, render, setUpApp } from '~/testing';
import { changeFollowedChannels } from './feedScope';
import { type FeedListPage, NewsFeedList } from './NewsFeedList';

/**
 * The mere presence of a "next" link makes `hasMore` true; the tests replace the request itself.
 */
const links = { next: { method: 'GET', href: '/api/posts?offset=1' } } as const;
const posts = (...ids: string[]) => ids.map(id => buildPost({ id }));

/**
 * The flag selects the plain list instead of the virtual rows, so the ids can be read from the DOM
 * in the order shown.
 */
function renderList(page: FeedListPage) {
  setUpApp({ flags: [FeatureFlag.NEWS_FEED_PLAIN_RENDERER] });
  const ref = createRef<NewsFeedList>();
  const container = render(<NewsFeedList ref={ref} {...page} />);
  const getIds = () =>
    [...container.querySelectorAll<HTMLElement>('.news-feed-post')].map(card => card.dataset.postId);
  return { list: ref.current!, container, getIds };
}

/**
 * Keeps the next page pending until the test calls `resolve`. `mockClear` is needed because spying
 * again on the same method returns the existing spy, with the calls of earlier tests still
 * counted.
 */
function holdNextPage() {
  let resolve!: (page: FeedListPage) => void;
  const promise = new Promise<FeedListPage>(settle => {
    resolve = settle;
  });
  return {
    request: vi.spyOn(linksStore, 'performActionPromise').mockClear().mockReturnValue(promise),
    resolve,
  };
}

// The second call finds `pendingLoad` set and gets the same promise. The answer has no links, so
// both resolve to false. The state then holds a, a, b, of which the list shows a and b.
test('simultaneous calls share one request, and repeated posts are shown once', async () => {
  const { list, getIds } = renderList({ data: posts('a'), total: 3, links });
  const { request, resolve } = holdNextPage();
  const loads = [list.loadMore(), list.loadMore()];
  resolve({ data: posts('a', 'b') });
  expect(await Promise.all(loads)).toEqual([false, false]);
  expect([request.mock.calls.length, getIds()]).toEqual([1, ['a', 'b']]);
});

// `refresh` replaces `listToken`, so the late answer with b no longer matches and is not appended.
test('ignores a page that was requested before a refresh', async () => {
  const { list, getIds } = renderList({ data: posts('a'), total: 2, links });
  const { resolve } = holdNextPage();
  const load = list.loadMore();
  list.refresh({ data: posts('x'), total: 1 });
  resolve({ data: posts('b') });
  await load;
  await vi.waitFor(() => expect(getIds()).toEqual(['x']));
});

test('a refresh keeps the posts below its page, unless the page has no connection to them', () => {
  const { list, getIds } = renderList({ data: posts('a', 'deleted', 'b', 'c', 'd'), total: 9, links });
  // The page ends at b in the loaded list, so c and d stay below it. The deleted post lies above
  // that end and is dropped.
  list.refresh({ data: posts('new', 'a', 'b'), total: 9, links });
  expect(getIds()).toEqual(['new', 'a', 'b', 'c', 'd']);
  // The page does not reach down to c, so only the store can tell that it is gone.
  store.dispatch(removePost({ id: 'c' }));
  list.refresh({ data: posts('new', 'a', 'b'), total: 8, links });
  expect(getIds()).toEqual(['new', 'a', 'b', 'd']);
  // Here d has moved to the top. The page's end is taken to be at new, not at the old place of d,
  // so a and b are kept.
  list.refresh({ data: posts('d', 'new'), total: 8, links });
  expect(getIds()).toEqual(['d', 'new', 'a', 'b']);
  // With a different scope the old rows are not merged at all, even though a and b are in both
  // lists.
  changeFollowedChannels();
  list.refresh({ data: posts('a', 'b'), total: 8, links });
  expect(getIds()).toEqual(['a', 'b']);
  list.refresh({ data: posts('x', 'y', 'z'), total: 9, links });
  expect(getIds()).toEqual(['x', 'y', 'z']);
  // The id y is in both lists, but its changed publication date means that it does not connect
  // them, so z is not kept.
  const again = buildPost({ id: 'y', published: '2030-01-01T00:00:00Z' });
  list.refresh({ data: [...posts('new'), again], total: 10, links });
  expect(getIds()).toEqual(['new', 'y']);
});

// Of four loaded rows, two are in the new page and one is kept below it, so 4 - 1 - 2 = 1 has
// left. The offset of the loaded link goes from 4 to 3, and its limit is unchanged.
test('after a post has left the list, the next page begins where the remaining posts end', () => {
  const next = { href: 'https://x.example/posts?offset=4&limit=2' };
  const { list } = renderList({ data: posts('a', 'gone', 'b', 'c'), total: 9, links: { next } });
  list.refresh({ data: posts('a', 'b'), total: 8, links });
  const { request } = holdNextPage();
  void list.loadMore();
  expect(request.mock.calls[0][0]?.links).toEqual({
    next: { href: 'https://x.example/posts?offset=3&limit=2' },
  });
});

test('stores all posts of a dashboard in one action', () => {
  const dispatch = vi.spyOn(store, 'dispatch');
  const channel = (id: string) =>
    buildChannel({ id, articles: { data: posts(`${id}1`, `${id}2`), total: 2, limit: 3, offset: 0 } });
  // The spy is set before rendering, because the posts are stored when the list mounts.
  renderList({ data: [channel('c'), channel('d')], total: 2 });
  expect(
    dispatch.mock.calls.filter(([action]) => 'type' in action && action.type.startsWith('POST_UPDATE')),
  ).toHaveLength(1);
  expect(Object.keys(store.getState().post.posts)).toEqual(expect.arrayContaining(['c1', 'c2', 'd1', 'd2']));
});

test.each(['articles', 'pictures', 'updates'] as const)(
  'a post without contents among %s has a link',
  contentType => {
    const { container } = renderList({
      data: [{ id: 'bare', entityType: 'post', contentType } as Post],
      total: 1,
    });
    expect(container.querySelector('.news-feed-post-link')?.getAttribute('href')).toMatch(/\/bare$/);
    expect(container.querySelector('section, img, .news-feed-post-social-footer')).toBeNull();
  },
);

// The query is taken from the page's address, so it must be set before rendering. It is reset
// before the assertion, so that a failure does not leave it behind for other tests.
test('like and comment links put their suffix before the query', () => {
  history.replaceState(null, '', '/?x=1');
  const post = buildPost({ likingAllowed: true, likingEnabled: true, likes: { total: 1, isLiked: false } });
  const link = renderList({ data: [post], total: 1 }).container.querySelector('a.likes');
  history.replaceState(null, '', '/');
  expect([link?.getAttribute('href'), link?.textContent]).toEqual([
    '/content/news/article/post1/likes?x=1',
    '1\u00a0Like',
  ]);
});
