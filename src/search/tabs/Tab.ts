/** A tab of the desktop's results: the first shows all results, each of the others those of one type. */
import type { ComponentType, ReactNode } from 'react';
import type { LoadMore } from '../results/useLoadMore';
import type { SearchData } from '../SearchResultsStore';
import type { SearchFilters, SearchSort, ShownResult } from '../searchResults';

interface Tab<Data> {
  label: string;
  /** The label with its count. */
  renderTabContent: () => ReactNode;
  data: Data;
  loadMore: LoadMore;
}

export interface AllTab extends Tab<SearchData> {
  content: ComponentType<{ query: string; tab: AllTab }>;
}

export interface TypeTab extends Tab<ShownResult> {
  onSort: (sort: SearchSort) => void;
  onFilter: (filters: SearchFilters) => void;
}
