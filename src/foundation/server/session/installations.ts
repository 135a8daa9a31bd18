/** All installations (page, channel, chat …) from the menu and the plugin list, by id. */
import type { Installation } from '../records';

const installations = new Map<string, Installation>();

export const getInstallation = (id: string): Installation | undefined => installations.get(id);

export function cacheInstallations(entries: (Installation | undefined)[]) {
  for (const entry of entries) if (entry) installations.set(entry.id, entry);
}

export function forgetInstallation(id: string) {
  installations.delete(id);
}

export function resetInstallations() {
  installations.clear();
}
