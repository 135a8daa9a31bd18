/**
 * When somebody signs out, nothing of that person stays readable: neither in other tabs, nor in a page that the browser
 * has kept for Back.
 */
import { restartAtHome } from '~/foundation/server/api/session';
import { endSession, getLastSignOut, hasUserLeft, sessionKeys } from '~/foundation/server/session/signOut';
import { forgetOwnWantedURL } from '~/foundation/state/storage/wantedPage';

export function watchSignOut() {
  const formerSignOut = getLastSignOut();
  const leave = () => {
    if (!hasUserLeft(formerSignOut)) return;
    endSession();
    forgetOwnWantedURL();
    document.documentElement.hidden = true;
    restartAtHome();
  };
  window.addEventListener('storage', ({ key }) => (!key || sessionKeys.test(key)) && leave());
  window.addEventListener('pageshow', ({ persisted }) => persisted && leave());
}
