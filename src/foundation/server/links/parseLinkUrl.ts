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

/** Null without scheme or host: a relative URL leads nowhere. */
export function parseLinkUrl(url: string): ParsedLinkUrl | null {
  const [, scheme, host, path = '', query = '', fragment = ''] = generic.exec(url) ?? [];
  return scheme && host ? { scheme, host, path, query, fragment, url } : null;
}
