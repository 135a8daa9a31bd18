/** Query hooks for the routed generation, and for collections in the current one. They share a cache. */
import { type InfiniteData, useQuery } from '@tanstack/react-query';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Channel, Comment, Id, Post } from '~/foundation/server/records';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { defaultQueryOptions, trackedFetch } from '~/foundation/state/queries/trackedFetch';
import {
  type ListPage,
  type PagedQueryOptions,
  usePagedQuery,
} from '~/foundation/state/queries/usePagedQuery';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { keepOwnLikes } from '../social/ownLikes';
import { cacheComments, cacheReplies } from './cacheComments';
import { cacheChannels, cacheListedPosts, cachePostPage } from './cachePosts';

const COMMENTS_PER_PAGE = 5;
const newsApi = new NewsApi();
const menuApi = new MenuApi();

const useNewsPages = <T>(options: PagedQueryOptions<T>) =>
  usePagedQuery({ ...options, onFetchMoreError: error => defaultOnError(error as object) });

type CommentPages = InfiniteData<ListPage<Comment>, HypermediaLink | null>;

/** Loads the list again, down to the date of the oldest comment that is shown. */
async function reloadComments({ queryKey, fetchFirstPage, onLoad }: PagedQueryOptions<Comment>, oldest = '') {
  const fresh: CommentPages = { pages: [], pageParams: [] };
  let next: HypermediaLink | null = null;
  let isComplete = false;
  while (!isComplete) {
    const requested = Date.now();
    const page: ListPage<Comment> = next
      ? await next.performPromise<ListPage<Comment>>()
      : await fetchFirstPage(new AbortController().signal);
    onLoad?.(page, requested);
    fresh.pages.push(page);
    fresh.pageParams.push(next);
    next = linksStore.getAction(page, 'next');
    isComplete = !next || (page.data?.at(-1)?.created ?? '') <= oldest;
  }
  queryClient.setQueryData<CommentPages>(queryKey, fresh);
}

/** New comments move the older ones off the first page. Those that are shown stay, and with them a reply being written. */
async function loadShownComments(
  { queryKey, fetchFirstPage }: PagedQueryOptions<Comment>,
  signal: AbortSignal,
) {
  const shown = queryClient.getQueryData<CommentPages>(queryKey)?.pages[0]?.data;
  const oldest = shown?.at(-1)?.created;
  let page = await fetchFirstPage(signal);
  while (oldest && page.data?.length && page.data[page.data.length - 1].created > oldest) {
    const next = linksStore.getAction(page, 'next');
    if (!next) break;
    const older: ListPage<Comment> = await next.performPromise<ListPage<Comment>>();
    page = { ...older, data: [...page.data, ...(older.data ?? [])] };
  }
  return page;
}

function useCommentPages(given: PagedQueryOptions<Comment>) {
  const options = { ...given, fetchFirstPage: (signal: AbortSignal) => loadShownComments(given, signal) };
  const query = useNewsPages(options);
  const fetchMore = async () => {
    const hasMore = await query.fetchMore();
    const pages = queryClient.getQueryData<CommentPages>(options.queryKey)?.pages ?? [];
    // New comments have moved the later pages: some would be missing, others in the wrong place.
    if (pages[0]?.total !== pages.at(-1)?.total) {
      const [oldest] = pages.flatMap(({ data = [] }) => data.map(({ created = '' }) => created)).sort();
      await reloadComments(options, oldest).catch(defaultOnError);
    }
    return hasMore;
  };
  return { ...query, fetchMore };
}

export const usePost = (id?: string) =>
  useQuery(
    {
      queryKey: [NewsQueryKey.SINGLE_POST, id],
      enabled: !!id,
      ...defaultQueryOptions,
      queryFn: async ({ signal }) => {
        const requested = Date.now();
        const loaded = await trackedFetch('fetch_news_post', () => newsApi.getPost(id ?? '', { signal }));
        const post = keepOwnLikes(loaded, requested);
        cachePostPage({ data: [post] });
        return post;
      },
    },
    queryClient,
  );

export const usePostComments = (postId: string, enabled = true) =>
  useCommentPages({
    queryKey: [NewsQueryKey.POST_COMMENTS_LIST, postId],
    measure: 'fetch_post_comments',
    fetchFirstPage: signal => newsApi.getPostComments(postId, { limit: COMMENTS_PER_PAGE, signal }),
    onLoad: cacheComments,
    enabled,
  });

/** Only requests a comment that no list has loaded. Reloading a list updates its comments here, too. */
export const useComment = (id: string) =>
  useQuery(
    {
      queryKey: [NewsQueryKey.SINGLE_COMMENT, id],
      ...defaultQueryOptions,
      staleTime: Number.POSITIVE_INFINITY,
      queryFn: ({ signal }) => trackedFetch('fetch_comment', () => newsApi.getComment(id, signal)),
    },
    queryClient,
  );

/** Returns the id of the comment to which this one replies. Undefined if it is no reply or cannot be loaded. */
export async function findParentComment(id: Id) {
  const comment = await newsApi.getComment(id).catch(() => undefined);
  return comment?.parentType === 'comment' ? comment.parentID : undefined;
}

export const useCommentReplies = (commentId: string) =>
  useCommentPages({
    queryKey: [NewsQueryKey.SUB_COMMENTS_LIST, commentId],
    measure: 'fetch_comment_comments',
    fetchFirstPage: signal => newsApi.getCommentReplies(commentId, { limit: COMMENTS_PER_PAGE, signal }),
    onLoad: (page, requested) => cacheReplies(commentId, page, requested),
  });

export const useUserComments = (userId: string) =>
  useNewsPages<Comment>({
    queryKey: [NewsQueryKey.USER_COMMENTS_LIST, userId],
    measure: 'fetch_user_comments',
    fetchFirstPage: signal => newsApi.getUserComments(userId, undefined, signal),
    onLoad: cacheComments,
  });

export const useChannelPosts = (channelId: string, limit: number, offset: number) =>
  useNewsPages<Post>({
    queryKey: [NewsQueryKey.CHANNEL_POST_LIST, channelId, { limit, offset }],
    measure: 'fetch_news_posts',
    fetchFirstPage: signal => newsApi.getChannelPosts(channelId, { limit, offset }, { signal }),
    onLoad: cacheListedPosts,
  });

const CHANNELS_PER_PAGE = 15;

/** The channels of a news page, each with its latest posts. Without posts, all channels are loaded at once. */
export const useNewsPageDashboard = (menuItemId: string, postLimit: number) =>
  useNewsPages<Channel>({
    queryKey: [NewsQueryKey.DASHBOARD, menuItemId, postLimit],
    measure: 'fetch-menuitem-channels',
    fetchFirstPage: signal =>
      menuApi.getNewsPageDashboard(
        menuItemId,
        { postLimit, ...(postLimit > 0 && { limit: CHANNELS_PER_PAGE }) },
        signal,
      ),
    onLoad: ({ data = [] }, requested) => {
      cacheListedPosts({ data: data.flatMap(channel => channel.articles?.data ?? []) }, requested);
      cacheChannels(data);
    },
  });

/** The newest posts of all channels of a news page. */
export const useNewsPagePosts = (menuItemId: string, limit: number) =>
  useNewsPages<Post>({
    queryKey: [NewsQueryKey.RECENT, menuItemId, { limit }],
    measure: 'fetch-menuitem-posts',
    fetchFirstPage: signal => menuApi.getNewsPagePosts(menuItemId, { limit }, signal),
    onLoad: cacheListedPosts,
  });
