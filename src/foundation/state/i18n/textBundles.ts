/** Fetches the text bundles. It needs no configuration, so the entry can begin with it. */
import { fetchWithRetry } from '../../app/fetchWithRetry';
import { localFilePath } from '../../runtime/localFilePath';
import type { Locale, TextBundle } from '../../server/records';

export const fallbackLocale = 'en_US';
/** Unprefixed in the storage: the last start used the informal German texts. */
export const informalTextsKey = 'informal-texts';

/** From the build, for each locale that has texts. With its hash in the query a bundle is cached for good. */
const hashes: Record<Locale, string | undefined> = JSON.parse(process.env.TEXT_HASHES ?? '{}');

const preloaded = new Map<string, Promise<TextBundle | null>>();

export const getBundleFolders = (frontEnd: string) => [`${frontEnd}js/resources/`, 'js/shared/resources/'];

function getURL(folder: string, locale: Locale) {
  const hash = hashes[locale];
  return localFilePath(`${folder}ixa.${locale}.json${hash ? `?hash=${hash}` : ''}`);
}

const fetchBundle = (url: string): Promise<TextBundle | null> =>
  fetchWithRetry(url)
    .then(response => response.json())
    .catch(() => null);

/** For a locale that the build has no texts for, the English ones come along. */
export function preloadBundles(frontEnd: string, locale: Locale) {
  for (const wanted of new Set([locale, hashes[locale] ? locale : fallbackLocale])) {
    for (const folder of getBundleFolders(frontEnd)) {
      const url = getURL(folder, wanted);
      preloaded.set(url, fetchBundle(url));
    }
  }
}

/** Null for a bundle that is missing or no JSON. */
export async function readBundle(folder: string, locale: Locale): Promise<TextBundle | null> {
  const url = getURL(folder, locale);
  const early = preloaded.get(url);
  preloaded.delete(url);
  if (!early) return fetchBundle(url);
  // One that should be there gets the attempts that it would have had at this point.
  return (await early) ?? (hashes[locale] ? fetchBundle(url) : null);
}
