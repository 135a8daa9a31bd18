/** Whether a large value leaves room for others in the browser's storage, which does not tell how much is free. */
import { App } from '../../app/App';
import { LocalStore } from './LocalStore';

const QUOTA = 5 * 1024 * 1024;
/** For a sign-in, for example. */
const RESERVE = 100_000;

/** Browsers count characters. iOS counts bytes, of which texts with any character beyond Latin-1 need twice as many. */
export const getStoredSize = (text: string) =>
  text.length * (App.isIOS && /[\u0100-\uffff]/.test(text) ? 2 : 1);

export function hasRoom(growth: number): boolean {
  if (growth <= 0) return true;
  const used = LocalStore.getKeys(/^/).reduce(
    (sum, key) => sum + key.length + getStoredSize(localStorage.getItem(key) ?? ''),
    0,
  );
  return used + growth <= QUOTA - RESERVE;
}
