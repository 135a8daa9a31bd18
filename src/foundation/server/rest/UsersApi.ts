/** The people directory. */
import type { EntityList, ProfileFieldValues, User } from '../records';
import { BaseApi } from './BaseApi';
import { path } from './path';
import type { QueryParams } from './RequestBuilder';

/**
 * Searches people, loads one person and lists the values of a profile field. Paging and filters
 * are passed through as query parameters, so their names are up to the backend.
 */
export class UsersApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/users' });
  }

  async getUsers(queryParams?: QueryParams, signal?: AbortSignal) {
    // No endpoint is given, because the prefix itself is the address of the list.
    return this.get<EntityList<User>>({ queryParams, signal });
  }

  /** The distinct values of one profile field, to filter by. */
  async getProfileFieldValues(fieldId: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<ProfileFieldValues>({
      endpoint: path`/profileFieldValues/${fieldId}`,
      queryParams,
      signal,
    });
  }

  async getUser(id: string, signal?: AbortSignal) {
    return this.get<User>({ endpoint: path`/${id}`, signal });
  }
}
