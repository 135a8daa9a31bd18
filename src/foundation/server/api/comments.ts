/** Comments on posts, their replies and likes. */
import type { Comment, EntityList, ImageVariants, LikeEntry, Likes } from '../records';
import { at, get, type PageRange, post, remove } from './request';

/** `image` null removes the picture. */
interface CommentBody {
  text: string;
  image?: ImageVariants | null;
}

/**
 * `at` returns a function, so the path is built only inside `get`. An id that would change the
 * path makes the returned deferred fail with a NotFoundException instead of throwing at the
 * caller.
 */
export const getArticleComments = (postID: string, params?: PageRange) =>
  get<EntityList<Comment>>(at`articles/${postID}/comments`, params);
export const getComment = (id: string) => get<Comment>(at`comments/${id}`);
/**
 * A reply is a comment too: `id` is that of the parent comment, and `createCommentReply` posts to
 * this same address.
 */
export const getCommentReplies = (id: string, params?: PageRange) =>
  get<EntityList<Comment>>(at`comments/${id}/comments`, params);
export const getUserComments = (userID: string, params?: PageRange) =>
  get<EntityList<Comment>>(at`users/${userID}/comments`, params);

export const createComment = (postID: string, body: CommentBody) =>
  post<Comment>(at`articles/${postID}/comments`, body);
export const createCommentReply = (id: string, body: CommentBody) =>
  post<Comment>(at`comments/${id}/comments`, body);
/**
 * `text` is required by `CommentBody`, so a caller that changes only the picture passes the text
 * along as well.
 */
export const updateComment = (id: string, body: CommentBody) => post<Comment>(at`comments/${id}`, body);

export const likeComment = (id: string) => post<Likes>(at`comments/${id}/likes`);
export const unlikeComment = (id: string) => remove<Likes>(at`comments/${id}/likes`);
export const getCommentLikes = (id: string, params?: PageRange) =>
  get<EntityList<LikeEntry>>(at`comments/${id}/likes`, params);
