/** What Android's back button closes, from the top of the screen downwards. */
import { closeTopmostModal } from '../openModals';
import { getRuntimeAdapter } from '../RuntimeAdapter';

/** What presses without a tap in between have done already; any tap begins again. */
let done: { offeredMenu?: boolean; warned?: boolean } = {};

/** The open list of a select closes as by the Escape key. */
function closeOpenList(): boolean {
  const field = document.activeElement;
  if (!field?.matches('[role="combobox"][aria-expanded="true"]')) return false;
  const press = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  return !field.dispatchEvent(press);
}

/** False when there is nothing to close. What must be answered closes too: the next request opens it again. */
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
  // Beneath an overlay that nothing closes, such as the screen lock, nobody would see the menu.
  if (target && target !== NavigationMgr.page) return false;
  // Once only: a menu that came with every second press would never let anybody out.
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
  document.documentElement.addEventListener('click', forget, { once: true });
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
