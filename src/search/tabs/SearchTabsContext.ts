/** The context of the desktop's tabs view. */
import { createContext } from 'react';
import type { SearchFilters } from '../searchResults';

/** By search type. */
export type SelectedFilters = Record<string, SearchFilters | undefined>;

/**
 * Provided by SearchResultsTabsView for the filter and sort controls inside its tabs.
 */
interface SearchTabs {
  activeTabIndex: number;
  setActiveTabIndex: (index: number) => void;
  selectedFilters: SelectedFilters;
  /**
   * Replaces the filters of all types, so unchanged ones must be included.
   */
  setSelectedFilters: (filters: SelectedFilters) => void;
  loading: boolean;
}

/**
 * Without a provider these defaults apply, and the setters do nothing.
 */
export const SearchTabsContext = createContext<SearchTabs>({
  activeTabIndex: 0,
  setActiveTabIndex() {},
  selectedFilters: {},
  setSelectedFilters() {},
  loading: false,
});
