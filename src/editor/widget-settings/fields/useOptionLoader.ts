/** Connects a paged select with an option loader, which may skip some of the server's entries. */
import { useRef } from 'react';
import type { LoadOptions } from '~/ui/widgets/select/usePagedOptions';
import { type OptionLoader, PAGE_SIZE, type PagedOptions } from '../common/optionLoaders';

export function useOptionLoader<Option>(load: OptionLoader<Option>): LoadOptions<Option> {
  const offsets = useRef(new Map<string, number>());

  return async (search, loadedOptions) => {
    const loaded = loadedOptions as readonly Option[];
    const options: Option[] = [];
    let offset = loaded.length ? (offsets.current.get(search) ?? loaded.length) : 0;
    let page: PagedOptions<Option>;
    // Load until the menu is long enough to scroll. Otherwise it would never request the next page.
    do {
      page = await load(search, [...loaded, ...options], offset);
      const received = page.received ?? page.options.length;
      options.push(...page.options);
      offset += received;
      if (!received) page = { ...page, hasMore: false };
    } while (page.hasMore && options.length < PAGE_SIZE);
    offsets.current.set(search, offset);
    return { ...page, options };
  };
}
