/** Reads and saves the installations of plugins, such as pages and channels, and lists their users. */
import type { ChannelTreeNode, Installation, MenuItem } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import type { Call, UserCall } from '../http/call';
import { accessDenied, notFound } from '../http/errors';
import { listPage, matches } from '../http/lists';
import { newId } from '../ids';
import { present } from '../present';
import { isFollowed } from '../rules/channels';
import { findPeople } from '../rules/people';
import { canManage, canSee, isAmong, requireRight } from '../rules/rights';
import { savePage } from '../rules/saving';
import { translated } from '../rules/translation';
import { type StoredInstallation, type StoredMenuItem, stamp } from '../state';
import { groupRecord } from '../views/groups';
import { installationRecord } from '../views/installations';
import { locate, menuRecord, visibleItems } from '../views/menu';
import { userRecord } from '../views/people';

/**
 * Throws the same error for an unknown ID as for an installation that the reader may not see, so
 * the answer does not tell the two cases apart. The handlers below that take an `:id` get their
 * installation through this check.
 */
function find({ state, reader, params }: Call): StoredInstallation {
  const installation = state.installations.get(params.id ?? '');
  if (!installation || !canSee(state, reader, installation)) throw notFound('installation');
  return installation;
}

/**
 * Collects the titles of all languages, so that a search finds an installation by any of them,
 * whatever language the reader uses.
 */
const titlesOf = ({ config }: StoredInstallation) =>
  Object.values(config.localization).map(({ title }) => title);

/**
 * Starts from all installations of the state and keeps those that the reader can manage. Without a
 * `pluginID`, installations of every plugin pass. The `query` parameter is read from the call
 * itself, so a caller of this function gets the text search as well.
 */
export function managedInstallations(call: UserCall, pluginID?: string): StoredInstallation[] {
  return [...call.state.installations.values()].filter(
    installation =>
      canManage(call.state, call.reader, installation) &&
      (!pluginID || installation.pluginID === pluginID) &&
      matches(call.query('query'), ...titlesOf(installation)),
  );
}

export function installationRoutes(api: Api) {
  // Both spellings of the parameter are accepted, and `pluginId` wins if a request has both.
  api.user('GET', '/api/installations/managed', call =>
    listPage(
      call,
      managedInstallations(call, call.query('pluginId') ?? call.query('pluginID')),
      installation => installationRecord(call.state, call.reader, installation, false),
    ),
  );

  api.visitor('GET', '/api/installations/:id', call =>
    installationRecord(call.state, call.reader, find(call)),
  );

  // The record is built after `savePage` and from the same stored object, so the answer shows what
  // the save has changed on it.
  api.user('POST', '/api/installations/:id', call => {
    const installation = find(call);
    savePage(call, installation);
    return installationRecord(call.state, call.reader, installation);
  });

  // Answers with the normal record, but with translated contents and with the link `translate`
  // exchanged for `original`, which leads back to the untranslated version.
  api.visitor('GET', '/api/installations/:id/translation', call => {
    const { state, reader } = call;
    const record: Installation = installationRecord(state, reader, find(call));
    const { translate, ...links } = record.links ?? {};
    // The way back is the same address without its `/translation` part:
    // `/api/installations/7/translation` becomes `/api/installations/7`. The empty fallback does
    // not reach the client, because `original` is added below only if there is a `translate` link.
    const original = { href: translate?.href.replace('/translation', '') ?? '', method: 'GET' as const };
    return {
      ...record,
      contents: translated(state, reader, record.contents ?? {}),
      links: { ...links, ...(translate && { original }) },
    };
  });

  api.visitor('GET', '/api/installations/:id/menuItems', call => {
    const { state, reader, platform } = call;
    const { id } = find(call);
    // One installation can stand at several places in the menu, so this is a list, and it is empty
    // for an installation that the menu does not contain.
    const items = placesOf(state.menu, id);
    const view = { state, reader, platform, withContents: true };
    return listPage(call, visibleItems(view, items), (item): MenuItem => {
      // `placesOf` returns bare items without their position, so level and parent are looked up
      // again by the item's ID, in the same menu that the items came from.
      const place = present(locate(state.menu, item.id));
      return menuRecord(view, item, place.level, place.parentID);
    });
  });

  api.user('GET', '/api/installations/:id/accessors', call => {
    const { state, me } = call;
    const installation = find(call);
    // The value `groups` selects the list of groups. Any other value, or none, gives the list of
    // people.
    if (call.query('type') !== 'groups') {
      // The rights are tested with each found person as the reader, not with the caller. The list
      // therefore tells who can see the installation, not what the caller can see.
      const people = findPeople(call).filter(person => canSee(state, { person }, installation));
      return listPage(call, people, person => userRecord(person, me));
    }
    // The ID of the branch among the accessors stands for everybody. With it, all groups are
    // listed; with just the ID of one group, only that group is. The text search applies in both
    // cases.
    const isForAll = installation.accessorIDs.includes(state.branch.id);
    const groups = [...state.groups.values()].filter(
      ({ id, title }) =>
        (isForAll || installation.accessorIDs.includes(id)) &&
        matches(call.query('query'), ...Object.values(title).map(text => text.title)),
    );
    return listPage(call, groups, group => groupRecord(state, group, me));
  });

  // Lists the people that the installation is aimed at. Unlike the accessors above, they are
  // chosen by activation status, by an optional group, and by membership in `accessorIDs`.
  api.user('GET', '/api/installations/:id/users', call => {
    const installation = find(call);
    const groupID = call.query('groupID');
    // If the installation names no states, people of every status pass. An empty list is
    // different: it lets nobody through.
    const states = installation.targetActivationStates;
    const people = findPeople(call).filter(
      person =>
        (!states || states.includes(person.status)) &&
        (!groupID || person.groupIDs.includes(groupID)) &&
        isAmong(call.state, person, installation.accessorIDs),
    );
    return listPage(call, people, person => userRecord(person, call.me));
  });

  api.user('GET', '/api/channels/structure', call => channelTree(call, call.state.menu));
}

