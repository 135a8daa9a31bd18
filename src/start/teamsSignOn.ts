/** Single sign-on inside the Teams client, which opens this page in a popup of its own. */
import { App } from '~/foundation/app/App';
import { loadTeamsClient } from '~/foundation/runtime/teams';
import { showStartFailure } from './startFailure';

/** Leads the popup on to the backend's sign-on page, and to no other URL. */
export function initialSSOInTeamsRedirect() {
  const target = we.urlParameters.SSOUrl;
  if (target.startsWith(`${App.system.baseURL}/`)) location.href = target;
  else showStartFailure(new Error('The sign-on URL does not belong to the backend.'));
}

/** Tells the Teams client with which session the sign-on ended. */
export async function notifySuccessInTeamsSSOFlow() {
  try {
    const { authentication } = await loadTeamsClient();
    authentication.notifySuccess(JSON.stringify({ sessionID: we.urlParameters.sessionID }));
  } catch (error) {
    showStartFailure(error);
  }
}
