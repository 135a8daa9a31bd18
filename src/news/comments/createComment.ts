/** Creates a comment or reply, only once even if the response is lost. */
import { createOnce } from '~/foundation/server/api/createOnce';
import type { Comment, Id } from '~/foundation/server/records';
import type { CommentBody } from '~/foundation/server/rest/NewsApi';
import { isOwnComment } from './CommentModel';

interface NewComment {
  parentID: Id;
  isReply: boolean;
  body: CommentBody;
  /** The comments that the thread already shows. None of them is the new one. */
  shown: Iterable<Comment>;
}

export function createComment<Call extends PromiseLike<Comment>>(
  { parentID, isReply, body: { text, image }, shown }: NewComment,
  send: () => Call,
): Call {
  const { getArticleComments, getCommentReplies } = we.api;
  const picture = image?.original?.url;
  const times = Array.from(shown, ({ created }) => Date.parse(created) || 0);
  return createOnce<Comment, Call>({
    key: `${parentID} ${picture} ${text}`,
    send,
    getNewest: () => (isReply ? getCommentReplies : getArticleComments)(parentID, { limit: 10 }),
    matches: comment =>
      isOwnComment(comment) && comment.text === text && comment.image?.original?.url === picture,
    getTime: comment => comment.created,
    since: times.length ? Math.max(...times) : undefined,
  });
}
