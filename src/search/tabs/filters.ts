/** The rules of the search filters: which options are offered, and what a choice does to the selection. */
import type { FilterValue } from '~/foundation/server/records';
import type { SearchFilters, ShownResult } from '../searchResults';

export type FilterKey = keyof SearchFilters;
export type OptionFilterKey = Exclude<FilterKey, 'updatedAt'>;
export type DateRange = NonNullable<SearchFilters['updatedAt']>;
export type FilterOptions = Record<string, FilterValue[] | undefined>;

/** The suggestions plus the selected values that they lack, sorted by title. */
export function mergeFilterOptions({
  filterSuggestions = {},
  filterDescriptions = {},
}: ShownResult): FilterOptions {
  const keys = Object.keys(Object.keys(filterSuggestions).length ? filterSuggestions : filterDescriptions);
  return Object.fromEntries(
    keys.map(key => {
      const suggested = filterSuggestions[key] ?? [];
      const described = Object.values(filterDescriptions[key] ?? {});
      const options = [
        ...suggested,
        ...described.filter(({ id }) => !suggested.some(other => other.id === id)),
      ];
      return [key, options.sort((one, other) => one.title.localeCompare(other.title))];
    }),
  );
}

export interface FilterChange<Key extends FilterKey, Option> {
  prevSelectedFilters?: SearchFilters;
  /** The value that `prevSelectedFilters` holds under `filterKey`. */
  specificFilter?: SearchFilters[Key];
  filterKey: Key;
  option: Option;
}

/** A key is present only while it holds something. */
export function toggleOptionFilter({
  prevSelectedFilters = {},
  specificFilter = [],
  filterKey,
  option: { id },
}: FilterChange<OptionFilterKey, FilterValue>): SearchFilters {
  const { [filterKey]: _, ...others } = prevSelectedFilters;
  const ids = specificFilter.includes(id)
    ? specificFilter.filter(other => other !== id)
    : [...specificFilter, id];
  return ids.length ? { ...others, [filterKey]: ids } : others;
}

/** An empty text removes that end of the range. */
export function changeDateRangeFilter({
  prevSelectedFilters = {},
  specificFilter,
  filterKey,
  option,
}: FilterChange<'updatedAt', DateRange>): SearchFilters {
  const { [filterKey]: _, ...others } = prevSelectedFilters;
  const ends = Object.entries({ ...specificFilter, ...option }).filter(([, date]) => date);
  return ends.length ? { ...others, [filterKey]: Object.fromEntries(ends) } : others;
}

const dateFilter = {
  getLabel: () => we.i18n.get('searchResult.filtering.date'),
  change: changeDateRangeFilter,
};

/** By search type and filter key. */
export const filterDefinitions = {
  post: {
    newsChannel: {
      getLabel: () => we.i18n.get('searchResult.filtering.channel'),
      change: toggleOptionFilter,
    },
    author: { getLabel: () => we.i18n.get('searchResult.filtering.author'), change: toggleOptionFilter },
    updatedAt: dateFilter,
  },
  installation: { updatedAt: dateFilter },
};

export const countFilters = ({ newsChannel = [], author = [], updatedAt }: SearchFilters = {}) =>
  newsChannel.length + author.length + (updatedAt ? 1 : 0);

/** The local calendar date, written as if it were UTC: the same text in every time zone. */
export const toFilterDate = (date: Date | null) =>
  date ? new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())).toISOString() : '';

export const fromFilterDate = (text?: string) => (text ? new Date(`${text.slice(0, 10)}T00:00`) : null);
