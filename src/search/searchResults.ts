/** Functions and types for reading search results. */
import type { SearchRequest, SearchResult } from '~/foundation/server/records';

/** A result in a view; it has no request before the first search. */
export type ShownResult = Pick<SearchResult, 'entries'> & Partial<SearchResult>;
export type SearchFilters = NonNullable<SearchRequest['filters']>;
export type SearchSort = NonNullable<SearchRequest['sort']>[number];
export type SearchStatus = 'idle' | 'pending' | 'fulfilled' | 'rejected';

export const EMPTY_SEARCH_RESULTS: [ShownResult, ShownResult] = [
  { entries: [], total: 0 },
  { entries: [], total: 0 },
];

export const getSearchResultTotal = (result: ShownResult) => result.total ?? 0;

export const hasSearchResults = (result: ShownResult) => getSearchResultTotal(result) !== 0;

export const getSortType = (result: ShownResult) => result.request?.sort?.[0]?.type ?? '';
