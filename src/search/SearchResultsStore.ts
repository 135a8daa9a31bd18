/** Runs the searches of `useSearch` and holds their results. All its calls share one abort controller. */
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { SearchRequest, SearchResult } from '~/foundation/server/records';
import { SearchApi } from '~/foundation/server/rest/SearchApi';
import {
  EMPTY_SEARCH_RESULTS,
  type SearchFilters,
  type SearchSort,
  type SearchStatus,
  type ShownResult,
} from './searchResults';
import { RESULTS_PAGE_SOURCE, type useSearchTracking } from './useSearchTracking';

/** In the same order as the requests. */
const RESULT_NAMES = ['apps', 'installations', 'posts', 'users', 'topResults'] as const;

export type SearchData = Record<(typeof RESULT_NAMES)[number], ShownResult>;

/** Resolves with undefined if a newer search has made the page stale. */
type FetchMore = (limit: number) => Promise<SearchResult | undefined>;

interface SearchState {
  data: SearchData;
  /** The term that `data` belongs to. */
  term: string;
  status: SearchStatus;
  error?: unknown;
}

const [empty] = EMPTY_SEARCH_RESULTS;
export const EMPTY_SEARCH_DATA: SearchData = {
  apps: empty,
  installations: empty,
  posts: empty,
  users: empty,
  topResults: empty,
};

const getTypeKey = ({ types }: SearchRequest) => types.join('&');

/** Aborted requests never settle, so this resolves with undefined instead. */
function untilAborted<T>(request: Promise<T>, signal: AbortSignal): Promise<T | undefined> {
  return new Promise((resolve, reject) => {
    const giveUp = () => resolve(undefined);
    if (signal.aborted) giveUp();
    signal.addEventListener('abort', giveUp);
    request.then(resolve, reject).finally(() => signal.removeEventListener('abort', giveUp));
  });
}

export class SearchResultsStore {
  /** One function per request, in the same order. */
  readonly fetchMore: FetchMore[];
  private state: SearchState = { data: EMPTY_SEARCH_DATA, term: '', status: 'idle' };
  private readonly listeners = new Set<() => void>();
  private readonly searchApi = new SearchApi();
  private readonly searchNextRequests = new Map<string, SearchRequest>();
  private abortController = new AbortController();
  /** The newest term. Its search may still be running, or may have failed. */
  private wantedTerm = '';

  /** Sorting and filtering update `requests`, so that the next search uses the same settings. */
  constructor(
    private requests: SearchRequest[],
    private readonly trackActivity: ReturnType<typeof useSearchTracking>['trackActivity'],
  ) {
    this.fetchMore = requests.map(request => limit => this.fetchNextPage(getTypeKey(request), limit));
  }

  readonly getState = () => this.state;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  /** Keeps the results. A running search would otherwise stay pending, because aborted requests never settle. */
  readonly abortSearch = () => {
    this.abortController.abort();
    this.abortController = new AbortController();
    this.setState({ status: 'idle', error: undefined });
  };

  readonly fetchAllResults = (term: string) => {
    this.wantedTerm = term;
    return this.search(term, this.requests);
  };

  readonly showMore = (limit: number, fetch: FetchMore) => async () => {
    const page = await fetch(limit);
    if (!page) return;
    const { data } = this.state;
    const name = this.getResultName(page.request);
    this.setState({
      data: { ...data, [name]: { ...page, entries: [...data[name].entries, ...page.entries] } },
    });
  };

  readonly sortTab =
    (typeKey: string) =>
    ({ type, asc }: SearchSort) =>
      this.searchOneType(typeKey, { sort: [{ type, ...(asc && { asc }) }] });

  readonly filterTab = (typeKey: string) => (filters: SearchFilters) => {
    const counts = Object.entries(filters).map(([key, value]) => [
      key,
      Array.isArray(value) ? value.length : 1,
    ]);
    if (counts.length)
      this.trackActivity(ActivityTracker.EVENTS.SEARCH_FILTER_APPLIED, {
        source: RESULTS_PAGE_SOURCE,
        searchTermLength: this.state.term.length,
        filtersApplied: Object.fromEntries(counts),
      });
    return this.searchOneType(typeKey, { filters });
  };

  private async searchOneType(typeKey: string, change: Pick<SearchRequest, 'sort' | 'filters'>) {
    const base =
      this.searchNextRequests.get(typeKey) ?? this.requests.find(request => getTypeKey(request) === typeKey);
    if (!base) return;
    const { cursor: _, ...firstPage } = base;
    const changed = { ...firstPage, ...change };
    // If the shown results belong to an earlier term, those of all types have to be replaced.
    const requests =
      this.wantedTerm === this.state.term
        ? [changed]
        : this.requests.map(request => (getTypeKey(request) === typeKey ? changed : request));
    const results = await this.search(this.wantedTerm, requests);
    if (!results) return;
    const { sort, filters } = changed;
    this.requests = this.requests.map(request =>
      getTypeKey(request) === typeKey ? { ...request, sort, filters } : request,
    );
  }

  /** Replaces the results of the requested types. Resolves with undefined after a failure. */
  private async search(term: string, requests: SearchRequest[]): Promise<SearchResult[] | undefined> {
    this.abortSearch();
    this.setState({ status: 'pending' });
    try {
      const results = await this.searchApi.searchMulti(term, requests, this.abortController.signal);
      const data = { ...this.state.data };
      requests.forEach((request, index) => {
        data[this.getResultName(request)] = results[index];
        this.searchNextRequests.set(getTypeKey(request), results[index].nextRequest);
      });
      this.setState({ data, term, status: 'fulfilled' });
      return results;
    } catch (error) {
      this.setState({ status: 'rejected', error });
      return undefined;
    }
  }

  private async fetchNextPage(typeKey: string, limit: number) {
    const next = this.searchNextRequests.get(typeKey);
    if (!next) return undefined;
    const { signal } = this.abortController;
    const page = await untilAborted(this.searchApi.search({ ...next, limit }, signal), signal);
    // The list may have been replaced or extended in the meantime.
    if (!page || this.searchNextRequests.get(typeKey) !== next) return undefined;
    this.searchNextRequests.set(typeKey, page.nextRequest);
    return page;
  }

  private getResultName(request: SearchRequest) {
    return RESULT_NAMES[this.requests.map(getTypeKey).indexOf(getTypeKey(request))];
  }

  private setState(change: Partial<SearchState>) {
    this.state = { ...this.state, ...change };
    for (const listener of this.listeners) listener();
  }
}
