/*
 * Checks how the shared records are cached, in two ways. Some tests dispatch to the real store and
 * read back through selectors, others call a reducer directly with a hand-made state and look at
 * what it returns. The store and the query client are single instances for the whole run, so what
 * one test leaves in them is visible to the next.
 */
import { expect, test, vi } from 'vitest';
import type { Installation, MenuItem, Post } from '../../server/records';
import { ActionTypes } from './actionTypes';
import { isCommentEditable, setEditableComment } from './comments';
import { installationReducer } from './installations';
import { cacheAll, selectorMenuItemById } from './menu';
import { flattenPages, NewsQueryKey, QUERY_STALE_TIME } from './newsQueries';
import {
  addPostComment,
  clearPostCache,
  postReducer,
  removePostComment,
  selectPost,
  updatePost,
  updatePostLike,
} from './posts';
import { queryClient } from './queryClient';
import { store } from './store';

/**
 * Holds just enough of a post for these tests, hence the cast through `unknown`. It has no
 * `likes`, which lets the first test notice a change to the original object.
 */
const post = { id: 'p1', contents: { en_US: {} }, comments: { total: 2 }, links: {} } as unknown as Post;

test('an update creates a new post object and does not change the previous one', () => {
  store.dispatch(updatePost(post));
  store.dispatch(updatePostLike('p1', { total: 1, isLiked: true }));
  expect(selectPost(store.getState(), 'p1')?.likes).toEqual({ total: 1, isLiked: true });
  expect(post.likes).toBeUndefined();
  store.dispatch(clearPostCache());
  expect(selectPost(store.getState(), 'p1')).toBeUndefined();
});

test('comment counts never fall below zero, and are updated in the query cache', () => {
  const state = { posts: { p1: { ...post, comments: { total: 0, rights: [] } } } };
  // One less than 0 would be -1, so this covers the lower bound. The reducer also writes the new
  // post to the query client that the action carries.
  const counted = postReducer(state, removePostComment(post, queryClient));
  expect(counted.posts.p1.comments.total).toBe(0);
  const key = [NewsQueryKey.SINGLE_POST, 'p1'];
  expect(queryClient.getQueryData(key)).toBe(counted.posts.p1);
  // Defaults are registered for the key's first element only, and the query client matches them by
  // prefix, so the longer key with an ID gets them too.
  expect(queryClient.getQueryDefaults(key)).toEqual({ staleTime: QUERY_STALE_TIME });

  const cache = { setQueryData: vi.fn() };
  // No post `other` is cached, so the same state object comes back and the query cache is left
  // alone.
  expect(postReducer(state, addPostComment({ id: 'other' }, cache))).toBe(state);
  expect(cache.setQueryData).not.toHaveBeenCalled();
});

test('a comment can be marked as being edited', () => {
  store.dispatch(setEditableComment('c1', true));
  expect([isCommentEditable(store.getState(), 'c1'), isCommentEditable(store.getState(), '')]).toEqual([
    true,
    false,
  ]);
  store.dispatch(setEditableComment('c1', false));
  expect(isCommentEditable(store.getState(), 'c1')).toBe(false);
});

test('a list of menu items is stored by id, and the last duplicate wins', () => {
  const items = [
    { id: 'm', level: 1 },
    { id: 'm', level: 2 },
  ] as MenuItem[];
  store.dispatch(cacheAll(items));
  expect(selectorMenuItemById(store.getState(), 'm')).toBe(items[1]);
  const state = { items: { i: {} as Installation } };
  expect(installationReducer(state, { type: ActionTypes.INSTALLATION_CACHE_BULK, items: [] })).toBe(state);
});

test('pages are joined in order', () => {
  // A page without `data` adds nothing, while having no pages at all gives undefined and not an
  // empty list.
  expect(flattenPages([{ data: ['a', 'b'] }, {}, { data: ['c'] }])).toEqual(['a', 'b', 'c']);
  expect(flattenPages(undefined)).toBeUndefined();
});
