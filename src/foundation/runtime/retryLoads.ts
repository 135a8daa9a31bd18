/**
 * Loads again what could not be loaded: when the browser is back online, when the app has resumed and reached the
 * backend, and when the user pulls a page down.
 */
const loads = new Set<() => unknown>();

/** Set while loads start that nobody asked for. `Growl` does not show the failures of their requests. */
export const retrying = { isUnasked: false };

/** Returns a function that ends it. */
export function onRetry(load: () => unknown): () => void {
  loads.add(load);
  return () => void loads.delete(load);
}

/** For an element that says that content is missing. The page may have been removed with it. */
export function retryWhileShown(element: HTMLElement, load: () => unknown) {
  const stop = onRetry(() => {
    stop();
    if (element.isConnected) load();
  });
}

/** For loads that nobody asked for. */
export function loadSilently(load: () => unknown) {
  retrying.isUnasked = true;
  try {
    load();
  } finally {
    retrying.isUnasked = false;
  }
}

export function retryLoads(isUnasked = false) {
  const start = () => [...loads].forEach(load => void load());
  if (isUnasked) loadSilently(start);
  else start();
}

globalThis.window?.addEventListener('online', () => retryLoads(true));
