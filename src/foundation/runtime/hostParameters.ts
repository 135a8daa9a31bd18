/**
 * The parameters of the start URL that tell the app where it lives: in a frame of another site, in Teams or in a popup.
 * Navigating removes them from the address bar, so a reload has to add them again.
 */
const names = ['embedMode', 'openSSOFlowInPopup', 'openSSOFlowInTeamsPopup', 'SSOFlowInPopup'];

export function withHostParameters(address: string): URL {
  const url = new URL(address, location.href);
  for (const name of names) {
    const value = we.urlParameters?.[name];
    if (value) url.searchParams.set(name, value);
  }
  return url;
}

/** The sign-in for a window of its own, which passes the session to this page and closes. */
export const getSignInWindowURL = (query = '') => `/?SSOFlowInPopup=true${query}${we.simulated ?? ''}`;
