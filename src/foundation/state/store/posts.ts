/** The posts that the screens share, with their likes, acknowledgements and comment counts. */
import type { QueryClient } from '@tanstack/react-query';
import type { Id, Likes, Post } from '../../server/records';
import { NewsQueryKey } from './newsQueries';
import type { RootState } from './store';

export enum PostActionType {
  UPDATE_ACKNOWLEDGEMENT = 'POST_UPDATE_ACKNOWLEDGEMENT',
  UPDATE_LIKE = 'POST_UPDATE_LIKE',
  UPDATE = 'POST_UPDATE',
  UPDATE_BULK = 'POST_UPDATE_BULK',
  CLEAR_CACHE = 'POST_CLEAR_CACHE',
  REMOVE = 'POST_REMOVE',
  ADD_COMMENT = 'POST_ADD_COMMENT',
  REMOVE_COMMENT = 'POST_REMOVE_COMMENT',
}

/** The query cache, in which the post's new comment count is updated as well. */
type PostCache = Pick<QueryClient, 'setQueryData'>;
type Acknowledgements = Post['acknowledgements'];
/**
 * Removing a post or counting its comments needs no more than the id, so callers do not have to
 * hold the full record.
 */
type HasId = Pick<Post, 'id'>;

/**
 * `likes` replaces the stored value as a whole; nothing is added to it.
 */
export const updatePostLike = (postId: Id, likes: Likes) =>
  ({ type: PostActionType.UPDATE_LIKE, payload: { postId, likes } }) as const;

export const updatePostAcknowledgement = (postId: Id, acknowledgements: Acknowledgements) =>
  ({ type: PostActionType.UPDATE_ACKNOWLEDGEMENT, payload: { postId, acknowledgements } }) as const;

export const updatePost = (post: Post) => ({ type: PostActionType.UPDATE, payload: post }) as const;

/** Updates many posts in one action, so that the table is copied and its subscribers run only once. */
export const updatePosts = (posts: Post[]) => ({ type: PostActionType.UPDATE_BULK, payload: posts }) as const;

export const removePost = (post: HasId) => ({ type: PostActionType.REMOVE, payload: post }) as const;

/**
 * The action carries the step and the optional query cache, so that the reducer can treat adding
 * and removing in one case.
 */
export const addPostComment = (post: HasId, cache?: PostCache) =>
  ({ type: PostActionType.ADD_COMMENT, payload: { postId: post.id, difference: 1, cache } }) as const;

export const removePostComment = (post: HasId, cache?: PostCache) =>
  ({ type: PostActionType.REMOVE_COMMENT, payload: { postId: post.id, difference: -1, cache } }) as const;

export const clearPostCache = () => ({ type: PostActionType.CLEAR_CACHE }) as const;

/**
 * Derived from the creators. A new creator has to be listed here before the reducer's `switch` can
 * narrow its payload.
 */
export type PostAction = ReturnType<
  | typeof updatePostLike
  | typeof updatePostAcknowledgement
  | typeof updatePost
  | typeof updatePosts
  | typeof removePost
  | typeof addPostComment
  | typeof removePostComment
  | typeof clearPostCache
>;

interface PostState {
  posts: Record<Id, Post>;
}

export function postReducer(state: PostState = { posts: {} }, action: PostAction): PostState {
  // Copies the table but keeps the other posts as the same objects, so that only selectors of this
  // post see a change.
  const store = (post: Post): PostState => ({ posts: { ...state.posts, [post.id]: post } });

  switch (action.type) {
    case PostActionType.UPDATE_LIKE: {
      const post = state.posts[action.payload.postId];
      // Likes for a post that is not in the table are dropped, since there is no record to attach
      // them to.
      return post ? store({ ...post, likes: action.payload.likes }) : state;
    }
    case PostActionType.UPDATE_ACKNOWLEDGEMENT: {
      const post = state.posts[action.payload.postId];
      return post ? store({ ...post, acknowledgements: action.payload.acknowledgements }) : state;
    }
    case PostActionType.UPDATE:
      // A post without an id would otherwise end up under the key `undefined`.
      return action.payload.id ? store(action.payload) : state;
    case PostActionType.UPDATE_BULK: {
      // Skips posts without an id, as the single update does. If an id occurs twice, the later
      // post wins. If none is left, the state stays the same object.
      const entries = action.payload.filter(post => post.id).map(post => [post.id, post]);
      return entries.length ? { posts: { ...state.posts, ...Object.fromEntries(entries) } } : state;
    }
    case PostActionType.REMOVE: {
      // Takes the post out by copying the rest, so the former state remains intact. For an unknown
      // id the copy is discarded.
      const { [action.payload.id]: removed, ...posts } = state.posts;
      return removed ? { posts } : state;
    }
    case PostActionType.ADD_COMMENT:
    case PostActionType.REMOVE_COMMENT: {
      const { postId, difference, cache } = action.payload;
      const post = state.posts[postId];
      // Without the post there is no count to start from, so the query cache is left alone too.
      if (!post) return state;
      // A missing total counts as 0, and the result never falls below it: adding to a missing
      // total gives 1, removing at 0 stays 0, and removing at 3 gives 2.
      const total = Math.max(0, (post.comments?.total ?? 0) + difference);
      const counted = { ...post, comments: { ...post.comments, total } };
      // The query cache receives the same object as the table, so that screens reading from either
      // show the same count. The key must match the one for a single post: the enum value followed
      // by the post id.
      cache?.setQueryData([NewsQueryKey.SINGLE_POST, postId], counted);
      return store(counted);
    }
    case PostActionType.CLEAR_CACHE:
      return { posts: {} };
    default:
      return state;
  }
}

/**
 * Undefined means that no id was given or that the post is not in the table. It does not tell
 * whether the post exists on the backend.
 */
export const selectPost = (state: RootState, postId?: Id | null): Post | undefined =>
  postId ? state.post.posts[postId] : undefined;
