/** Machine translation of the texts that an editor is writing. */
import type { Locale, Translation } from '../records';
import { BaseApi } from './BaseApi';

export class ContentTranslationClient extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/translations' });
  }

  /** The texts are keyed by field slug; the response may lack some of them. */
  async getContentTranslations(
    sourceLocale: Locale,
    targetLocale: Locale,
    contents: Record<string, string>,
    signal?: AbortSignal,
  ) {
    return this.post<Translation>({ body: { sourceLocale, targetLocale, contents }, signal });
  }
}
