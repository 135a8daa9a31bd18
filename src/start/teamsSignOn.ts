/** Single sign-on inside the Teams client, which opens this page in its own popup. */
import { App } from '~/foundation/app/App';
import { loadTeamsClient } from '~/foundation/runtime/teams';
import { showStartFailure } from './startFailure';

/** Redirects the popup to the backend's sign-on page, and to no other URL. */
export function initialSSOInTeamsRedirect() {
  const target = we.urlParameters.SSOUrl;
  if (target.startsWith(`${App.system.baseURL}/`)) location.href = target;
  else showStartFailure(new Error('The sign-on URL does not belong to the backend.'));
}

/** Passes the new session's id to the Teams client. */
export async function notifySuccessInTeamsSSOFlow() {
  try {
    const { authentication } = await loadTeamsClient();
    authentication.notifySuccess(JSON.stringify({ sessionID: we.urlParameters.sessionID }));
  } catch (error) {
    showStartFailure(error);
  }
}
