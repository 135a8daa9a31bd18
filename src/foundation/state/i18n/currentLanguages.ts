/** The current languages: the interface's, the user's and the branch's. */
import type { BranchConfig, Locale } from '../../server/records';
import {
  aliasOf,
  interfaceLocales,
  type Language,
  languageOf,
  languages,
  normalizeLanguageKey,
} from './languages';

interface CurrentLanguages {
  /** The user's language, in which content from the backend is shown. */
  lang: string;
  /** The interface's language on this device. It does not change until the page is reloaded. */
  clientLang: string;
  branchDefault: string | null;
  clientDefault: string;
}

export let current: CurrentLanguages = {
  lang: 'en',
  clientLang: 'en',
  branchDefault: null,
  clientDefault: 'en',
};
let branchLocales: Locale[] = [];

export const _getLanguages = (): CurrentLanguages => ({ ...current });
export const _setLanguages = (values: CurrentLanguages) => {
  current = { ...values };
};

/** The device's language as a locale: "zh-TW" becomes "zh_TW". */
export const deviceLocale = (): Locale => (navigator.language ?? '').replace('-', '_');

const knownKey = (locale?: Locale | null) => {
  const key = locale && normalizeLanguageKey(locale);
  return key && languageOf(key) ? key : undefined;
};

/** The user's choice, otherwise the device's language, otherwise the branch's default. */
export const findUserLanguage = (): string =>
  knownKey(we.authMgr.getUser()?.config?.locale) ??
  knownKey(deviceLocale()) ??
  knownKey(current.branchDefault) ??
  current.clientDefault;

export function refreshUserLanguage() {
  current.lang = findUserLanguage();
}

export function setBranchLanguages(config: Partial<BranchConfig>) {
  branchLocales = [...(config.availableLocales ?? [])].sort();
  current.branchDefault = config.defaultLocale ? normalizeLanguageKey(config.defaultLocale) : null;
}

/** Chooses the interface's language from those that this front end supports. */
export function chooseClientLocale(): Locale {
  const device = deviceLocale();
  const wanted = aliasOf(device) ?? device;
  const locales = getClientLocales();
  const locale = locales.includes(wanted)
    ? wanted
    : (getClientLanguages()[normalizeLanguageKey(wanted)]?.locale ?? locales[0]);
  current.clientLang = normalizeLanguageKey(locale);
  return locale;
}

/** The language of a locale, or without one the user's. */
export function getLanguage(): Language;
export function getLanguage(locale?: Locale | null): Language | undefined;
export function getLanguage(locale?: Locale | null): Language | undefined {
  return languageOf(locale ? normalizeLanguageKey(locale.replace('-', '_')) : current.lang);
}

export const getLocaleFromKey = (key = 'en'): Locale | undefined => languageOf(key || 'en')?.locale;

export const getClientLocales = (): Locale[] => interfaceLocales(we.component);
export const getClientLanguages = (): Record<string, Language> => {
  const locales = getClientLocales();
  return Object.fromEntries(Object.entries(languages).filter(([, { locale }]) => locales.includes(locale)));
};
export const getClientLanguage = (): Language => languages[current.clientLang];

export const getBranchLocales = () => branchLocales;
export const getBranchLanguages = (): Record<string, Language> =>
  Object.fromEntries(
    branchLocales
      .map(locale => languageOf(normalizeLanguageKey(locale)))
      .filter(language => !!language)
      .map(language => [language.key, language]),
  );
export const getBranchDefaultLanguage = (): Language | undefined =>
  current.branchDefault ? getBranchLanguages()[current.branchDefault] : undefined;
export const getBranchDefaultLocale = (): Locale | undefined => getBranchDefaultLanguage()?.locale;
