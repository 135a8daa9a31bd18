/** App-wide functions on `we`: path of the home page, public area, update check, reload. */
import { App } from '~/foundation/app/App';
import { withHostParameters } from '~/foundation/runtime/hostParameters';
import type { SessionInfo } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { eventClient } from './eventClient';

declare global {
  interface We {
    /** The path of the home page. */
    getHomeLink(): string;
    hasPublicArea(answer: SessionInfo | undefined): boolean;
    /** Returns false if the public area has just been switched off. */
    checkPublicArea(answer: SessionInfo | undefined): boolean;
    checkUpdateAvailable(): void;
    reload(): void;
  }
}

we.useNativeUpload = we.native === 'android' || we.native === 'ios';
we.eventClient = eventClient();

// The first match wins: a folder, then an installation, then the fallbacks. A folder with id 7 and
// no `restrictedPluginID` gives `/content/menu/7`. The profile comes last because its path needs a
// user id, which a visitor of the public area may not have.
we.getHomeLink = () => {
  if (!we.authMgr.hasUser() && !we.isPublic) return '/';
  const home = we.authMgr.getHomeMenuItem();
  if (home?.nodeType === 'folder') return `/content/${home.restrictedPluginID || 'menu'}/${home.id}`;
  if (home?.installation) return `/content/${home.installation.pluginID}/${home.id}`;
  if (we.isPublic || App.getWhitelabelOption('disableProfile')) return '/about';
  return `/profile/${we.authMgr.getUserId()}`;
};

we.hasPublicArea = answer => !!answer?.token?.menuNodes?.data?.length;

// Also returns true when the page is not in public mode, since there is nothing to switch off
// then.
we.checkPublicArea = answer => {
  if (!we.isPublic || we.hasPublicArea(answer)) return true;
  App.disablePublicArea();
  we.isPublic = undefined;
  we._globalSearch?.dispose?.();
  if (App.isMobile) NavigationMgr.removeSidebar();
  return false;
};

we.checkUpdateAvailable = async () => {
  // The module is imported on demand, so a browser does not load it.
  if (App.isNative && we.authMgr.isUpdateAvailable()) (await import('./offerUpdate')).offerUpdate();
};

we.reload = () => {
  const now = Date.now();
  LocalStore.setItem('time_of_last_reload', now);
  if (we._classes) LocalStore.setItem('classes', JSON.stringify(we._classes));
  const address = withHostParameters(location.href);
  // `detectPlatform` reads the simulation from the hash, so it must be back in the address for the
  // reload to simulate the same device.
  if (we.simulated) address.hash = we.simulated;
  else if (we.platform === 'ios') {
    // Assigning `search` replaces the whole query, which is why `withHostParameters` is applied
    // again below. The new query also matters for `location.replace`, which would not load the
    // page again if only the hash differed.
    address.search = `?${new URLSearchParams({ cachebuster: `${now}`, afterReload: 'true' })}`;
    // Otherwise Back would restore the present page, for example after signing out.
    location.replace(withHostParameters(address.href));
    return;
  }
  // Changes the address without a new history entry, and `reload` then loads that address.
  history.replaceState(history.state, '', address);
  location.reload();
};
