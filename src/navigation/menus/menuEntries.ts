/** The user's personal menu entries: profile, bookmarks, groups, channels and settings. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { MenuEntry } from './MenuEntry';

const isCompactIOS = () => App.isIOS && App.isCompact;

/** Small iPhones show a row of icons, with room for four. */
export const showsIconsOnly = () => isCompactIOS() && !App.getWhitelabelOption('useSimpleIosSidebar');

/** On Android the home page gets no second entry. */
const isHomeOnAndroid = (path: string) => App.isAndroid && we.getHomeLink().startsWith(path);

/** On iPads the link opens a page instead of an overlay. */
const asPage = (link: string) => (App.isIOS && !App.isCompact ? `${link}/page` : link);

export function getProfileEntry(): MenuEntry | undefined {
  if (App.getWhitelabelOption('disableProfile') || isHomeOnAndroid('/profile') || isCompactIOS())
    return undefined;
  return {
    id: 'profile',
    config: { icon: 'p' },
    title: App.isMobile ? undefined : ' ',
    link: asPage(`/profile/${we.authMgr.getUserId()}`),
  };
}

export function getPersonalEntries(): MenuEntry[] {
  const { authMgr, i18n } = we;
  const entries: MenuEntry[] = [];
  const hasRoom = () => !showsIconsOnly() || entries.length < 2;

  if (!authMgr.hasFlag(FeatureFlag.NO_BOOKMARKING))
    entries.push({
      id: 'bookmarks',
      config: { icon: '{' },
      title: i18n.get('menu.bookmarks'),
      link: asPage('/bookmarks'),
    });
  if (authMgr.hasGroups() && hasRoom())
    entries.push({
      id: 'groups',
      config: { icon: 'g' },
      title: i18n.get('settings.groups.manage'),
      link: asPage('/settings/groups'),
    });
  if (authMgr.hasFlag(FeatureFlag.PREVIEW_CHANNEL_SUBSCRIPTIONS) && hasRoom())
    entries.push({
      id: 'channels',
      config: { icon: 'A' },
      title: i18n.get('settings.channels.manage'),
      link: `/settings/channels${App.isIOS ? '/page' : ''}`,
    });
  entries.push({
    id: 'settings',
    config: { icon: 'a' },
    link: asPage('/settings'),
    marker: authMgr.isUpdateAvailable(),
  });
  return entries;
}

export function getAboutEntry(): MenuEntry | undefined {
  if (we.authMgr.getUser() || isHomeOnAndroid('/about')) return undefined;
  return {
    id: 'about',
    config: { icon: 'i' },
    title: we.i18n.get('menu.about'),
    link: '/about',
    marker: we.authMgr.isUpdateAvailable(),
  };
}
