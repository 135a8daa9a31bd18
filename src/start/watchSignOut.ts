/**
 * When somebody signs out, nothing of that person stays readable: neither in other tabs, nor in a page that the browser
 * has kept for Back. After a new sign-in of the same person, these pages continue in the new session.
 */
import { restartAtHome } from '~/foundation/server/api/session';
import { continueIn } from '~/foundation/server/session/session';
import {
  endSession,
  getLastSignOut,
  hasSessionEnded,
  hasUserLeft,
  sessionKeys,
} from '~/foundation/server/session/signOut';
import { getUser, readStoredSession } from '~/foundation/server/session/state';
import { forgetOwnWantedURL } from '~/foundation/state/storage/wantedPage';

function leave() {
  endSession();
  forgetOwnWantedURL();
  document.documentElement.hidden = true;
  restartAtHome();
}

export function watchSignOut() {
  const formerSignOut = getLastSignOut();
  const hasLeft = () => hasUserLeft(formerSignOut);
  window.addEventListener('storage', ({ key }) => {
    if (key && !sessionKeys.test(key)) return;
    if (hasLeft()) leave();
    else continueIn(readStoredSession());
  });
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return;
    // The user may have signed out in this page, and gone elsewhere before it could restart.
    if (hasSessionEnded() || hasLeft()) leave();
    // Somebody has signed in since, so the sign-in page or public area is out of date.
    else if (!getUser() && readStoredSession()?.user) we.reload();
    else continueIn(readStoredSession());
  });
}
