/** The logic of the search filters: the available options, and how a change affects the selection. */
import type { FilterValue } from '~/foundation/server/records';
import type { SearchFilters, ShownResult } from '../searchResults';

export type FilterKey = keyof SearchFilters;
export type OptionFilterKey = Exclude<FilterKey, 'updatedAt'>;
export type DateRange = NonNullable<SearchFilters['updatedAt']>;
export type FilterOptions = Record<string, FilterValue[] | undefined>;

/** The suggestions and all selected values that they do not include, sorted by title. */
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
  /** The current value of `filterKey` in `prevSelectedFilters`. */
  specificFilter?: SearchFilters[Key];
  filterKey: Key;
  option: Option;
}

/** Removes the key when its last value is removed. */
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

/** An empty string removes that end of the range. */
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

/** The local calendar date at midnight UTC, so that it is the same text in every time zone. */
export const toFilterDate = (date: Date | null) =>
  date ? new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())).toISOString() : '';

export const fromFilterDate = (text?: string) => (text ? new Date(`${text.slice(0, 10)}T00:00`) : null);
