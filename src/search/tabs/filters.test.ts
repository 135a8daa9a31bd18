/*
 * Checks the pure functions behind the search filters: changing a selection, merging the available
 * options, and converting dates. Expected keys matter as much as values, because a filter without
 * values has to vanish from the selection. Nothing is rendered or requested.
 */
import { expect, test } from 'vitest';
import {
  changeDateRangeFilter,
  type DateRange,
  fromFilterDate,
  mergeFilterOptions,
  toFilterDate,
  toggleOptionFilter,
} from './filters';

const value = (id: string) => ({ id, title: id });

test('removes a filter without values', () => {
  // Both helpers start from this selection each time, so the expectations do not build on one
  // another.
  const prevSelectedFilters = { author: ['a'], updatedAt: { from: 'x' } };
  const { author, updatedAt } = prevSelectedFilters;
  const toggle = (id: string) =>
    toggleOptionFilter({
      prevSelectedFilters,
      specificFilter: author,
      filterKey: 'author',
      option: value(id),
    });
  const change = (option: DateRange) =>
    changeDateRangeFilter({ prevSelectedFilters, specificFilter: updatedAt, filterKey: 'updatedAt', option });

  expect(toggle('b')).toEqual({ author: ['a', 'b'], updatedAt });
  // The strict comparison also rejects an `author` key that is left as undefined.
  expect(toggle('a')).toStrictEqual({ updatedAt });
  expect(change({ to: 'y' })).toEqual({ author, updatedAt: { from: 'x', to: 'y' } });
  expect(change({ from: '' })).toStrictEqual({ author });
});

// Suggestions decide the keys if there are any, so the first case drops `newsChannel`. Without
// them, the descriptions supply the keys.
test.each([
  [{ author: [value('B'), value('A')] }, { author: ['A', 'B', 'C'] }],
  [{}, { author: ['A', 'C'], newsChannel: ['X'] }],
])('keeps selected values among the options (suggested: %j)', (filterSuggestions, expected) => {
  const filterDescriptions = { author: { C: value('C'), A: value('A') }, newsChannel: { X: value('X') } };
  const options = mergeFilterOptions({ entries: [], filterSuggestions, filterDescriptions });
  expect(Object.entries(options).map(([key, values]) => [key, values?.map(({ id }) => id)])).toEqual(
    Object.entries(expected),
  );
});

test('a selected day is sent as midnight in UTC, and shown as the same day', () => {
  expect(toFilterDate(new Date(2021, 2, 5, 23, 30))).toBe('2021-03-05T00:00:00.000Z');
  expect(fromFilterDate('2021-03-05T00:00:00.000Z')).toEqual(new Date(2021, 2, 5));
});
