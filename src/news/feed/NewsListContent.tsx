/** The content of the routed news pages: the loaded posts, loading more, and pull-to-refresh. */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { App } from '~/foundation/app/App';
import type { Channel, Post, UnreadMarker } from '~/foundation/server/records';
import type { ListPage, PagedQuery } from '~/foundation/state/queries/usePagedQuery';
import { flattenPages } from '~/foundation/state/store/newsQueries';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { usePageRefresh } from '~/navigation/routed/RoutePageContext';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { invalidateFeeds } from '../queries/cachePosts';
import { PlaceKeeper } from './PlaceKeeper';
import { PlainNewsFeedList } from './PlainNewsFeedList';
import './renderer/feed.css';

interface NewsListContentProps {
  query: PagedQuery<Post> | PagedQuery<Channel>;
  /** Reloads the menu item or channel that the list belongs to. */
  refreshOwner: () => Promise<unknown>;
  /** Unread marker of the page. It is marked as read once the posts are loaded. */
  unreadMarker?: UnreadMarker;
  showFeedTypeSwitch?: boolean;
}

/** A cached list may not contain the unread posts yet, so it is reloaded before the marker is marked as read. */
function useUnreadMarker(query: NewsListContentProps['query'], marker?: UnreadMarker) {
  const isLoaded = !!query.data;
  const isOutdated = useRef(isLoaded);
  const refetch = useEffectEvent(() => query.refetch({ cancelRefetch: false }));
  useEffect(() => {
    if (!marker || !isLoaded) return;
    let isCurrent = true;
    const read = async () => {
      // If the reload failed, the next report of the marker retries it.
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
  // New posts do not change the list while it is visible; the next visit loads them.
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
  const isUnasked = useRef(false);
  usePageRefresh(() => {
    isUnasked.current = true;
    return query.refetch();
  });
  const onRefresh = async () => {
    isUnasked.current = false;
    await refreshOwner();
    await query.refetch();
  };

  if (query.isLoading) return <Loader asRelative />;
  // If loading more posts fails, the loaded ones stay.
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
      <PlaceKeeper pages={pages} isUnasked={isUnasked}>
        <PlainNewsFeedList
          data={flattenPages(pages) ?? []}
          total={pages[0]?.total ?? 0}
          scrollEl={App.isMobile ? scroller : undefined}
          loadMore={query.fetchMore}
          hasMore={query.canFetchMore}
        />
      </PlaceKeeper>
    </PageContent>
  );
}
