/** The desktop's bar beside the page's title: search, quick links, apps, notifications and the user's own menu. */
import { type ComponentType, lazy, type ReactNode, Suspense } from 'react';
import { App } from '~/foundation/app/App';
import { useThemeStore } from '~/ui/theme/themeStore';
import { isNotificationCenterEnabled } from '../isNotificationCenterEnabled';
import { isLaunchpadEnabled } from '../pages/launchpad/launchpadApps';
import { QuickLinksPlaceholder } from './header/QuickLinksPlaceholder';
import { getFieldGround, SearchSlotStyled } from './header/searchSlot';
import './header/desktopHeader.css';

/** A piece that cannot be loaded is missing, and the others stay. */
const piece = <P extends object>(load: () => Promise<ComponentType<P>>) =>
  lazy(async () => ({ default: await load().catch(() => (() => null) as ComponentType<P>) }));

const HeaderSearch = piece(async () => (await import('~/search/HeaderSearch')).HeaderSearch);
const QuickLinks = piece(async () => (await import('./header/QuickLinks')).QuickLinks);
const Launchpad = piece(async () => (await import('../pages/launchpad/components')).LaunchpadDropdown);
const NotificationCenterDropdown = piece(
  async () => (await import('./header/NotificationCenterDropdown')).NotificationCenterDropdown,
);
const DesktopUserSettings = piece(
  async () => (await import('./header/DesktopUserSettings')).DesktopUserSettings,
);

/** Its place is kept while it loads. */
const Place = ({ width, children }: { width?: number; children: ReactNode }) => (
  <Suspense fallback={width && <span className="place" style={{ width }} />}>{children}</Suspense>
);

function Search() {
  const placeholder = we.i18n.get('search.placeholder', [we.i18n.get('app.title')]);
  return (
    <SearchSlotStyled $ground={getFieldGround(useThemeStore())}>
      <Place>
        <HeaderSearch placeholder={placeholder} height={32} />
      </Place>
    </SearchSlotStyled>
  );
}

export function DesktopHeader({ loggedIn }: { loggedIn: boolean }) {
  if (!loggedIn) return App.isPublic ? <Search /> : null;
  return (
    <>
      <Search />
      <Suspense fallback={<QuickLinksPlaceholder />}>
        <QuickLinks />
      </Suspense>
      {isLaunchpadEnabled() && (
        <Place width={40}>
          <Launchpad />
        </Place>
      )}
      {isNotificationCenterEnabled() && (
        <Place width={40}>
          <NotificationCenterDropdown />
        </Place>
      )}
      <Place width={65}>
        <DesktopUserSettings />
      </Place>
    </>
  );
}
