/** Creates a comment or reply, only once even if the response is lost. */
import type { ApiCall } from '~/foundation/server/api/call';
import { createOnce, prepareSearch } from '~/foundation/server/api/createOnce';
import { limitTime, type SharedLimit } from '~/foundation/server/api/limitTime';
import { loadSince } from '~/foundation/server/api/loadSince';
import type { Comment, Id } from '~/foundation/server/records';
import type { CommentBody } from '~/foundation/server/rest/NewsApi';
import { isOwnComment } from './CommentModel';

interface NewComment {
  parentID: Id;
  isReply: boolean;
  body: CommentBody;
  /** The comments that the thread already shows. None of them is the new one. */
  shown?: Iterable<Comment>;
}

export const createComment = (comment: NewComment, send: () => PromiseLike<Comment>) =>
  createOnce<Comment, ApiCall<Comment>>({ ...describe(comment), send: () => limitTime(send()) });

/** Returns a function that searches for a comment which this page has not sent itself. */
export const prepareCommentSearch = (comment: NewComment) => prepareSearch(describe(comment));

function describe({ parentID, isReply, body: { text, image }, shown = [] }: NewComment) {
  const load = isReply ? we.api.getCommentReplies : we.api.getArticleComments;
  const getTime = ({ created }: Comment) => created;
  const picture = image?.original?.url;
  const times = Array.from(shown, ({ created }) => Date.parse(created) || 0);
  return {
    key: `${parentID} ${picture} ${text}`,
    async getNewest(since: number, limit: SharedLimit) {
      const newest = await limit(load(parentID, { limit: 10 }));
      return { data: await loadSince(since, newest, getTime, limit) };
    },
    matches: (comment: Comment) =>
      isOwnComment(comment) && comment.text === text && comment.image?.original?.url === picture,
    getTime,
    since: times.length ? Math.max(...times) : undefined,
  };
}
