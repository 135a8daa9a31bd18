/** The rules of the search filters: which options are offered, and what a choice does to the selection. */
import type { FilterValue } from '~/foundation/server/records';
import type { SearchFilters, ShownResult } from '../searchResults';

export type OptionFilterKey = 'newsChannel' | 'author';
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

/** A key is present only while it holds something. */
export function toggleOptionFilter(
  filters: SearchFilters,
  filterKey: OptionFilterKey,
  id: string,
): SearchFilters {
  const { [filterKey]: selected = [], ...others } = filters;
  const ids = selected.includes(id) ? selected.filter(other => other !== id) : [...selected, id];
  return ids.length ? { ...others, [filterKey]: ids } : others;
}

/** An empty text removes that end of the range. */
export function changeDateRangeFilter(filters: SearchFilters, change: DateRange): SearchFilters {
  const { updatedAt, ...others } = filters;
  const ends = Object.entries({ ...updatedAt, ...change }).filter(([, date]) => date);
  return ends.length ? { ...others, updatedAt: Object.fromEntries(ends) } : others;
}

export const countFilters = ({ newsChannel = [], author = [], updatedAt }: SearchFilters = {}) =>
  newsChannel.length + author.length + (updatedAt ? 1 : 0);

/** The local calendar date, written as if it were UTC: the same text in every time zone. */
export const toFilterDate = (date: Date | null) =>
  date ? new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())).toISOString() : '';

export const fromFilterDate = (text?: string) => (text ? new Date(`${text.slice(0, 10)}T00:00`) : null);
