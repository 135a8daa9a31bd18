/** The layouts of a section. A grid type consists of the relative widths of its columns. */
import { joinMarkup, type Markup, markup } from '~/foundation/app/markup';

const columnCounts = new Map([
  ['100', 1],
  ['50-50', 2],
  ['66-33', 2],
  ['33-66', 2],
  ['33-33-33', 3],
  ['25-25-25-25', 4],
]);

/** Unknown grid types are treated as a single column. */
export const normalizeGridType = (gridType = '') => (columnCounts.has(gridType) ? gridType : '100');

export const countColumns = (gridType = '') => columnCounts.get(gridType) ?? 1;

/** Returns one content per column. Surplus contents are appended to the last column, missing ones are empty. */
export function fitToColumns(contents: Markup[], gridType?: string): Markup[] {
  const count = countColumns(gridType);
  return Array.from({ length: count }, (_, index) =>
    index === count - 1 ? joinMarkup(contents.slice(index)) : (contents[index] ?? markup``),
  );
}
