/** Calculates how many entries fit into the mega menu's drop-downs, and the position of a folder's flyout. */
export const FLYOUT_ITEM_HEIGHT = 48;
export const FLYOUT_PADDING = 16;
/** In px: height of the header and the menu bar. */
const ROOM_ABOVE = 105;

const FIRST_ENTRY_BOTTOM = 185;
const MAX_ENTRIES = 14;

export interface FlyoutLayout {
  height: number;
  columns: 1 | 2;
  /** Shifts the flyout from the centre of its entry, so that its rows align with those of the drop-down. */
  marginTop: number;
  items: number;
  shouldShowMore: boolean;
}

export const getRowsPerColumn = () =>
  Math.floor((window.innerHeight - ROOM_ABOVE - FLYOUT_PADDING) / FLYOUT_ITEM_HEIGHT);

/** Can exceed `count` by one. */
export function getDropdownLimit(count: number): number {
  let limit = 0;
  let bottom = FIRST_ENTRY_BOTTOM;
  while (window.innerHeight > bottom && limit < MAX_ENTRIES && limit <= count) {
    bottom += FLYOUT_ITEM_HEIGHT;
    limit += 1;
  }
  return limit;
}

export function getFlyoutLayout(list: readonly unknown[], parentIndex: number): FlyoutLayout {
  const room = window.innerHeight - ROOM_ABOVE - FLYOUT_PADDING;
  const rows = getRowsPerColumn();
  const items = list.length;
  const columns = items > rows ? 2 : 1;
  const half = Math.floor(items / 2);
  const isTooLow = items < parentIndex ? half + parentIndex >= rows : half + parentIndex > rows;

  let marginTop = items % 2 ? 0 : FLYOUT_ITEM_HEIGHT / 2;
  if (columns === 1) {
    const rowsAbove = Math.floor((items - 1) / 2) - parentIndex;
    if (items >= parentIndex && rowsAbove > 0) marginTop += rowsAbove * FLYOUT_ITEM_HEIGHT;
    if (isTooLow) marginTop -= (half + parentIndex + 1 - rows) * FLYOUT_ITEM_HEIGHT;
  } else if (items >= parentIndex && (items / 2) % 2 === 1) {
    marginTop -= FLYOUT_ITEM_HEIGHT / 2;
  }

  return {
    height: (columns === 2 ? room : items * FLYOUT_ITEM_HEIGHT) + FLYOUT_PADDING,
    columns,
    marginTop,
    items,
    shouldShowMore: items > rows * 2,
  };
}
