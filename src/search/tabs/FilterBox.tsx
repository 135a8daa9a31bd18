/** The open filters of a tab: channels and authors for news, and a date range. */
import { type ReactNode, use } from 'react';
import { styled } from 'styled-components';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { FilterValue } from '~/foundation/server/records';
import { lazyComponent } from '~/ui/lazyComponent';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { FilterOptionItem } from '../parts/FilterOptionItem';
import type { SearchFilters } from '../searchResults';
import {
  changeDateRangeFilter,
  type FilterOptions,
  type OptionFilterKey,
  toggleOptionFilter,
} from './filters';
import { SearchTabsContext } from './SearchTabsContext';

const DateRangeFields = lazyComponent(async () => (await import('./DateRangeFields')).DateRangeFields, {
  placeholder: <div style={{ height: 92 }} />,
  renderFailure: retry => <LoadFailure onRetry={retry} />,
});

const hasDateFilter = () => FlagMgr.has(FeatureFlag.SEARCH_RESULTS_DATE_FILTERING);

export const hasFilterBox = (type: string) =>
  FlagMgr.has(FeatureFlag.SEARCH_RESULTS_FILTERING) &&
  (type === 'post' || (type === 'installation' && hasDateFilter()));

interface FilterBoxProps {
  type: string;
  suggestions: FilterOptions;
  onFilter: (filters: SearchFilters) => void;
}

export function FilterBox({ type, suggestions, onFilter }: FilterBoxProps) {
  const { selectedFilters, setSelectedFilters } = use(SearchTabsContext);
  const filters = selectedFilters[type] ?? {};

  const apply = (changed: SearchFilters) => {
    onFilter(changed);
    setSelectedFilters({ ...selectedFilters, [type]: changed });
  };

  const renderOptions = (key: OptionFilterKey, title: string) => {
    const options = type === 'post' && suggestions[key];
    return (
      options && (
        <FilterOptionsColumn
          title={title}
          options={options}
          selectedOptions={filters[key]}
          onChange={({ id }) => apply(toggleOptionFilter(filters, key, id))}
        />
      )
    );
  };

  return (
    <BoxStyled>
      {renderOptions('newsChannel', we.i18n.get('searchResult.filtering.channel'))}
      {renderOptions('author', we.i18n.get('searchResult.filtering.author'))}
      {hasDateFilter() && (
        <FilterColumn title={we.i18n.get('searchResult.filtering.date')}>
          <DateRangeFields
            selectedDates={filters.updatedAt}
            onChange={change => apply(changeDateRangeFilter(filters, change))}
          />
        </FilterColumn>
      )}
    </BoxStyled>
  );
}

interface FilterOptionsColumnProps {
  title: string;
  options: FilterValue[];
  selectedOptions?: string[];
  onChange: (option: FilterValue) => void;
}

const FilterOptionsColumn = ({
  title,
  options,
  selectedOptions = [],
  onChange,
}: FilterOptionsColumnProps) => (
  <FilterColumn title={title}>
    {options.length ? (
      <ul>
        {options.map(option => (
          <FilterOptionItem
            key={option.id}
            title={option.title}
            checked={selectedOptions.includes(option.id)}
            onChange={() => onChange(option)}
          />
        ))}
      </ul>
    ) : (
      <p>{we.i18n.get('searchResult.filtering.empty')}</p>
    )}
  </FilterColumn>
);

const FilterColumn = ({ title, children }: { title: string; children: ReactNode }) => (
  <ColumnStyled role="group" aria-label={title}>
    <h2>{title}:</h2>
    {children}
  </ColumnStyled>
);

const BoxStyled = styled.div`
  display: grid;
  grid-template-columns: repeat(auto-fill, minmax(max(170px, 30%), 1fr));
  gap: 12px 20px;
  margin-bottom: 8px;
  padding: 8px 0 12px;
  border-bottom: 1px solid var(--hairline);
`;

const ColumnStyled = styled.div`
  min-width: 0;
  font-size: 14px;

  > h2 {
    margin-bottom: 4px;
    font-weight: 600;
  }

  /* Half a row shows that the list goes on. */
  > ul {
    overflow-y: auto;
    max-height: ${5.5 * 35}px;
    margin: 0;
    padding: 0;
    list-style: none;
    scrollbar-width: thin;
  }

  > p {
    color: var(--text-tertiary);
    line-height: 35px;
  }
`;
