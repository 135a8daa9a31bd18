/** Fetches the text bundles. Needs no configuration, so the entry bundle can start it early. */
import { fetchWithRetry } from '../../app/fetchWithRetry';
import { localFilePath } from '../../runtime/localFilePath';
import type { Locale, TextBundle } from '../../server/records';

export const fallbackLocale = 'en_US';
/** Stored without prefix: whether the last start used the informal German texts. */
export const informalTextsKey = 'informal-texts';

/** Set by the build for each locale with texts. A file with a hash in its name can be cached forever. */
const hashes: Record<Locale, string | undefined> = JSON.parse(process.env.TEXT_HASHES ?? '{}');

const preloaded = new Map<string, Promise<TextBundle | null>>();

export const getBundleFolders = (frontEnd: string) => [`${frontEnd}js/resources/`, 'js/shared/resources/'];

function getURL(folder: string, locale: Locale) {
  const name = ['ixa', locale, hashes[locale], 'json'].filter(Boolean).join('.');
  return localFilePath(folder + name);
}

const fetchBundle = (url: string): Promise<TextBundle | null> =>
  fetchWithRetry(url)
    .then(response => response.json())
    .catch(() => null);

/** If the build has no texts for the locale, the English ones are loaded as well. */
export function preloadBundles(frontEnd: string, locale: Locale) {
  for (const wanted of new Set([locale, locale in hashes ? locale : fallbackLocale])) {
    for (const folder of getBundleFolders(frontEnd)) {
      const url = getURL(folder, wanted);
      preloaded.set(url, fetchBundle(url));
    }
  }
}

/** Null if the bundle is missing or not valid JSON. */
export async function readBundle(folder: string, locale: Locale): Promise<TextBundle | null> {
  const url = getURL(folder, locale);
  const early = preloaded.get(url);
  preloaded.delete(url);
  if (!early) return fetchBundle(url);
  // An existing bundle that failed to load early gets the usual attempts now.
  return (await early) ?? (locale in hashes ? fetchBundle(url) : null);
}
