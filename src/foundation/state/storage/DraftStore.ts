/**
 * Unsent texts of one kind, stored on the device so that they survive reloads, page changes, lost connections and
 * restarts. They are deleted after 30 days, so that they outlast a holiday.
 */
import type { Id } from '../../server/records';
import { hasSessionEnded } from '../../server/session/signOut';
import { LocalStore } from './LocalStore';

/** `savedAt` decides when a draft expires. `editedAt` may be much earlier. */
type Entries<D> = Record<string, D & { savedAt: number; editedAt?: number }>;

const MAX_DRAFTS = 20;
const MAX_AGE = 30 * 24 * 60 * 60 * 1000;

export class DraftStore<D extends object> {
  /** Used while the storage is full or blocked. */
  private inMemory?: Entries<D>;

  /** Without `userID`, the drafts belong to whoever is signed in at each call. */
  constructor(
    private readonly storageKey: string,
    private readonly userID?: Id,
  ) {}

  get(id: string): D | undefined {
    return this.read()[this.getKey(id)];
  }

  /** Returns the drafts whose ids begin with `prefix`. The last one was edited last. */
  find(prefix: string): { id: string; editedAt: number }[] {
    const start = this.getKey('');
    return Object.entries(this.read())
      .filter(([key]) => key.startsWith(start + prefix))
      .map(([key, { editedAt, savedAt }]) => ({ id: key.slice(start.length), editedAt: editedAt ?? savedAt }))
      .sort((first, second) => first.editedAt - second.editedAt);
  }

  /**
   * Without `draft`, deletes the stored one. Returns false if the device refuses to store it: then it is only kept until
   * the next reload. After a sign-out nothing is stored any more, but drafts can still be deleted. The draft
   * `replacedID` is deleted in the same write.
   */
  save(id: string, draft?: D, replacedID?: string): boolean {
    if (draft && hasSessionEnded()) return true;
    const { [this.getKey(id)]: former, ...others } = this.read();
    if (!draft && !former) return true;
    if (replacedID) delete others[this.getKey(replacedID)];
    const entries = Object.entries(others).slice(1 - MAX_DRAFTS);
    if (draft) entries.push([this.getKey(id), { ...draft, savedAt: Date.now() }]);
    this.write(entries);
    return !this.inMemory;
  }

  private getKey(id: string) {
    return `${this.userID ?? we.authMgr.getUser()?.id}/${id}`;
  }

  private read(): Entries<D> {
    // Deleting one draft stores the others.
    if (hasSessionEnded()) this.inMemory = undefined;
    const drafts = this.inMemory ?? LocalStore.getItem<Entries<D>>(this.storageKey, {}) ?? {};
    const entries = Object.entries(drafts);
    const fresh = entries.filter(([, { savedAt }]) => Date.now() - savedAt < MAX_AGE);
    return fresh.length < entries.length ? this.write(fresh) : drafts;
  }

  private write(entries: [string, Entries<D>[string]][]): Entries<D> {
    const drafts = Object.fromEntries(entries);
    const isStored =
      LocalStore.isAllowed && LocalStore.setItem(this.storageKey, entries.length ? drafts : null);
    this.inMemory = isStored ? undefined : drafts;
    return drafts;
  }
}
