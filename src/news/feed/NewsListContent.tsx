/** The body of the newer news pages: the posts that have been loaded, and the ways to more. */
import { useEffect, useState } from 'react';
import { App } from '~/foundation/app/App';
import type { Channel, Post, UnreadMarker } from '~/foundation/server/records';
import type { ListPage } from '~/foundation/state/queries/usePagedQuery';
import { flattenPages } from '~/foundation/state/store/newsQueries';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { PlainNewsFeedList } from './PlainNewsFeedList';
import './renderer/feed.css';

interface NewsListContentProps {
  isLoading: boolean;
  /** What has been loaded stays when more of it could not be. */
  pages?: ListPage<Post>[] | ListPage<Channel>[];
  onRefresh: () => Promise<unknown>;
  onLoadMore: () => Promise<boolean>;
  hasMore: boolean;
  /** The marker of what the page shows: read once the posts are there. */
  unreadMarker?: UnreadMarker;
  showFeedTypeSwitch?: boolean;
}

export function NewsListContent({
  isLoading,
  pages,
  onRefresh,
  onLoadMore,
  hasMore,
  unreadMarker,
  showFeedTypeSwitch,
}: NewsListContentProps) {
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  useEffect(() => {
    if (unreadMarker && pages) unreadManager.markAsRead(unreadMarker);
  }, [unreadMarker, pages]);

  if (isLoading) return <Loader asRelative />;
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
          data={flattenPages<Post | Channel>(pages) ?? []}
          total={pages[0]?.total ?? 0}
          scrollEl={App.isMobile ? scroller : undefined}
          loadMore={onLoadMore}
          hasMore={hasMore}
        />
      </div>
    </PageContent>
  );
}
