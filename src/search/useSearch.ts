/** The state of the tabs views: one result per type, which can be extended, sorted and filtered. */
import { useEffect, useState, useSyncExternalStore } from 'react';
import type { SearchRequest } from '~/foundation/server/records';
import { SearchResultsStore } from './SearchResultsStore';
import { useSearchTracking } from './useSearchTracking';

/**
 * `requests` is only read on the first render; see `getTabsRequests`. A running search is aborted on unmount. `previous`
 * continues an earlier search.
 */
export function useSearch(requests: SearchRequest[], previous?: SearchResultsStore) {
  const { trackActivity } = useSearchTracking();
  const [store] = useState(() => previous ?? new SearchResultsStore(requests, trackActivity));
  const state = useSyncExternalStore(store.subscribe, store.getState);
  const { fetchAllResults, fetchMore, showMore, sortTab, filterTab, abortSearch } = store;
  useEffect(() => abortSearch, [abortSearch]);
  return {
    ...state,
    store,
    fetchAllResults,
    fetchMore,
    showMore,
    sortTab,
    filterTab,
    abortSearch,
    trackActivity,
  };
}
