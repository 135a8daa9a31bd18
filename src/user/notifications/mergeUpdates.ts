/** Separates the latest updates into changes of loaded entries and new entries. */
import type { NotificationEntry } from '~/foundation/server/records';

/** Updates of older entries that are not loaded are ignored, because paging will load them. */
export function mergeUpdates(entries: NotificationEntry[], updates: NotificationEntry[]) {
  // An entry that changes during paging is returned twice; the first copy is newer.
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
