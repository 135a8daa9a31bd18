/**
 * Sends a comment or an edit once, whichever form shows it: a form that is rendered meanwhile, also after a restart, waits
 * for the same result.
 */
import type { Comment, Id } from '~/foundation/server/records';
import type { FormKind } from './CommentsRenderer';
import { getSentText } from './commentText';
import { prepareCommentSearch } from './createComment';
import { type Draft, getDraft, getDraftKey, outbox, saveDraft } from './drafts';

/** `id`: the post or comment that is commented on, or the comment that is edited. */
export async function sendComment(kind: FormKind, id: Id, draft: Draft, send: () => PromiseLike<Comment>) {
  const result = outbox.send(getDraftKey(kind, id), draft, send);
  saveDraft(kind, id);
  const comment = await result;
  if (!getDraft(kind, id)) saveDraft(kind, id);
  return comment;
}

/** The result of what is being sent, if anything is. It fails if the comment is not found after a restart. */
export function followComment(kind: FormKind, id: Id, isReply: boolean): Promise<Comment> | undefined {
  const { text = '', image } = getDraft(kind, id) ?? {};
  return outbox.follow(getDraftKey(kind, id), () =>
    // Saving an edit twice does no harm.
    kind === 'edit'
      ? () => Promise.resolve(undefined)
      : prepareCommentSearch({ parentID: id, isReply, body: { text: getSentText(text), image } }),
  );
}
