/** The `lang` attribute of a post's or page's text, by which screen readers choose their voice. */
import type { Localized } from '~/foundation/server/records';
import { languageOf, normalizeLanguageKey } from '~/foundation/state/i18n/languages';

/** Undefined if the text is in the interface's language, or in an unknown one. */
export function getContentLang(contents?: Localized<unknown> | null): string | undefined {
  const shown = we.i18n.getContent(contents);
  const [locale] = Object.entries(contents ?? {}).find(([, content]) => content === shown) ?? [];
  const language = locale && languageOf(normalizeLanguageKey(locale));
  if (!language || language.key === normalizeLanguageKey(document.documentElement.lang)) return undefined;
  return we.i18n.convertLocaleToISO(locale);
}
