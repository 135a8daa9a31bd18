/** Single sign-on for embedded apps: providers do not allow frames, so their pages open in a popup. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { getSignInWindowURL, withHostParameters } from '~/foundation/runtime/hostParameters';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';

declare global {
  interface We {
    /** The sign-on for which this page has opened a popup. Only pages of this app can read it. */
    signOnURL?: string;
  }
}

const windowFeatures = 'toolbar=no,menubar=no,resizable=yes,width=250,height=500';

/** Set after a popup has closed without a session. */
const unansweredKey = 'sign-on-unanswered';

const startAgain = () => location.assign(withHostParameters(location.origin));

/** Makes SharePoint skip the dialog that it would otherwise open after the sign-on. */
export function skipHostDialog() {
  const skips = we.authMgr.hasFlag(FeatureFlag.SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN);
  if (uiUtil.embedMode === 'sharepoint' && skips)
    LocalStore.setItem('SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN', true);
}

/**
 * Returns false if the browser blocks the popup. The page reloads when the popup has passed on its session or was
 * closed. A provider can cut the connection to the popup: it then seems to be closed, and becomes a window in which the
 * user is signed in. The next attempt gets the session from there, also in a frame, whose storage is separate. If there
 * is none, as the user has closed the popup, that leads on to the provider (`startSession`).
 */
export function signOnInPopup(address: string): boolean {
  we.signOnURL = address;
  const start = LocalStore.getItem(unansweredKey) ? getSignInWindowURL('&action=restart-SSO') : address;
  const popup = window.open(start, '', windowFeatures);
  if (!popup) return false;
  LocalStore.setItem(unansweredKey, null);
  const timer = setInterval(() => {
    if (!popup.closed) return;
    clearInterval(timer);
    LocalStore.setItem(unansweredKey, true);
    if (uiUtil.embedMode) startAgain();
    else we.reload();
  }, 1000);
  window.onmessage = ({ origin, data }) => {
    if (origin !== location.origin || data?.type !== 'embeddedSSOFinished') return;
    clearInterval(timer);
    we.authMgr.applyTemporarySessionInfo({ sessionID: data.sessionID });
    skipHostDialog();
    startAgain();
  };
  return true;
}
