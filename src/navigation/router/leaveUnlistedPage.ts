/** Leaves a page that is no longer in the user's menu, once what is open above it, such as a form, is closed. */
import { growlStore } from '~/foundation/app/growlStore';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { getOpenDialogs } from '~/ui/widgets/dialog/openDialogs';
import type { NavigationMgr } from './NavigationMgr';

/** In ms. */
const CHECK_INTERVAL = 500;

let stopWaiting: (() => void) | undefined;

export async function leaveUnlistedPage(navigation: NavigationMgr) {
  stopWaiting?.();
  const { page } = navigation;
  const { menuItemID, menuItemData } = page ?? {};
  if (!menuItemID || !menuItemData) return;
  if ((await isInMenu(menuItemID, menuItemData.level)) || navigation.page !== page) return;
  // On a desktop, the editor is a dialog.
  const isCovered = () => !!navigation.getAllOverlays().length || !!getOpenDialogs().length;
  if (isCovered()) {
    stopWaiting?.();
    const timer = setInterval(() => isCovered() || void leaveUnlistedPage(navigation), CHECK_INTERVAL);
    stopWaiting = () => clearInterval(timer);
    return;
  }
  growlStore.get().show(we.i18n.get('menu.gone'), { type: 'warning' });
  navigation.goTo(we.getHomeLink());
}

/** The cached menu is complete only for the top level; deeper items are requested from the backend. */
async function isInMenu(id: string, level?: number): Promise<boolean> {
  if (level === 1) return !!we.authMgr.getMenuItem(id);
  if (!level || level < 1) return true;
  try {
    await new MenuApi().getMenuItem(id);
    return true;
  } catch (error) {
    // After any other failure the result is unknown, so the page stays.
    return !isGone(error);
  }
}
