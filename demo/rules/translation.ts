/** A fake of the machine translation. Returns the original text with a note. */
import type { Locale, Localized } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { type DemoState, userLocale } from '../state';
import { toPlainText } from './searchText';

const NOTES: { [language: string]: string } = {
  en: 'Translated automatically',
  de: 'Automatisch übersetzt',
};

const GERMAN =
  /[äöüß]|\b(?:auch|bei|bild|bitte|danke|das|der|ein|eine|gern|ich|ist|ja|mit|nein|nicht|und|uns|wer|wir)\b/i;

/** Whether the text can be translated into this language. False for texts without letters, such as "👍". */
export function isForeign(text: string, locale: Locale): boolean {
  const plain = toPlainText(text);
  return /\p{L}/u.test(plain) && !locale.startsWith(GERMAN.test(plain) ? 'de' : 'en');
}

export function translateText(text: string, locale: Locale): string {
  const note = NOTES[locale.slice(0, 2)] ?? `[${locale.slice(0, 2)}]`;
  return text.startsWith('<') ? `<p><em>${note}</em></p>${text}` : `${text} (${note})`;
}

/** Adds the reader's language, if it is missing. */
export function translated<T extends object>(
  state: DemoState,
  { person }: Reader,
  contents: Localized<T>,
): Localized<T> {
  const locale = userLocale(state, person);
  const source = contents[state.branch.config.defaultLocale] ?? Object.values(contents)[0];
  if (locale in contents || !source) return contents;
  const copy = Object.fromEntries(
    Object.entries(source).map(([slug, value]) => [
      slug,
      typeof value === 'string' && value ? translateText(value, locale) : value,
    ]),
  );
  return { ...contents, [locale]: copy as T };
}
