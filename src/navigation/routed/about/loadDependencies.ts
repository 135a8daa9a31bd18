/** The list of software that the app is made of, with its licences. */
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { Dependency } from '~/foundation/server/records';

/** Empty when the build has brought none. */
export async function loadDependencies(signal?: AbortSignal): Promise<Dependency[]> {
  const response = await fetch(NativeBridge.getLocalFilePath('dependencies.json'), { signal });
  return response.ok ? response.json() : [];
}
