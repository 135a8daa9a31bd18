/** Hands the posts and channels of a response to the other screens. */
import type { Channel, Post } from '~/foundation/server/records';
import { ActionTypes } from '~/foundation/state/store/actionTypes';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { updatePosts } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';

interface PostPage {
  data?: Post[];
}

/** A row of a feed: a post, or a channel with its latest posts. */
export type FeedRow = Post | Channel;

export const isChannel = (row: FeedRow): row is Channel =>
  row.entityType === 'installation' && row.pluginID === 'news';

export const getPosts = (rows: FeedRow[]): Post[] =>
  rows.flatMap(row => (isChannel(row) ? (row.articles?.data ?? []) : row.entityType === 'post' ? [row] : []));

export function cacheChannels(items: Channel[]) {
  if (items.length) store.dispatch({ type: ActionTypes.INSTALLATION_CACHE_BULK, items });
}

export function cachePostPage<P extends PostPage>(page: P): P {
  const posts = page.data ?? [];
  store.dispatch(updatePosts(posts));
  cacheChannels(posts.flatMap(post => post.channel ?? []));
  return page;
}

/** Whoever opens one of the posts finds it there. */
export function cacheListedPosts(page: PostPage) {
  for (const post of page.data ?? []) queryClient.setQueryData([NewsQueryKey.SINGLE_POST, post.id], post);
  cachePostPage(page);
}
