/** Updates the current page, its titles and the shell when menu, branch settings or unread counts change. */
import { App } from '~/foundation/app/App';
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
    // With an overlay on top, getPage() returns the overlay, so the window title is left alone.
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
      // Set before the refresh, so that titles and listeners see the new state. If the home entry
      // changes from "m" to "other" while the page of "m" is the main page, isLost is true and the
      // main page becomes null.
      navigation.setMainPage(isGained ? (page ?? null) : null);
      refreshTitles();
      navigation.emit('onMainPageChange', navigation.mainPage);
    }
    // If the check fails, for example because its module cannot be loaded, the page stays open.
    setTimeout(() => leaveLostPage(navigation).catch(() => undefined), CHECK_DELAY);
  });
}

/** Leaves a page that the user may no longer see. */
async function leaveLostPage(navigation: NavigationMgr) {
  const { page } = navigation;
  if (!page) return;
  const isSignIn = page.id === 'login' || page.id === 'signin';
  // The sign-in pages are excluded, or each menu change would lead to the login page again.
  if (!we.authMgr.getUser() && !we.isPublic && !isSignIn) {
    navigation.hideAllOverlays(undefined, { skipTransition: true });
    navigation.hideAllDialogs({ noAnimations: true });
    navigation.hideAllTabs();
    setTimeout(() => navigation.goTo('/login'), CHECK_DELAY);
    return;
  }
  const { menuItemID, menuItemData } = page;
  // Only level 1 is looked up in the loaded menu. For an entry at level 2 this is false, so
  // leaveUnlistedPage takes over; pages without menuItemData are skipped.
  const isListed = menuItemData?.level === 1 && we.authMgr.getMenuItem(menuItemID ?? '');
  if (menuItemData && !isListed) (await import('./leaveUnlistedPage')).leaveUnlistedPage(navigation);
}
