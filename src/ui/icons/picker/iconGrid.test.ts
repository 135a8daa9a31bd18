// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { getTarget, type Move } from './iconGrid';
import { iconOptions } from './iconOptions';

// With nothing focused, the index -1 enters the sums as it is: "down" gives -1 + 8 = 7. Vertical
// moves stop at the ends (15 + 8 = 23 becomes 19), while horizontal ones wrap around, past the
// clear option at 0.
test.each<[Move, current: number, clearable: number | undefined, plain: number | undefined]>([
  ['right', -1, 0, 0],
  ['down', -1, 7, 7],
  ['left', -1, 19, 19],
  ['up', -1, 0, 0],
  ['left', 0, undefined, 19],
  ['right', 0, undefined, 1],
  ['down', 0, 1, 8],
  ['left', 1, 19, 0],
  ['right', 19, 1, 0],
  ['up', 5, 0, 0],
  ['down', 15, 19, 19],
  ['first', 5, 1, 0],
  ['last', 5, 19, 19],
  ['clear', 5, 0, undefined],
])('%s from option %i', (move, current, clearable, plain) => {
  const grid = { count: 20, current, itemsPerRow: 8 };
  expect(getTarget(move, { ...grid, isClearable: true })).toBe(clearable);
  expect(getTarget(move, { ...grid, isClearable: false })).toBe(plain);
});

// Reads the real generated glyphs, so a changed font configuration can affect this result.
test('offers no logos of external products', () => {
  const names = iconOptions.map(({ name }) => name);
  expect(names).toContain('home');
  expect(names).not.toContain('android');
});
