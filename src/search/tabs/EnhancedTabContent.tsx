/** The bar above the results of one type, with filters and sort order. */
import { type ReactNode, useState } from 'react';
import { styled } from 'styled-components';
import {
  getSearchResultTotal,
  getSortType,
  hasSearchResults,
  type SearchFilters,
  type SearchSort,
  type ShownResult,
} from '../searchResults';
import { FilterBox, hasFilterBox } from './FilterBox';
import { FilterToggle } from './FilterToggle';
import { mergeFilterOptions } from './filters';
import { SortingDropdown, type SortOption } from './SortingDropdown';

/**
 * Puts a bar with the filter control and the sort order above the results passed as children. The
 * search type and the query are read from the request in the data. FilterToggle flips a local open
 * state, which decides whether FilterBox is mounted below the bar, and both pass changed filters
 * to the same `onFilter`.
 */
interface EnhancedTabContentProps {
  data: ShownResult;
  /**
   * An empty list hides the dropdown.
   */
  options: SortOption[];
  onSort: (sort: SearchSort) => void;
  onFilter: (filters: SearchFilters) => void;
  children: ReactNode;
}

export function EnhancedTabContent({ data, options, onSort, onFilter, children }: EnhancedTabContentProps) {
  // Lost when the component is mounted anew, which closes the box. The selected filters are kept
  // in SearchTabsContext instead.
  const [isOpen, setIsOpen] = useState(false);
  // Several types are joined to a key such as "post,user", which has no filter box. Without a
  // request the type is empty, and the count is shown as well.
  const type = data.request?.types.join(',') ?? '';
  return (
    <>
      <EnhancedTabContentStyled>
        {hasFilterBox(type) ? (
          <FilterToggle type={type} onFilter={onFilter} onToggle={() => setIsOpen(!isOpen)} active={isOpen} />
        ) : (
          <ShowingResultsCount data={data} />
        )}
        <SortingDropdown
          searchType={type}
          searchQuery={data.request?.q}
          sortType={getSortType(data)}
          options={options}
          onSort={onSort}
        />
      </EnhancedTabContentStyled>
      {isOpen && <FilterBox type={type} suggestions={mergeFilterOptions(data)} onFilter={onFilter} />}
      {children}
    </>
  );
}

/**
 * Renders nothing if the total is 0. With 20 loaded entries of 57, the text gets 20 and 57.
 */
const ShowingResultsCount = ({ data }: { data: ShownResult }) =>
  hasSearchResults(data) && (
    <h2>{we.i18n.get('pagination.showing', [data.entries.length, getSearchResultTotal(data)])}</h2>
  );

/**
 * The `:empty` rule removes the bar and its border if there is neither a count nor a dropdown.
 */
const EnhancedTabContentStyled = styled.div`
  display: flex;
  flex-wrap: wrap;
  align-items: center;
  gap: 4px 16px;
  min-height: 63px;
  margin-bottom: 8px;
  padding: 9px 0;
  border-bottom: 1px solid var(--hairline);

  &:empty {
    display: none;
  }

  > h2 {
    color: var(--text-secondary);
    font-size: 14px;
    font-weight: 500;
  }
`;
