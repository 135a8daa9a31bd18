/**
 * Measures marked work, and how soon the page paints and responds to the first input. Results are reported when the
 * page is idle.
 */
export type Properties = Record<string, unknown>;
export type Report = (name: string, duration: number, properties: Properties) => void;

const longest = 15_000;
const idleDeadline = 3000;
const starts = new Map<string, number>();

function whenIdle(work: () => void) {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(work, { timeout: idleDeadline });
  else setTimeout(work, 0);
}

const roundTime = (ms: number) => Math.round(ms * 100) / 100;

export const startMeasure = (name: string) => void starts.set(name, performance.now());

/** Does nothing if the measurement was never started. */
export function finishMeasure(name: string, properties: Properties, report: Report) {
  const start = starts.get(name);
  if (start === undefined) return;
  starts.delete(name);
  const duration = roundTime(performance.now() - start);
  whenIdle(() => report(name, duration, properties));
}

function observe(type: string, onEntries: (entries: PerformanceEntry[]) => void) {
  try {
    new PerformanceObserver(list => onEntries(list.getEntries())).observe({ type, buffered: true });
  } catch {
    // This web view does not support the metric.
  }
}

/** Reports "fp", "fcp", "lcp" and "fid", each at most once. */
export function watchPage(report: Report) {
  const reported = new Set<string>();
  const reportOnce = (name: string, duration: number, properties: Properties = {}) => {
    if (reported.has(name) || duration < 0 || duration > longest) return;
    reported.add(name);
    whenIdle(() => report(name, roundTime(duration), properties));
  };

  observe('paint', entries => {
    for (const { name, startTime } of entries) reportOnce(name === 'first-paint' ? 'fp' : 'fcp', startTime);
  });

  // The largest paint is final once the user acts or leaves the page.
  let largest: number | undefined;
  const reportLargest = () => largest !== undefined && reportOnce('lcp', largest);
  observe('largest-contentful-paint', entries => {
    largest = entries.at(-1)?.startTime;
  });
  document.addEventListener('visibilitychange', reportLargest, { once: true });
  observe('first-input', ([input]) => {
    const entry = input as PerformanceEventTiming;
    reportLargest();
    reportOnce('fid', entry.processingStart - entry.startTime, { performanceEntry: entry });
  });
}
