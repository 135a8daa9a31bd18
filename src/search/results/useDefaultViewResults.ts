/** Runs the default view's search whenever its query changes, and loads further pages of its two sections. */
import { useCallback, useEffect, useRef, useState } from 'react';
import { App } from '~/foundation/app/App';
import type { SearchRequest } from '~/foundation/server/records';
import { returnToPlace } from '~/navigation/returnToPlace';
import { TOP_RESULT_TYPES } from '../SearchConstants';
import type { SearchMultiClient } from '../SearchMultiClient';
import { EMPTY_SEARCH_RESULTS, type SearchStatus, type ShownResult } from '../searchResults';

export interface DefaultViewSearch {
  query: string;
  /** By default requests the content first, then the users. */
  search: SearchMultiClient['search'];
  abortSearch: () => void;
}

type SectionName = 'content' | 'users';
type State = Record<SectionName, ShownResult> & { status: SearchStatus; error?: unknown };

const [empty] = EMPTY_SEARCH_RESULTS;
const noResults = { content: empty, users: empty };

/** On desktops a result replaces the page. Keeping the last results lets Back restore all their pages. */
let last: { query: string; state: State } | undefined;

const getPageRequest = (name: SectionName): SearchRequest =>
  name === 'content'
    ? { types: TOP_RESULT_TYPES, limit: 30 }
    : { types: ['user'], limit: App.isMobile ? 4 : 10 };

export function useDefaultViewResults({ query, search, abortSearch }: DefaultViewSearch) {
  const [restored] = useState(() =>
    last?.query === query && returnToPlace.isReturning() ? last.state : undefined,
  );
  const [state, setState] = useState<State>(restored ?? { ...noResults, status: 'idle' });
  const isRestored = useRef(!!restored);
  /** Pages are loaded one after the other, because each call of `search` aborts the previous one. */
  const queue = useRef<Promise<unknown>>(Promise.resolve());

  const load = useCallback(() => {
    queue.current = Promise.resolve();
    setState({ ...noResults, status: 'pending' });
    search(query).then(
      ([content, users]) => setState({ content, users, status: 'fulfilled' }),
      error => setState({ ...noResults, status: 'rejected', error }),
    );
  }, [query, search]);

  useEffect(() => {
    if (!isRestored.current) load();
    isRestored.current = false;
    return abortSearch;
  }, [load, abortSearch]);

  useEffect(() => {
    if (state.status === 'fulfilled') last = { query, state };
  }, [query, state]);

  const loadMore = (name: SectionName) => {
    const loadPage = async () => {
      const [{ entries, cursor }] = await search(query, [
        { ...getPageRequest(name), cursor: state[name].cursor },
      ]);
      setState(old => ({
        ...old,
        [name]: { ...old[name], entries: [...old[name].entries, ...entries], cursor },
      }));
    };
    queue.current = queue.current.then(loadPage, loadPage);
    return queue.current;
  };

  return { ...state, loadMore, retry: load };
}
