/** Posts, comments and their likes and acknowledgements, and the posts of a channel or a whole news page. */
import type {
  AcknowledgementEntry,
  Channel,
  Comment,
  EntityList,
  ImageVariants,
  LikeEntry,
  Likes,
  NotificationChannel,
  Post,
  PostStats,
  UnreadMarker,
} from '../records';
import { BaseApi } from './BaseApi';
import { InstallationsApi } from './InstallationsApi';
import { MenuApi } from './MenuApi';
import { path } from './path';
import type { QueryParams } from './RequestBuilder';

/**
 * Loads and changes posts, comments and likes, and assembles feeds from several requests. A
 * channel feed loads the posts first and then the channel, while a news page feed starts with the
 * menu item and then asks for either posts or channels. Both hand the unread marker they find to
 * one helper, which decides whether to clear it. Channels and menu items come from their own API
 * classes, created per call, because they live under other path prefixes. The remaining methods
 * send one request each.
 */
interface WithSignal {
  signal?: AbortSignal;
}
interface PageOptions extends WithSignal {
  limit?: number;
  offset?: number;
}
interface FeedOptions extends WithSignal {
  /** Marks the channel or news page as read when its first page is loaded. */
  handleUnreadMarkers?: boolean;
}

/** A page of posts. If it was collected from several channels, only its `total` is known. */
export type PostList = Pick<EntityList<Post>, 'total'> & Partial<EntityList<Post>>;
/**
 * JSON keeps a null image but drops an undefined one, so the two produce different bodies.
 */
export type CommentBody = { text: string; image?: ImageVariants | null };

