/** The Teams client SDK, loaded only for single sign-on inside Teams. */
export type TeamsClient = Pick<typeof import('@microsoft/teams-js'), 'authentication'>;

/** Resolves once the host has responded. Rejects when the bundle cannot be loaded or there is no Teams host. */
export async function loadTeamsClient(): Promise<TeamsClient> {
  const { app, authentication } = await import('@microsoft/teams-js');
  await app.initialize();
  return { authentication };
}
