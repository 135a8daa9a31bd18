/** What Android's back button closes, from the top of the screen downwards. */
import { getRuntimeAdapter } from '../RuntimeAdapter';

/** Set by a first press that found nothing to close; any tap takes it back. */
let allowCloseApp = false;

/** False when there is nothing to close, or when the user has to answer first. */
function closeTopmost(): boolean {
  if (globalThis.pswp) {
    globalThis.pswp.close();
    return true;
  }
  const dialog = Object.values(we._dialogs ?? {}).pop();
  if (dialog?.cancel) {
    if (dialog.options.preventHide) return false;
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
  if (!NavigationMgr.canOpenSidebar()) return false;
  NavigationMgr.openSidebar();
  return true;
}

export function goBack(leaveApp: () => void) {
  if (closeTopmost()) return;
  if (allowCloseApp) {
    leaveApp();
    return;
  }
  void getRuntimeAdapter().toast(we.i18n.get('native.quit'));
  allowCloseApp = true;
  const forget = () => {
    allowCloseApp = false;
  };
  document.documentElement.addEventListener('click', forget, { once: true });
}
