/** Opens the filter box of a tab, shows how many filters are set, and clears them. */
import { use, useRef } from 'react';
import { BadgeNumber } from '../parts/BadgeNumber';
import { FilterIcon, FilterIconWrapper, FilterText, FilterWrapper, TextButton } from '../parts/filterParts';
import type { SearchFilters } from '../searchResults';
import { countFilters } from './filters';
import { SearchTabsContext } from './SearchTabsContext';

/**
 * Combines the button that opens the filters with a badge for their number and a button that
 * clears them. The number comes from the filters of this type in SearchTabsContext, while the open
 * state belongs to the parent.
 */
interface FilterToggleProps {
  type: string;
  onFilter: (filters: SearchFilters) => void;
  onToggle: () => void;
  active: boolean;
}

export function FilterToggle({ type, onFilter, onToggle, active }: FilterToggleProps) {
  const { selectedFilters, setSelectedFilters } = use(SearchTabsContext);
  const toggle = useRef<HTMLButtonElement>(null);
  // Separates this type from the others, so that clearing can store the rest unchanged.
  const { [type]: filters, ...otherTypes } = selectedFilters;
  const count = countFilters(filters);

  const clear = () => {
    onFilter({});
    setSelectedFilters(otherTypes);
    // The clear button disappears when the count reaches 0, and the focus would be lost with it.
    toggle.current?.focus();
  };

  return (
    <>
      <FilterWrapper ref={toggle} aria-expanded={active} onClick={onToggle}>
        <FilterIconWrapper>
          <BadgeNumber amount={count}>
            <FilterIcon name="settings" />
          </BadgeNumber>
        </FilterIconWrapper>
        <FilterText>{we.i18n.get('searchResult.filtering.label')}</FilterText>
      </FilterWrapper>
      {count > 0 && <TextButton onClick={clear}>{we.i18n.get('searchResult.filtering.clear')}</TextButton>}
    </>
  );
}
