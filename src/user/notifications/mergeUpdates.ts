/** Sorts the backend's latest changes into those of loaded entries and entries that are new. */
import type { NotificationEntry } from '~/foundation/server/records';

/** Updates of older entries that are not loaded are dropped: paging brings them. */
export function mergeUpdates(entries: NotificationEntry[], updates: NotificationEntry[]) {
  // An entry that changes during paging comes twice; the first copy is the newer one.
  const unmatched = new Map([...updates].reverse().map(update => [update.id, update]));
  const changedIds: string[] = [];
  const merged = entries.map(entry => {
    const update = unmatched.get(entry.id);
    if (unmatched.delete(entry.id)) changedIds.push(entry.id);
    return update ?? entry;
  });
  const added = updates
    .filter(update => unmatched.get(update.id) === update && update.createdAt > entries[0].createdAt)
    .sort((one, other) => Number(one.createdAt < other.createdAt) - Number(one.createdAt > other.createdAt));
  return { merged, changedIds, added };
}
