/** Single sign-on inside the Teams client, which opens this page in a popup of its own. */
import { App } from '~/foundation/app/App';
import { loadTeamsClient } from '~/foundation/runtime/teams';

/** Leads the popup on to the backend's sign-on page, and to no other address. */
export function initialSSOInTeamsRedirect() {
  const target = we.urlParameters.SSOUrl;
  if (target.startsWith(`${App.system.baseURL}/`)) location.href = target;
}

/** Tells the Teams client with which session the sign-on ended. */
export async function notifySuccessInTeamsSSOFlow() {
  const teams = await loadTeamsClient();
  teams.initialize(() =>
    teams.authentication.notifySuccess(JSON.stringify({ sessionID: we.urlParameters.sessionID })),
  );
}
