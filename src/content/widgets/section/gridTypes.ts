/** The layouts of a section. A grid type names the relative widths of its columns. */
const columnCounts = new Map([
  ['100', 1],
  ['50-50', 2],
  ['66-33', 2],
  ['33-66', 2],
  ['33-33-33', 3],
  ['25-25-25-25', 4],
]);

/** An unknown grid type is a single column. */
export const normalizeGridType = (gridType = '') => (columnCounts.has(gridType) ? gridType : '100');

export const countColumns = (gridType = '') => columnCounts.get(gridType) ?? 1;

/** One content per column: surplus contents join the last column, missing ones are empty. */
export function fitToColumns(contents: string[], gridType?: string): string[] {
  const count = countColumns(gridType);
  return Array.from({ length: count }, (_, index) =>
    index === count - 1 ? contents.slice(index).join('') : (contents[index] ?? ''),
  );
}
