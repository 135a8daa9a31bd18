/** Unsent comments and edits. */
import { forgetAttempts } from '~/foundation/server/api/createOnce';
import type { Id, ImageVariants } from '~/foundation/server/records';
import { DraftStore } from '~/foundation/state/storage/DraftStore';
import type { FormKind } from './CommentsRenderer';

export interface Draft {
  text: string;
  image?: ImageVariants | null;
}

const drafts = new DraftStore<Draft>('comment-drafts');

/** `id`: the post or comment that is commented on, or the comment that is edited. */
export const getDraft = (kind: FormKind, id?: Id | false): Draft | undefined =>
  id ? drafts.get(`${kind}/${id}`) : undefined;

/** Without `draft`, deletes the stored one. */
export function saveDraft(kind: FormKind, id: Id, draft?: Draft) {
  drafts.save(`${kind}/${id}`, draft);
  if (!draft) forgetAttempts(id);
}
