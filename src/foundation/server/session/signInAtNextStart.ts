/** For people whose session has ended: the next start leads to the login, not to the public area or the registration. */
import { LocalStore } from '../../state/storage/LocalStore';
import { openLoginNext } from './openLoginNext';

export function signInAtNextStart() {
  LocalStore.setItem('sign-in-first', true);
  openLoginNext();
}
