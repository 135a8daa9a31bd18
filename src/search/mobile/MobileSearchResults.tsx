/** The results of the phone's search, with or without tabs. Clears the query when unmounted. */
import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { selectSearchQuery, setSearchQuery } from '~/foundation/state/store/searchQuery';
import { QueryGuard } from '../results/BlankPage';
import { SearchResultsDefaultView } from '../results/SearchResultsDefaultView';
import { DEFAULT_VIEW_REQUESTS, getTabsRequests, SearchConstants } from '../SearchConstants';
import { SearchMultiClient } from '../SearchMultiClient';
import { useFailureGrowl } from '../useFailureGrowl';
import { useSearch } from '../useSearch';
import { MobileSearchTabs } from './MobileSearchTabs';
import { MobileSearch } from './mobileContexts';

export function MobileSearchResults({ hasTabs }: { hasTabs: boolean }) {
  const query = useSelector(selectSearchQuery);
  const dispatch = useDispatch();
  // The effect does nothing on mount and returns its cleanup, so the next visit does not start
  // with the old query.
  useEffect(() => () => void dispatch(setSearchQuery('')), [dispatch]);
  return hasTabs ? <TabsResults query={query} /> : <DefaultResults query={query} />;
}

function DefaultResults({ query }: { query: string }) {
  // Created by the state initializer, so one client lasts for all renders. A new one per render
  // could not abort the requests of the one before.
  const [client] = useState(() => new SearchMultiClient(DEFAULT_VIEW_REQUESTS));
  return (
    <QueryGuard query={query}>
      <SearchResultsDefaultView query={query} search={client.search} abortSearch={client.abort} />
    </QueryGuard>
  );
}

/**
 * Searches all tabs at once and shares the outcome through context, so switching tabs starts no
 * new search.
 */
function TabsResults({ query }: { query: string }) {
  const { data, term, status, error, fetchAllResults, fetchMore, showMore, abortSearch } = useSearch(
    getTabsRequests(),
  );
  useFailureGrowl(error);
  useEffect(() => {
    // An empty query starts no request, but its effect still follows the cleanup of the last one.
    if (query) void fetchAllResults(query);
    // React runs this before the effect for the next query and on unmount, so a request for an old
    // query is aborted first.
    return abortSearch;
  }, [query, fetchAllResults, abortSearch]);

  // Matched by position with the list from getTabsRequests(). The functions are of the same type,
  // so a different order there would load the wrong list without a type error.
  const [fetchMoreApps, fetchMoreInstallations, fetchMorePosts, fetchMoreUsers, fetchMoreTopResults] =
    fetchMore.map(fetch => showMore(SearchConstants.SEARCH_LIMIT, fetch));
  return (
    <MobileSearch
      value={{
        query,
        prevQuery: term,
        data,
        status,
        // Repeats the search for the current query, not for the one the shown data belongs to.
        retry: () => void fetchAllResults(query),
        fetchMoreApps,
        fetchMoreInstallations,
        fetchMorePosts,
        fetchMoreUsers,
        fetchMoreTopResults,
      }}
    >
      <MobileSearchTabs />
    </MobileSearch>
  );
}
