// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import type { SearchRequest, SearchResult } from '~/foundation/server/records';
import { SearchApi } from '~/foundation/server/rest/SearchApi';
import { setUpApp } from '~/testing';
import { getTabsRequests } from './SearchConstants';
import { SearchResultsStore } from './SearchResultsStore';

/** Two pages with one entry each; the entry's id contains the request's values. */
function respond(request: SearchRequest): SearchResult {
  // A first request for posts with the term "a" gives "post a first", and the one with a cursor
  // gives "post a second".
  const id = `${request.types} ${request.q} ${request.cursor ?? 'first'}`;
  const cursor = request.cursor ? undefined : 'second';
  const entries = [{ id, type: 'post' as const, title: id, link: '/' }];
  // `nextRequest` carries the term and the cursor, which is how the store's call for the next page
  // gets both.
  return { entries, total: 2, cursor, request, nextRequest: { ...request, cursor } };
}

const track = vi.fn();
let store: SearchResultsStore;
const postIds = () => store.getState().data.posts.entries.map(({ id }) => id);
/**
 * Index 2 is the request for posts in `getTabsRequests`. `showMore` only returns a function, hence
 * the second call.
 */
const loadMorePosts = () => store.showMore(31, store.fetchMore[2])();

// Every test starts with a new store that has loaded the term "a", so no sorting or filter carries
// over from another test.
beforeEach(async () => {
  setUpApp();
  track.mockReset();
  // Replaced on the prototype, because the store creates its own `SearchApi`.
  vi.spyOn(SearchApi.prototype, 'searchMulti').mockImplementation(async (q, requests) =>
    requests.map(request => respond({ ...request, q })),
  );
  vi.spyOn(SearchApi.prototype, 'search').mockImplementation(async request => respond(request));
  store = new SearchResultsStore(getTabsRequests(), track);
  await store.fetchAllResults('a');
});

test('sorting and filtering reload the first page, and both are kept for the next term', async () => {
  const filters = { newsChannel: ['c1', 'c2'], updatedAt: { from: '2021-03-05T00:00:00.000Z' } };
  await store.sortTab('post')({ type: 'recent' });
  // Starts from the `nextRequest` of the sorted search, which is why the sorting survives the
  // filter.
  await store.filterTab('post')(filters);
  expect(postIds()).toEqual(['post a first']);
  // A list counts its items, here two, and any other value counts as one.
  expect(track.mock.lastCall?.[1].filtersApplied).toEqual({ newsChannel: 2, updatedAt: 1 });

  await store.fetchAllResults('b');
  const { posts, users } = store.getState().data;
  expect(posts.request).toMatchObject({ q: 'b', sort: [{ type: 'recent' }], filters });
  expect(users.request).toEqual({ types: ['user'], limit: 31, q: 'b' });

  // Clearing the filters is not tracked, so the single call is the one made when they were set.
  await store.filterTab('post')({});
  expect(track).toHaveBeenCalledOnce();
});

test('a filter applies to the newest term, although its results have not arrived', async () => {
  // Only the next call stays pending. It is not awaited below, as the test would then hang.
  vi.mocked(SearchApi.prototype.searchMulti).mockReturnValueOnce(new Promise(() => {}));
  void store.fetchAllResults('b');
  // The shown results still belong to "a", so the store repeats the requests of all types with
  // "b". The check of `users` depends on that.
  await store.filterTab('post')({ author: ['p1'] });
  const filtered = { request: { q: 'b', filters: { author: ['p1'] } } };
  expect(store.getState().data).toMatchObject({ posts: filtered, users: { request: { q: 'b' } } });
});

test('appends a page once if it is requested twice', async () => {
  // Both calls start from the same stored request. The first to finish replaces it, and the second
  // then finds another object there and drops its page.
  await Promise.all([loadMorePosts(), loadMorePosts()]);
  expect(postIds()).toEqual(['post a first', 'post a second']);
  expect(store.getState().data.posts.cursor).toBeUndefined();
});

test('a new search cancels the request for the next page', async () => {
  vi.mocked(SearchApi.prototype.search).mockReturnValueOnce(new Promise(() => {}));
  // The order matters: the page request has to take the current abort signal before the new search
  // aborts it. That abort is also what lets the first promise resolve.
  await Promise.all([loadMorePosts(), store.fetchAllResults('b')]);
  expect(postIds()).toEqual(['post b first']);
});

test('keeps the results and their term if a search fails', async () => {
  const error = new Error('offline');
  vi.mocked(SearchApi.prototype.searchMulti).mockRejectedValueOnce(error);
  // Does not throw, because the store catches the error and puts it in its state.
  await store.fetchAllResults('b');
  expect(store.getState()).toMatchObject({ status: 'rejected', error, term: 'a' });
  expect(postIds()).toEqual(['post a first']);
});