export class NewsApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api' });
  }

  async getChannel(id: string, signal?: AbortSignal) {
    return new InstallationsApi().getById<Channel>(id, signal);
  }

  /** Adds the channel to each post. */
  async getChannelPosts(id: string, queryParams?: QueryParams, options: FeedOptions = {}): Promise<PostList> {
    const { signal } = options;
    const posts = await this.get<PostList>({ endpoint: path`/channels/${id}/articles`, queryParams, signal });
    // An empty or missing page ends here, which saves the channel request and leaves the unread
    // marker alone.
    if (!posts?.total || !posts.data) return posts;
    // The channel is loaded on its own because the marker and the copies below need it; if this
    // request fails, the whole call rejects although the posts have arrived.
    const channel = await this.getChannel(id, signal);
    markReadOnFirstPage(channel.unreadMarker, queryParams, options);
    // Builds new post objects, so the response itself is not changed.
    return { ...posts, data: posts.data.map(post => ({ ...post, channel })) };
  }

  /** The feed type "posts" returns the newest posts of all channels, any other the posts of each channel. */
  async getNewsPagePosts(
    menuItemId: string,
    feedType: string | undefined,
    queryParams?: QueryParams,
    options: FeedOptions = {},
  ): Promise<PostList> {
    const { signal } = options;
    const menu = new MenuApi();
    // The menu item is needed for its unread marker, so it is requested first, whatever the feed
    // type.
    const { unreadMarker } = await menu.getMenuItem(menuItemId, signal);
    markReadOnFirstPage(unreadMarker, queryParams, options);
    if (feedType === 'posts') return menu.getNewsPagePosts(menuItemId, queryParams, signal);

    // The query parameters apply to the list of channels here, not to the merged posts.
    const channels = await menu.getNewsPageDashboard(menuItemId, queryParams, signal);
    if (!channels?.data) return { ...channels, data: undefined };
    // Posts stay grouped in the order of the channels and are not sorted by date. A channel
    // without articles adds nothing.
    const data = channels.data.flatMap(channel => channel.articles?.data ?? []);
    // The total counts the merged posts, not the dashboard's own total: channels with 3, 0 and 2
    // posts give 5, even if the dashboard reports 9.
    return { total: data.length, data };
  }

  async getPost(id: string, { signal }: WithSignal = {}) {
    return this.get<Post>({ endpoint: path`/posts/${id}`, signal });
  }

  async getStats(postId: string, signal?: AbortSignal) {
    // The range ends 3,600,000 ms ahead of the local clock, so a clock that is up to an hour slow
    // does not cut off the latest events.
    const inOneHour = new Date(Date.now() + 3_600_000);
    // JSON.stringify quotes the id in the filter and escapes quotes within it, so an id containing
    // a quote stays one string and cannot add a condition.
    return this.get<PostStats>({
      endpoint: '/branch/analytics/posts/stats',
      queryParams: {
        filter: `post.id eq ${JSON.stringify(postId)}`,
        since: '2014-11-12T00:00:00.000Z',
        until: inOneHour.toISOString(),
      },
      signal,
    });
  }

  async setPostLiked(id: string, isLiked: boolean, signal?: AbortSignal) {
    // Liking and unliking share the address and differ only in the method: POST adds the like,
    // DELETE removes it.
    const call = { endpoint: path`/posts/${id}/likes`, signal };
    return isLiked ? this.post<Likes>(call) : this.delete<Likes>(call);
  }

  async getPostLikes(id: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<EntityList<LikeEntry>>({ endpoint: path`/posts/${id}/likes`, queryParams, signal });
  }

  async getPostAcknowledgements(id: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<EntityList<AcknowledgementEntry>>({
      endpoint: path`/posts/${id}/acknowledgements`,
      queryParams,
      signal,
    });
  }

  /** Sends the readers of the post another notification. */
  async createResendNotification(
    id: string,
    body: { notificationChannels: NotificationChannel[] },
    signal?: AbortSignal,
  ) {
    return this.post<null>({ endpoint: path`/posts/${id}/notifications`, body, signal });
  }

  async getComment(id: string, signal?: AbortSignal) {
    return this.get<Comment>({ endpoint: path`/comments/${id}`, signal });
  }

  async createComment(body: CommentBody, postId: string, signal?: AbortSignal) {
    return this.post<Comment>({ endpoint: path`/articles/${postId}/comments`, body, signal });
  }

  async createCommentReply(body: CommentBody, commentId: string, signal?: AbortSignal) {
    return this.post<Comment>({ endpoint: path`/comments/${commentId}/comments`, body, signal });
  }

  async updateComment(body: CommentBody, id: string, signal?: AbortSignal) {
    // An update is a POST to the comment's own path; the same path with "/comments" appended
    // creates a reply instead.
    return this.post<Comment>({ endpoint: path`/comments/${id}`, body, signal });
  }

  async getPostComments(id: string, { limit, offset, signal }: PageOptions = {}) {
    // A limit or offset that is not given stays undefined and is left out of the query.
    return this.get<EntityList<Comment>>({
      endpoint: path`/articles/${id}/comments`,
      queryParams: { limit, offset },
      signal,
    });
  }

  async getCommentReplies(id: string, { limit, offset, signal }: PageOptions = {}) {
    return this.get<EntityList<Comment>>({
      endpoint: path`/comments/${id}/comments`,
      queryParams: { limit, offset },
      signal,
    });
  }

  async setCommentLiked(id: string, isLiked: boolean, signal?: AbortSignal) {
    const call = { endpoint: path`/comments/${id}/likes`, signal };
    return isLiked ? this.post<Likes>(call) : this.delete<Likes>(call);
  }

  async getCommentLikes(
    id: string,
    queryParams: QueryParams = { limit: 0, offset: 0 },
    signal?: AbortSignal,
  ) {
    return this.get<EntityList<LikeEntry>>({ endpoint: path`/comments/${id}/likes`, queryParams, signal });
  }

  async getUserComments(
    id: string,
    queryParams: QueryParams = { limit: 10, offset: 0 },
    signal?: AbortSignal,
  ) {
    return this.get<EntityList<Comment>>({ endpoint: path`/users/${id}/comments`, queryParams, signal });
  }
}

/**
 * Clears the marker only if the caller asked for it and this is the first page. A missing offset
 * counts as 0, so { offset: 0 } and no parameters both qualify, while { offset: 20 } does not. If
 * no unread manager is installed, nothing happens.
 */
function markReadOnFirstPage(
  marker: UnreadMarker | undefined,
  queryParams: QueryParams | undefined,
  { handleUnreadMarkers }: FeedOptions,
) {
  if (marker && handleUnreadMarkers && !queryParams?.offset)
    globalThis.trovane?.unreadManager?.handleUnread(marker);
}

declare global {
  interface Trovane {
    /** Counts and clears unread markers. Defined by the navigation. */
    unreadManager?: { handleUnread(marker?: UnreadMarker): void };
  }
}
