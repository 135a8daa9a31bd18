/** Sends all requests of a view in a single call. A new search aborts the previous one, which then never settles. */
import type { SearchRequest, SearchResult } from '~/foundation/server/records';
import { SearchApi } from '~/foundation/server/rest/SearchApi';

export class SearchMultiClient {
  static readonly searchApi = new SearchApi();
  abortController?: AbortController;

  constructor(readonly opts: SearchRequest[]) {}

  /** Returns one result per request, in the same order. */
  readonly search = (term: string, requests = this.opts): Promise<SearchResult[]> => {
    this.abort();
    this.abortController = new AbortController();
    return SearchMultiClient.searchApi.searchMulti(term, requests, this.abortController.signal);
  };

  readonly abort = () => this.abortController?.abort();
}
