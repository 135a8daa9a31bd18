/** A feed that renders all its rows. The next page loads with a button or when scrolling near the end. */
import { useEffect, useEffectEvent } from 'react';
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
  const onScroll = useEffectEvent(() => hasMore && status === 'idle' && isNearEnd(scrollEl) && load());
  useEffect(() => {
    const scroller = scrollEl ?? window;
    const listener = () => void onScroll();
    scroller.addEventListener('scroll', listener, { passive: true });
    return () => scroller.removeEventListener('scroll', listener);
  }, [scrollEl]);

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
      {hasMore && <ListEnd isLoading={status === 'loading'} hasFailed={status === 'failed'} onLoad={load} />}
    </>
  );
}
