/** What the views read from a search result. */
import type { SearchRequest, SearchResult } from '~/foundation/server/records';

/** A result as a view holds it: before the first search it has no request. */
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
