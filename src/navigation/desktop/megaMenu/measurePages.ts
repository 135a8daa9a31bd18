/** Splits the entries of the mega menu into pages that fit its width. */
export interface MenuPage {
  /** Index of its first entry. */
  index: number;
  /** Total width of the entries before it, in pixels. */
  x: number;
}

export function measurePages(widths: number[], room: number): MenuPage[] {
  const pages: MenuPage[] = [{ index: 0, x: 0 }];
  let sum = 0;
  widths.forEach((width, index) => {
    // An entry wider than the bar gets a page of its own.
    if (sum && sum + width > room) {
      pages.push({ index, x: (pages.at(-1)?.x ?? 0) + sum });
      sum = 0;
    }
    sum += width;
  });
  return pages;
}
