/** The session info that the app needs to start: the user, the plugins, and the sign-in configuration. */
import type { EntityList, MenuItem, Plugin, SessionInfo } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { canSee } from '../rules/rights';
import { type OpenStep, openStep, stepRefusal } from '../rules/steps';
import type { DemoState, Session } from '../state';
import { BACKEND_VERSION, branchRecord, signInInfo } from './branch';
import { rootMenu } from './menu';
import { ownUser } from './people';

/**
 * The part that every session info has. The signed-in and the public variants spread it into their
 * own result.
 */
const signedOut = (state: DemoState): SessionInfo => ({
  app: signInInfo(state),
  versions: { backend: BACKEND_VERSION },
});

/** Throws the exception of the first open step after the sign-in, unless it is `exempt`. */
export function sessionInfo(state: DemoState, session: Session | undefined, exempt?: OpenStep): SessionInfo {
  const person = session && state.people.get(session.userID);
  // A session whose person is gone from the state is answered like no session at all, instead of
  // with an error.
  if (!session || !person) return signedOut(state);
  const step = openStep(state, person, session);
  // This comes before any user data is put together, so an open step stops the request. If
  // `exempt` equals the open step, the info is returned although the step is still open.
  if (step && step !== exempt) throw stepRefusal(state, person, session, step);
  // The group total counts only groups that people can join themselves, not those the person
  // belongs to.
  return {
    sessionID: session.id,
    csrfToken: session.csrfToken,
    user: ownUser(state, person),
    groups: { total: [...state.groups.values()].filter(({ selfService }) => selfService).length },
    plugins: usablePlugins(state, { person }),
    ...signedOut(state),
  };
}

export function publicInfo(state: DemoState): SessionInfo {
  // An empty reader has no person, so the menu keeps only what signed-out visitors may see on the
  // web. The items are taken out of the root, whose own record is not sent.
  const menu: MenuItem[] = rootMenu({ state, reader: {}, platform: 'web' }).children?.data ?? [];
  return {
    ...signedOut(state),
    token: {
      branch: branchRecord(state),
      config: { flags: state.settings.flags },
      menuNodes: { data: menu },
    },
    plugins: usablePlugins(state, {}),
  };
}

/**
 * Lists a plugin once if the reader can see at least one installation of it, however many there
 * are. The order is that of `state.plugins`.
 */
function usablePlugins(state: DemoState, reader: Reader): EntityList<Plugin> {
  const used = new Set(
    [...state.installations.values()]
      .filter(installation => canSee(state, reader, installation))
      .map(({ pluginID }) => pluginID),
  );
  // The launchpad depends on the apps and a signed-in reader, not on an installation, so it is
  // added by hand.
  if (reader.person && state.apps.length) used.add('launchpad');
  const data = state.plugins.filter(({ id }) => used.has(id));
  // The list is sent as a single page: the limit equals the number of plugins, so nothing is left
  // to fetch.
  return { data, total: data.length, offset: 0, limit: data.length };
}
