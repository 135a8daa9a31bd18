/** The keys of news records in the query cache, and how long these records count as fresh. */

/** The first element of the key. The comments name the elements that follow. */
export enum NewsQueryKey {
  /** post id */
  SINGLE_POST = 'news/posts',
  /** comment id */
  SINGLE_COMMENT = 'news/comments',
  /** post id */
  POST_COMMENTS_LIST = 'news/comments/post',
  /** parent comment id */
  SUB_COMMENTS_LIST = 'news/comments/comment',
  /** user id */
  USER_COMMENTS_LIST = 'news/comments/user',
  /** channel id, { limit, offset } */
  CHANNEL_POST_LIST = 'news/posts/channel',
  /** menu item id, post limit */
  DASHBOARD = 'news/dashboard',
  /** menu item id, { limit } */
  RECENT = 'news/recent',
}

export const QUERY_STALE_TIME = 300_000;

/** Combines the pages of a paged query into one list. */
export const flattenPages = <T>(pages?: { data?: T[] }[] | null): T[] | undefined =>
  pages?.flatMap(page => page.data ?? []);
