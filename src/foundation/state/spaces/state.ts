/** The state of the space administration, and its constants. */
import { Emitter } from '../../app/Emitter';
import type { HypermediaLink } from '../../server/links/HypermediaLink';
import { linksStore } from '../../server/links/LinksStore';
import type { Id, Plugin, Space } from '../../server/records';
import { Tasks } from './Tasks';

/** A space from the server, or the entry for the whole branch, which has no accessors of its own. */
export type AnySpace = Omit<Space, 'accessorIDs'> & Partial<Pick<Space, 'accessorIDs'>>;

/**
 * Holds what the modules for spaces share: one `state` object, one emitter and one set of tasks.
 * Loading the list and switching spaces write to `state`; the functions for rights and contents
 * read it, with `currentSpace` as their usual default. The helpers below answer from these values
 * and from the links of a record, without a request.
 */
export const ALL_SPACE_ID = 'all';

export const ACTION_LINKS = {
  CREATE_SPACE: 'create_space_with_name',
  CREATE_CONTENT: 'create_content',
  DELETE_SPACE: 'delete_space',
  EDIT_SPACE: 'update_space',
  GET_MENU: 'menu',
  GET_NEWS: 'news',
  GET_PLUGINS: 'plugins',
  GET_NEXT_SPACES: 'next',
  GET_INSTALLATIONS_ADMINISTRATED: 'installations_administrated',
  MANAGE_SPACES: 'manage_spaces',
  UPDATE_MENU: 'patch_menu',
  REARRANGE_SPACES: 'set_path',
} as const;

export const EVENTS = {
  /** Emitted synchronously; calling `veto` of its data keeps the current space. */
  CURRENT_SPACE_CHANGE_ATTEMPT: 'currentSpaceChangeAttempt',
  CURRENT_SPACE_WILL_CHANGE: 'currentSpaceWillChanged',
  CURRENT_SPACE_CHANGED: 'currentSpaceChanged',
  SPACES_CHANGED: 'spacesChanged',
} as const;

/**
 * The names must equal the values of `EVENTS`, including the spelling `currentSpaceWillChanged`.
 */
interface SpaceEvents {
  currentSpaceChangeAttempt: { veto: () => void };
  currentSpaceWillChanged: undefined;
  currentSpaceChanged: { oldValue?: AnySpace; newValue: AnySpace };
  spacesChanged: undefined;
}
export const events = new Emitter<SpaceEvents>();

export type PluginFilter = (plugin: Plugin) => boolean;
export const PLUGIN_FILTERS = {
  ALL: () => true,
  // A plugin without a count of installations is taken as not installed.
  INSTALLED: ({ installations }: Plugin) => (installations?.total ?? 0) > 0,
  // A plugin that lacks the field is not visible; it must be exactly false.
  VISIBLE: ({ hiddenOnMarketPlace }: Plugin) => hiddenOnMarketPlace === false,
};

interface State {
  /**
   * Undefined until the first list or switch has set it.
   */
  currentSpace?: AnySpace;
  /** The first page of the server's list. */
  knownSpaces: AnySpace[];
  hasOnlyOneSpace: boolean;
  canManage: boolean;
  canRearrange: boolean;
  canAccessManagement: boolean;
  /**
   * Null until a loaded list offers the link, and again after the list could not be loaded.
   */
  createLink: HypermediaLink | null;
  allSpaceName: string;
}

export const state: State = {
  knownSpaces: [],
  hasOnlyOneSpace: false,
  canManage: false,
  canRearrange: false,
  canAccessManagement: false,
  createLink: null,
  allSpaceName: ALL_SPACE_ID,
};

export const tasks = new Tasks();

/**
 * Built at each call, so it has the current name and the links of the current branch, or no links
 * without a branch.
 */
export const getAllSpace = (): AnySpace => ({
  id: ALL_SPACE_ID,
  name: state.allSpaceName,
  links: we.authMgr.getBranch()?.links ?? {},
});

export const offers = (entity: { links?: object } | null | undefined, action: string): boolean =>
  linksStore.hasAction(entity, action);

/**
 * Searches only the loaded first page, so `all` is unknown unless the server lists it.
 */
export const isKnown = (id?: Id): boolean => state.knownSpaces.some(space => space.id === id);
