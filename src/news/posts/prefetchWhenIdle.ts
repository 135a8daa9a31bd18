/**
 * Fetches code that readers are likely to need next, as soon as the page has nothing better to do. Whoever saves data
 * gets it only when they need it.
 */
const DELAY = 1000;

export function prefetchWhenIdle(load: () => Promise<unknown>) {
  const { connection } = navigator as { connection?: { saveData?: boolean } };
  if (connection?.saveData) return;
  // What fails is fetched again when it is needed.
  const start = () => void load().catch(() => undefined);
  setTimeout(() => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(start);
    else start();
  }, DELAY);
}
