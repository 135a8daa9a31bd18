/** Stores search term and filters in the URL on desktops, so that Back, reload and shared links restore them. */
import { useEffect, useRef, useState } from 'react';
import { App } from '~/foundation/app/App';
import { browserHistory } from '~/navigation/router/history';

/** Returns the JSON value of a query parameter, or undefined if it is missing or invalid. */
export function readURLValue(name: string, search = location.search): unknown {
  const item = search.split(/[?&]/).find(entry => entry.startsWith(`${name}=`));
  if (!item) return undefined;
  try {
    return JSON.parse(decodeURIComponent(item.slice(name.length + 1).replaceAll('+', ' ')));
  } catch {
    return undefined;
  }
}

/**
 * Returns a key that changes when a link or Back changes the query for the same path, for which the router keeps the
 * page.
 */
export function useURLStateKey(): number {
  const [key, setKey] = useState(0);
  useEffect(() => {
    if (App.isMobile) return;
    let shown = location.href;
    return browserHistory.subscribe(change => {
      const { pathname, search } = new URL(shown);
      if (change !== 'replace' && location.pathname === pathname && location.search !== search)
        setKey(former => former + 1);
      shown = location.href;
    });
  }, []);
  return key;
}

export function useURLSync(items: { key: string; value: unknown }[]) {
  const query = items
    .filter(({ value }) => value)
    .map(({ key, value }) => `${key}=${encodeURIComponent(JSON.stringify(value))}`)
    .join('&');
  const written = useRef(query);
  useEffect(() => {
    if (App.isMobile || query === written.current) return;
    written.current = query;
    browserHistory.replace(browserHistory.state.data, `${location.pathname}?${query}`);
  }, [query]);
}
