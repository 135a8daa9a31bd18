/** Records that the screens share: those that are known show at once, a missing one is loaded. */
import { useCallback, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { measureFetch } from '~/foundation/state/perf/measureFetch';
import type { RootState } from '~/foundation/state/store/store';

export interface StoreItem<T> {
  /** On its way because it was missing. */
  isLoading: boolean;
  /** The last load failed. */
  isError: boolean;
  result?: T;
  /** Loads the record again. */
  refresh(): Promise<void>;
}

type FetchItem<T> = (signal: AbortSignal) => Promise<T | undefined>;
interface Asked<T> {
  fetchItem: FetchItem<T>;
}

/** Another `fetchItem` stands for another record, so it must stay the same between drawings. */
export function useStoreItem<T extends { pluginID?: string }>(
  fetchItem: FetchItem<T>,
  selector: (state: RootState) => T | undefined,
): StoreItem<T> {
  const result = useSelector(selector);
  const isMissing = !result;
  /** What has failed last. */
  const [failed, setFailed] = useState<Asked<T>>();
  /** What has ended and left the record missing. */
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
      } catch {
        if (!signal.aborted) setFailed(asked);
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
  return {
    isLoading: isMissing && ended?.fetchItem !== fetchItem,
    isError: failed?.fetchItem === fetchItem,
    result,
    refresh,
  };
}
