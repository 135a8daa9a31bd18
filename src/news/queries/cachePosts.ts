/** Shares the posts and channels of a response with the other screens. */
import type { InfiniteData } from '@tanstack/react-query';
import type { Channel, Id, Post } from '~/foundation/server/records';
import type { ListPage } from '~/foundation/state/queries/usePagedQuery';
import { ActionTypes } from '~/foundation/state/store/actionTypes';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { updatePosts } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { keepOwnLikes } from '../social/ownLikes';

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

/** Caches the posts of a list, so that they open without a request. */
export function cacheListedPosts({ data = [] }: PostPage, requested?: number) {
  const posts = data.map(post => keepOwnLikes(post, requested));
  for (const post of posts) queryClient.setQueryData([NewsQueryKey.SINGLE_POST, post.id], post);
  cachePostPage({ data: posts });
}

const lists = [NewsQueryKey.CHANNEL_POST_LIST, NewsQueryKey.DASHBOARD, NewsQueryKey.RECENT];

function withoutPost<Row extends FeedRow>(page: ListPage<Row>, id: Id): ListPage<Row> {
  const rows = page.data ?? [];
  const data = rows
    .filter(row => row.id !== id)
    .map(row => (isChannel(row) && row.articles ? { ...row, articles: withoutPost(row.articles, id) } : row));
  return { ...page, data, total: page.total - (rows.length - data.length) };
}

/** Marks all post lists as stale, so that they reload when next shown. Visible lists are refreshed by their pages. */
export function invalidateFeeds() {
  for (const list of lists) void queryClient.invalidateQueries({ queryKey: [list], refetchType: 'none' });
}

/** Removes a deleted or unpublished post from all loaded lists, and marks them as stale. */
export function dropListedPost(id: Id) {
  for (const list of lists) {
    const filter = { queryKey: [list] };
    queryClient.setQueriesData<InfiniteData<ListPage<FeedRow>>>(
      filter,
      cached => cached && { ...cached, pages: cached.pages.map(page => withoutPost(page, id)) },
    );
    void queryClient.invalidateQueries(filter);
  }
}
