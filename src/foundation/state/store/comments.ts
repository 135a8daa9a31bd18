/** The comment that is being edited or replied to. */
import type { Id } from '../../server/records';
import type { RootState } from './store';

export enum CommentActionType {
  SET_EDITABLE = 'COMMENT_SET_EDITABLE',
  SET_REPLIABLE = 'COMMENT_SET_REPLYABLE',
}

export const setEditableComment = (commentId: Id, editable: boolean) =>
  ({ type: CommentActionType.SET_EDITABLE, commentId, editable }) as const;

/**
 * `editable` tells here whether the comment is open for a reply. It has the same name as in the
 * action for editing.
 */
export const setReplyableComment = (commentId: Id, editable: boolean) =>
  ({ type: CommentActionType.SET_REPLIABLE, commentId, editable }) as const;

export type CommentStoreAction = ReturnType<typeof setEditableComment | typeof setReplyableComment>;

/**
 * The two ids are independent, and each names at most one comment: setting another one replaces
 * it.
 */
interface CommentState {
  editCommentId?: Id;
  replyCommentId?: Id;
}

export function commentReducer(state: CommentState = {}, action: CommentStoreAction): CommentState {
  switch (action.type) {
    case CommentActionType.SET_EDITABLE:
      // Switching off clears the id without comparing it. If comment 7 is being edited, an action
      // with comment 5 and `false` ends that too.
      return { ...state, editCommentId: action.editable ? action.commentId : '' };
    case CommentActionType.SET_REPLIABLE:
      return { ...state, replyCommentId: action.editable ? action.commentId : '' };
    default:
      return state;
  }
}

/**
 * Without the first check, a missing `commentId` would equal the unset id of the initial state and
 * count as editable.
 */
export const isCommentEditable = (state: RootState, commentId?: Id): boolean =>
  !!commentId && state.comment.editCommentId === commentId;

export const isCommentReplyable = (state: RootState, commentId?: Id): boolean =>
  !!commentId && state.comment.replyCommentId === commentId;
