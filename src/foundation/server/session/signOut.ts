/** Notes each sign-out on this device, so that other tabs and restored pages of the person close, too. */
import { LocalStore } from '../../state/storage/LocalStore';
import { getUser, readStoredSession, state } from './state';

const key = 'signed-out';
/** The end of the stored keys that can tell that the user has left. */
export const sessionKeys = /__(signed-out|sessionInfo)$/;

/** Responses that are still on their way are then not stored any more. */
export function endSession() {
  state.hasEnded = true;
}

export const hasSessionEnded = () => !!state.hasEnded;

export const noteSignOut = () => LocalStore.setItem(key, Date.now());
export const getLastSignOut = () => LocalStore.getItem<number>(key);

/**
 * Whether the user of this page has signed out in another tab, or somebody else has signed in or out since. Expects the
 * last sign-out before the page was opened. Times are not compared, because the device's clock may have been corrected.
 */
export function hasUserLeft(formerSignOut: number | null): boolean {
  const userID = getUser()?.id;
  if (!userID || state.hasEnded) return false;
  const storedID = readStoredSession()?.user?.id;
  return getLastSignOut() !== formerSignOut || (!!storedID && storedID !== userID);
}
