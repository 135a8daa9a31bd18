/** Picks one version of server content that exists in several languages. */
import type { Locale, Localized } from '../../server/records';
import { getQueryParam } from '../links/queryParams';
import {
  current,
  getBranchDefaultLocale,
  getBranchLocales,
  getClientLanguage,
  getLanguage,
  getLocaleFromKey,
} from './currentLanguages';
import { normalizeLanguageKey } from './languages';

type Candidate = 'url' | 'user' | 'client' | 'branchDefault' | 'clientDefault';

const candidates: Record<Candidate, () => string | null> = {
  url: () => normalizeLanguageKey(getQueryParam('language') ?? ''),
  user: () => current.lang,
  client: () => current.clientLang,
  branchDefault: () => current.branchDefault,
  clientDefault: () => current.clientDefault,
};

/** Language key → key of the record; if several versions have the same language, the last one counts. */
export function _extractContentLocalizations(record: Localized<unknown>): Map<string, Locale> | null {
  const locales = Object.keys(record);
  return locales.length ? new Map(locales.map(locale => [normalizeLanguageKey(locale), locale])) : null;
}

export function _getContentLocalization(versions: Map<string, Locale>, order: Candidate[]): Locale {
  for (const candidate of order) {
    const locale = versions.get(candidates[candidate]() ?? '');
    if (locale) return locale;
  }
  return [...versions.values()].sort()[0];
}

function pick<T>(localizations: Localized<T> | null | undefined, order: Candidate[]): T | null {
  const versions = localizations && _extractContentLocalizations(localizations);
  return versions ? localizations[_getContentLocalization(versions, order)] : null;
}

/** Content for the user: in the language set in the URL, otherwise in the user's. */
export const getContent = <T>(localizations?: Localized<T> | null): T | null =>
  pick(localizations, ['url', 'user', 'client', 'branchDefault', 'clientDefault']);

/** Content that belongs to the interface, such as the app's title. */
export const getClientContent = <T>(localizations?: Localized<T> | null): T | null =>
  pick(localizations, ['client', 'clientDefault']);

/** The locale in which to show or edit content that exists in the `available` ones. */
export function getPreferredContentLocale(
  available?: Locale[] | Localized<unknown> | null,
): Locale | undefined {
  const locales = Array.isArray(available) ? available : Object.keys(available ?? {});
  const user = getLanguage().locale;
  const branchDefault = getBranchDefaultLocale();
  const branch = getBranchLocales();
  const isOffered = (locale?: Locale): locale is Locale => !!locale && locales.includes(locale);

  if (!locales.length) return !branch.length || branch.includes(user) ? user : branchDefault;
  const preferred = [user, getClientLanguage().locale, branchDefault].find(isOffered);
  if (preferred) return preferred;
  return (
    locales.find(locale => branch.includes(locale)) ??
    [getLocaleFromKey(current.clientDefault)].find(isOffered) ??
    locales[0]
  );
}
