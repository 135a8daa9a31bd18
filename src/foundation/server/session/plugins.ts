/** The plugins that the user may open, and their installations. */
import type { Installation, Plugin } from '../records';
import { cacheInstallations, forgetInstallation, resetInstallations } from './installations';
import { state } from './state';

/** The plugins of the space being administrated; they replace the session's. */
let overwritten: Plugin[] | undefined;

export const getPlugins = (): Plugin[] | undefined => overwritten ?? state.session?.plugins?.data;
export const getPlugin = (id: string): Plugin | undefined => getPlugins()?.find(plugin => plugin.id === id);
export const hasPlugin = (id: string): boolean => !!getPlugin(id);

/** If `afresh` is false, the installations known so far are kept. */
export function overwritePlugins(plugins: Plugin[], afresh = true) {
  overwritten = plugins;
  if (afresh) resetInstallations();
  cacheInstallations(plugins.flatMap(plugin => plugin.installations?.data ?? []));
}

export function removeInstallation(installation: string | Pick<Installation, 'id'>) {
  const id = typeof installation === 'string' ? installation : installation.id;
  forgetInstallation(id);
  for (const { installations } of getPlugins() ?? []) {
    const index = installations?.data?.findIndex(entry => entry.id === id) ?? -1;
    if (!installations?.data || index < 0) continue;
    installations.data.splice(index, 1);
    installations.total -= 1;
  }
}
