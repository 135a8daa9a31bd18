/** Virtualises a long list that scrolls with its page, below other content. */
import {
  observeElementRect,
  observeWindowOffset,
  observeWindowRect,
  useVirtualizer,
  type VirtualizerOptions,
  windowScroll,
} from '@tanstack/react-virtual';
import { useLayoutEffect, useRef, useState } from 'react';

type Options = VirtualizerOptions<HTMLElement, HTMLElement>;

const windowOptions = {
  observeElementRect: observeWindowRect,
  observeElementOffset: observeWindowOffset,
  scrollToFn: windowScroll,
} as unknown as Partial<Options>;

/**
 * A page that is not attached yet, or hidden below an overlay, has no size. Ignoring that keeps its rows, and the
 * element that had the focus.
 */
export const observeShownRect: Options['observeElementRect'] = (instance, report) =>
  observeElementRect(instance, rect => {
    if (rect.height) report(rect);
  });

/** Without `scrollEl` the window scrolls. `list` is the ref of the list's element; rows start at `scrollMargin`. */
export function useListVirtualizer(
  scrollEl: HTMLElement | null | undefined,
  options: Pick<
    Options,
    'count' | 'getItemKey' | 'estimateSize' | 'measureElement' | 'overscan' | 'initialRect'
  >,
) {
  const list = useRef<HTMLDivElement>(null);
  const [scrollMargin, setScrollMargin] = useState(0);
  const getScrollTop = () => scrollEl?.scrollTop ?? window.scrollY;
  const virtualizer = useVirtualizer<HTMLElement, HTMLElement>({
    ...(scrollEl ? { observeElementRect: observeShownRect } : windowOptions),
    getScrollElement: () => scrollEl ?? (window as unknown as HTMLElement),
    initialOffset: getScrollTop,
    scrollMargin,
    ...options,
  });

  // The content above the list may have changed its height. Measuring forces a layout, so it is skipped while
  // scrolling.
  useLayoutEffect(() => {
    if (virtualizer.isScrolling || !list.current?.offsetWidth) return;
    const origin = scrollEl?.getBoundingClientRect().top ?? 0;
    setScrollMargin(Math.round(list.current.getBoundingClientRect().top - origin + getScrollTop()));
  });

  return { virtualizer, list, scrollMargin };
}
