/** Converts search terms between the field, the URL and the request. */
import { sanitizeTitle } from '~/navigation/menus/menuItemUtil';
import { getRoutablePath } from '~/navigation/router/paths';
import { decodeHTML } from '~/ui/util/ui/html';

/** The typed text without markup, HTML-encoded. */
export const prepareTerm = (text: string) => sanitizeTitle(text.trim(), { encodeHTML: true });

/** Converts a prepared term back to the typed text. */
export const decodeTerm = (term: string) => decodeHTML(term) ?? '';

export function getSearchPath(term: string): string {
  // Browsers remove these segments from paths.
  if (term === '.' || term === '..') return '/search/';
  const path = `search/${encodeURIComponent(term)}`;
  // The router treats words like "overlay" as commands, unless one of their letters is encoded.
  const isReserved = !!term && (term === 'overlay' || getRoutablePath(path) !== path);
  if (!isReserved) return `/${path}`;
  return `/search/%${term.charCodeAt(0).toString(16).toUpperCase()}${encodeURIComponent(term.slice(1))}`;
}

/** Reads the term from a path segment. Invalid percent-encoding is left unchanged. */
export function parseSearchSegment(segment: string): string {
  let text = segment;
  try {
    text = decodeURIComponent(segment);
  } catch {}
  return decodeTerm(sanitizeTitle(text));
}

export const getSearchPlaceholder = () => we.i18n.get('search.placeholder', [we.i18n.get('app.title')]);
