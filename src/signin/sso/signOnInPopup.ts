/** Single sign-on for embedded apps: providers do not allow frames, so their pages open in a popup. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { withHostParameters } from '~/foundation/runtime/hostParameters';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';

const windowFeatures = 'toolbar=no,menubar=no,resizable=yes,width=250,height=500';

const startAgain = () => location.assign(withHostParameters(location.origin));

/** Makes SharePoint skip the dialog that it would otherwise open after the sign-on. */
export function skipHostDialog() {
  const skips = we.authMgr.hasFlag(FeatureFlag.SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN);
  if (uiUtil.embedMode === 'sharepoint' && skips)
    LocalStore.setItem('SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN', true);
}

/**
 * Returns false if the browser blocks the popup. The page reloads when the popup has passed on its session or was
 * closed.
 */
export function signOnInPopup(address: string): boolean {
  const popup = window.open(address, '', windowFeatures);
  if (!popup) return false;
  const timer = setInterval(() => {
    if (!popup.closed) return;
    clearInterval(timer);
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
