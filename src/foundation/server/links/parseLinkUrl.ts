/** Splits an absolute address into its parts. */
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

/** Null without scheme or host: a relative address leads nowhere. */
export function parseLinkUrl(url: string): ParsedLinkUrl | null {
  const [, scheme, host, path = '', query = '', fragment = ''] = generic.exec(url) ?? [];
  return scheme && host ? { scheme, host, path, query, fragment, url } : null;
}
