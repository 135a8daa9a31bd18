/** Keeps the current page, its titles and the shell in step with menu, branch and unread counts. */
import { App } from '~/foundation/app/App';
import { growlStore } from '~/foundation/app/growlStore';
import { NetworkError } from '~/foundation/server/rest/errors';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { unreadManager } from '../menus/unreadManager';
import { lazyParts } from './lazyParts';
import type { NavigationMgr } from './NavigationMgr';

/** After a new menu the pages render first. */
const CHECK_DELAY = 10;

export async function watchChanges(navigation: NavigationMgr) {
  const { authMgr } = we;
  const user = authMgr.getUser();
  if (authMgr.isAdminPanel() && user) {
    const { spaceMgr } = await lazyParts.spaces();
    spaceMgr.on('currentSpaceChanged', () => void navigation.routeAgain());
  }
  if (!authMgr.isClient()) return;

  const refreshTitles = () => {
    const { page } = navigation;
    page?.refreshHeader?.();
    if (page === navigation.getPage()) navigation.updateTitle(page);
  };
  if (!App.isMobile && user)
    unreadManager.on('hasUnreadsChanged', () => navigation.updateTitle(navigation.page));
  authMgr.on('branchConfigChanged', () => {
    if (navigation.mainPage) refreshTitles();
  });
  authMgr.on('menuChanged', () => {
    if (!navigation.hasToolbar && navigation.shouldLoadClientToolbar()) navigation.renderToolbar();
    const { page, mainPage } = navigation;
    const isLost = !!mainPage && !navigation.isMainPage(mainPage);
    const isGained = !mainPage && navigation.isMainPage(page);
    if (isLost || isGained) {
      navigation.setMainPage(isGained ? (page ?? null) : null);
      refreshTitles();
      navigation.emit('onMainPageChange', navigation.mainPage);
    }
    setTimeout(() => void leaveLostPage(navigation), CHECK_DELAY);
  });
}

/** Nobody stays on a page that the menu no longer has for them. */
async function leaveLostPage(navigation: NavigationMgr) {
  const { page } = navigation;
  if (!page) return;
  const isSignIn = page.id === 'login' || page.id === 'signin';
  if (!we.authMgr.getUser() && !we.isPublic && !isSignIn) {
    navigation.hideAllOverlays(undefined, { skipTransition: true });
    navigation.hideAllDialogs({ noAnimations: true });
    navigation.hideAllTabs();
    setTimeout(() => navigation.goTo('/login'), CHECK_DELAY);
    return;
  }
  const { menuItemID, menuItemData } = page;
  if (!menuItemID || !menuItemData) return;
  if ((await isInMenu(menuItemID, menuItemData.level)) || navigation.page !== page) return;
  growlStore.get().show(we.i18n.get('menu.gone'), { type: 'warning' });
  navigation.goTo(we.getHomeLink());
}

/** The app's copy of the menu holds the top level for certain; what lies deeper is asked of the backend. */
async function isInMenu(id: string, level?: number): Promise<boolean> {
  if (level === 1) return !!we.authMgr.getMenuItem(id);
  if (!level || level < 1) return true;
  try {
    await new MenuApi().getMenuItem(id);
    return true;
  } catch (error) {
    // Without a connection nobody can tell: the reader stays.
    return error instanceof NetworkError;
  }
}
