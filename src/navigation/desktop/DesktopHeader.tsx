/** The tools in the desktop's app header: search, quick links, apps, notifications and user menu. */
import { App } from '~/foundation/app/App';
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { lazyComponent } from '~/ui/lazyComponent';
import { useThemeStore } from '~/ui/theme/ThemeProvider';
import { isNotificationCenterEnabled } from '../isNotificationCenterEnabled';
import { isLaunchpadEnabled } from '../pages/launchpad/launchpadApps';
import { QuickLinksPlaceholder } from './header/QuickLinksPlaceholder';
import { getFieldGround, SearchSlotStyled } from './header/searchSlot';
import './header/desktopHeader.css';

/**
 * Puts together the header's tools, whose code is loaded on demand, and mounts them into the
 * caller's element. The login state goes from mountDesktopHeader to DesktopHeader, which picks the
 * full row, the search alone or nothing. Until a tool's code arrives, a placeholder can hold its
 * space; the widths given to keepPlace repeat sizes from the tools' own styles, so the two have to
 * change together.
 */
const keepPlace = (width: number) => ({ placeholder: <span className="place" style={{ width }} /> });

const HeaderSearch = lazyComponent(async () => (await import('~/search/HeaderSearch')).HeaderSearch);
const QuickLinks = lazyComponent(async () => (await import('./header/QuickLinks')).QuickLinks, {
  placeholder: <QuickLinksPlaceholder />,
});
const Launchpad = lazyComponent(
  async () => (await import('../pages/launchpad/LaunchpadDropdown')).LaunchpadDropdown,
  keepPlace(40),
);
/**
 * 40 px is the width that NotificationCenterDropdown gives the bell.
 */
const NotificationCenterDropdown = lazyComponent(
  async () => (await import('./header/NotificationCenterDropdown')).NotificationCenterDropdown,
  keepPlace(40),
);
/**
 * 65 px is the button's minimum width of 57 px plus its left margin of 8 px.
 */
const DesktopUserSettings = lazyComponent(
  async () => (await import('./header/DesktopUserSettings')).DesktopUserSettings,
  keepPlace(65),
);

function Search() {
  const placeholder = we.i18n.get('search.placeholder', [we.i18n.get('app.title')]);
  return (
    <SearchSlotStyled $ground={getFieldGround(useThemeStore())}>
      <HeaderSearch placeholder={placeholder} height={32} />
    </SearchSlotStyled>
  );
}

function DesktopHeader({ loggedIn }: { loggedIn: boolean }) {
  // Without a login, a public app still offers the search; otherwise the header stays empty.
  if (!loggedIn) return App.isPublic ? <Search /> : null;
  return (
    <>
      <Search />
      <QuickLinks />
      {isLaunchpadEnabled() && <Launchpad />}
      {isNotificationCenterEnabled() && <NotificationCenterDropdown />}
      <DesktopUserSettings />
    </>
  );
}

/**
 * The login state is a plain prop, so this tree does not notice a later change of it by itself.
 */
export const mountDesktopHeader = (element: HTMLElement, loggedIn: boolean) =>
  mount(
    element,
    <BaseProviders>
      <DesktopHeader loggedIn={loggedIn} />
    </BaseProviders>,
  );
