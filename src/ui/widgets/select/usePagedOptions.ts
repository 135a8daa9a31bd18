/** Loads the options of a select from the server, page by page and again for each search. */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GroupBase, OptionsOrGroups } from 'react-select';

export interface OptionPage<Option, Group extends GroupBase<Option> = GroupBase<Option>> {
  options: OptionsOrGroups<Option, Group>;
  /** If true, scrolling to the end of the menu loads the next page. */
  hasMore?: boolean;
  /** Treated like a rejection: the menu shows the failure and offers to retry. */
  hasFailed?: boolean;
}

/** Receives the options loaded so far, to determine the next page. */
export type LoadOptions<Option, Group extends GroupBase<Option> = GroupBase<Option>> = (
  search: string,
  loaded: OptionsOrGroups<Option, Group>,
) => PromiseLike<OptionPage<Option, Group>>;

const SEARCH_DELAY = 200;

/** When `version` changes, the first page is loaded again. */
export function usePagedOptions<Option, Group extends GroupBase<Option>>(
  load: LoadOptions<Option, Group>,
  version?: unknown,
) {
  const [inputValue, setInputValue] = useState('');
  const [isLoading, setIsLoading] = useState(true);
  const [page, setPage] = useState<OptionPage<Option, Group> & { search?: string }>({ options: [] });
  const lastRequest = useRef(0);
  const continuedPage = useRef<object>(undefined);

  const loadPage = async (loaded: OptionsOrGroups<Option, Group>) => {
    lastRequest.current += 1;
    const request = lastRequest.current;
    setIsLoading(true);
    let next: OptionPage<Option, Group>;
    try {
      next = await load(inputValue, loaded);
    } catch {
      next = { options: [], hasFailed: true };
    }
    if (request !== lastRequest.current) return;
    setPage({ ...next, options: [...loaded, ...next.options], search: inputValue });
    setIsLoading(false);
  };
  const loadFirstPage = useEffectEvent(() => loadPage([]));

  // biome-ignore lint/correctness/useExhaustiveDependencies: another version is a reason to load
  useEffect(() => {
    const timer = setTimeout(loadFirstPage, inputValue ? SEARCH_DELAY : 0);
    return () => {
      clearTimeout(timer);
      lastRequest.current += 1;
    };
  }, [inputValue, version]);

  const isStale = page.search !== inputValue;
  const isSettled = !isLoading && !isStale;
  const loadNextPage = () => {
    // Several scroll events may fire before the next render.
    if (continuedPage.current !== page) void loadPage(page.options);
    continuedPage.current = page;
  };
  return {
    inputValue,
    setInputValue,
    isLoading: !isSettled,
    options: page.options,
    /** The options still belong to the previous search. */
    isStale,
    loadMore: isSettled && page.hasMore && !page.hasFailed ? loadNextPage : undefined,
    retry: isSettled && page.hasFailed ? loadNextPage : undefined,
  };
}
