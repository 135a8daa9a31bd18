/** The menu tree and the news pages in it. */
import { App } from '../../app/App';
import type { Channel, EntityList, MenuItem, Post } from '../records';
import { BaseApi } from './BaseApi';
import { path } from './path';
import type { ApiCallOptions, QueryParams } from './RequestBuilder';

/**
 * Reads menu items and the channels, posts and pages that belong to them. The methods go through
 * the overridden get, which adds the platform to the query, so a new read method must use it too
 * if its result depends on the platform.
 */
export class MenuApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/menu' });
  }

  /** The backend omits what the branch does not show on this platform. */
  override get<T>(call: ApiCallOptions): Promise<T> {
    // The caller's parameters are spread after the default, so a platform given by the caller
    // wins: { platform: 'ios' } sends "ios" even in the web app.
    return super.get({ ...call, queryParams: { platform: App.platform, ...call.queryParams } });
  }

  async getRootMenuItem(signal?: AbortSignal) {
    // Without an endpoint the request goes to the prefix itself, which stands for the root.
    return this.get<MenuItem>({ signal });
  }

  async getMenuItem(id: string, signal?: AbortSignal) {
    return this.get<MenuItem>({ endpoint: path`/${id}`, signal });
  }

  async getNewsPageDashboard(id: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<EntityList<Channel>>({ endpoint: path`/${id}/dashboard`, queryParams, signal });
  }

  async getNewsPagePosts(id: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<EntityList<Post>>({ endpoint: path`/${id}/posts`, queryParams, signal });
  }

  async getNewsPages(query: string, queryParams?: QueryParams) {
    return this.get<EntityList<MenuItem>>({
      endpoint: '/restrictedPluginID/news',
      queryParams: { query, ...queryParams },
    });
  }
}
