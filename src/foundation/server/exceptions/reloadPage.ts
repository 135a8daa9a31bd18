/** Reloads the running app, which keeps unsaved work on the device. */
import { App } from '../../app/App';

/**
 * Asks first if something could not be kept. Browsers do that by themselves; iOS and the native shell do not. `restart`
 * has to reload the page.
 */
export function reloadPage(restart: () => void = we.reload) {
  const page = App.isIOS || App.isNative ? globalThis.NavigationMgr?.getPage() : undefined;
  const mustAsk = page?.hasChanged?.() && !page.keepChanges?.();
  if (mustAsk) NavigationMgr.confirmChangeDiscard(restart);
  else restart();
}
