/** Loads the values of a filter: searched on the server, page by page while scrolling. */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { UsersApi } from '~/foundation/server/rest/UsersApi';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { useInfiniteScroll } from '~/ui/widgets/inputs/useInfiniteScroll';

const PAGE_SIZE = 60;
const usersApi = new UsersApi();

/** `filter` is the expression of the other filters. */
export function useFilterValues(slug: string, searchTerm: string, filter?: string) {
  const [values, setValues] = useState<string[]>([]);
  const [status, setStatus] = useState<'loading' | 'idle' | 'failed'>('loading');
  const cursor = useRef<string>(undefined);
  const request = useRef<AbortController>(undefined);

  /** Resolves to whether there are more values. */
  async function fetchData(isNew: boolean): Promise<boolean> {
    request.current?.abort();
    request.current = new AbortController();
    const { signal } = request.current;
    if (isNew) {
      cursor.current = undefined;
      setValues([]);
    }
    setStatus('loading');
    const params = { limit: PAGE_SIZE, after: cursor.current, query: searchTerm || undefined, filter };
    // An aborted request never settles, but the scroll helper waits for this promise.
    const aborted = new Promise<undefined>(resolve =>
      signal.addEventListener('abort', () => resolve(undefined)),
    );
    try {
      const page = await Promise.race([usersApi.getProfileFieldValues(slug, params, signal), aborted]);
      if (!page) return false;
      cursor.current = page.after_key;
      setValues(former => [...new Set([...former, ...(page.results ?? [])])]);
      setStatus('idle');
      setShouldLoadMoreAtBottom(!!page.after_key);
      return !!page.after_key;
    } catch (error) {
      setStatus('failed');
      defaultOnError(toErrorRecord(error));
      return false;
    }
  }

  const { onScroll, setShouldLoadMoreAtBottom } = useInfiniteScroll(() => fetchData(false));
  const restart = useEffectEvent(() => {
    setShouldLoadMoreAtBottom(false);
    void fetchData(true);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them starts the list again.
  useEffect(() => {
    restart();
    return () => request.current?.abort();
  }, [slug, searchTerm, filter]);

  return { values, status, onScroll, retry: () => void fetchData(false) };
}
