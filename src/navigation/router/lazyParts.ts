/** Where the pieces of the shell come from. Each loads when it is first needed. */
import type { SidebarPart } from './shellParts';

export const lazyParts = {
  clientSidebar: async (): Promise<SidebarPart> =>
    (await import('../shell/sidebar/ClientSidebar')).clientSidebar,
  appHeader: () => import('../shell/header/initAppHeader'),
  navigation: () => import('../menus/initializeNavigation'),
  notifications: () => import('../menus/initializeNotifications'),
  toolbar: async () => (await import('../menus/toolbar/toolbar')).toolbar,
  adminSidebar: () => import('../menus/adminSidebar'),
  quickNavigation: () => import('../shell/KeyboardQuickNav'),
  sharePoint: () => import('~/foundation/runtime/sharepoint/SharePointConnector'),
  spaces: () => import('~/foundation/state/spaces'),
};
