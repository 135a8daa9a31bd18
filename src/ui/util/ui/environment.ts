/** How the app was opened, read once from the start URL. */
import { getQueryParam } from '~/foundation/state/links/queryParams';

export type EmbedMode = '' | 'sharepoint' | 'sharepoint-dialog' | (string & {});

const isOn = (name: string) => getQueryParam(name) === 'true';

export const environment = {
  /** The element that contains the pages. */
  wrapperEl: document.getElementById('wrapper') as HTMLElement,
  /** The host in which the app is embedded; empty if it is not embedded. It becomes part of a class name. */
  embedMode: (/^[\w-]+$/.exec(getQueryParam('embedMode') ?? '')?.[0] ?? '') as EmbedMode,
  /** Whether this window is the popup for single sign-on. */
  SSOFlowInPopup: isOn('SSOFlowInPopup'),
  SSOFlowInTeamsPopup: isOn('SSOFlowInTeamsPopup'),
  /** Whether single sign-on has to start in a popup. */
  openSSOFlowInPopup: isOn('openSSOFlowInPopup'),
  openSSOFlowInTeamsPopup: isOn('openSSOFlowInTeamsPopup'),
};
