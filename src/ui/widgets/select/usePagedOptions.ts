/** The options of a select that asks the server for them, page by page and again for each search. */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GroupBase, OptionsOrGroups } from 'react-select';

export interface OptionPage<Option, Group extends GroupBase<Option> = GroupBase<Option>> {
  options: OptionsOrGroups<Option, Group>;
  /** The end of the menu loads the next page. */
  hasMore?: boolean;
}

/** Gets the options that are already there, to tell which page comes next. */
export type LoadOptions<Option, Group extends GroupBase<Option> = GroupBase<Option>> = (
  search: string,
  loaded: OptionsOrGroups<Option, Group>,
) => PromiseLike<OptionPage<Option, Group>>;

const SEARCH_DELAY = 200;

/** `version`: another value loads the first page anew. */
export function usePagedOptions<Option, Group extends GroupBase<Option>>(
  load: LoadOptions<Option, Group>,
  version?: unknown,
) {
  const [inputValue, setInputValue] = useState('');
  const [isLoading, setIsLoading] = useState(true);
  const [page, setPage] = useState<OptionPage<Option, Group> & { search?: string }>({ options: [] });
  const lastRequest = useRef(0);

  const loadPage = async (loaded: OptionsOrGroups<Option, Group>) => {
    lastRequest.current += 1;
    const request = lastRequest.current;
    setIsLoading(true);
    let next: OptionPage<Option, Group> = { options: [] };
    try {
      next = await load(inputValue, loaded);
    } finally {
      if (request === lastRequest.current) {
        setPage({ ...next, options: [...loaded, ...next.options], search: inputValue });
        setIsLoading(false);
      }
    }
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

  return {
    inputValue,
    setInputValue,
    isLoading,
    options: page.options,
    /** The options still belong to the former search. */
    isStale: page.search !== inputValue,
    loadMore: () => {
      if (page.hasMore && !isLoading) void loadPage(page.options);
    },
  };
}
