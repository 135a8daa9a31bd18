/** The body of the newer news pages: the posts that have been loaded, and the ways to more. */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { App } from '~/foundation/app/App';
import type { Channel, Post, UnreadMarker } from '~/foundation/server/records';
import type { ListPage, PagedQuery } from '~/foundation/state/queries/usePagedQuery';
import { flattenPages } from '~/foundation/state/store/newsQueries';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { invalidateFeeds } from '../queries/cachePosts';
import { PlainNewsFeedList } from './PlainNewsFeedList';
import './renderer/feed.css';

interface NewsListContentProps {
  query: PagedQuery<Post> | PagedQuery<Channel>;
  /** Loads the record to which the list belongs. */
  refreshOwner: () => Promise<unknown>;
  /** The marker of what the page shows: read once the posts are there. */
  unreadMarker?: UnreadMarker;
  showFeedTypeSwitch?: boolean;
}

/** What the marker counts may be missing in a list that was loaded before it, so that is loaded again first. */
function useUnreadMarker(query: NewsListContentProps['query'], marker?: UnreadMarker) {
  const isLoaded = !!query.data;
  const isOutdated = useRef(isLoaded);
  const refetch = useEffectEvent(() => query.refetch({ cancelRefetch: false }));
  useEffect(() => {
    if (!marker || !isLoaded) return;
    let isCurrent = true;
    const read = async () => {
      // After a failure the next report of the marker retries.
      if (isOutdated.current && (await refetch()).isError) return;
      if (!isCurrent) return;
      isOutdated.current = true;
      unreadManager.markAsRead(marker);
    };
    void read();
    return () => {
      isCurrent = false;
    };
  }, [marker, isLoaded]);
  // What arrives while somebody reads does not move the list; the next visit loads it.
  useEffect(() => {
    unreadManager.on('hasUnreadsChanged', invalidateFeeds);
    return () => unreadManager.off('hasUnreadsChanged', invalidateFeeds);
  }, []);
}

export function NewsListContent({
  query,
  refreshOwner,
  unreadMarker,
  showFeedTypeSwitch,
}: NewsListContentProps) {
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  useUnreadMarker(query, unreadMarker);
  const onRefresh = async () => {
    await refreshOwner();
    await query.refetch();
  };

  if (query.isLoading) return <Loader asRelative />;
  // What has been loaded stays when more of it could not be.
  const pages: ListPage<Post | Channel>[] | undefined = query.data;
  if (!pages) return <NotFoundDetail onReloadClick={onRefresh} />;
  return (
    <PageContent
      pluginId="news"
      trackRenderTime
      onPullToRefresh={onRefresh}
      showFeedTypeSwitch={App.isMobile && showFeedTypeSwitch}
      setScrollerRef={setScroller}
    >
      <div className="news-feed feed-styling">
        <PlainNewsFeedList
          data={flattenPages(pages) ?? []}
          total={pages[0]?.total ?? 0}
          scrollEl={App.isMobile ? scroller : undefined}
          loadMore={query.fetchMore}
          hasMore={query.canFetchMore}
        />
      </div>
    </PageContent>
  );
}
