/** Loads further entries of a list before the user reaches its end. */
import { type UIEvent, useCallback, useEffect, useRef } from 'react';

/** The distance (px) from the end at which to load, so that the entries are there in time. */
const DISTANCE = 400;

/** `loadMore` resolves with whether there are more entries. */
export function useInfiniteScroll(loadMore: () => PromiseLike<boolean>) {
  const latest = useRef(loadMore);
  const state = useRef({ isWanted: false, isLoading: false });
  useEffect(() => {
    latest.current = loadMore;
  });

  const setShouldLoadMoreAtBottom = useCallback((isWanted: boolean) => {
    state.current.isWanted = isWanted;
  }, []);

  const onScroll = useCallback(async ({ currentTarget: list }: UIEvent<HTMLElement>) => {
    const { isWanted, isLoading } = state.current;
    const isNearEnd = list.scrollHeight - list.scrollTop - list.clientHeight < DISTANCE;
    if (!isWanted || isLoading || !isNearEnd) return;
    state.current.isLoading = true;
    try {
      state.current.isWanted = await latest.current();
    } finally {
      state.current.isLoading = false;
    }
  }, []);

  return { onScroll, setShouldLoadMoreAtBottom };
}
