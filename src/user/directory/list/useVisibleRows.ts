/** Which rows of a long list are near the viewport. Their heights are known, so nothing is measured. */
import {
  observeWindowOffset,
  observeWindowRect,
  useVirtualizer,
  type VirtualizerOptions,
  windowScroll,
} from '@tanstack/react-virtual';
import { useCallback, useLayoutEffect, useRef, useState } from 'react';

const OVERSCAN = 12;

const windowOptions = {
  observeElementRect: observeWindowRect,
  observeElementOffset: observeWindowOffset,
  scrollToFn: windowScroll,
} as unknown as Partial<VirtualizerOptions<HTMLElement, HTMLElement>>;

/** Without `scrollEl` the window scrolls. */
export function useVisibleRows(rows: { key: string; height: number }[], scrollEl?: HTMLElement | null) {
  const list = useRef<HTMLDivElement>(null);
  const [scrollMargin, setScrollMargin] = useState(0);
  const getScrollTop = () => scrollEl?.scrollTop ?? window.scrollY;
  const virtualizer = useVirtualizer<HTMLElement, HTMLElement>({
    ...(!scrollEl && windowOptions),
    getScrollElement: () => scrollEl ?? (window as unknown as HTMLElement),
    count: rows.length,
    getItemKey: useCallback((index: number) => rows[index]?.key ?? index, [rows]),
    estimateSize: index => rows[index]?.height ?? 0,
    initialOffset: getScrollTop,
    overscan: OVERSCAN,
    scrollMargin,
  });

  // Whatever stands above the list may have changed its height.
  useLayoutEffect(() => {
    if (!list.current?.offsetWidth) return;
    const origin = scrollEl?.getBoundingClientRect().top ?? 0;
    setScrollMargin(Math.round(list.current.getBoundingClientRect().top - origin + getScrollTop()));
  });

  const items = virtualizer.getVirtualItems();
  const [first] = items;
  return {
    list,
    start: first?.index ?? 0,
    end: (first?.index ?? 0) + items.length,
    /** For the list's element: keeps the room of the rows that are left out. */
    style: { height: virtualizer.getTotalSize(), paddingTop: first ? first.start - scrollMargin : 0 },
  };
}
