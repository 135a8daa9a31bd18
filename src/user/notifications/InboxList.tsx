/** The inbox's rows. Only those near the viewport are rendered, and the next page loads shortly before the end. */
// biome-ignore-all lint/a11y/useSemanticElements: a list element allows no wrapper around its positioned rows
import { useVirtualizer } from '@tanstack/react-virtual';
import { type Ref, useCallback, useEffect, useImperativeHandle, useRef } from 'react';
import type { NotificationEntry } from '~/foundation/server/records';
import { useRetry } from '~/ui/util/useRetry';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { observeShownRect } from '~/ui/widgets/useListVirtualizer';
import { ENTRY_CLASS_NAME, ENTRY_ROW_HEIGHT } from './NotificationCenterConstants';
import { NotificationInboxEntry } from './NotificationInboxEntry';
import { notificationsMgr } from './notificationsMgr';

/**
 * Renders the entries as absolutely placed rows inside an element as high as the whole list. The
 * virtualizer picks the rows from the scroll position and the known heights, and the last of them
 * decides whether the store is asked for another page. While more entries exist, one extra
 * placeholder row follows the loaded ones. Keyboard focus can move to a row that is not rendered
 * yet, in which case it waits until scrolling has brought the row in.
 */
const OVERSCAN = 10;
/** The next page is loaded when the rendered rows are this close to the placeholder row. */
const THRESHOLD = 3;

export interface InboxListHandle {
  scrollToTop(): void;
}

interface InboxListProps {
  entries: NotificationEntry[];
  hasMore: boolean;
  /** The scroll container; by default the list scrolls itself. */
  scrollEl?: HTMLElement;
  isMobile: boolean;
  native: 'ios' | 'android' | false;
  ref: Ref<InboxListHandle>;
}

export function InboxList({ entries, hasMore, scrollEl, isMobile, native, ref }: InboxListProps) {
  const list = useRef<HTMLDivElement>(null);
  const pendingFocus = useRef<number>(undefined);
  // The heights live in the manager and so outlast this component. They are stored by index, not
  // by entry, and a row's next measurement overwrites the value at its position.
  const heights = notificationsMgr.cellMeasurerCache;
  const getHeight = (index: number) => heights.get(index) ?? ENTRY_ROW_HEIGHT;

  const virtualizer = useVirtualizer<HTMLElement, HTMLElement>({
    // Looked up on each call, because the list's own element does not exist during the first
    // render.
    getScrollElement: () => scrollEl ?? list.current,
    observeElementRect: observeShownRect,
    initialRect: { width: innerWidth, height: innerHeight },
    count: entries.length + Number(hasMore),
    getItemKey: useCallback((index: number) => entries[index]?.id ?? 'placeholder', [entries]),
    estimateSize: getHeight,
    measureElement: ({ dataset, offsetHeight }) => {
      const index = Number(dataset.index);
      // A hidden row reports a height of 0. Storing that would collapse the row, so the last known
      // height or the default is kept.
      if (offsetHeight) heights.set(index, offsetHeight);
      return getHeight(index);
    },
    overscan: OVERSCAN,
  });
  const rows = virtualizer.getVirtualItems();
  const { range, isScrolling } = virtualizer;

  useImperativeHandle(ref, () => ({ scrollToTop: () => virtualizer.scrollToOffset(0) }), [virtualizer]);

  // With 20 entries, a last rendered index of 16 gives 19 and loads nothing, while 17 gives 20 and
  // asks for the next page. Without entries the sum is 3, so a list with only the placeholder
  // loads at once.
  const wantsMore = hasMore && (rows.at(-1)?.index ?? 0) + THRESHOLD >= entries.length;
  const loadMore = () => {
    // The loading state is read at the time of the call, so that the effect and the retry do not
    // start a second request while one is running.
    if (wantsMore && !notificationsMgr.isLoading) void notificationsMgr.loadMore();
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: asks again after each page and, after a failure, at the next scrolling
  useEffect(loadMore, [wantsMore, entries, isScrolling]);
  useRetry(wantsMore, loadMore);

  // Focuses the row's link if it is rendered. Otherwise it notes the index and scrolls there, and
  // the effect below calls it again once the link exists.
  const focusRow = useCallback(
    (index: number) => {
      const link = findLink(list.current, index);
      pendingFocus.current = link ? undefined : index;
      if (link) link.focus();
      else virtualizer.scrollToIndex(index);
    },
    [virtualizer],
  );
  // Has no dependency list on purpose: the awaited row can appear with any render. Without a
  // pending index it does nothing.
  useEffect(() => {
    const index = pendingFocus.current;
    if (index !== undefined && findLink(list.current, index)) focusRow(index);
  });

  return (
    <div
      ref={list}
      className="inbox-list"
      role="list"
      tabIndex={-1}
      aria-label={we.i18n.get('notifications.title')}
    >
      <div className="inbox-rows" role="presentation" style={{ height: virtualizer.getTotalSize() }}>
        {rows.map(({ key, index, start }) =>
          index < entries.length ? (
            <NotificationInboxEntry
              key={key}
              entry={entries[index]}
              index={index}
              count={entries.length}
              top={start}
              isVisible={!!range && index >= range.startIndex && index <= range.endIndex}
              isFirstVisible={index === range?.startIndex}
              isMobile={isMobile}
              native={native}
              measure={virtualizer.measureElement}
              focusRow={focusRow}
            />
          ) : (
            <LoadingEntry key={key} top={start} />
          ),
        )}
      </div>
    </div>
  );
}

/**
 * The child selector finds the row's own link only. The placeholder has no `data-index`, so it
 * can't receive the focus.
 */
const findLink = (list: HTMLElement | null, index: number) =>
  list?.querySelector<HTMLElement>(`[data-index="${index}"] > a`);

/**
 * Takes no `measure` callback, so its height is not recorded and the row counts with the height
 * already known for its index, or the default.
 */
const LoadingEntry = ({ top }: { top: number }) => (
  <div
    className={`${ENTRY_CLASS_NAME} loading`}
    style={{ transform: `translateY(${top}px)` }}
    role="listitem"
    data-testid="loading-entry"
  >
    <div className="entry-content">
      <div className="entry-picture">
        <Loader />
      </div>
      <div className="entry-texts">
        {['60%', '80%', '40%'].map(width => (
          <div key={width} className="entry-bar" style={{ width }} />
        ))}
      </div>
    </div>
  </div>
);
