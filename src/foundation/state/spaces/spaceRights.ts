/** What the user may do with spaces. Functions with an optional space use the current one by default. */
import { linksStore } from '../../server/links/LinksStore';
import type { Id, Installation } from '../../server/records';
import { ACTION_LINKS, ALL_SPACE_ID, type AnySpace, isKnown, offers, state } from './state';

/**
 * Most answers come from the links that the server put into a record: if the link is there, the
 * action is allowed. The others compare IDs with the branch or read the flags that loading the
 * list left in `state`. Nothing is requested here, so the answers are as recent as the last loaded
 * records.
 */
type OptionalSpace = AnySpace | null | undefined;

/** These plugins have one installation for the whole branch. */
const globalPlugins = ['chat', 'network'];

export const hasSpaces = () => state.knownSpaces.length > 0;
export const hasMultipleSpaces = () => state.knownSpaces.length > 1;
export const canSwitchSpaces = hasMultipleSpaces;

export const isAllSpace = (id: Id | undefined = state.currentSpace?.id) => id === ALL_SPACE_ID;
export const isGlobalSpace = (id: Id | undefined = state.currentSpace?.id) =>
  id === we.authMgr.getBranch()?.id;
/**
 * A space is open to everybody if the branch itself is among its accessors.
 */
export const isSpaceVisibleToAll = (space: OptionalSpace = state.currentSpace) =>
  !!space?.accessorIDs?.some(isGlobalSpace);

export const canAccessManageSpaces = () => state.canAccessManagement;
export const canCreateSpace = () => !!state.createLink;
export const canRearrangeSpaces = () => state.canRearrange;

/**
 * The action is fixed when the module loads, but the default space is read at each call, so the
 * functions follow a switch.
 */
const may =
  (action: string) =>
  (space: OptionalSpace = state.currentSpace) =>
    offers(space, action);
export const canDeleteSpace = may(ACTION_LINKS.DELETE_SPACE);
export const canEditSpace = may(ACTION_LINKS.EDIT_SPACE);
export const canGetMenu = may(ACTION_LINKS.GET_MENU);
export const canGetPlugins = may(ACTION_LINKS.GET_PLUGINS);

export const canEditSpaceAccessors = (space: OptionalSpace = state.currentSpace) =>
  !!linksStore.getAction(space, ACTION_LINKS.EDIT_SPACE)?.hasParam('accessorIDs');

/**
 * The entry for the whole branch carries the links of the branch, which may include `patch_menu`,
 * so it has to be excluded by its ID.
 */
export const canUpdateMenu = (space: OptionalSpace = state.currentSpace) =>
  offers(space, ACTION_LINKS.UPDATE_MENU) && !isAllSpace(space?.id);
export const canAccessNavEditor = () => canUpdateMenu() || (isAllSpace() && hasSpaces());

export const canInstallPlugins = (space: OptionalSpace = state.currentSpace) =>
  isAllSpace() ? state.canManage : canEditSpace(space);
/**
 * With `chat`, only the branch's own ID is accepted; with `news`, that of each known space.
 */
export const canInstallPluginTo = (pluginId: string, spaceId: Id) =>
  globalPlugins.includes(pluginId) ? isGlobalSpace(spaceId) : isKnown(spaceId);
export const canMoveInstallation = (installation: Pick<Installation, 'links'>) =>
  offers(installation, 'move') && hasMultipleSpaces();
