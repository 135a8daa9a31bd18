/** Statistics and formatting for the benchmark's tables. */
export const percentile = (values: number[], percent: number) =>
  values.toSorted((a, b) => a - b)[Math.floor((values.length * percent) / 100)] ?? Number.NaN;

/**
 * Takes the upper of the two middle values if their number is even: 3 for 1, 2, 3 and 4. Without
 * values, the result is NaN.
 */
export const median = (values: number[]) => percentile(values, 50);

/** The number of runs: `RUNS`, or the section's default. */
export const runs = (byDefault: number) => Number(process.env.RUNS ?? byDefault);

export const amount = (value: number, unit = '', digits = 0) => `${value.toFixed(digits)} ${unit}`.trim();

/**
 * Compares the unrounded value, so 1.404 misses a goal of 1.4 although a table may show it as
 * 1.40.
 */
export const atMost = (value: number, goal: number, unit = '') =>
  `${`≤ ${goal} ${unit}`.trim()}: ${value <= goal ? 'met' : 'MISSED'}`;

export type Row = { [column: string]: string };

/** Prints a Markdown table, as used in ARCHITECTURE.md. */
export function printTable(title: string, rows: Row[]) {
  // Rows may have different keys: columns appear in the order in which they first occur, and
  // missing cells stay blank.
  const columns = [...new Set(rows.flatMap(row => Object.keys(row)))];
  const cells = [columns, ...rows.map(row => columns.map(column => row[column] ?? ''))];
  const widths = columns.map((_, index) => Math.max(...cells.map(line => line[index].length)));
  // Inserted only now, because the rule under the header needs the finished widths.
  cells.splice(
    1,
    0,
    widths.map(width => '-'.repeat(width)),
  );
  const lines = cells.map(line => `| ${line.map((cell, index) => cell.padEnd(widths[index])).join(' | ')} |`);
  console.log(`\n${title}\n\n${lines.join('\n')}`);
}
