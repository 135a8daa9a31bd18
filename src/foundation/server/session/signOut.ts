/** Who has signed out on this device, so that the person's other tabs and restored pages close, too. */
import { LocalStore } from '../../state/storage/LocalStore';
import { getUser, readStoredSession, state } from './state';

const key = 'signed-out';
const startTime = Date.now();

/** Responses that are still on their way are then not stored any more. */
export function endSession() {
  state.hasEnded = true;
}

export const noteSignOut = (userID: string) => LocalStore.setItem(key, { userID, time: Date.now() });

/** Whether the user of this page has signed out in another tab, or somebody else has signed in. */
export function hasUserLeft(): boolean {
  const userID = getUser()?.id;
  if (!userID || state.hasEnded) return false;
  const note = LocalStore.getItem<{ userID: string; time: number }>(key);
  const storedID = readStoredSession()?.user?.id;
  return (note?.userID === userID && note.time > startTime) || (!!storedID && storedID !== userID);
}
