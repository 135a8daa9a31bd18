/** What the start URL says about how the app was opened, read once. */
import { getQueryParam } from '~/foundation/state/links/queryParams';

export type EmbedMode = '' | 'sharepoint' | 'sharepoint-dialog' | (string & {});

const isOn = (name: string) => getQueryParam(name) === 'true';

export const environment = {
  /** The element that holds the pages. */
  wrapperEl: document.getElementById('wrapper') as HTMLElement,
  /** The host in which the app is embedded; empty when it stands alone. */
  embedMode: (getQueryParam('embedMode') ?? '') as EmbedMode,
  /** This window is the popup in which single sign-on runs. */
  SSOFlowInPopup: isOn('SSOFlowInPopup'),
  SSOFlowInTeamsPopup: isOn('SSOFlowInTeamsPopup'),
  /** Single sign-on has to start in a popup. */
  openSSOFlowInPopup: isOn('openSSOFlowInPopup'),
  openSSOFlowInTeamsPopup: isOn('openSSOFlowInTeamsPopup'),
};
