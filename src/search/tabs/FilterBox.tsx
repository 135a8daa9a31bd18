/** The open filters of a tab: channels and authors for news, and a date range. */
import { type ComponentType, use } from 'react';
import { styled } from 'styled-components';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { SearchFilters } from '../searchResults';
import { DateFilterColumn, FilterOptionsColumn } from './filterColumns';
import { type FilterChange, type FilterKey, type FilterOptions, filterDefinitions } from './filters';
import { SearchTabsContext } from './SearchTabsContext';

/**
 * Offers the filters of a search type and applies each change at once. A map picks the columns for
 * the type, and `hasFilterBox` tells beforehand whether there are any to show. The columns pass
 * the change function of a filter definition to `getOnChange`. The resulting handler computes the
 * new filters of the type, passes them to `onFilter` and stores them in SearchTabsContext, from
 * which the columns get them back.
 */
interface ColumnsProps {
  suggestions: FilterOptions;
  filters: SearchFilters;
  /** Returns the change handler of a column, given the function that applies its changes. */
  getOnChange<Key extends FilterKey, Option>(
    change: (change: FilterChange<Key, Option>) => SearchFilters,
  ): (filterKey: Key, option: Option) => void;
}

/**
 * A function, so that the flag is read when needed and not when the module is loaded.
 */
const hasDateFilter = () => FlagMgr.has(FeatureFlag.SEARCH_RESULTS_DATE_FILTERING);

/**
 * Channels and authors get a column only if there are suggestions under their key. The date column
 * needs no suggestions and depends on its flag alone.
 */
function PostColumns(props: ColumnsProps) {
  const { suggestions, filters, getOnChange } = props;
  const definitions = filterDefinitions.post;
  return (
    <>
      {(['newsChannel', 'author'] as const).map(
        key =>
          suggestions[key] && (
            <FilterOptionsColumn
              key={key}
              type={key}
              title={definitions[key].getLabel()}
              initialOptions={suggestions[key]}
              selectedOptions={filters[key]}
              onChange={getOnChange(definitions[key].change)}
            />
          ),
      )}
      {hasDateFilter() && renderDateColumn(props, definitions.updatedAt)}
    </>
  );
}

/**
 * Called as a plain function by both types. Each passes its own definition, but the filter key is
 * `updatedAt` for both.
 */
const renderDateColumn = (
  { filters, getOnChange }: ColumnsProps,
  { getLabel, change }: typeof filterDefinitions.post.updatedAt,
) => (
  <DateFilterColumn
    type="updatedAt"
    title={getLabel()}
    selectedDates={filters.updatedAt}
    onChange={getOnChange(change)}
  />
);

/**
 * The keys are the joined types of a request. A type without an entry has no filters.
 */
const filterBoxByType: Record<string, ComponentType<ColumnsProps> | undefined> = {
  post: PostColumns,
  installation: props => renderDateColumn(props, filterDefinitions.installation.updatedAt),
};

/**
 * The date is the only filter for installations, so without its flag their box would be empty and
 * is not offered. Posts keep their box for channels and authors.
 */
export const hasFilterBox = (type: string) =>
  FlagMgr.has(FeatureFlag.SEARCH_RESULTS_FILTERING) &&
  !!filterBoxByType[type] &&
  (type !== 'installation' || hasDateFilter());

interface FilterBoxProps {
  type: string;
  suggestions: FilterOptions;
  onFilter: (filters: SearchFilters) => void;
}

export function FilterBox({ type, suggestions, onFilter }: FilterBoxProps) {
  const { selectedFilters, setSelectedFilters } = use(SearchTabsContext);
  // A type without selected filters may have no entry; the change function then starts from an
  // empty object.
  const filters = selectedFilters[type] ?? {};
  const Columns = filterBoxByType[type];

  const getOnChange: ColumnsProps['getOnChange'] = change => (filterKey, option) => {
    const changed = change({
      prevSelectedFilters: filters,
      specificFilter: filters[filterKey],
      filterKey,
      option,
    });
    // SearchResultsTabsView drops selected filters as soon as nothing is loading. The search
    // therefore has to start in the same event in which they are stored.
    onFilter(changed);
    // Setting replaces the filters of all types, so those of the other tabs are copied along.
    setSelectedFilters({ ...selectedFilters, [type]: changed });
  };

  return (
    <BoxStyled>
      {Columns && <Columns suggestions={suggestions} filters={filters} getOnChange={getOnChange} />}
    </BoxStyled>
  );
}

/**
 * At most three columns fit in a row, because four of 30% would exceed the width. In a box of
 * 500px, 30% is only 150px, so the minimum of 170px applies and two columns fit.
 */
const BoxStyled = styled.div`
  display: grid;
  grid-template-columns: repeat(auto-fill, minmax(max(170px, 30%), 1fr));
  gap: 12px 20px;
  margin-bottom: 8px;
  padding: 8px 0 12px;
  border-bottom: 1px solid var(--hairline);
`;
