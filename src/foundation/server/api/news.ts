/** Channels, posts and bookmarks. */

import { HypermediaLink } from '../links/HypermediaLink';
import type {
  AcknowledgementEntry,
  BookmarkEntry,
  ChannelTreeNode,
  EntityList,
  LikeEntry,
  Likes,
  Link,
  Post,
} from '../records';
import type { ApiCall } from './call';
import { at, get, type PageRange, post, put, remove } from './request';

export const getChannelArticles = (id: string, params?: PageRange) =>
  get<EntityList<Post>>(at`channels/${id}/articles`, params);
/**
 * Unlike the lists here, this resolves with a plain array and takes no page range.
 */
export const getChannelStructure = () => get<ChannelTreeNode[]>('channels/structure');

/** The list replaces all of the user's subscriptions. */
export const updateUserSubscriptions = (_user: null, installationIDs: string[]) =>
  put('users/me/subscriptions', { installationIDs });

export const getArticle = (id: string) => get<Post>(at`posts/${id}`);
export const createArticle = (channelID: string, data: object) =>
  post<Post>(at`channels/${channelID}/articles`, data);
/**
 * Changes go to the post's own address, while `createArticle` posts to that of the channel.
 */
export const updateArticle = (id: string, data: object) => post<Post>(at`posts/${id}`, data);
/**
 * A NotFoundException reaches the caller. Wrap the call in `ignoreGone` where a post that is gone
 * already should count as deleted.
 */
export const deleteArticle = (id: string) => remove(at`posts/${id}`);

export const likePost = (id: string) => post<Likes>(at`posts/${id}/likes`);
/**
 * Uses the address that `likePost` posts to. Both are typed to resolve with the `Likes`, whereas
 * `getPostLikes` reads the single entries page by page.
 */
export const unlikePost = (id: string) => remove<Likes>(at`posts/${id}/likes`);
export const getPostLikes = (id: string, params?: PageRange) =>
  get<EntityList<LikeEntry>>(at`posts/${id}/likes`, params);

/**
 * Takes no body: the id in the path is all that is passed.
 */
export const acknowledgePost = (id: string) =>
  post<{ isAcknowledged: boolean }>(at`posts/${id}/acknowledgements`);
export const getPostAcknowledges = (id: string, params?: PageRange) =>
  get<EntityList<AcknowledgementEntry>>(at`posts/${id}/acknowledgements`, params);

export const getBookmarks = (params?: PageRange) => get<EntityList<BookmarkEntry>>('bookmarks', params);
/**
 * The target goes into the body, so its id is not checked by `at` as the ids in paths are.
 */
export const bookmark = (target: { targetID: string; targetType: 'post' }) =>
  post<BookmarkEntry>('bookmarks', target);

/** Performs an action that a record links to, such as "delete_bookmark". */
export const followLink = <T = unknown>(link: Link): ApiCall<T> =>
  new HypermediaLink(null, '', link).perform<T>();
