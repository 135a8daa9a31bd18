/** Lazy imports of the shell's parts. */
import type { SidebarPart } from './shellParts';

/**
 * Every entry is a function, so a part's import starts only when a caller invokes it.
 */
export const lazyParts = {
  // 'eager' keeps the module in the surrounding chunk: no extra request, but still a promise.
  clientSidebar: async (): Promise<SidebarPart> =>
    (await import(/* webpackMode: 'eager' */ '../shell/sidebar/ClientSidebar')).clientSidebar,
  appHeader: () => import(/* webpackMode: 'eager' */ '../shell/header/initAppHeader'),
  // Without 'eager', webpack by default splits off a chunk, so the first call may need the network
  // and can reject.
  navigation: () => import('../menus/initializeNavigation'),
  notifications: () => import(/* webpackMode: 'eager' */ '../menus/initializeNotifications'),
  toolbar: async () => (await import(/* webpackMode: 'eager' */ '../menus/toolbar/toolbar')).toolbar,
  adminSidebar: () => import('../menus/adminSidebar'),
  quickNavigation: () => import('../shell/KeyboardQuickNav'),
  returnFocus: () => import('../returnFocus'),
  // Resolves to the export itself, whereas `returnFocus` resolves to the whole module.
  returnToPlace: async () => (await import('../returnToPlace')).returnToPlace,
  sharePoint: () => import('~/foundation/runtime/sharepoint/SharePointConnector'),
  spaces: () => import('~/foundation/state/spaces'),
};
