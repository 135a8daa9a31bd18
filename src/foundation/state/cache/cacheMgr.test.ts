/*
 * Checks which object the record cache hands back after each save, and what that object then
 * contains. Posts are looked up both through the cache and directly in the store, because the two
 * must agree. Both outlive a single test, so posts are emptied before each one, while the tests of
 * the other records rely on ids of their own. The cache copies and replaces records through
 * `we.util.common`, which the bare import is there for.
 */
import '~/ui/util/common';
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '../../app/App';
import type { Conversation, Post, User } from '../../server/records';
import { selectPost, updatePost } from '../store/posts';
import { store } from '../store/store';
import { cacheMgr } from './cacheMgr';

/**
 * Each call makes a new object with the same id, which the cache has to recognise as the same
 * post.
 */
const makePost = (title: string, externalID = 'abc') =>
  ({ id: 'p1', externalID, contents: { en_US: { title } } }) as unknown as Post;
const titleOf = (post?: Post | null) => post?.contents.en_US.title;

beforeEach(() => cacheMgr.cleanPosts());

test('saving a post again updates the object that screens already use', () => {
  const held = cacheMgr.savePost(makePost('first'));
  // One repetition would not be enough: after the second save the store may hold another object
  // than `held`, and later saves have to update both.
  for (const title of ['second', 'third', 'fourth']) {
    expect(cacheMgr.savePost(makePost(title))).toBe(held);
    expect(titleOf(held)).toBe(title);
    expect(titleOf(selectPost(store.getState(), 'p1'))).toBe(title);
  }
});

test('saving a post updates the object from the store', () => {
  const shared = makePost('first');
  // Bypasses the cache, whose own map is still empty, so the first save can find the object only
  // through the store.
  store.dispatch(updatePost(shared));
  const held = cacheMgr.savePost(makePost('second'));
  cacheMgr.savePost(makePost('third'));
  expect(held).toBe(shared);
  expect(titleOf(held)).toBe('third');
});

test('a post can be found by both ids until it is removed', () => {
  const post = makePost('x');
  cacheMgr.savePost(post);
  expect([cacheMgr.getPost('p1'), cacheMgr.getPost('abc')]).toEqual([post, post]);
  expect([cacheMgr.removePost(post), cacheMgr.removePost(post)]).toEqual([true, null]);
  expect([cacheMgr.getPost('p1'), cacheMgr.getPost('abc')]).toEqual([null, null]);
  expect(cacheMgr.savePost({} as Post)).toBeNull();
});

test('public posts can be found without their suffix if the branch has the option', () => {
  cacheMgr.savePost(makePost('x', 'ext-PUBLIC'));
  expect(cacheMgr.getPost('ext')).toBeNull();
  // Starts over, so that the short id can only come from the save made with the option on.
  cacheMgr.cleanPosts();
  vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(true);
  cacheMgr.savePost(makePost('x', 'ext-PUBLIC'));
  expect(titleOf(cacheMgr.getPost('ext'))).toBe('x');
});

test('users are copied when saved, and updated in place', () => {
  const user = { id: 'u1', firstName: 'Ada' } as User;
  expect(cacheMgr.saveUser(user)).toBe(user);
  // The cache keeps a copy of a new user, so this change must not show in `held`.
  user.firstName = 'changed';
  const held = cacheMgr.getUser('u1');
  expect(held?.firstName).toBe('Ada');
  expect(cacheMgr.saveUser({ id: 'u1', firstName: 'Grace' } as User)).toBe(held);
  expect(held?.firstName).toBe('Grace');
});

test('an image is only new once, and temporary conversations are listed separately', () => {
  expect([cacheMgr.cacheImage('a.png'), cacheMgr.cacheImage('a.png')]).toEqual(['a.png', null]);
  for (const id of ['new-1', '17']) cacheMgr.saveConversation({ id } as Conversation, 'i1');
  expect(cacheMgr.getTemporaryConversations('i1')).toEqual([{ id: 'new-1' }]);
  expect(cacheMgr.getConversations('i2')).toEqual([]);
});
