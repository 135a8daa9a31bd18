/** Starts the client's navigation: the mega menu or the side menu. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import type { ClientSidebar } from '../shell/sidebar/ClientSidebar';

export const isMegaMenuEnabled = (): boolean =>
  !!we.authMgr.getUser() && App.isWeb && we.authMgr.hasFlag(FeatureFlag.INTRANET_MEGA_MENU);

export async function initializeNavigation(page: StackEntry | null) {
  if (isMegaMenuEnabled()) await initializeHorizontalNavigation();
  else await initializeSidebarNavigation(page);
}

export async function initializeSidebarNavigation(page: StackEntry | null): Promise<ClientSidebar> {
  const { clientSidebar } = await import('../shell/sidebar/ClientSidebar');
  await clientSidebar.init(App.isMobile && page);
  return clientSidebar;
}

export async function initializeHorizontalNavigation() {
  document.documentElement.classList.add('with-mega-menu', 'without-sidebar');
  const { renderMegaMenu } = await import('./renderMegaMenu');
  renderMegaMenu(NavigationMgr.page?.menuItemID);
}
