/** The news that the newer screens show. What one of them has read is there for the others. */
import { useQuery } from '@tanstack/react-query';
import type { Channel, Comment, Post } from '~/foundation/server/records';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { defaultQueryOptions, trackedFetch } from '~/foundation/state/queries/trackedFetch';
import { usePagedQuery } from '~/foundation/state/queries/usePagedQuery';
import { cacheInstallation } from '~/foundation/state/store/installations';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { cacheListedPosts, cachePostPage } from './cachePosts';

const COMMENTS_PER_PAGE = 5;
const newsApi = new NewsApi();
const menuApi = new MenuApi();

export const usePost = (id?: string) =>
  useQuery(
    {
      queryKey: [NewsQueryKey.SINGLE_POST, id],
      enabled: !!id,
      ...defaultQueryOptions,
      queryFn: async ({ signal }) => {
        const post = await trackedFetch('fetch_news_post', () => newsApi.getPost(id ?? '', { signal }));
        cachePostPage({ data: [post] });
        return post;
      },
    },
    queryClient,
  );

export const usePostComments = (postId: string, enabled = true) =>
  usePagedQuery<Comment>({
    queryKey: [NewsQueryKey.POST_COMMENTS_LIST, postId],
    measure: 'fetch_post_comments',
    fetchFirstPage: signal => newsApi.getPostComments(postId, { limit: COMMENTS_PER_PAGE, signal }),
    onLoad: ({ data = [] }) => {
      for (const comment of data)
        queryClient.setQueryData([NewsQueryKey.SINGLE_COMMENT, comment.id], comment);
    },
    enabled,
  });

export const useChannelPosts = (channelId: string, limit: number, offset: number) =>
  usePagedQuery<Post>({
    queryKey: [NewsQueryKey.CHANNEL_POST_LIST, channelId, { limit, offset }],
    measure: 'fetch_news_posts',
    fetchFirstPage: signal => newsApi.getChannelPosts(channelId, { limit, offset }, { signal }),
    onLoad: cacheListedPosts,
  });

/** The channels of a news page, each with its latest posts. */
export const useNewsPageDashboard = (menuItemId: string, postLimit: number) =>
  usePagedQuery<Channel>({
    queryKey: [NewsQueryKey.DASHBOARD, menuItemId, postLimit],
    measure: 'fetch-menuitem-channels',
    fetchFirstPage: signal => menuApi.getNewsPageDashboard(menuItemId, { postLimit }, signal),
    onLoad: ({ data = [] }) => {
      for (const channel of data) {
        cacheListedPosts(channel.articles);
        store.dispatch(cacheInstallation(channel));
      }
    },
  });

/** The newest posts of all channels of a news page. */
export const useNewsPagePosts = (menuItemId: string, limit: number) =>
  usePagedQuery<Post>({
    queryKey: [NewsQueryKey.RECENT, menuItemId, { limit }],
    measure: 'fetch-menuitem-posts',
    fetchFirstPage: signal => menuApi.getNewsPagePosts(menuItemId, { limit }, signal),
    onLoad: cacheListedPosts,
  });
