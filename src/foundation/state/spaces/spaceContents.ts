/** A space's menu, plugins and installations, requested through the action links of the space. */
import { linksStore } from '../../server/links/LinksStore';
import type { EntityList, Installation, MenuItem, Plugin } from '../../server/records';
import {
  ACTION_LINKS,
  ALL_SPACE_ID,
  type AnySpace,
  offers,
  PLUGIN_FILTERS,
  type PluginFilter,
  state,
  tasks,
} from './state';
import { failed, resolved, type Task } from './Tasks';

/**
 * Reads go through `read`, which finds the action link of a space and keeps the running or
 * finished request in `tasks` under a key made from space, parameters and action. Changes and
 * refreshes call `forget` first, so that the next read sends a new request. Loaded menus, plugins
 * and installations are also handed to `we.authMgr`, which supplies the plugins into which
 * installations are merged.
 */
type Params = Record<string, string>;
type OptionalSpace = AnySpace | null | undefined;

/**
 * For space `s1`, the installations of plugin `news` get the key
 * `spaces__s1__pluginID_news__installations_administrated`. Reading and forgetting must pass the
 * same parameters in the same order, or they miss each other's entry.
 */
const taskKey = (spaceId: string, action: string, params: Params = {}) =>
  ['spaces', spaceId, ...Object.entries(params).map(([name, value]) => `${name}_${value}`), action].join(
    '__',
  );

/** Also removes the cached response for the whole branch, which includes the contents of its spaces. */
function forget(spaceId: string | undefined, action: string, params?: Params) {
  // Without a space ID, only the entry for the whole branch is removed.
  for (const id of [spaceId, ALL_SPACE_ID]) if (id) tasks.remove(taskKey(id, action, params));
}

const forgetInstallations = (spaceId: string | undefined, pluginID: string) =>
  forget(spaceId, ACTION_LINKS.GET_INSTALLATIONS_ADMINISTRATED, { pluginID });

export const forgetMenu = (spaceId?: string) => forget(spaceId, ACTION_LINKS.GET_MENU);

/**
 * A missing link throws at once instead of giving a failed task. `getMenu` and `getPlugins`
 * therefore check `offers` first, while `getInstallations` lets the exception through.
 */
function read<T>(space: OptionalSpace, action: string, params?: Params): Task<T> {
  const link = linksStore.getAction(space, action);
  if (!space || !link) throw new Error(`Action "${action}" not found.`);
  if (link.data.method !== 'GET') throw new Error('Only cache GET operations!');
  return tasks.getOrRun(taskKey(space.id, action, params), () => link.perform<T>(params));
}

export function getMenu(
  space: OptionalSpace = state.currentSpace,
  refresh = false,
): Task<MenuItem | undefined> {
  if (!offers(space, ACTION_LINKS.GET_MENU)) return resolved(undefined);
  if (refresh) forgetMenu(space?.id);
  const menu = read<MenuItem>(space, ACTION_LINKS.GET_MENU);
  // Only a refresh replaces the menu in `authMgr`; a plain read just returns the root.
  return refresh ? menu.done(root => we.authMgr.overwriteMenu(root)) : menu;
}

type PluginList = Pick<EntityList<Plugin>, 'data' | 'total'>;

export function getPlugins(
  filter: PluginFilter = PLUGIN_FILTERS.INSTALLED,
  space: OptionalSpace = state.currentSpace,
  refresh = false,
): Task<PluginList | undefined> {
  if (!offers(space, ACTION_LINKS.GET_PLUGINS)) return resolved(undefined);
  if (refresh) forget(space?.id, ACTION_LINKS.GET_PLUGINS);
  // The cached answer is unfiltered, so calls with different filters share one request. `total`
  // counts what the filter left: of two plugins with one installed, `INSTALLED` gives a total of
  // 1.
  return read<EntityList<Plugin>>(space, ACTION_LINKS.GET_PLUGINS).then(answer => {
    const data = answer.data.filter(filter);
    return { data, total: data.length };
  });
}

/** Loads the space's plugins again and uses them in the app, unless `isStale` returns true by then. */
export function updatePlugins(space: OptionalSpace = state.currentSpace, isStale = () => false) {
  // `isStale` is asked after the answer has arrived, because the user may have switched spaces
  // while it was loading. The installations of the loaded plugins are forgotten even then. If the
  // space offers no plugins, the app's plugins stay as they are and the result has an empty list.
  return getPlugins(PLUGIN_FILTERS.INSTALLED, space, true).then(answer => {
    const plugins = answer?.data ?? [];
    for (const plugin of plugins) forgetInstallations(space?.id, plugin.id);
    if (answer && !isStale()) we.authMgr.overwritePlugins(plugins);
    return { space, plugins };
  });
}

export function getInstallations(
  pluginID: string,
  space: OptionalSpace = state.currentSpace,
): Task<EntityList<Installation>> {
  const answer = read<EntityList<Installation>>(space, ACTION_LINKS.GET_INSTALLATIONS_ADMINISTRATED, {
    pluginID,
  });
  // Copies the loaded installations into the matching plugin of the app, with the number of loaded
  // entries as `total`. Plugin objects are replaced, not changed.
  return answer.done(({ data }) => {
    const plugins = we.authMgr.getPlugins();
    if (!plugins) return;
    const installations = { total: data.length, data };
    const updated = plugins.map(plugin => (plugin.id === pluginID ? { ...plugin, installations } : plugin));
    we.authMgr.overwritePlugins(updated, false);
  });
}

/** The installations that visitors without an account can see, from all plugins of the current space. */
export function getPublicInstallations(): Task<Installation[]> {
  // The plugins are asked one after another, each request starting when the previous answer is in,
  // so the result keeps the order of the plugins.
  return getPlugins().then(answer =>
    (answer?.data ?? [])
      .filter(({ id, availableInPublicArea }) => id && availableInPublicArea)
      .reduce<Task<Installation[]>>(
        (collected, { id }) =>
          collected.then(found =>
            getInstallations(id).then(({ data }) => [
              ...found,
              ...data.filter(entry => entry.visibleInPublicArea),
            ]),
          ),
        resolved([]),
      ),
  );
}

export function createInstallation(
  plugin: Pick<Plugin, 'id'>,
  parameters: object,
  space: OptionalSpace = state.currentSpace,
): Task<Installation> {
  if (!space) return failed('There is no space for the installation.');
  forgetInstallations(space.id, plugin.id);
  // The caller gets the new installation, but only after the plugins have been loaded again.
  return we.api
    .createSpaceInstallation(space.id, parameters)
    .then(installation => updatePlugins().then(() => installation));
}

export function removeInstallation(installationId: string) {
  // Looked up before the removal, because the record tells which cached lists contain it: that of
  // the current space and, if it names one, that of its own space.
  const installation = we.authMgr.getInstallation(installationId);
  if (installation) {
    forgetInstallations(state.currentSpace?.id, installation.pluginID);
    if (installation.spaceID) forgetInstallations(installation.spaceID, installation.pluginID);
  }
  we.authMgr.removeInstallation(installationId);
}
