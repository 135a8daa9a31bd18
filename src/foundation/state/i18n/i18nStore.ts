/** The "i18n" store: texts for components and for separately built bundles. */
import { AdapterStore, adapterStore } from '../../app/adapterStore';
import type { Locale } from '../../server/records';
import type { TextKey } from './TextKey';

interface I18nAdapter {
  locale: Locale;
  contentLocale?: Locale;
  useInformalTranslations: boolean;
  /** The text of a key. Further arguments replace its placeholders. */
  get(key: TextKey, ...args: unknown[]): string;
}

export const i18nAdapterStore = adapterStore<I18nAdapter>(
  'i18n',
  () => new AdapterStore<I18nAdapter>({ locale: 'en_US', useInformalTranslations: false, get: key => key }),
);
