/** Joins class names and skips the empty ones: `classNames('item', isActive && 'active', className)`. */
export const classNames = (...names: (string | false | null | undefined)[]): string =>
  names.filter(Boolean).join(' ');
