/**
 * Loads again what could not be loaded: when the browser is back online, when the app has resumed and reached the
 * backend, and when the user pulls a page down.
 */
const loads = new Set<() => unknown>();

/** Returns a function that ends it. */
export function onRetry(load: () => unknown): () => void {
  loads.add(load);
  return () => void loads.delete(load);
}

export function retryLoads() {
  for (const load of [...loads]) load();
}

globalThis.window?.addEventListener('online', retryLoads);
