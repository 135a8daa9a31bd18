/**
 * Back closes a document that is read above the question about the terms, also where the router adds no history
 * entries: in a phone's browser, and as long as the start waits for the answer.
 */
import { App } from '~/foundation/app/App';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { goBack } from '~/foundation/runtime/native/backButton';
import { hasShell } from '~/foundation/runtime/shell';
import { isAppInitialized } from '~/foundation/server/appPhase';
import { browserHistory } from '~/navigation/router/history';

/** Returns the function to call when the document has closed. */
export function closeOnBack(close: () => void): () => void {
  if (hasShell()) return listenToShell();
  return globalThis.NavigationMgr?.useHistory ? () => undefined : addEntry(close);
}

/** Only until the first page is shown: then the app's own listener replaces this one. */
function listenToShell() {
  let isOpen = true;
  if (App.isAndroid && !isAppInitialized())
    NativeBridge.addListener('backButtonPressed', leaveApp => (isOpen ? goBack(leaveApp) : leaveApp()));
  return () => {
    isOpen = false;
  };
}

function addEntry(close: () => void) {
  let hasEntry = true;
  browserHistory.push(browserHistory.state.data, location.href);
  const unsubscribe = browserHistory.subscribe(change => {
    if (change !== 'step') return;
    hasEntry = false;
    globalThis.pswp?.close();
    close();
  });
  return () => {
    unsubscribe();
    if (hasEntry) browserHistory.back();
  };
}
