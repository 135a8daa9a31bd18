/** The interface texts by key, filled from the app's text bundles. */

import { encodeInsertion, escapeText, type Markup } from '../../app/markup';
import type { Locale, TextBundle } from '../../server/records';
import { LocalStore } from '../storage/LocalStore';
import type { KnownTextKey, TextKey } from './TextKey';
import { fallbackLocale, getBundleFolders, readBundle } from './textBundles';

const devModeKey = 'i18n_dev_mode';
const texts: TextBundle = Object.create(null);
let showsKeys = false;

/** Replaces "{0}", "{1}" … with `args`; a placeholder without argument stays. */
function fill(text: string, args: unknown, write: (value: unknown) => string): string {
  const values = Array.isArray(args) ? args : [args];
  return text.replace(/\{(\d+)\}/g, (placeholder, position) =>
    position in values ? write(values[position]) : placeholder,
  );
}

/** The text of a key that a record contains. Returns undefined for a missing key. */
export function find(key: string, args?: unknown): string | undefined {
  if (showsKeys) return key;
  const text = texts[key];
  if (text === undefined || args === undefined || args === null) return text;
  return fill(text, args, value => String(value ?? ''));
}

/**
 * The text of a key. A missing one gives `fallback`, or the key itself when none is passed. The app's own texts are
 * markup; with inserted values they are text, and `getMarkup` encodes the values.
 */
export function get(key: TextKey): Markup;
export function get<Key extends string>(key: KnownTextKey<Key>, args?: unknown, fallback?: string): string;
export function get<Key extends string>(
  key: KnownTextKey<Key>,
  args: unknown,
  fallback: string | null,
): string | null;
export function get(key: string, args?: unknown, fallback?: string | null): string | null {
  return find(key, args) ?? (fallback === undefined ? key : fallback);
}

/**
 * The text of a key as markup. Elements are inserted as they are, all other values as text. Returns undefined for a
 * missing key.
 */
export function findMarkup(key: string, args?: unknown): Markup | undefined {
  if (showsKeys) return escapeText(key);
  const text = texts[key];
  return text ? (fill(text, args ?? [], encodeInsertion) as Markup) : undefined;
}

export const getMarkup = <Key extends string>(key: KnownTextKey<Key>, args?: unknown) =>
  findMarkup(key, args) ?? escapeText(key);

export function set(key: string, text: string) {
  texts[key] = text;
}

export function readDevMode() {
  showsKeys = LocalStore.getItem(devModeKey) === true;
}

/** Shows keys instead of texts, so that translators can see where each one is used. */
export function setDevMode(on: boolean) {
  LocalStore.setItem(devModeKey, on === true ? true : null);
  we.reload();
}

/** Languages without a translation use English. */
async function readTexts(folder: string, locale: Locale) {
  const bundle = await readBundle(folder, locale);
  if (bundle || locale === fallbackLocale) return { bundle, locale };
  return { bundle: await readBundle(folder, fallbackLocale), locale: fallbackLocale };
}

/** Loads the front end's own texts and those shared by all front ends, which take precedence. Returns their locale. */
export async function loadTexts(frontEnd: string, locale: Locale): Promise<Locale> {
  const bundles = await Promise.all(getBundleFolders(frontEnd).map(folder => readTexts(folder, locale)));
  Object.assign(texts, ...bundles.map(({ bundle }) => bundle));
  return bundles[0].locale;
}
