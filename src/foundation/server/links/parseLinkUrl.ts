/** Splits an absolute URL into its parts. */
interface ParsedLinkUrl {
  scheme: string;
  host: string;
  path: string;
  /** Without "?". */
  query: string;
  /** Without "#". */
  fragment: string;
  url: string;
}

const generic = /^(?:([^:/?#]+):)?(?:\/\/([^/?#]*))?([^?#]*)(?:\?([^#]*))?(?:#(.*))?$/;

/** Returns null for a URL without scheme or host, so also for relative ones. */
export function parseLinkUrl(url: string): ParsedLinkUrl | null {
  const [, scheme, host, path = '', query = '', fragment = ''] = generic.exec(url) ?? [];
  return scheme && host ? { scheme, host, path, query, fragment, url } : null;
}
