/** Returns the rows of a long list that are near the viewport. Row heights are known, so nothing is measured. */
import { useCallback } from 'react';
import { useListVirtualizer } from '~/ui/widgets/useListVirtualizer';

const OVERSCAN = 12;

/** Without `scrollEl` the window scrolls. */
export function useVisibleRows(rows: { key: string; height: number }[], scrollEl?: HTMLElement | null) {
  const { virtualizer, list, scrollMargin } = useListVirtualizer(scrollEl, {
    count: rows.length,
    getItemKey: useCallback((index: number) => rows[index]?.key ?? index, [rows]),
    estimateSize: index => rows[index]?.height ?? 0,
    overscan: OVERSCAN,
  });

  const items = virtualizer.getVirtualItems();
  const [first] = items;
  return {
    list,
    start: first?.index ?? 0,
    end: (first?.index ?? 0) + items.length,
    /** Style of the list's element: reserves the height of the rows that are not rendered. */
    style: { height: virtualizer.getTotalSize(), paddingTop: first ? first.start - scrollMargin : 0 },
  };
}
