/** The pull-to-refresh of the older screens for a component: the same gesture with the same indicator. */
import { type RefObject, useEffect, useEffectEvent } from 'react';
import { App } from '~/foundation/app/App';
import { PerfTracker } from '~/foundation/state/perf/PerfTracker';
import { PullToRefresh } from '../pullToRefresh/PullToRefresh';

export type Refresh = () => PromiseLike<unknown>;

/** `place` is where the indicator appears. */
export function usePullToRefresh(
  scroller: HTMLElement | null,
  place: RefObject<HTMLElement | null>,
  onPullToRefresh?: Refresh,
) {
  /** Telling the user of a failure is up to the page. */
  const refresh = useEffectEvent(async () => {
    const measure = PerfTracker.start('pull-to-refresh');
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
