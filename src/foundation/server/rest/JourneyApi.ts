/** The posts that a journey sends to individual people. */
import type { JourneyPost } from '../records';
import { BaseApi } from './BaseApi';
import { path } from './path';

/**
 * Loads a journey post, either as sent or as a preview in a chosen language, and records that it
 * was visited. The calls are independent of each other and keep no state.
 */
export class JourneyApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/journey' });
  }

  async getJourneyPost(id: string, signal?: AbortSignal) {
    return this.get<JourneyPost>({ endpoint: path`/posts/${id}`, signal });
  }

  async getJourneyPostPreview(id: string, locale?: string | null, signal?: AbortSignal) {
    // A null, missing or empty locale sends no parameter at all; otherwise the locale is converted
    // to its ISO form first.
    const queryParams = locale ? { locale: we.i18n.convertLocaleToISO(locale) } : undefined;
    return this.get<JourneyPost>({ endpoint: path`/posts/${id}/preview`, queryParams, signal });
  }

  async trackPostVisit(id: string, signal?: AbortSignal) {
    return this.post<null>({ endpoint: path`/posts/${id}/receipts`, body: { type: 'visited' }, signal });
  }
}
