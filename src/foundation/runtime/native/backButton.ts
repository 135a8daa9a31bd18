/** What Android's back button closes, from the top of the screen downwards. */
import { closeTopmostModal } from '../openModals';
import { getRuntimeAdapter } from '../RuntimeAdapter';

/** What consecutive presses have already done; any tap resets it. */
let done: { offeredMenu?: boolean; warned?: boolean } = {};

/** Closes the open list of a select, as the Escape key does. */
function closeOpenList(): boolean {
  const field = document.activeElement;
  if (!field?.matches('[role="combobox"][aria-expanded="true"]')) return false;
  const press = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  return !field.dispatchEvent(press);
}

/** Returns false when there is nothing to close. Also closes required steps: the next request opens them again. */
function closeTopmost(): boolean {
  if (globalThis.pswp) {
    globalThis.pswp.close();
    return true;
  }
  if (closeOpenList() || closeTopmostModal()) return true;
  const dialog = Object.values(we._dialogs ?? {}).pop();
  if (dialog?.cancel) {
    dialog.cancel();
    return true;
  }
  const { menu } = we.ui?.nav ?? {};
  const target = menu?.widget?.classList.contains('open') ? menu : NavigationMgr.getPage();
  if (target?._isSearchOpen?.() && target._closeSearch) {
    target._closeSearch();
    return true;
  }
  if (target && target !== NavigationMgr.page && target._onClose) {
    target._onClose();
    return true;
  }
  // The menu would be hidden beneath an overlay that cannot be closed, such as the screen lock.
  if (target && target !== NavigationMgr.page) return false;
  // Only once: if every second press opened the menu, the user could never leave the app.
  if (done.offeredMenu || !NavigationMgr.canOpenSidebar()) return false;
  NavigationMgr.openSidebar();
  remember({ offeredMenu: true });
  return true;
}

function remember(step: typeof done) {
  done = { ...done, ...step };
  const forget = () => {
    done = {};
  };
  document.documentElement.addEventListener('click', forget, { once: true, capture: true });
}

export function goBack(leaveApp: () => void) {
  if (closeTopmost()) return;
  if (done.warned) {
    leaveApp();
    return;
  }
  void getRuntimeAdapter().toast(we.i18n.get('native.quit'));
  remember({ warned: true });
}
