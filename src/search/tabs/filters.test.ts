import { expect, test } from 'vitest';
import {
  changeDateRangeFilter,
  fromFilterDate,
  mergeFilterOptions,
  toFilterDate,
  toggleOptionFilter,
} from './filters';

const value = (id: string) => ({ id, title: id });

test('a filter key is present only while it holds something', () => {
  expect(toggleOptionFilter({ author: ['a'] }, 'author', 'b')).toEqual({ author: ['a', 'b'] });
  expect(toggleOptionFilter({ author: ['a'], newsChannel: ['c'] }, 'newsChannel', 'c')).toStrictEqual({
    author: ['a'],
  });
  expect(changeDateRangeFilter({ updatedAt: { from: 'x' } }, { to: 'y' })).toEqual({
    updatedAt: { from: 'x', to: 'y' },
  });
  expect(changeDateRangeFilter({ updatedAt: { from: 'x' } }, { from: '' })).toStrictEqual({});
});

test.each([
  [{ author: [value('B'), value('A')] }, { author: ['A', 'B', 'C'] }],
  [{}, { author: ['A', 'C'], newsChannel: ['X'] }],
])('selected values stay among the options (suggested: %j)', (filterSuggestions, expected) => {
  const filterDescriptions = { author: { C: value('C'), A: value('A') }, newsChannel: { X: value('X') } };
  const options = mergeFilterOptions({ entries: [], filterSuggestions, filterDescriptions });
  expect(Object.entries(options).map(([key, values]) => [key, values?.map(({ id }) => id)])).toEqual(
    Object.entries(expected),
  );
});

test('a picked day is sent as that day in UTC, and shown as that day', () => {
  expect(toFilterDate(new Date(2021, 2, 5, 23, 30))).toBe('2021-03-05T00:00:00.000Z');
  expect(fromFilterDate('2021-03-05T00:00:00.000Z')).toEqual(new Date(2021, 2, 5));
});
