/** The select for the sort order of a tab's results. */
import { use, useEffect, useId, useRef } from 'react';
import type { SelectInstance } from 'react-select';
import { styled } from 'styled-components';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { NativeSelect } from '~/ui/widgets/select/NativeSelect';
import type { SearchSort, ShownResult } from '../searchResults';
import { RESULTS_PAGE_SOURCE, useSearchTracking } from '../useSearchTracking';
import { SearchTabsContext } from './SearchTabsContext';

/**
 * Offers the sort orders of a search type and passes a newly chosen one to `onSort`.
 * `getSortOptions` decides what is offered, and the dropdown renders nothing for an empty list.
 * The choice is not stored here: the select shows the order of the current results, so it changes
 * only when `sortType` does. While results are loading the select is disabled, and an effect then
 * restores its focus.
 */
export type SortOption = SearchSort & { value: string; label: string };

/**
 * The type is also the value of the option. The other fields of the sort are kept, because the
 * whole option is later passed to `onSort`.
 */
const toOption = (sort: SearchSort, label: string): SortOption => ({ ...sort, value: sort.type, label });

/** Returns an empty list if there is nothing to sort. */
export function getSortOptions({ entries, request }: ShownResult): SortOption[] {
  // Fewer than two entries look the same in any order.
  if (!FlagMgr.has(FeatureFlag.SEARCH_RESULTS_SORTING) || entries.length < 2) return [];
  const relevance = toOption({ type: 'relevance' }, we.i18n.get('searchResult.sorting.most-relevant'));
  const recent = toOption({ type: 'recent' }, we.i18n.get('searchResult.sorting.most-recent'));
  const alphabetical = toOption(
    { type: 'alphabetical', asc: true },
    we.i18n.get('searchResult.sorting.alphabetically'),
  );
  // Relevance comes first in each list, because the dropdown falls back to the first option if the
  // results have no matching sort type. A request for several types has a key such as "post,user"
  // and gets no options.
  const sortingOptionsByType: Record<string, SortOption[] | undefined> = {
    installation: [relevance, recent],
    post: [relevance, recent],
    user: [relevance, alphabetical],
    launchpadApp: [relevance, alphabetical],
  };
  return sortingOptionsByType[request?.types.join(',') ?? ''] ?? [];
}

interface SortingDropdownProps {
  searchType: string;
  searchQuery?: string;
  /** The sort order of the shown results. */
  sortType: string;
  options: SortOption[];
  onSort: (sort: SearchSort) => void;
}

export function SortingDropdown({
  searchType,
  searchQuery = '',
  sortType,
  options,
  onSort,
}: SortingDropdownProps) {
  const { loading } = use(SearchTabsContext);
  const { trackActivity } = useSearchTracking();
  const id = useId();
  const select = useRef<SelectInstance<SortOption>>(null);
  // Set only when a new order is chosen here, so that the end of another search, such as one for a
  // filter, does not move the focus to the select.
  const isSorting = useRef(false);

  // The select loses the focus while it is disabled for loading.
  useEffect(() => {
    if (loading || !isSorting.current) return;
    isSorting.current = false;
    // The body is the active element when nothing has the focus. If the user has moved on to
    // another control, the focus stays there.
    if (document.activeElement === document.body) select.current?.focus();
  }, [loading]);

  // Has to follow the hooks, because React needs the same hooks in each render.
  if (!options.length) return null;

  const choose = (option: SortOption | null) => {
    // The select passes null for a cleared selection.
    if (!option) return;
    // Choosing the current order again is tracked but starts no search. Setting the flag in that
    // case would leave it on until some later search ends.
    if (option.type !== sortType) {
      isSorting.current = true;
      onSort(option);
    }
    trackActivity(ActivityTracker.EVENTS.SEARCH_SORTING_APPLIED, {
      source: RESULTS_PAGE_SOURCE,
      searchTermLength: searchQuery.length,
      sortType: option.type,
      searchTabType: searchType,
    });
  };

  return (
    <SortingDropdownStyled>
      <label htmlFor={id}>{we.i18n.get('searchResult.sorting.label')}:</label>
      <NativeSelect
        native={false}
        selectRef={select}
        inputId={id}
        options={options}
        value={options.find(({ type }) => type === sortType) ?? options[0]}
        isDisabled={loading}
        autoFocus
        onChange={choose}
      />
    </SortingDropdownStyled>
  );
}

/**
 * The automatic margin moves the dropdown to the right end of the bar.
 */
const SortingDropdownStyled = styled.div`
  display: flex;
  align-items: center;
  gap: 8px;
  margin-left: auto;
  font-size: 14px;

  > label {
    color: var(--text-tertiary);
  }

  > div {
    min-width: 200px;
  }
`;
