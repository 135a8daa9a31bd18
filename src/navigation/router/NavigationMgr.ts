/**
 * `NavigationMgr`, the app's router. `Router` resolves URLs, `PageStack` and `OverlayStack` show pages and overlays,
 * and this class starts the shell around them.
 */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { logger } from '~/foundation/app/logger';
import type { NavigationManager, NavigationOptions } from '~/foundation/app/navigationGlobals';
import { setNavigation } from '~/foundation/app/navigationStore';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { zura } from '~/foundation/app/zura';
import uiUtil from '~/ui/util/ui';
import { isMegaMenuEnabled } from '../menus/initializeNavigation';
import type { Page } from '../page';
import { browserHistory } from './history';
import { lazyParts } from './lazyParts';
import { type RouteRules, Router } from './Router';
import { getShellParts, type SidebarPart } from './shellParts';
import { startShell } from './startShell';
import { watchChanges } from './watchChanges';
import './pages.css';

/**
 * Both limits belong to `prepareShell`: three repeats, 250 ms apart, so it stops trying after
 * about 750 ms.
 */
const MAX_RETRIES = 3;
const RETRY_DELAY = 250;

/**
 * The module creates one instance and calls `initialize` on it. `init` is a separate call that
 * supplies the route rules and starts the first route.
 */
export class NavigationMgr extends Router implements NavigationManager {
  /**
   * Read once, when the instance is created. The methods below ask `authMgr` again, because the
   * user may become available later.
   */
  readonly isLoggedIn = !!we.authMgr.getUser();
  /**
   * Set before the toolbar's code has loaded, so that a repeated `prepareShell` does not request
   * it twice.
   */
  hasToolbar = false;
  /** Whether the Android menu exists. */
  hasMenu = false;
  hasQuickNav = false;
  private loadMenuAndSidebarRetries = 0;

  /** Prepares the shell while the first page loads. */
  async initialize() {
    // Subscribes before the first `await`, so that no history change is missed while the shell is
    // being prepared.
    if (this.useHistory && !we.minimalUI) browserHistory.subscribe(this.handleHistoryChange);
    await this.prepareShell();
    await this.bindListeners();
  }

  async init(data: NavigationOptions | undefined, rules: RouteRules, initialCallback?: () => unknown) {
    // Not awaited, so the first page does not wait for the sidebar's code. The method handles its
    // own failure.
    void this.loadClientSidebar();
    this.writeSignInClasses();
    await we.authMgr.getMenuAsync();
    // The rules and the callback must be in place before `start`, which is given only the data.
    this.applyNavigationRules = rules;
    this.initialNavigationCallback = initialCallback;
    this.start(data);
  }

  async bindListeners() {
    await watchChanges(this);
  }

  async initMenuAndSidebar() {
    await startShell(this);
  }

  shouldLoadClientToolbar(): boolean {
    if (!App.isMobile) return false;
    const { authMgr } = we;
    // A signed-in user without this flag is not refused yet: on a public branch the second flag
    // can still allow the toolbar.
    if (authMgr.getUser() && authMgr.hasFlag(FeatureFlag.PREVIEW_CLIENT_TOOLBAR)) return true;
    return !!we.isPublic && authMgr.hasFlag(FeatureFlag.PREVIEW_CLIENT_TOOLBAR_PUBLIC);
  }

  renderToolbar() {
    this.hasToolbar = true;
    lazyParts.toolbar().catch(error => logger.warn('The toolbar is not available.', error));
  }

  async openSidebar(event?: Event) {
    if (!App.isMobile) return;
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    const page = this.getPage();
    let sidebar: SidebarPart;
    try {
      sidebar = await (await lazyParts.navigation()).initializeSidebarNavigation(page);
    } catch (error) {
      return reportLoadFailure(error);
    }
    this.clientSidebar = sidebar;
    // Set only after a successful load. After a failure `canOpenSidebar` and `getPage` therefore
    // do not count on a sidebar that never arrived.
    this.hasSidebar = true;
    // A sidebar without an element of its own is given the element of the page that was topmost
    // before loading began.
    await sidebar.open(sidebar.widget ? undefined : page?.widget);
  }

