/** Creates a comment or reply, only once even if the response is lost. */
import { createOnce } from '~/foundation/server/api/createOnce';
import type { Comment, Id } from '~/foundation/server/records';
import { isOwnComment } from './CommentModel';

interface NewComment {
  parentID: Id;
  isReply: boolean;
  text: string;
}

export function createComment<Call extends PromiseLike<Comment>>(
  { parentID, isReply, text }: NewComment,
  send: () => Call,
): Call {
  const { getArticleComments, getCommentReplies } = we.api;
  return createOnce<Comment, Call>({
    key: `${parentID} ${text}`,
    send,
    getNewest: () => (isReply ? getCommentReplies : getArticleComments)(parentID, { limit: 10 }),
    matches: comment => isOwnComment(comment) && comment.text === text,
    getTime: comment => comment.created,
  });
}
