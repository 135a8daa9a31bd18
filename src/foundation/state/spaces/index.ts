/**
 * `trovane.spaceMgr`: the separately administered areas of a branch, each with its own menu, plugins and readers.
 * Loaded by the admin panel when a user is signed in.
 */
import { zura } from '../../app/zura';
import * as changes from './spaceChanges';
import * as contents from './spaceContents';
import * as list from './spaceList';
import * as rights from './spaceRights';
import { ACTION_LINKS, ALL_SPACE_ID, EVENTS, events, PLUGIN_FILTERS, state } from './state';

const { getMenu, getPlugins, updatePlugins, getInstallations, getPublicInstallations } = contents;
const { createInstallation, removeInstallation } = contents;
const { restoreSpace, ...spaces } = list;

export const spaceMgr = Object.assign(events, {
  ACTION_LINKS,
  EVENTS,
  PLUGIN_FILTERS,
  ALL_SPACE_ID,
  ...spaces,
  getCurrentSpace: () => state.currentSpace,
  getGlobalSpace: (refresh = false) => list.getSpace(we.authMgr.getBranch()?.id ?? '', refresh),
  ...changes,
  ...rights,
  getMenu,
  getPlugins,
  updatePlugins,
  getInstallations,
  getPublicInstallations,
  createInstallation,
  removeInstallation,
});

declare global {
  interface Trovane {
    /** Defined only in the admin panel. */
    spaceMgr?: typeof spaceMgr;
  }
}
export default zura.deploy('trovane.spaceMgr', () => {
  zura.initialize(() => {
    state.allSpaceName = we.i18n.get('spaces.all-space-name');
    return restoreSpace();
  });
  return spaceMgr;
});
