/** Creates, changes and deletes spaces and their menus. */
import { linksStore } from '../../server/links/LinksStore';
import { forgetMenu, updatePlugins } from './spaceContents';
import { refreshSpaces, switchToDefaultSpace } from './spaceList';
import { canUpdateMenu } from './spaceRights';
import { ACTION_LINKS, type AnySpace, state } from './state';
import { failed, type Task } from './Tasks';

/**
 * Each change goes through an action link of the space, or through the stored create link, and its
 * success drops what was cached before. Creating, editing and deleting reload the list of spaces;
 * a menu update drops the menu and reloads the plugins. A link that is not there gives a failed
 * task, not an exception.
 */
type Values = Record<string, unknown>;

function perform(space: AnySpace, action: string, values?: Values): Task<unknown> {
  return linksStore.performAction(space, action, values) ?? failed(`Action "${action}" not found.`);
}

export function createSpace(values: Values): Task<unknown> {
  if (!state.createLink) return failed('Unable to create space.');
  return state.createLink.perform(values).done(() => void refreshSpaces());
}

export function deleteSpace(space: AnySpace): Task<unknown> {
  if (space.id === state.currentSpace?.id) switchToDefaultSpace();
  return perform(space, ACTION_LINKS.DELETE_SPACE).done(() => void refreshSpaces());
}

export const editSpace = (space: AnySpace, values: Values): Task<unknown> =>
  perform(space, ACTION_LINKS.EDIT_SPACE, values).done(() => void refreshSpaces());

export function updateMenu(menu: object, space: AnySpace | undefined = state.currentSpace) {
  if (!space || !canUpdateMenu(space)) return failed(`Unable to update the menu of space "${space?.name}".`);
  // The cached menu is dropped only once the update has succeeded, so a failed update keeps it.
  // The task resolves with the result of `updatePlugins`.
  return perform(space, ACTION_LINKS.UPDATE_MENU, { ...menu }).then(() => {
    forgetMenu(space.id);
    return updatePlugins(space);
  });
}