/**
 * Walks the whole tree, depth first, so a parent comes before its descendants. The children of a
 * matching item are searched too, since the same installation may occur again below it.
 */
const placesOf = (items: StoredMenuItem[], id: string): StoredMenuItem[] =>
  items.flatMap(item => [...(item.installationID === id ? [item] : []), ...placesOf(item.children, id)]);

/** Returns the menu's folders and channels, with the reader's rights to follow them. */
function channelTree(call: UserCall, items: StoredMenuItem[]): ChannelTreeNode[] {
  const { state, reader } = call;
  return items.flatMap((item): ChannelTreeNode[] => {
    const { localization } = item.config;
    if (item.nodeType === 'folder') {
      // The children are resolved first, because a folder is kept only if something is left in it.
      // A folder whose sole content is an empty folder therefore disappears as well.
      const children = channelTree(call, item.children);
      return children.length ? [{ type: 'folder', localization, rights: [], children }] : [];
    }
    const channel = state.installations.get(item.installationID ?? '');
    // An item without an installation, or with an unknown one, has no `pluginID` to compare and is
    // dropped here, like pages and hidden channels. Children are followed for folders only.
    if (channel?.pluginID !== 'news' || !canSee(state, reader, channel)) return [];
    // A forced channel offers no choice, so its rights are just `VIEW_SUBSCRIPTION`. Any other
    // channel gets exactly one more: `UNSUBSCRIBE` if the reader follows it, else `SUBSCRIBE`.
    const choice = channel.channel?.forced ? [] : [isFollowed(reader, channel) ? 'UNSUBSCRIBE' : 'SUBSCRIBE'];
    return [{ installationID: channel.id, localization, rights: ['VIEW_SUBSCRIPTION', ...choice] }];
  });
}

/** Creates an installation of a plugin in a space. */
export function createInstallation(call: UserCall, spaceID: string) {
  // All checks come before the installation is built and stored, so a refused request leaves the
  // state as it was.
  requireRight(call.me, 'CREATE_INSTALLATION');
  const { state } = call;
  const pluginID = call.required('pluginID');
  if (!state.plugins.some(({ id }) => id === pluginID)) throw notFound('plugin');
  if (!state.spaces.has(spaceID)) throw notFound('space');
  if (pluginID === 'chat') throw accessDenied('There is one chat for everybody.');
  const config = call.body.config as Partial<Installation['config']> | undefined;
  // The caller becomes the first manager, the accessors are those of the space, and the
  // installation starts unpublished. A `localization` in the request replaces the default as a
  // whole, so `Untitled` does not remain beside it. A news channel takes over the settings of the
  // first channel found in the state, except that it is not forced.
  const installation: StoredInstallation = {
    id: newId(),
    pluginID,
    spaceID,
    published: false,
    updated: stamp(state),
    config: { localization: { en_US: { title: 'Untitled' } }, ...config },
    accessorIDs: present(state.spaces.get(spaceID)).accessorIDs,
    contributorIDs: [],
    managerIDs: [call.me.id],
    ...(pluginID === 'page' && { contents: {} }),
    ...(pluginID === 'news' && {
      contentType: 'articles',
      channel: {
        ...present([...state.installations.values()].find(({ channel }) => channel)?.channel),
        forced: false,
      },
    }),
  };
  // The installation is stored before its record is built, so that code which looks it up in the
  // state by its ID can find it.
  state.installations.set(installation.id, installation);
  return installationRecord(state, call.reader, installation);
}
