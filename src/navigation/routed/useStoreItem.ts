/** Returns a record from the shared store immediately if it is there, and loads it otherwise. */
import { useCallback, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { measureFetch } from '~/foundation/state/perf/measureFetch';
import type { RootState } from '~/foundation/state/store/store';

export interface StoreItem<T> {
  /** True while a missing record is loading. */
  isLoading: boolean;
  /** Whether there is no record to show: loading it failed, or the backend says that a known one is gone. */
  isError: boolean;
  /** Whether the backend says that there is no such record for this user. */
  isGone: boolean;
  result?: T;
  /** Reloads the record. */
  refresh(): Promise<void>;
}

type FetchItem<T> = (signal: AbortSignal) => Promise<T | undefined>;
interface Asked<T> {
  fetchItem: FetchItem<T>;
  isGone?: boolean;
}

/** `fetchItem` must be memoised: a new function means another record. */
export function useStoreItem<T extends { pluginID?: string }>(
  fetchItem: FetchItem<T>,
  selector: (state: RootState) => T | undefined,
): StoreItem<T> {
  const result = useSelector(selector);
  const isMissing = !result;
  /** The request that failed last. */
  const [failed, setFailed] = useState<Asked<T>>();
  /** The request that ended without a record. */
  const [ended, setEnded] = useState<Asked<T>>();
  if (ended && !isMissing) setEnded(undefined);

  const load = useCallback(
    async (signal: AbortSignal) => {
      const asked = { fetchItem };
      try {
        await measureFetch(
          'fetch_store_item',
          () => fetchItem(signal),
          ({ pluginID }) => pluginID,
        );
        setFailed(former => (former?.fetchItem === fetchItem ? undefined : former));
      } catch (error) {
        if (!signal.aborted) setFailed({ fetchItem, isGone: isGone(error) });
      }
      if (!signal.aborted) setEnded(asked);
    },
    [fetchItem],
  );

  useEffect(() => {
    if (!isMissing) return;
    const controller = new AbortController();
    void load(controller.signal);
    return () => controller.abort();
  }, [isMissing, load]);

  const refresh = useCallback(() => load(new AbortController().signal), [load]);
  const hasFailed = failed?.fetchItem === fetchItem;
  return {
    isLoading: isMissing && ended?.fetchItem !== fetchItem,
    isError: hasFailed && (isMissing || !!failed.isGone),
    isGone: hasFailed && !!failed.isGone,
    result,
    refresh,
  };
}
