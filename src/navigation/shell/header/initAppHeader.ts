/** Builds the app header above all pages on desktops, after the first page is shown. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { setStatusBarStyle } from '~/ui/theme/statusBar';
import { environment } from '~/ui/util/ui/environment';
import './desktopFrame.css';
import './header.css';

const pageHeaderClass = 'page-header-wrapper';

export async function initAppHeader() {
  const isSignedIn = !!we.authMgr.getUser();
  if (App.isMobile) return initPhoneHeader(isSignedIn);
  if (!isSignedIn && !App.isPublic) return;

  const { wrapperEl } = environment;
  const header = domUtil.createEl('div', 'app-header', null, { id: 'header', role: 'banner' });
  wrapperEl.before(header);
  const pageHeader = NavigationMgr.pageHeaderContainer.querySelector(`.${pageHeaderClass}`);
  pageHeader?.removeAttribute('role');
  NavigationMgr.pageHeaderContainer = header;
  const menu = domUtil.createEl(
    'menu',
    'with-search with-launchpad',
    null,
    { id: 'menu', role: 'none' },
    header,
  );
  if (pageHeader) menu.after(pageHeader);

  const { mountDesktopHeader } = await import('../../desktop/DesktopHeader');
  mountDesktopHeader(menu, isSignedIn);

  const remaining = wrapperEl.querySelector(`.${pageHeaderClass}`);
  if (remaining && FlagMgr.has(FeatureFlag.ACCESSIBILITY_HEADER)) menu.after(remaining);
}

async function initPhoneHeader(isSignedIn: boolean) {
  document.documentElement.classList.add('legacy-header');
  // Phone headers have a light background.
  setStatusBarStyle('dark_content', true);
  if (!isSignedIn || !App.isAndroid) return;
  await import(/* webpackMode: 'eager' */ '../../menus/Menu');
  NavigationMgr.hasMenu = true;
}
