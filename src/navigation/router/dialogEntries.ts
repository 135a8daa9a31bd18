/** Dialogs and the photo viewer have history entries of their own: here both sides are brought into line. */
import { closeTopmostModal } from '~/foundation/runtime/openModals';
import { addHistoryEntry, countDialogEntries, getDialogsWithEntry } from '~/ui/widgets/dialog/dialogHistory';
import { getOpenDialogs } from '~/ui/widgets/dialog/openDialogs';
import { browserHistory, type HistoryChange } from './history';
import { hasViewer, withoutSegments } from './paths';

const isViewerMissing = () => hasViewer(location.pathname) && !globalThis.pswp;

/** An entry of a dialog or viewer that is no longer open, after a reload for example, leads to the one before it. */
export function leaveClosedEntry(change: HistoryChange): boolean {
  const { pathname, search, hash } = location;
  if (countDialogEntries() <= getOpenDialogs().length && !isViewerMissing()) return false;
  if (change === 'step' && browserHistory.isOwnEntry) browserHistory.back();
  else browserHistory.replace(browserHistory.state.data, (withoutSegments(pathname) || '/') + search + hash);
  return true;
}

/** Closes what the URL no longer names. False when the URL itself names what is not open. */
export function alignWithURL(): boolean {
  const surplus = getDialogsWithEntry().length - countDialogEntries();
  if (surplus < 0) return false;
  closeTopmostDialogs(surplus);
  if (!hasViewer(location.pathname)) globalThis.pswp?.close();
  return !isViewerMissing();
}

function closeTopmostDialogs(count: number) {
  for (const dialog of getDialogsWithEntry().reverse().slice(0, count)) {
    if (!closeTopmostModal()) dialog.cancel();
    // One whose screen keeps it gets its entry back.
    addHistoryEntry(dialog);
  }
}
