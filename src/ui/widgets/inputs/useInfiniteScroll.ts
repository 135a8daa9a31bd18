/** Loads further entries of a list shortly before the user has scrolled to its end. */
import { type UIEvent, useCallback, useEffect, useRef } from 'react';

/** So many pixels before the end, so that the next entries are there when the user is. */
const DISTANCE = 400;

/** `loadMore` answers whether more entries remain. */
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
