/**
 * Builds the shell (header, menus, notifications, toolbar) after the first page is shown. If one part fails, the others
 * still load.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { logger } from '~/foundation/app/logger';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import uiUtil from '~/ui/util/ui';
import { afterFirstContent, markFirstContent } from '../firstContent';
import { lazyParts } from './lazyParts';
import type { NavigationMgr } from './NavigationMgr';
import { getShellParts } from './shellParts';

/**
 * In ms, the longest wait for the first posts before the menus are built anyway.
 */
const MAX_WAIT_FOR_CONTENT = 300;

/** Returns whether the part was started. */
async function start(name: string, piece: () => unknown): Promise<boolean> {
  try {
    // Awaited inside the try, so a rejected promise is caught as well as a direct throw.
    await piece();
    return true;
  } catch (error) {
    logger.warn(`The ${name} could not be started.`, error);
    return false;
  }
}

/** Menus are closed on phones, so the first posts are rendered before them, if they arrive in time. */
const yieldToFirstContent = () =>
  Promise.race([afterFirstContent(), new Promise(resolve => setTimeout(resolve, MAX_WAIT_FOR_CONTENT))]);

/**
 * Resolves once the awaited parts have been tried in order; those started with void may still be
 * loading. Embedded pages get no shell, apart from the SharePoint part.
 */
export async function startShell(navigation: NavigationMgr) {
  if (uiUtil.embedMode) {
    if (uiUtil.embedMode === 'sharepoint') await lazyParts.sharePoint();
    return;
  }
  // Navigating on also counts as first content, so parts that wait for it are not held up if the
  // user leaves before the page has reported any.
  if (navigation.page?.marksFirstContent) navigation.on('onNavigate', markFirstContent);
  else markFirstContent();
  // Read once before the awaits, so that navigation and notifications are decided on the same
  // state.
  const isSignedIn = !!we.authMgr.getUser();
  await start('header', async () => (await lazyParts.appHeader()).initAppHeader());
  const waitsForContent = App.isMobile && navigation.page?.marksFirstContent;
  if (waitsForContent) await yieldToFirstContent();
  // On phones, signed-out users get no navigation unless we.isPublic is set, and hasSidebar is
  // then left as it was.
  if (!App.isMobile || isSignedIn || we.isPublic) {
    const hasStarted = await start('navigation', async () => {
      const { initializeNavigation } = await lazyParts.navigation();
      // The drawer must be attached to the page, not to an overlay that has been opened meanwhile.
      await initializeNavigation((waitsForContent && navigation.page) || navigation.getPage());
    });
    if (hasStarted) navigation.hasSidebar = true;
  }
  if (isSignedIn)
    await start('notifications', async () => (await lazyParts.notifications()).initializeNotifications());
  if (navigation.hasMenu) await start('menu', () => getShellParts().menu?.init?.());
  if (navigation.hasToolbar) await start('toolbar', async () => (await lazyParts.toolbar()).init());
  // Not awaited: it waits for the first content itself, which would hold up the steps below.
  if (navigation.hasQuickNav) void start('quick navigation', renderQuickNavigation);
  if (App.isMobile) {
    if (Accessibility.accessibilityModeEnabled)
      void start('returning focus', async () => (await lazyParts.returnFocus()).startReturningFocus());
    return;
  }
  // Delegated to the container, so links in headers that are rendered later work too.
  domUtil.on(navigation.pageHeaderContainer, 'click', 'header .home-link, .header-container .home-link', () =>
    navigation.goTo(we.getHomeLink()),
  );
  void start('restored places', async () => {
    await afterFirstContent();
    (await lazyParts.returnToPlace()).start();
  });
}

async function renderQuickNavigation() {
  await afterFirstContent();
  const [{ KeyboardQuickNav }, { mount }, { createElement }] = await Promise.all([
    lazyParts.quickNavigation(),
    import('~/foundation/state/dom/mount'),
    import('react'),
  ]);
  const element = domUtil.createEl('div', 'keyboard-quick-nav');
  // Placed before the header, so that it comes first in the tab order.
  document.getElementById('header')?.before(element);
  mount(element, createElement(KeyboardQuickNav));
}
