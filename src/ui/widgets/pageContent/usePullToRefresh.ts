/** Pull-to-refresh for components, with the gesture and indicator of the older screens. */
import { type RefObject, useEffect, useEffectEvent } from 'react';
import { App } from '~/foundation/app/App';
import { retryLoads } from '~/foundation/runtime/retryLoads';
import { PerfTracker } from '~/foundation/state/perf/PerfTracker';
import { PullToRefresh } from '../pullToRefresh/PullToRefresh';

export type Refresh = () => PromiseLike<unknown>;

/** The indicator appears in `place`. */
export function usePullToRefresh(
  scroller: HTMLElement | null,
  place: RefObject<HTMLElement | null>,
  onPullToRefresh?: Refresh,
) {
  /** The page itself reports failures to the user. */
  const refresh = useEffectEvent(async () => {
    const measure = PerfTracker.start('pull-to-refresh');
    retryLoads();
    try {
      await onPullToRefresh?.();
    } catch {
    } finally {
      PerfTracker.finish(measure);
    }
  });
  const isEnabled = !!onPullToRefresh;

  useEffect(() => {
    if (!isEnabled || !scroller) return;
    const pull: PullToRefresh = new PullToRefresh(scroller, {
      callback: () => refresh().then(() => pull.afterLoad()),
    });
    if (App.isMobile) place.current?.append(pull.el);
    else pull.el.remove();
    return pull.dispose;
  }, [isEnabled, scroller, place]);
}
