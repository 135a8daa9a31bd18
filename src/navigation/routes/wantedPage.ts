/** The page that a signed-out user asked for. The start opens it after the sign-in. */
import { App } from '~/foundation/app/App';
import { forgetWantedURL, readWantedURL, storeWantedURL } from '~/foundation/state/storage/wantedPage';
import type { NavigationData } from '../page';

export function rememberWantedPage(path = '', data: NavigationData = {}) {
  // The iOS shell starts with this file. It must not replace the page that was left when the session ended.
  if (path.endsWith('index.html')) return;
  // On phones the address bar does not show the page.
  const { search = '', hash = '' } = App.isMobile ? data : location;
  const query = search.replace(/^\?/, '');
  // The parameters of a link that signs in are not for the page.
  const isForPage = query && !new URLSearchParams(query).has('action');
  storeWantedURL(`/${path.replace(/^\//, '')}${isForPage ? `?${query}` : ''}${hash}`);
}

/** Returns the path, if it is in this app. Pages that embed the app can store any URL. */
export function getWantedPage(): string | undefined {
  const stored = readWantedURL();
  if (!stored) return undefined;
  try {
    const { origin, pathname, href } = new URL(stored, location.origin);
    // "/.//host/" has this origin, but its path alone would lead to another host.
    if (origin === location.origin && !pathname.startsWith('//')) return href.slice(origin.length);
  } catch {
    // Not a valid URL.
  }
  forgetWantedURL();
  return undefined;
}

/** Whether the path belongs to the administration, which is a front end of its own. */
export const isAdminPath = (path: string) => /^\/admin(?![^/?#])/.test(path);
