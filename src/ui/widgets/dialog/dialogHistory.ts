/**
 * If the app uses the browser's history, each open dialog has its own entry, so that Back closes it. The entry's URL
 * ends in a segment such as "/confirm-dialog", which the navigation never routes.
 */

import { getOpenDialogs, type OpenDialog } from './openDialogs';

export const dialogSegments = /(^|\/)(?:alert|confirm|select)-dialog(?=\/|$)/g;
export const countDialogEntries = (path = window.location.pathname) =>
  path.match(dialogSegments)?.length ?? 0;

/**
 * Dialogs that opened while a step back was in progress. They get their entry after it, and this step must not close
 * them.
 */
const waiting = new Set<OpenDialog>();
export const getDialogsWithEntry = () => getOpenDialogs().filter(dialog => !waiting.has(dialog));

export function addHistoryEntry(dialog: OpenDialog) {
  if (!globalThis.NavigationMgr?.useHistory) return;
  const { browserHistory } = NavigationMgr;
  waiting.add(dialog);
  browserHistory.afterStep(() => {
    waiting.delete(dialog);
    if (!getOpenDialogs().includes(dialog)) return;
    const { pathname, search, hash } = window.location;
    const address = `${pathname.replace(/\/$/, '')}/${dialog.options.type ?? 'alert'}-dialog${search}${hash}`;
    browserHistory.push(browserHistory.state.data, address);
  });
}

/** Goes back from a closed dialog's history entry, unless the dialog's callback has already navigated elsewhere. */
export function dropHistoryEntry() {
  if (!globalThis.NavigationMgr?.useHistory) return;
  setTimeout(() => {
    if (countDialogEntries() <= getOpenDialogs().length) return;
    NavigationMgr._inAppStateChange = 'pending';
    NavigationMgr.historyBack();
  }, 0);
}
