/** Installations: instances of a plugin, such as a news channel. */
import type { Channel, EntityList, Installation, User } from '../records';
import { BaseApi } from './BaseApi';
import { path } from './path';
import type { QueryParams } from './RequestBuilder';

/**
 * Reads installations, their users and their access counts. The results differ in type by plugin,
 * so the lookup by id is generic and the list of managed channels filters by plugin id.
 */
export class InstallationsApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/installations' });
  }

  async getNetworkUsers(id: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<EntityList<User>>({ endpoint: path`/${id}/users`, queryParams, signal });
  }

  /**
   * T only tells the compiler what the caller expects; the response is not checked against it.
   */
  async getById<T extends Installation = Installation>(id: string, signal?: AbortSignal) {
    return this.get<T>({ endpoint: path`/${id}`, signal });
  }

  /** The channels that the user manages. */
  async getManagedNewsChannels(query: string, queryParams?: QueryParams) {
    // The caller's parameters come last and can replace pluginId or query.
    return this.get<EntityList<Channel>>({
      endpoint: '/managed',
      queryParams: { pluginId: 'news', query, ...queryParams },
    });
  }

  /** How many people may read the channel. */
  async getNewsChannelAccessorCount(id: string, signal?: AbortSignal): Promise<number> {
    // With limit 0 only the total of the list matters here, not its entries.
    const accessors = await this.get<EntityList<User> | null>({
      endpoint: path`/${id}/accessors`,
      queryParams: { limit: 0 },
      signal,
    });
    return accessors?.total ?? 0;
  }
}
