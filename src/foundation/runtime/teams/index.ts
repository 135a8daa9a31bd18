/** The Teams client SDK, loaded only for signing on inside Teams. */
export type TeamsClient = Pick<typeof import('@microsoft/teams-js'), 'authentication'>;

/** Resolves once the host has answered. Rejects when the bundle is lost or no Teams host is there. */
export async function loadTeamsClient(): Promise<TeamsClient> {
  const { app, authentication } = await import('@microsoft/teams-js');
  await app.initialize();
  return { authentication };
}
