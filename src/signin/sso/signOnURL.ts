/** Determines how single sign-on runs in the current environment, and the URL at which the backend starts it. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import uiUtil from '~/ui/util/ui';
import { signInSettings } from '../settings';

type SignOnMode = 'native' | 'teams' | 'popup' | 'redirect';

/** A provider: its start URL, or the type and id by which the backend identifies it. */
export interface SignOnProvider {
  baseURL?: string;
  type?: string;
  id?: string;
}

/** After a failure the popup shows the sign-in page, and the next attempt has to end in its opener, too. */
export const isInPopup = () => uiUtil.SSOFlowInPopup && !!window.opener;

export function getSignOnMode(): SignOnMode {
  if (App.isNative) return 'native';
  if (isInPopup()) return 'redirect';
  if (uiUtil.openSSOFlowInTeamsPopup) return 'teams';
  const startsEmbedded =
    !!uiUtil.embedMode && we.authMgr.hasFlag(FeatureFlag.START_EMBEDDED_SSO_FLOW_IN_POPUP);
  return uiUtil.openSSOFlowInPopup || startsEmbedded ? 'popup' : 'redirect';
}

const addParameter = (address: string, name: string, value: string | undefined) =>
  value === undefined
    ? address
    : `${address}${address.includes('?') ? '&' : '?'}${name}=${encodeURIComponent(value)}`;

/** The URL to which the backend finally redirects, with the session or an error. */
function getReturnURL(mode: SignOnMode): string {
  if (App.isNative) return signInSettings.signOnLandingPage;
  const { authMgr } = we;
  const area = authMgr.isControlPanel() ? '/control' : authMgr.isPrivilegedArea() ? '/admin' : '';
  let address = addParameter(location.origin + area, 'embedMode', uiUtil.embedMode || undefined);
  if (mode === 'popup' || isInPopup()) address = addParameter(address, 'SSOFlowInPopup', 'true');
  if (mode === 'teams') address = addParameter(address, 'SSOFlowInTeamsPopup', 'true');
  return address + (we.simulated ?? '');
}

export function createSignOnURL({ baseURL, type = '', id }: SignOnProvider, mode = getSignOnMode()): string {
  const parameters = {
    deployedSlug: App.branchSlug ?? '',
    returnURL: getReturnURL(mode),
    clientVersion: we.version,
    osVersion: we.os_version,
    platform: we.platform,
  };
  const start = baseURL ?? `${App.system.baseURL}/auth/${type.toLowerCase()}/${id}`;
  return Object.entries(parameters).reduce(
    (address, [name, value]) => addParameter(address, name, value),
    start,
  );
}
