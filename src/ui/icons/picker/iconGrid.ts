/**
 * Keyboard navigation in the icon picker's grid. If the picker is clearable, its first row is the "no icon" option.
 */
export type Move = 'first' | 'last' | 'left' | 'right' | 'up' | 'down' | 'clear';

const moves: Record<string, Move> = {
  Left: 'left',
  ArrowLeft: 'left',
  Right: 'right',
  ArrowRight: 'right',
  Up: 'up',
  ArrowUp: 'up',
  PageUp: 'up',
  Down: 'down',
  ArrowDown: 'down',
  PageDown: 'down',
  Home: 'first',
  End: 'last',
  Del: 'clear',
  Delete: 'clear',
  Backspace: 'clear',
};

export const getMove = (key: string): Move | undefined => moves[key];

interface Grid {
  /** The number of options, including the clear option. */
  count: number;
  /** The index of the focused option; -1 for none. */
  current: number;
  isClearable: boolean;
  itemsPerRow: number;
}

/** Returns the index of the option to focus, or undefined if the focus stays. */
export function getTarget(
  move: Move,
  { count, current, isClearable, itemsPerRow }: Grid,
): number | undefined {
  if (!count) return;
  const last = count - 1;
  const firstIcon = isClearable ? 1 : 0;
  const isOnClearRow = isClearable && current === 0;
  switch (move) {
    case 'clear':
      return isClearable ? 0 : undefined;
    case 'first':
      return firstIcon;
    case 'last':
      return last;
    case 'left':
      if (isOnClearRow) return;
      return current > firstIcon ? current - 1 : last;
    case 'right':
      if (isOnClearRow) return;
      return isClearable && current === last ? firstIcon : (current + 1) % count;
    case 'up':
      return Math.max(0, current - itemsPerRow);
    case 'down':
      return isOnClearRow ? firstIcon : Math.min(current + itemsPerRow, last);
  }
}
