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
  // Nothing is created by an edit, but the same comment may have an unsent reply.
  if (!draft && kind === 'compose') forgetAttempts(id);
}

/** Asks before another comment is edited, if the open edit has unsaved changes that are not being sent. */
export function leaveEdit(id: Id | undefined, onLeave: () => void) {
  const form = `.comment.editing[data-comment-id=${JSON.stringify(id)}] > form`;
  const canSave = id && document.querySelector(`${form} .save-comment:enabled`);
  if (!canSave || !getDraft('edit', id)) return onLeave();
  NavigationMgr.confirmChangeDiscard(() => {
    saveDraft('edit', id);
    onLeave();
  });
}
