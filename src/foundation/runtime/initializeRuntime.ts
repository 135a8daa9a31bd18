/** Adds the lazily loaded parts of the runtime at start-up: the photo viewer, and the native runtime in a shell. */
import { NativeBridge } from './NativeBridge';
import { setRuntimeAdapter } from './RuntimeAdapter';
import { hasShell } from './shell';

NativeBridge.loadPhotoViewer = () => import('~/ui/media/photoViewer');

export async function initializeRuntime() {
  if (!hasShell()) return;
  const { NativeRuntime } = await import('./native');
  setRuntimeAdapter(NativeRuntime);
}
