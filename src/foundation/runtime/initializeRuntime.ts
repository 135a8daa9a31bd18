/** Puts the native runtime in the place of the browser's where the app runs in a real phone shell. */
import { setRuntimeAdapter } from './RuntimeAdapter';
import { hasShell } from './shell';

export async function initializeRuntime() {
  if (!hasShell()) return;
  const { NativeRuntime } = await import('./native');
  setRuntimeAdapter(NativeRuntime);
}
