/**
 * Where the app keeps browser history, each open dialog has an entry of its own, so that Back closes it. The entry's
 * address ends in a segment such as "/confirm-dialog", which the navigation never routes.
 */

import type { DialogType } from './dialogOptions';
import { getOpenDialogs } from './openDialogs';

export const dialogSegments = /(^|\/)(?:alert|confirm|select)-dialog(?=\/|$)/g;
export const countDialogEntries = (path = window.location.pathname) =>
  path.match(dialogSegments)?.length ?? 0;

export function addHistoryEntry(type: DialogType = 'alert') {
  if (!globalThis.NavigationMgr?.useHistory) return;
  const { browserHistory } = NavigationMgr;
  const { pathname, search, hash } = window.location;
  const address = `${pathname.replace(/\/$/, '')}/${type}-dialog${search}${hash}`;
  browserHistory.push(browserHistory.state.data, address);
}

/** Steps back out of a closed dialog's entry, unless the dialog's callback has already led on to another page. */
export function dropHistoryEntry() {
  if (!globalThis.NavigationMgr?.useHistory) return;
  setTimeout(() => {
    if (countDialogEntries() <= getOpenDialogs().length) return;
    NavigationMgr._inAppStateChange = 'pending';
    NavigationMgr.historyBack();
  }, 0);
}
