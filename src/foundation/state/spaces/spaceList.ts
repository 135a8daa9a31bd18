/** The spaces that the user may administer, and switching between them. */
import type { SanitizeOptions, SanitizeProfile } from '~/ui/util/ui/html';
import { linksStore } from '../../server/links/LinksStore';
import type { Id, SpaceList } from '../../server/records';
import { LocalStore } from '../storage/LocalStore';
import { updatePlugins } from './spaceContents';
import {
  ACTION_LINKS,
  ALL_SPACE_ID,
  type AnySpace,
  EVENTS,
  events,
  getAllSpace,
  isKnown,
  offers,
  state,
  tasks,
} from './state';
import { failed, resolved, type Task } from './Tasks';

/**
 * `getSpaces` loads a page of the list and derives the rights, the create link and the known
 * spaces in `state` from it. `switchSpace` asks the listeners, loads the space and its plugins,
 * and only then makes it the current one and stores its ID. `restoreSpace` runs at the start and
 * combines both: first the default space, then the stored one. Requests are shared through
 * `tasks`, whose entry `spaces__current` also tells whether a switch has been overtaken by a later
 * one.
 */
const selectedKey = 'selectedSpaceID';
const currentTask = 'spaces__current';
/**
 * The keys of all requested pages, so that `refreshSpaces` can drop them whatever their limit and
 * offset.
 */
const listTasks = new Set<string>();

/** Sanitises the space's name in place. */
export function sanitizeSpace<T extends AnySpace>(
  space: T,
  mode: SanitizeProfile = 'basic',
  options?: SanitizeOptions,
): T {
  space.name = we.util.ui.sanitize(space.name, mode, options);
  return space;
}

export function sanitizeSpacesResponse<T extends { data: AnySpace[] }>(
  list: T,
  mode?: SanitizeProfile,
  options?: SanitizeOptions,
): T {
  for (const space of list.data) sanitizeSpace(space, mode, options);
  return list;
}

interface SpaceListOptions {
  limit?: number;
  offset?: number;
  /** Only spaces that have this action. */
  withAction?: string;
  /** Leaves out the entry for the whole branch. */
  suppressAllSpace?: boolean;
}
interface SpacePage extends Pick<SpaceList, 'links' | 'offset' | 'limit' | 'total'> {
  data: AnySpace[];
}

function takeFirstPage({ data, hasOnlyOneSpace }: SpaceList) {
  state.canManage = data.some(space => offers(space, ACTION_LINKS.EDIT_SPACE));
  state.canRearrange = data.some(space => offers(space, ACTION_LINKS.REARRANGE_SPACES));
  state.hasOnlyOneSpace = hasOnlyOneSpace;
  state.knownSpaces = data;
  if (hasOnlyOneSpace) state.currentSpace = data[0];
  // Must follow the update of `knownSpaces`, which `isKnown` searches. If the whole branch is
  // current and not in the server's list, this also runs, but `switchSpace` then finds it already
  // selected and changes nothing.
  if (state.currentSpace && !isKnown(state.currentSpace.id)) switchToDefaultSpace();
  events.emitAsync(EVENTS.SPACES_CHANGED);
}

/** Resolves with an empty record unless a user with a completed sign-up is signed in. */
export function getSpaces(
  { limit = 10, offset = 0, withAction, suppressAllSpace }: SpaceListOptions = {},
  refresh = false,
): Task<Partial<SpacePage>> {
  if (!we.authMgr.hasUser() || we.authMgr.isTemporaryUser()) return resolved({});
  const key = `spaces__all__${limit}__${offset}`;
  listTasks.add(key);
  if (refresh) tasks.remove(key);
  // The callback in `done` is attached once per request, so the page is sanitised and taken over
  // once. The code after it runs for each caller, also when the answer comes from the cache.
  const answer = tasks.getOrRun(key, () =>
    we.api.getSpaces({ limit, offset }).done(list => {
      sanitizeSpacesResponse(list, 'flat');
      if (!list.offset) takeFirstPage(list);
    }),
  );
  // After a failed request, the rights that came from an earlier list no longer apply.
  answer.fail(() => {
    state.canAccessManagement = false;
    state.createLink = null;
  });
  return answer.then(list => {
    state.canAccessManagement = offers(list, ACTION_LINKS.MANAGE_SPACES);
    state.createLink = linksStore.getAction(list, ACTION_LINKS.CREATE_SPACE);
    // Shallow copies, so that a caller who replaces a field of an entry leaves the cached list as
    // it is.
    const spaces: AnySpace[] = list.data.map(space => ({ ...space }));
    if (!suppressAllSpace && !offset) spaces.unshift(getAllSpace());
    const data = withAction ? spaces.filter(space => offers(space, withAction)) : spaces;
    // Takes the current space's newer record if this page has it, and otherwise keeps the old one.
    state.currentSpace = data.find(({ id }) => id === state.currentSpace?.id) ?? state.currentSpace;
    // The entry for the whole branch counts on each page, though only the first contains it: with
    // three spaces, offset 10 gives no data but a total of 4.
    const total = (list.total ?? 0) + (suppressAllSpace ? 0 : 1);
    return { data, links: list.links, offset, limit, total };
  });
}

