/**
 * The part of the Teams client's script that sign-on needs. The script itself is the host's: it is loaded from the
 * address set in the build, unless the host has already put it into the page.
 */
export interface TeamsClient {
  initialize(ready: () => void): void;
  authentication: {
    authenticate(options: {
      url: string;
      width?: number;
      height?: number;
      successCallback(result?: string): void;
      failureCallback(reason?: string): void;
    }): void;
    notifySuccess(result?: string): void;
    notifyFailure(reason?: string): void;
  };
}

declare global {
  var microsoftTeams: TeamsClient | undefined;
}

const scriptURL = '/teams/client.js';

export function loadTeamsClient(): Promise<TeamsClient> {
  if (globalThis.microsoftTeams) return Promise.resolve(globalThis.microsoftTeams);
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    const fail = () => reject(new Error('The Teams client could not be loaded.'));
    script.src = scriptURL;
    script.onerror = fail;
    script.onload = () => (globalThis.microsoftTeams ? resolve(globalThis.microsoftTeams) : fail());
    document.head.append(script);
  });
}
