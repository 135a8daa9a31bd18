/** Single sign-on inside the Teams client, which shows the provider's pages in its own popup. */
import { loadTeamsClient, type TeamsClient } from '~/foundation/runtime/teams';
import type { TemporarySession } from '~/foundation/server/session/authMgr';

let client: Promise<TeamsClient> | undefined;

/** Call it early, so that the popup opens directly on the click. */
export function prepareTeams(): Promise<TeamsClient> {
  client ??= loadTeamsClient();
  client.catch(() => {
    client = undefined;
  });
  return client;
}

export async function signOnInTeams(address: string): Promise<TemporarySession> {
  const teams = await prepareTeams();
  const result = await teams.authentication.authenticate({
    url: `${location.origin}/?startSSOFlowInTeamsPopup&SSOUrl=${encodeURIComponent(address)}`,
    width: 600,
    height: 535,
  });
  return JSON.parse(result) as TemporarySession;
}
