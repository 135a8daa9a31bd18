/** The status of one "load more" button. */
import { useRef, useState } from 'react';
import { getFailureText } from '~/ui/util/getFailureText';
import type { SearchStatus } from '../searchResults';

/**
 * Runs one load at a time for a button and turns its outcome into a status and an error text,
 * returned together with the click handler.
 */
export type LoadMore = () => Promise<unknown>;

export function useLoadMore(loadMoreData: LoadMore) {
  const [state, setState] = useState<{ status: SearchStatus; error?: string }>({ status: 'idle' });
  // A ref changes at once, so a second click is ignored even before the next render.
  const isLoading = useRef(false);

  const onLoadMore = async () => {
    if (isLoading.current) return;
    isLoading.current = true;
    setState({ status: 'pending' });
    try {
      await loadMoreData();
      setState({ status: 'fulfilled' });
    } catch (failure) {
      setState({ status: 'rejected', error: getFailureText(failure) });
    }
    isLoading.current = false;
  };

  return { ...state, onLoadMore };
}