/** Clears all cached pages of the list and loads the first one again. */
export function refreshSpaces() {
  for (const key of listTasks) tasks.remove(key);
  listTasks.clear();
  return getSpaces();
}

export function getSpace(id: Id, refresh = false): Task<AnySpace> {
  if (!id || typeof id !== 'string') return failed(`Invalid spaceId: ${id}`);
  if (id === ALL_SPACE_ID) return resolved(getAllSpace());
  const key = `spaces__${id}`;
  if (refresh) tasks.remove(key);
  const space: Task<AnySpace> = tasks.getOrRun(key, () =>
    we.api.getSpace(id, {}).done(answer => {
      if (answer?.id) sanitizeSpace(answer, 'flat');
    }),
  );
  // Only a refresh of the current space also updates `state`; otherwise the caller just gets the
  // record.
  if (!refresh || id !== state.currentSpace?.id) return space;
  return space.done(answer => {
    if (answer?.id !== id) return;
    state.currentSpace = state.hasOnlyOneSpace ? state.knownSpaces[0] : answer;
    events.emitAsync(EVENTS.SPACES_CHANGED);
  });
}

/** Listeners may veto; the current space then stays. */
export function switchSpace(id: Id): Task<AnySpace | undefined> {
  if (state.currentSpace?.id === id) return resolved(state.currentSpace);
  let isVetoed = false;
  const veto = () => {
    isVetoed = true;
  };
  events.emit(EVENTS.CURRENT_SPACE_CHANGE_ATTEMPT, { veto });
  if (isVetoed) return resolved(state.currentSpace);

  events.emitAsync(EVENTS.CURRENT_SPACE_WILL_CHANGE);
  we.authMgr.resetInstallations();
  const request = getSpace(id);
  // Replaces the request of the previous switch and cancels it if it is still running.
  tasks.run(currentTask, request);
  // Compares the tasks themselves, not the IDs. Choosing the same space twice can give the same
  // cached task, so neither call is stale; the check of `currentSpace` below then keeps the second
  // from announcing the change again.
  const isStale = () => tasks.get(currentTask) !== request;
  return request.then(space =>
    updatePlugins(space, isStale).then(() => {
      // The user may meanwhile have switched to another space, or have chosen this one twice.
      if (isStale() || state.currentSpace === space) return state.currentSpace;
      events.emitAsync(EVENTS.CURRENT_SPACE_CHANGED, { oldValue: state.currentSpace, newValue: space });
      state.currentSpace = state.hasOnlyOneSpace ? state.knownSpaces[0] : space;
      LocalStore.setItem(selectedKey, space.id);
      return space;
    }),
  );
}

export const switchToDefaultSpace = (): Task<AnySpace | undefined> =>
  getSpaces({ suppressAllSpace: false }).then(({ data }) =>
    data?.length ? switchSpace(data[0].id) : state.currentSpace,
  );

/** Opens the space that was last selected. */
export function restoreSpace(): Task<AnySpace | undefined> {
  // Read before the default space is opened, because that switch stores its own ID under the same
  // key. With `s1` stored, the default `all` overwrites it, and the switch to `s1` then stores it
  // again.
  const stored = LocalStore.getItem<Id>(selectedKey);
  return switchToDefaultSpace().then(space => (stored && stored !== space?.id ? switchSpace(stored) : space));
}
