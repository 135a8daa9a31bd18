/** The desktop's results page with tabs: its own search field and the results. */
import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { returnToPlace } from '~/navigation/returnToPlace';
import { Button } from '~/ui/widgets/controls/Button';
import { SearchField } from '~/ui/widgets/search/SearchField';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { SearchBar } from '../parts/filterParts';
import { NoResults } from '../results/NoResults';
import { getTabsRequests, SearchConstants } from '../SearchConstants';
import type { SearchResultsStore } from '../SearchResultsStore';
import { hasSearchResults } from '../searchResults';
import { decodeTerm, getSearchPlaceholder, prepareTerm } from '../searchTerm';
import { useFailureGrowl } from '../useFailureGrowl';
import { useSearch } from '../useSearch';
import { RESULTS_PAGE_SOURCE } from '../useSearchTracking';
import { SearchResultsTabsView } from './SearchResultsTabsView';

/**
 * Connects its own search field to a search store and shows the tabs, or a message if a finished
 * search has found nothing. Typing only updates the local query, which is reported to the owner.
 * The search itself is started by Enter, by the button or by the query with which the page was
 * opened. The store outlives the panel in a module variable, so that a later mount can continue
 * with it.
 */
interface SearchResultsTabsPanelProps {
  /** The query with which the page was opened. */
  query: string;
  /**
   * An effect depends on this function, so passing a new one causes another call even if the query
   * is the same.
   */
  onQueryChange: (query: string) => void;
}

/** A result replaces the page. Keeping its search lets Back restore the results, their filters and their order. */
let lastStore: SearchResultsStore | undefined;

/**
 * The last search must have the same term, and the user must be returning. If the same term is
 * opened in another way, nothing is restored.
 */
const getStoreToRestore = (query: string) =>
  lastStore?.getState().term === query && returnToPlace.isReturning() ? lastStore : undefined;

/**
 * A list longer than SEARCH_LIMIT shows that more than the first page was loaded. If the limit
 * were 20, 20 entries would not count and 21 would. Without a store the result is false.
 */
const hasLaterPages = (store?: SearchResultsStore) =>
  Object.values(store?.getState().data ?? {}).some(
    ({ entries }) => entries.length > SearchConstants.SEARCH_LIMIT,
  );

export function SearchResultsTabsPanel({ query: pageQuery, onQueryChange }: SearchResultsTabsPanelProps) {
  const hasFilters = FlagMgr.has(FeatureFlag.SEARCH_RESULTS_FILTERING);
  // The initializer runs for the first render only. The choice has to be made before the effect
  // below replaces `lastStore`, and it must not change while the panel is mounted.
  const [restoredStore] = useState(() => getStoreToRestore(pageQuery));
  // The function itself is passed as the initializer, so this is the state at the time of
  // mounting.
  const [isReturning] = useState(returnToPlace.isReturning);
  const search = useSearch(
    getTabsRequests({ filterSuggestions: hasFilters, filterDescriptions: hasFilters }),
    restoredStore,
  );
  // `search.fetchMore` is mapped below without changing its order, because the tabs view assigns
  // the functions to its tabs by position.
  const { store, data, term, status, fetchAllResults } = search;
  // The text of the field, which can differ from `term`, the term of the search, until the user
  // submits it.
  const [query, setQuery] = useState(pageQuery);
  const row = useRef<HTMLDivElement>(null);
  const isPending = status === 'pending';
  const label = we.i18n.get('search.search-button');

  useFailureGrowl(search.error);
  // Also runs after mounting, so the owner receives the initial query too.
  useEffect(() => onQueryChange(query), [query, onQueryChange]);
  // An empty page query starts no search. A restored store that holds only first pages is searched
  // again.
  useEffect(() => {
    lastStore = store;
    // Searching again would remove later pages, and with them perhaps the result that the user returns to.
    if (pageQuery && !hasLaterPages(restoredStore)) void fetchAllResults(pageQuery);
  }, [pageQuery, fetchAllResults, store, restoredStore]);

  // Preparing and decoding the text gives the query the same form as the terms that `submit`
  // searches for. Clearing the field is not tracked, but it still updates the query. The tracked
  // length is that of the encoded term, which can be longer than the typed text.
  const onQuery = (text: string) => {
    const prepared = prepareTerm(text);
    if (text)
      search.trackActivity(ActivityTracker.EVENTS.SEARCH_BAR_TYPED, {
        source: RESULTS_PAGE_SOURCE,
        searchTermLength: prepared.length,
      });
    setQuery(decodeTerm(prepared));
  };

  // Text that is empty after preparation starts no search. The default value covers the case that
  // the button's handler finds no input.
  const submit = (text = '') => {
    const term = decodeTerm(prepareTerm(text));
    if (term) void fetchAllResults(term);
  };

  return (
    <>
      <SearchRow ref={row}>
        <SearchStyled
          placeholder={getSearchPlaceholder()}
          formLabel={label}
          height={40}
          initialValue={pageQuery}
          enableDebounce
          onQuery={onQuery}
          onEnter={({ currentTarget }) => submit(currentTarget.value)}
        />
        <SearchButton
          aria-label={label}
          aria-busy={isPending}
          disabled={isPending}
          text={
            <>
              <span>{label}</span>
              {isPending && <Loader spinOptions={{ radius: 4, length: 3 }} />}
            </>
          }
          // Reads the field itself, because `query` is only updated after the debounce delay.
          onClick={() => submit(row.current?.querySelector('input')?.value)}
        />
      </SearchRow>
      {Object.values(data).some(hasSearchResults) ? (
        <SearchResultsTabsView
          query={term}
          isReturning={isReturning && term === pageQuery}
          data={data}
          loadMore={search.fetchMore.map(fetch => search.showMore(SearchConstants.SEARCH_LIMIT, fetch))}
          loading={isPending}
          sortTab={search.sortTab}
          filterTab={search.filterTab}
        />
      ) : (
        status === 'fulfilled' && <NoResults term={term} />
      )}
    </>
  );
}

const SearchRow = styled(SearchBar)`
  margin-bottom: 12px;
`;

/**
 * By default a flex item does not become narrower than its content. `min-width: 0` lets the field
 * give way to the button, which keeps its 77px.
 */
const SearchStyled = styled(SearchField)`
  flex: 1;
  min-width: 0;
  border-radius: 20px;
`;

/** Keeps the label in the layout, so that the button has the same width with a spinner. */
const SearchButton = styled(Button)`
  position: relative;
  flex: 0 0 77px;

  &[aria-busy='true'] .button-text > span {
    visibility: hidden;
  }

  .loader {
    color: inherit;
  }
`;
