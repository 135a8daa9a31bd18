/** Unsent comments and edits, and apart from them what is being sent. */
import { forgetAttempts } from '~/foundation/server/api/createOnce';
import type { Comment, Id, ImageVariants } from '~/foundation/server/records';
import { DraftStore } from '~/foundation/state/storage/DraftStore';
import { Outbox } from '~/foundation/state/storage/Outbox';
import type { FormKind } from './CommentsRenderer';

export interface Draft {
  text: string;
  image?: ImageVariants | null;
}

const drafts = new DraftStore<Draft>('comment-drafts');

/** What is being sent, by the same ids as the drafts. */
export const outbox = new Outbox<Draft, Comment>({
  storageKey: 'comment-outbox',
  toStored: ({ text, image }) => ({ text, image }),
  putBack(key, sent) {
    // Another tab may have stored a text meanwhile.
    const text = [sent.text, drafts.get(key)?.text].filter(Boolean).join('\n');
    drafts.save(key, { ...sent, text });
  },
});

export const getDraftKey = (kind: FormKind, id: Id) => `${kind}/${id}`;

/** `id`: the post or comment that is commented on, or the comment that is edited. */
export function getDraft(kind: FormKind, id?: Id | false): Draft | undefined {
  if (!id) return undefined;
  const key = getDraftKey(kind, id);
  return outbox.get(key) ?? drafts.get(key);
}

/** Whether somebody has begun a comment, a reply or an edit below one of these posts and comments. */
export const isCommentBegun = (ids: (Id | undefined)[]): boolean =>
  ids.some(id => getDraft('compose', id) || getDraft('edit', id));

/** Without `draft`, deletes the stored one. */
export function saveDraft(kind: FormKind, id: Id, draft?: Draft) {
  const key = getDraftKey(kind, id);
  const isSending = !!outbox.get(key);
  // The form of a comment that is being sent still contains it.
  if (!draft || !isSending) drafts.save(key, draft);
  // Nothing is created by an edit, but the same comment may have an unsent reply.
  if (!draft && !isSending && kind === 'compose') forgetAttempts(id);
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
