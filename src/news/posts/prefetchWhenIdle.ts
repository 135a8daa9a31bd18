/**
 * Prefetches code that is likely to be needed next when the browser is idle. Does nothing if the user has enabled data
 * saving.
 */
const DELAY = 1000;

export function prefetchWhenIdle(load: () => Promise<unknown>) {
  const { connection } = navigator as { connection?: { saveData?: boolean } };
  if (connection?.saveData) return;
  // Failed code is loaded again when it is needed.
  const start = () => void load().catch(() => undefined);
  setTimeout(() => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(start);
    else start();
  }, DELAY);
}
