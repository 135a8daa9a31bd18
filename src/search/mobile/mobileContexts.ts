/** Contexts for the phone's tabs: the current results, and the function that switches tabs. */
import { createContext } from 'react';
import type { LoadMore } from '../results/useLoadMore';
import { EMPTY_SEARCH_DATA, type SearchData } from '../SearchResultsStore';
import type { SearchStatus } from '../searchResults';

interface MobileSearchValue {
  query: string;
  /** The query to which `data` belongs. */
  prevQuery: string;
  data: SearchData;
  status: SearchStatus;
  retry: () => void;
  fetchMoreTopResults: LoadMore;
  fetchMoreUsers: LoadMore;
  fetchMoreInstallations: LoadMore;
  fetchMorePosts: LoadMore;
  fetchMoreApps: LoadMore;
}

const loadNothing = async () => {};

export const MobileSearch = createContext<MobileSearchValue>({
  query: '',
  prevQuery: '',
  data: EMPTY_SEARCH_DATA,
  status: 'idle',
  retry() {},
  fetchMoreTopResults: loadNothing,
  fetchMoreUsers: loadNothing,
  fetchMoreInstallations: loadNothing,
  fetchMorePosts: loadNothing,
  fetchMoreApps: loadNothing,
});

export const MobileTabsContextWrapper = createContext({ setActiveTab(_key: string) {} });
