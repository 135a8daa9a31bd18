/** The page that somebody asked for before signing in. */
import { LocalStore } from '~/foundation/state/storage/LocalStore';

const storageKey = 'after-signin-url';

/** Its path, when it lies in this app: pages that frame the app can store any URL here. */
export function getWantedTarget(): string | undefined {
  const stored = LocalStore.getItem<string>(storageKey);
  if (!stored) return undefined;
  try {
    const { origin, pathname, href } = new URL(stored, location.origin);
    // "/.//host/" lies on this origin, but its path alone names another host.
    if (origin === location.origin && !pathname.startsWith('//')) return href.slice(origin.length);
  } catch {
    // Not a URL at all.
  }
  forgetWantedTarget();
  return undefined;
}

export const forgetWantedTarget = () => LocalStore.setItem(storageKey, null);
