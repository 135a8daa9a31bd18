/** Measures each render of a block's view, up to the next paint. */
import { useEffect } from 'react';
import { PerfTracker } from '~/foundation/state/perf/PerfTracker';

export function useRenderMark(name: string, isDone = true, properties?: Record<string, string>) {
  const measure = PerfTracker.start(name);
  useEffect(() => {
    if (isDone) PerfTracker.finishPaint(measure, properties);
  });
}
