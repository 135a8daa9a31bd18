/** Loads the list of open-source software used by the app. */
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { Dependency } from '~/foundation/server/records';

/** Returns an empty list if the build contains none. */
export async function loadDependencies(signal?: AbortSignal): Promise<Dependency[]> {
  const response = await fetch(NativeBridge.getLocalFilePath('dependencies.json'), { signal });
  return response.ok ? response.json() : [];
}
