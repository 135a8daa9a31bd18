/**
 * What somebody has begun to write and not yet sent. It outlives everything that takes a form away: a refresh, another
 * post, a lost connection, a phone that closes the app.
 */
import type { Id, ImageVariants } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { FormKind } from './CommentsRenderer';

export interface Draft {
  text: string;
  image?: ImageVariants | null;
}

const STORAGE_KEY = 'comment-drafts';
const MAX_DRAFTS = 20;

/** `id`: what is answered by a new comment, or the comment that is changed. */
const keyOf = (kind: FormKind, id: Id) => `${we.authMgr.getUser()?.id}/${kind}/${id}`;

const read = () => LocalStore.getItem<Record<string, Draft>>(STORAGE_KEY, {}) ?? {};

export const getDraft = (kind: FormKind, id?: Id | false): Draft | undefined =>
  id ? read()[keyOf(kind, id)] : undefined;

/** Without a draft the former one is forgotten. */
export function saveDraft(kind: FormKind, id: Id, draft?: Draft) {
  const { [keyOf(kind, id)]: former, ...others } = read();
  if (!draft && !former) return;
  const entries = Object.entries(others).slice(1 - MAX_DRAFTS);
  if (draft) entries.push([keyOf(kind, id), draft]);
  LocalStore.setItem(STORAGE_KEY, entries.length ? Object.fromEntries(entries) : null);
}
