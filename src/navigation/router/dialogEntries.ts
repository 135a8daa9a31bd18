/** Keeps open dialogs and the photo viewer in sync with their browser history entries. */
import { closeTopmostModal } from '~/foundation/runtime/openModals';
import { addHistoryEntry, countDialogEntries, getDialogsWithEntry } from '~/ui/widgets/dialog/dialogHistory';
import { getOpenDialogs } from '~/ui/widgets/dialog/openDialogs';
import { browserHistory, type HistoryChange } from './history';
import { hasViewer, withoutSegments } from './paths';

const isViewerMissing = () => hasViewer(location.pathname) && !globalThis.pswp;

/**
 * Leaves a history entry whose dialog or viewer is no longer open, for example after a reload. Returns whether it did.
 */
export function leaveClosedEntry(change: HistoryChange): boolean {
  if (countDialogEntries() <= getOpenDialogs().length && !isViewerMissing()) return false;
  if (change === 'step' && browserHistory.isOwnEntry) browserHistory.back(removeSegments);
  else removeSegments();
  return true;
}

function removeSegments() {
  const { pathname, search, hash } = location;
  browserHistory.replace(browserHistory.state.data, (withoutSegments(pathname) || '/') + search + hash);
}

/**
 * Closes dialogs and viewer that the URL no longer contains. Returns false if the URL contains one that is not open.
 */
export function alignWithURL(): boolean {
  const surplus = getDialogsWithEntry().length - countDialogEntries();
  if (surplus < 0) return false;
  closeTopmostDialogs(surplus);
  if (!hasViewer(location.pathname)) globalThis.pswp?.close();
  return !isViewerMissing();
}

function closeTopmostDialogs(count: number) {
  const dialogs = getOpenDialogs();
  for (const dialog of getDialogsWithEntry().reverse().slice(0, count)) {
    // A dialog that waits for its request also keeps those beneath it open.
    const isHeld = dialogs.slice(dialogs.indexOf(dialog)).some(({ options }) => options.isSending);
    if (!isHeld && !closeTopmostModal()) dialog.cancel();
    // A dialog that refuses to close gets its entry back.
    addHistoryEntry(dialog);
  }
}
