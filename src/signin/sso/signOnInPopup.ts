/** Single sign-on of an embedded app: the provider refuses to be framed, so a small window shows its pages. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';

const windowFeatures = 'toolbar=no,menubar=no,resizable=yes,width=250,height=500';

const embedParameter = () => (uiUtil.embedMode ? `embedMode=${encodeURIComponent(uiUtil.embedMode)}` : '');

/** After the sign-on SharePoint would at once show the app in a dialog of its own; it leaves that out once. */
export function skipHostDialog() {
  const skips = we.authMgr.hasFlag(FeatureFlag.SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN);
  if (uiUtil.embedMode === 'sharepoint' && skips)
    LocalStore.setItem('SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN', true);
}

/** False when the browser blocks the window. The page starts anew when the window is finished or closed. */
export function signOnInPopup(address: string): boolean {
  const popup = window.open(address, '', windowFeatures);
  if (!popup) return false;
  const timer = setInterval(() => {
    if (!popup.closed) return;
    clearInterval(timer);
    if (uiUtil.embedMode) location.assign(`/?${embedParameter()}`);
    else location.reload();
  }, 1000);
  window.onmessage = ({ origin, data }) => {
    if (origin !== location.origin || data !== 'embeddedSSOFinished') return;
    clearInterval(timer);
    skipHostDialog();
    location.assign(`${location.origin}?${embedParameter()}`);
  };
  return true;
}
