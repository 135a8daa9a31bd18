/** The installations (mainly news channels) that several screens share. */
import type { Id, Installation } from '../../server/records';
import { ActionTypes } from './actionTypes';
import type { RootState } from './store';

type InstallationAction =
  | { type: ActionTypes.INSTALLATION_CACHE; item?: Installation }
  | { type: ActionTypes.INSTALLATION_CACHE_BULK; items: Installation[] }
  | { type: ActionTypes.INSTALLATION_FLUSH };

/**
 * Without an item, the action leaves the state as it is, so the result of a lookup that found
 * nothing can be passed on.
 */
export const cacheInstallation = (item: Installation): InstallationAction => ({
  type: ActionTypes.INSTALLATION_CACHE,
  item,
});

interface InstallationState {
  items: Record<Id, Installation>;
}

export function installationReducer(
  state: InstallationState = { items: {} },
  action: InstallationAction,
): InstallationState {
  // Merges by id: a new record replaces the stored one as a whole, and of two with the same id in
  // one list the last wins. An empty list returns the same state object, so that subscribers see
  // no change.
  const store = (items: Installation[]): InstallationState =>
    items.length
      ? { items: { ...state.items, ...Object.fromEntries(items.map(item => [item.id, item])) } }
      : state;

  switch (action.type) {
    case ActionTypes.INSTALLATION_CACHE:
      return store(action.item ? [action.item] : []);
    case ActionTypes.INSTALLATION_CACHE_BULK:
      return store(action.items ?? []);
    case ActionTypes.INSTALLATION_FLUSH:
      // Creates a new object even if the table was already empty, so selectors that return `items`
      // see a change.
      return { items: {} };
    default:
      return state;
  }
}

/**
 * Undefined covers both a missing id and an installation that has not been cached.
 */
export const selectInstallation = (state: RootState, id?: Id | null): Installation | undefined =>
  id ? state.installation.items[id] : undefined;
