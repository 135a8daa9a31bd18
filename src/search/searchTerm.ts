/** A search term between the field, the URL and the request. */
import { sanitizeTitle } from '~/navigation/menus/menuItemUtil';
import { getRoutablePath } from '~/navigation/router/paths';
import { decodeHTML } from '~/ui/util/ui/html';

/** The typed text without markup, HTML-encoded. */
export const prepareTerm = (text: string) => sanitizeTitle(text.trim(), { encodeHTML: true });

/** A prepared term as the user typed it. */
export const decodeTerm = (term: string) => decodeHTML(term) ?? '';

export function getSearchPath(term: string): string {
  // The browser would resolve these segments away.
  if (term === '.' || term === '..') return '/search/';
  const path = `search/${encodeURIComponent(term)}`;
  // The router gives words like "overlay" a meaning of their own, unless a letter is encoded.
  const isReserved = !!term && (term === 'overlay' || getRoutablePath(path) !== path);
  if (!isReserved) return `/${path}`;
  return `/search/%${term.charCodeAt(0).toString(16).toUpperCase()}${encodeURIComponent(term.slice(1))}`;
}

/** The term in a path segment; a segment that is not valid percent-encoding is taken as it is. */
export function parseSearchSegment(segment: string): string {
  let text = segment;
  try {
    text = decodeURIComponent(segment);
  } catch {}
  return decodeTerm(sanitizeTitle(text));
}

export const getSearchPlaceholder = () => we.i18n.get('search.placeholder', [we.i18n.get('app.title')]);
