/**
 * The URL of the page that somebody asked for while signed out. The start opens it after the sign-in. All tabs and the
 * pages that embed the app share the stored one, but a tab prefers its own.
 */
import { getUser } from '../../server/session/state';
import { LocalStore } from './LocalStore';

interface Wanted {
  url: string;
  time: number;
  /** Set if the page was not opened by a link, but is left from this user's session: nobody else gets there. */
  userID?: string;
}

const key = 'after-signin-url';
const timeKey = 'after-signin-time';
/** After this time (ms) nobody expects the page any more. */
const LIFETIME = 60 * 60 * 1000;

/** The sign-in page has no path. With one, somebody has asked this tab for another page meanwhile. */
const comesFromSignIn = globalThis.location?.pathname === '/';

const isValid = ({ time, userID }: Wanted) =>
  Date.now() - time < LIFETIME && (!userID || userID === getUser()?.id);

export function storeWantedURL(url: string, userID: string | undefined = history.state?.userID) {
  const wanted: Wanted = { url, time: Date.now(), userID };
  LocalStore.setItem(key, url);
  LocalStore.setItem(timeKey, wanted);
  try {
    sessionStorage.setItem(LocalStore.getPrefixedKey(key), JSON.stringify(wanted));
  } catch {
    // Then the tab uses the shared one.
  }
}

function readOwn(): Wanted | null {
  try {
    return JSON.parse(sessionStorage.getItem(LocalStore.getPrefixedKey(key)) ?? 'null');
  } catch {
    return null;
  }
}

export function readWantedURL(): string | null {
  const own = readOwn();
  if (own && isValid(own) && comesFromSignIn) return own.url;
  const shared = LocalStore.getItem<string>(key);
  const noted = LocalStore.getItem<Wanted>(timeKey);
  // A page that embeds the app stores only the URL.
  return noted && noted.url === shared && !isValid(noted) ? null : shared;
}

export function forgetWantedURL() {
  LocalStore.setItem(key, null);
  LocalStore.setItem(timeKey, null);
  forgetOwnWantedURL();
}

/** Leaves the one that another tab has stored. */
export function forgetOwnWantedURL() {
  try {
    sessionStorage.removeItem(LocalStore.getPrefixedKey(key));
  } catch {
    // Nothing was stored.
  }
}
