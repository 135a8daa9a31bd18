/** The "i18n" store: texts for components and for bundles that are built apart from the app. */
import { AdapterStore, adapterStore } from '../../app/adapterStore';
import type { Locale } from '../../server/records';

interface I18nAdapter {
  locale: Locale;
  contentLocale?: Locale;
  useInformalTranslations: boolean;
  /** The text of a key, its placeholders filled with the further arguments. */
  get(key: string, ...args: unknown[]): string;
}

export const i18nAdapterStore = adapterStore<I18nAdapter>(
  'i18n',
  () => new AdapterStore<I18nAdapter>({ locale: 'en_US', useInformalTranslations: false, get: key => key }),
);
