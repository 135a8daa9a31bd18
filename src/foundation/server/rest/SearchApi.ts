/** The search for posts, pages, apps and people. */
import type { SearchRequest, SearchResult } from '../records';
import { BaseApi } from './BaseApi';

export class SearchApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/search' });
  }

  /** Returns one response per request, in the same order. */
  async searchMulti(q: string, requests: SearchRequest[], signal?: AbortSignal) {
    return this.post<SearchResult[]>({ endpoint: '/multi', body: { q, requests }, signal });
  }

  async search(request: SearchRequest, signal?: AbortSignal) {
    return this.post<SearchResult>({ body: request, signal });
  }
}
