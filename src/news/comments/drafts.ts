/**
 * Unsent comments and edits, stored on the device so that they survive reloads, page changes, lost connections and
 * restarts. They are deleted after seven days.
 */
import type { Id, ImageVariants } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { FormKind } from './CommentsRenderer';

export interface Draft {
  text: string;
  image?: ImageVariants | null;
}

type Drafts = Record<string, Draft & { savedAt: number }>;

const STORAGE_KEY = 'comment-drafts';
const MAX_DRAFTS = 20;
const MAX_AGE = 7 * 24 * 60 * 60 * 1000;

/** Used while the storage is full or blocked. */
let inMemory: Drafts | undefined;

/** `id`: the post or comment that is commented on, or the comment that is edited. */
const keyOf = (kind: FormKind, id: Id) => `${we.authMgr.getUser()?.id}/${kind}/${id}`;

function write(entries: [string, Drafts[string]][]): Drafts {
  const drafts = Object.fromEntries(entries);
  const isStored = LocalStore.isAllowed && LocalStore.setItem(STORAGE_KEY, entries.length ? drafts : null);
  inMemory = isStored ? undefined : drafts;
  return drafts;
}

function read(): Drafts {
  const drafts = inMemory ?? LocalStore.getItem<Drafts>(STORAGE_KEY, {}) ?? {};
  const entries = Object.entries(drafts);
  const fresh = entries.filter(([, { savedAt }]) => Date.now() - savedAt < MAX_AGE);
  return fresh.length < entries.length ? write(fresh) : drafts;
}

export const getDraft = (kind: FormKind, id?: Id | false): Draft | undefined =>
  id ? read()[keyOf(kind, id)] : undefined;

/** Without `draft`, deletes the stored one. */
export function saveDraft(kind: FormKind, id: Id, draft?: Draft) {
  const { [keyOf(kind, id)]: former, ...others } = read();
  if (!draft && !former) return;
  const entries = Object.entries(others).slice(1 - MAX_DRAFTS);
  if (draft) entries.push([keyOf(kind, id), { ...draft, savedAt: Date.now() }]);
  write(entries);
}
