/** The page that somebody asked for before signing in. */
import { LocalStore } from '~/foundation/state/storage/LocalStore';

const storageKey = 'after-signin-url';

/** Returns its path, if it is in this app. Pages that embed the app can store any URL here. */
export function getWantedTarget(): string | undefined {
  const stored = LocalStore.getItem<string>(storageKey);
  if (!stored) return undefined;
  try {
    const { origin, pathname, href } = new URL(stored, location.origin);
    // "/.//host/" has this origin, but its path alone would lead to another host.
    if (origin === location.origin && !pathname.startsWith('//')) return href.slice(origin.length);
  } catch {
    // Not a valid URL.
  }
  forgetWantedTarget();
  return undefined;
}

export const forgetWantedTarget = () => LocalStore.setItem(storageKey, null);
