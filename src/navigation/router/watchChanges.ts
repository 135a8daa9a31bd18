/** Updates the current page, its titles and the shell when menu, branch settings or unread counts change. */
import { App } from '~/foundation/app/App';
import { growlStore } from '~/foundation/app/growlStore';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { unreadManager } from '../menus/unreadManager';
import { lazyParts } from './lazyParts';
import type { NavigationMgr } from './NavigationMgr';

/** Lets pages render the new menu first. */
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

/** Leaves a page that is no longer in the user's menu. */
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
