/** Plugins, spaces and the menu, for administrators. */
import type { Plugin, SpaceList } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import type { UserCall } from '../http/call';
import { accessDenied, invalidParameter, notFound } from '../http/errors';
import { link } from '../http/links';
import { listPage, matches } from '../http/lists';
import { newId } from '../ids';
import { requireRight } from '../rules/rights';
import type { StoredMenuItem, StoredSpace } from '../state';
import { installationRecord } from '../views/installations';
import { rootMenu } from '../views/menu';
import { spaceRecord } from '../views/spaces';
import { createInstallation, managedInstallations } from './installations';

/**
 * Serves the administration of spaces, with their plugins, installations and menu. Most handlers
 * resolve the id in the path through one lookup, which throws for unknown spaces but checks no
 * right; the handlers that edit a space or the menu ask for the settings right before they call
 * it. The space whose id equals the branch id stands for the whole company: it cannot be deleted,
 * and only it accepts a menu. Menu input is rebuilt item by item before it replaces the stored
 * menu.
 */
function find(call: UserCall): StoredSpace {
  const space = call.state.spaces.get(call.param('id'));
  if (!space) throw notFound('space');
  return space;
}

/**
 * The count goes into a copy, so the plugin in the state never carries a total that belongs to one
 * request.
 */
const withCount = (call: UserCall, plugin: Plugin): Plugin => ({
  ...plugin,
  installations: { total: managedInstallations(call, plugin.id).length },
});

export function spaceRoutes(api: Api) {
  api.user('GET', '/api/plugins/managed', call => {
    // Counting has to come before filtering, because the filter reads the new total. A total of 0
    // is falsy and drops the plugin.
    const plugins = call.state.plugins
      .map(plugin => withCount(call, plugin))
      .filter(({ installations }) => installations?.total);
    return listPage(call, plugins, plugin => plugin);
  });

  api.user('GET', '/api/spaces', (call): SpaceList => {
    requireRight(call.me, 'ACCESS_ADMIN');
    const { spaces } = call.state;
    const found = [...spaces.values()].filter(({ name }) => matches(call.query('query'), name));
    const page = listPage(call, found, space => spaceRecord(call.state, space));
    const isAdmin = call.me.role === 'admin';
    // The flag counts all spaces, not the found ones: with three spaces and a query that matches
    // one, it is false. The extra links depend on the admin role, although the list itself needs
    // only ACCESS_ADMIN.
    return {
      ...page,
      hasOnlyOneSpace: spaces.size === 1,
      links: {
        ...page.links,
        ...(isAdmin && {
          create_space_with_name: link('POST', '/api/spaces', { name: { required: true }, accessorIDs: {} }),
          manage_spaces: link('GET', '/api/spaces'),
        }),
      },
    };
  });

  api.user('POST', '/api/spaces', call => {
    requireRight(call.me, 'ACCESS_ADMIN_SETTINGS');
    // Without a list, the whole company gets access through the branch id.
    const accessorIDs = call.texts('accessorIDs') ?? [call.state.branch.id];
    const space = { id: newId(), name: call.required('name'), accessorIDs };
    call.state.spaces.set(space.id, space);
    return spaceRecord(call.state, space);
  });

  api.user('GET', '/api/spaces/:id', call => spaceRecord(call.state, find(call)));

  api.user('POST', '/api/spaces/:id', call => {
    requireRight(call.me, 'ACCESS_ADMIN_SETTINGS');
    const space = find(call);
    const accessorIDs = call.texts('accessorIDs');
    // A name that is missing or only blanks keeps the old one.
    space.name = call.text('name')?.trim() || space.name;
    // An empty array is truthy, so sending an empty list removes all accessors, while leaving the
    // list out keeps them.
    if (accessorIDs) space.accessorIDs = accessorIDs;
    return spaceRecord(call.state, space);
  });

  api.user('DELETE', '/api/spaces/:id', call => {
    requireRight(call.me, 'ACCESS_ADMIN_SETTINGS');
    const { id } = find(call);
    if (id === call.state.branch.id) throw accessDenied('The space of the whole company stays.');
    call.state.spaces.delete(id);
  });

  api.user('GET', '/api/spaces/:id/plugins', call => {
    // Called only for its error on an unknown space. The list itself is not narrowed to this
    // space.
    find(call);
    return listPage(call, call.state.plugins, plugin => withCount(call, plugin));
  });

  api.user('GET', '/api/spaces/:id/installations', call => {
    const { id } = find(call);
    const found = managedInstallations(call, call.query('pluginID')).filter(({ spaceID }) => spaceID === id);
    return listPage(call, found, installation =>
      installationRecord(call.state, call.reader, installation, false),
    );
  });
  api.user('POST', '/api/spaces/:id/installations', call => createInstallation(call, find(call).id));

  api.user('GET', '/api/spaces/:id/menu', call => {
    find(call);
    return rootMenu(call);
  });

  api.user('PUT', '/api/spaces/:id/menu', call => {
    requireRight(call.me, 'ACCESS_ADMIN_SETTINGS');
    if (find(call).id !== call.state.branch.id) throw accessDenied('This space has no menu of its own.');
    // A body without children leaves data undefined, which readItems refuses. Emptying the menu
    // therefore takes an explicit empty array.
    const { data } = (call.body.children ?? {}) as { data?: unknown };
    // The whole tree is read before the assignment, so a fault in a deeply nested item leaves the
    // old menu in place.
    call.state.menu = readItems(data);
    return rootMenu(call);
  });
}

/** Reads the menu from a request, without the properties that only belong to responses. */
function readItems(items: unknown): StoredMenuItem[] {
  if (!Array.isArray(items)) throw invalidParameter('children');
  return items.map(entry => {
    // The rest is not stored as it came: only the properties picked out below reach the state, and
    // any others are dropped.
    const { id, nodeType, config, children, ...item } = entry as StoredMenuItem & {
      children?: { data?: unknown };
    };
    if (typeof id !== 'string' || !nodeType || !config?.localization) throw invalidParameter('children');
    const { installationID, restrictedPluginID, isHome, sidebarChannelList, feedTypes, marker } = item;
    // Falsy options are left out, so isHome: false is stored as no property at all. An item
    // without children gets an empty list, but children whose data is not an array are refused.
    return {
      id,
      nodeType,
      config,
      ...(installationID && { installationID }),
      ...(restrictedPluginID && { restrictedPluginID }),
      ...(isHome && { isHome }),
      ...(sidebarChannelList && { sidebarChannelList }),
      ...(feedTypes && { feedTypes }),
      ...(marker && { marker }),
      children: readItems((children as { data?: unknown } | undefined)?.data ?? []),
    };
  });
}
