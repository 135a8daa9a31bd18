/** A feed that renders all its rows. The next page loads with a button or when scrolling near the end. */
import { useEffect, useEffectEvent, useRef } from 'react';
import { NewsFeedPost } from '../cards/NewsFeedPost';
import type { FeedRow } from '../queries/cachePosts';
import { EmptyFeed } from './list/EmptyFeed';
import { ListEnd } from './list/ListEnd';
import { getShownRows } from './list/rows';
import { useNextFeedPage } from './list/useNextFeedPage';

interface PlainNewsFeedListProps {
  data: FeedRow[];
  total: number;
  /** The scroll container; the window by default. */
  scrollEl?: HTMLElement | null;
  /** Resolves to whether there are more pages. */
  loadMore: () => Promise<boolean>;
  hasMore: boolean;
}

function isNearEnd(element?: HTMLElement | null): boolean {
  if (element)
    return element.scrollHeight - element.scrollTop - element.clientHeight < element.scrollHeight / 3;
  return document.body.scrollHeight - window.scrollY - window.innerHeight < window.innerHeight / 3;
}

export function PlainNewsFeedList({ data, total, scrollEl, loadMore, hasMore }: PlainNewsFeedListProps) {
  const { status, load } = useNextFeedPage(loadMore);
  // After an error only the button retries. Otherwise every scroll event would report the error again.
  const onScroll = useEffectEvent(() => hasMore && status !== 'failed' && isNearEnd(scrollEl) && load());
  useEffect(() => {
    const scroller = scrollEl ?? window;
    const listener = () => void onScroll();
    scroller.addEventListener('scroll', listener, { passive: true });
    return () => scroller.removeEventListener('scroll', listener);
  }, [scrollEl]);
  const end = useRef<HTMLDivElement>(null);
  // Channels without posts are hidden, so a loaded page may be too short to scroll. In the next frame, because a reload
  // that starts now has to be first: a request for the next page would replace it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: after each loaded page, but not after a failed request
  useEffect(() => {
    const frame = requestAnimationFrame(() => void (end.current?.offsetHeight && onScroll()));
    return () => cancelAnimationFrame(frame);
  }, [data.length]);

  const rows = getShownRows(data);
  if (!rows.length && !hasMore) return <EmptyFeed />;
  return (
    <>
      <div className="news-feed-list" role="feed">
        {rows.map((row, index) => (
          <NewsFeedPost
            key={row.id}
            idx={index}
            data={row}
            isFirst={index === 0}
            isLast={index === total - 1}
          />
        ))}
      </div>
      {hasMore && (
        <ListEnd ref={end} isLoading={status === 'loading'} hasFailed={status === 'failed'} onLoad={load} />
      )}
    </>
  );
}
