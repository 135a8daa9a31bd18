/** The branch's API tokens. */
import type { EntityList, Id, Token } from '~/foundation/server/records';
import { BaseApi } from '~/foundation/server/rest/BaseApi';
import { path } from '~/foundation/server/rest/path';
import type { QueryParams } from '~/foundation/server/rest/RequestBuilder';

/**
 * Reads, creates, updates and deletes API tokens through the shared REST base class, with all
 * paths under one prefix. The body type has no ID, because updates and deletions name the token in
 * the path.
 */
type TokenData = Omit<Token, 'id'>;

export class TokensApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/tokens' });
  }

  async getTokens(queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<EntityList<Token>>({ queryParams, signal });
  }

  async createToken(body: TokenData, signal?: AbortSignal) {
    return this.post<Token>({ body, signal });
  }

  /**
   * Updates use POST just as creation does, so the ID in the path is what tells them apart.
   */
  async updateToken(id: Id, body: TokenData, signal?: AbortSignal) {
    return this.post<Token>({ endpoint: path`/${id}`, body, signal });
  }

  async deleteToken(id: Id, signal?: AbortSignal) {
    return this.delete<null>({ endpoint: path`/${id}`, signal });
  }
}
