/** Renders only the rows near the viewport, and loads the next page before the user reaches the end. */
import { useCallback, useEffect, useEffectEvent, useMemo } from 'react';
import { styled } from 'styled-components';
import type { Id } from '~/foundation/server/records';
import { useListVirtualizer } from '~/ui/widgets/useListVirtualizer';
import { NewsFeedPost } from '../../cards/NewsFeedPost';
import type { FeedRow } from '../../queries/cachePosts';
import { EmptyFeed } from './EmptyFeed';
import { ListEnd } from './ListEnd';
import { getShownRows } from './rows';
import { useNextFeedPage } from './useNextFeedPage';

const DEFAULT_ROW_HEIGHT = 300;
const OVERSCAN = 10;
/** The next page is loaded when fewer rows than this remain below the rendered ones. */
const THRESHOLD = 6;

interface VirtualRowsProps {
  data: FeedRow[];
  total: number;
  /** The scroll container; the window by default. */
  scrollEl?: HTMLElement;
  /** Measured heights by record id, updated by this component. */
  rowHeights: Map<Id, number>;
  hasMore: boolean;
  loadMore: () => Promise<boolean>;
}

/**
 * `rowHeights` belongs to the caller and is changed in place. If the caller keeps the map, a list
 * that is mounted again starts with the measured heights instead of estimates.
 */
export function VirtualRows({ data, total, scrollEl, rowHeights, hasMore, loadMore }: VirtualRowsProps) {
  const rows = useMemo(() => getShownRows(data), [data]);
  // Heights are looked up by record id, since an index refers to another record once a new post
  // moves the rows down.
  const getHeight = (index: number) => rowHeights.get(rows[index]?.id) ?? DEFAULT_ROW_HEIGHT;

  const { virtualizer, list, scrollMargin } = useListVirtualizer(scrollEl, {
    count: rows.length,
    getItemKey: useCallback((index: number) => rows[index]?.id ?? index, [rows]),
    estimateSize: getHeight,
    // A hidden element has an `offsetHeight` of 0. Storing that would collapse the row, so the
    // last height stays: a card measured at 420 still counts as 420 while it is hidden. The index
    // may also point past the end after the list became shorter.
    measureElement: ({ dataset, offsetHeight }) => {
      const index = Number(dataset.index);
      if (offsetHeight && rows[index]) rowHeights.set(rows[index].id, offsetHeight);
      return getHeight(index);
    },
    initialRect: { width: window.innerWidth, height: window.innerHeight },
    overscan: OVERSCAN,
  });

  const items = virtualizer.getVirtualItems();
  const { status, load } = useNextFeedPage(loadMore);
  // With 40 rows, index 33 gives 39 and waits, while index 34 gives 40 and loads. An empty list
  // gives 6 >= 0, so it loads too, as its first pages may hold nothing but channels without posts.
  const wantsMore = hasMore && (items.at(-1)?.index ?? 0) + THRESHOLD >= rows.length;
  const loadNext = useEffectEvent(load);
  const { isScrolling } = virtualizer;
  // `status` has to be a dependency: if a page adds no visible rows, `wantsMore` stays true, and
  // the return to "idle" is what starts the next request.
  useEffect(() => {
    if (wantsMore && status === 'idle') void loadNext();
  }, [wantsMore, status]);
  // After an error, scrolling again retries.
  const retry = useEffectEvent(() => wantsMore && status === 'failed' && load());
  // Runs when scrolling starts or stops, not on each scroll event, so one scroll movement causes
  // at most one retry.
  useEffect(() => {
    if (isScrolling) void retry();
  }, [isScrolling]);

  if (!rows.length && !hasMore) return <EmptyFeed />;
  return (
    <>
      <List ref={list} className="news-feed-list" role="feed" style={{ height: virtualizer.getTotalSize() }}>
        {items.map(({ key, index, start }) => (
          <NewsFeedPost
            key={key}
            ref={virtualizer.measureElement}
            idx={index}
            data={rows[index]}
            style={{ transform: `translateY(${start - scrollMargin}px)` }}
            isFirst={index === 0}
            isLast={index > 0 && index === total - 1}
          />
        ))}
      </List>
      {hasMore && <ListEnd isLoading={status !== 'failed'} hasFailed={status === 'failed'} onLoad={load} />}
    </>
  );
}

/**
 * The rows are positioned absolutely and take up no space, so the list needs its explicit height.
 * Each row starts at the top and is moved into place by its transform.
 */
const List = styled.div`
  position: relative;
  overflow-anchor: none;

  > * {
    position: absolute;
    top: 0;
    left: 0;
    width: 100%;
  }
`;