  async openMenu() {
    if (this.hasMenu) await getShellParts().menu?.open?.();
  }

  closeMenu() {
    if (this.hasMenu) getShellParts().menu?.close?.();
  }

  canOpenSidebar(): boolean {
    return !!this.hasSidebar && App.isMobile && !!this.clientSidebar?.isClosed();
  }

  removeSidebar() {
    if (this.hasSidebar) this.clientSidebar?.dispose?.();
  }

  /** Call it after the user's channels have changed. */
  updateSidebarChannelLists() {
    this.clientSidebar?.updateChannelLists?.();
  }

  /** Routes the current URL again with the same data, for example after a change of space. */
  routeAgain() {
    return this.navigate(this._currentUrl, this._currentData);
  }

  private async loadClientSidebar() {
    try {
      // Loads nothing if a sidebar is already set. After a failure the property stays unset, and
      // the optional calls elsewhere do nothing.
      this.clientSidebar ??= await lazyParts.clientSidebar();
    } catch (error) {
      logger.warn('The sidebar could not be loaded.', error);
    }
  }

  private writeSignInClasses() {
    const user = we.authMgr.getUser();
    const { embedMode } = uiUtil;
    if (embedMode) this.docRootEl.classList.add('embed-mode', `embed-env-${embedMode}`);
    this.docRootEl.classList.add(user ? 'loggedin' : 'loggedout');
    if (user) this.docRootEl.classList.add(`user-${user.id}`);
    // Reserves the menu's space before it is rendered.
    if (!embedMode && isMegaMenuEnabled()) this.docRootEl.classList.add('with-mega-menu', 'without-sidebar');
    this.watchNarrowWindow();
  }

  /** A desktop's window becomes this narrow when the page is enlarged. The side menu then only shows its icons. */
  private watchNarrowWindow() {
    // `matchMedia` may not exist, as in jsdom. Then `query` is undefined and no class is ever
    // toggled.
    const query = window.matchMedia?.('(max-width: 560px)');
    const update = () => this.docRootEl.classList.toggle('narrow-window', query.matches);
    query?.addEventListener('change', update);
    // The event only reports later changes, so the initial width has to be applied by hand.
    if (query) update();
  }

  private async prepareShell() {
    if (uiUtil.embedMode) return;
    const { authMgr } = we;
    const user = authMgr.getUser();
    // `authMgr` knows of a user but cannot supply the object yet. Each repeat runs the whole
    // method again, at about 250, 500 and 750 ms, so the steps below must tolerate being repeated.
    if (authMgr.hasUser() && !user && this.loadMenuAndSidebarRetries < MAX_RETRIES) {
      this.loadMenuAndSidebarRetries += 1;
      setTimeout(() => this.prepareShell(), RETRY_DELAY);
    }
    if (authMgr.isClient()) {
      if (this.shouldLoadClientToolbar() && !this.hasToolbar) this.renderToolbar();
      if ((user || we.isPublic) && !App.isMobile) this.hasQuickNav = true;
    }
    // Awaited, so `initialize` binds its listeners only after the administration's sidebar code
    // has loaded.
    if (authMgr.isAdminPanel() && user) await lazyParts.adminSidebar();
  }
}

export const navigationMgr = new NavigationMgr();
export default zura.deploy('NavigationMgr', () => navigationMgr);

// Registered before `initialize` runs, so that other modules can navigate through the store
// without importing the router. `getCurrentURL` adds the leading slash that the routed URL lacks.
setNavigation({
  getCurrentURL: () => `/${navigationMgr.getRoutedURL()}`,
  goTo: (url, data) => navigationMgr.goTo(url, data),
  pushToHistory: page => navigationMgr._addToHistory(page as Page),
  removeFromHistory: page => navigationMgr._removeFromHistory(page as Page),
});
void navigationMgr.initialize();
