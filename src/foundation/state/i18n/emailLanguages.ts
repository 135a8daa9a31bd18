/** The languages in which the backend writes e-mails. */
import type { Locale, User } from '../../server/records';
import { getBranchDefaultLocale } from './currentLanguages';
import { type Language, languages, normalizeLanguageKey } from './languages';
import { get } from './texts';

const emailLocales: Locale[] = ['de_DE', 'en_US'];
let emailLanguages: Record<string, Language> | undefined;

export const getEmailLocale = (user?: User): Locale =>
  [user?.config?.locale, getBranchDefaultLocale()].find(locale => locale && emailLocales.includes(locale)) ??
  'en_US';

/** Unlike elsewhere, `name` is the name in the interface language and `localizedName` the language's own. */
export function getEmailLanguages(): Record<string, Language> {
  emailLanguages ??= Object.fromEntries(
    emailLocales.map(locale => {
      const language = languages[normalizeLanguageKey(locale)];
      const name = get(`language.${locale}.localized`);
      return [language.key, { ...language, name, localizedName: language.name }];
    }),
  );
  return emailLanguages;
}
