/** Loads the app's real texts, so that unit tests can look for the texts that users see. */
import { readdirSync, readFileSync } from 'node:fs';
import { set } from '~/foundation/state/i18n/texts';

export type TextLanguage = 'en' | 'de';
type SourceTexts = Record<string, Record<TextLanguage, string>>;

const texts = readdirSync('resources')
  .filter(file => file.endsWith('.json') && file !== 'app.json')
  .flatMap(file => Object.entries(JSON.parse(readFileSync(`resources/${file}`, 'utf8')) as SourceTexts));

export function setTexts(language: TextLanguage) {
  for (const [key, text] of texts) set(key, text[language]);
}
