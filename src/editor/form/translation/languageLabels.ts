/** Labels and flags of languages in the translation switcher. */
import { domUtil } from '~/foundation/app/domUtil';
import type { Language } from '~/foundation/state/i18n/languages';

/** Content can contain locales that the app does not know. */
export const toLanguage = (locale: string): Language =>
  we.i18n.getLanguage(locale) ?? { key: locale, locale, name: locale };

/** For example "German - Deutsch". */
export const getSelectLabel = ({ name, localizedName = name }: Language) =>
  localizedName === name ? name : `${localizedName} - ${name}`;

/** Languages that the branch no longer offers are in parentheses. */
export const markUnoffered = (label: string, locale: string) =>
  we.i18n.getBranchLocales().includes(locale) ? label : `(${label})`;

export const getFlagCode = (locale: string) =>
  locale
    .slice(3, 5)
    .toLowerCase()
    .replace(/^(us|gb)$/, 'en');

/** The style sheet shows the language code as a letter chip. */
export function createFlag(locale: string): HTMLElement {
  const code = getFlagCode(locale);
  return domUtil.createEl('span', `lang lang-${code}`, null, { 'data-code': code, 'aria-hidden': true });
}
