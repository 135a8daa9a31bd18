// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { getDropdownLimit, getFlyoutLayout } from './getFlyoutLayout';
import { measurePages } from './measurePages';

// A page is filled up to and including its full width. With widths 100, 100, 50, 100, 300, 20 and
// room 200, the first two fit exactly, so entry 2 starts a page at x 200. Entries 2 and 3 take
// 150, and entry 4 starts the next page at 350.
test.each([
  [[100, 100], 200, [{ index: 0, x: 0 }]],
  [
    [100, 100, 50, 100, 300, 20],
    200,
    [
      { index: 0, x: 0 },
      { index: 2, x: 200 },
      { index: 4, x: 350 },
      { index: 5, x: 650 },
    ],
  ],
])('measures pages for entries of the widths %j in %i px', (widths, room, pages) => {
  expect(measurePages(widths, room)).toEqual(pages);
});

// The limit depends on both arguments and may exceed the number of entries: 5 entries at 900 px
// give 6.
test.each([
  [185, 3, 0],
  [600, 20, 9],
  [900, 20, 14],
  [900, 5, 6],
])('in a window %i px high, a menu with %i entries shows at most %i', (height, count, limit) => {
  window.innerHeight = height;
  expect(getDropdownLimit(count)).toBe(limit);
});

// The heights with one column are 48 px per entry plus 16, as in 5 × 48 + 16 = 256. For 20 entries
// that would be 976, and the expected result is two columns.
test.each([
  [5, 0, { height: 256, columns: 1, marginTop: 96, shouldShowMore: false }],
  [12, 13, { height: 592, columns: 1, marginTop: -72, shouldShowMore: false }],
  [18, 13, { height: 880, columns: 1, marginTop: -216, shouldShowMore: false }],
  [20, 0, { height: 895, columns: 2, marginTop: 24, shouldShowMore: false }],
  [22, 0, { height: 895, columns: 2, marginTop: 0, shouldShowMore: false }],
  [40, 0, { height: 895, columns: 2, marginTop: 24, shouldShowMore: true }],
])('the flyout with %i entries, opened at entry %i, fits the window', (items, index, layout) => {
  window.innerHeight = 1000;
  expect(getFlyoutLayout(Array(items).fill(null), index)).toEqual({ items, ...layout });
});
