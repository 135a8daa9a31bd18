/** Reads and changes the query of URLs, relative ones included. */
const dummyBase = 'https://base.invalid';

let parsed: { search: string; params: URLSearchParams } | undefined;

/** The first value of the parameter, by default in the page's own URL. */
export function getQueryParam(name: string, search = window.location.search): string | null {
  if (parsed?.search !== search) parsed = { search, params: new URLSearchParams(search) };
  return parsed.params.get(name);
}

/** Returns path, query and fragment of the URL with the parameter set, without scheme and host. */
export function setQueryParam(url: string, name: string, value: string): string {
  const address = new URL(url, dummyBase);
  address.searchParams.set(name, value);
  return address.pathname + address.search + address.hash;
}

export const getSearchPart = (url: string): string => new URL(url, dummyBase).search;
