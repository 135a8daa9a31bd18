/** The two types of feed on a news page. */
import type { Channel, Post } from '~/foundation/server/records';
import type { PagedQuery } from '~/foundation/state/queries/usePagedQuery';
import type { MenuItem } from '~/navigation/menus/MenuItem';
import { useNewsPageDashboard, useNewsPagePosts } from '../queries/newsHooks';
import { NewsListContent } from './NewsListContent';

const POSTS_PER_CHANNEL = 3;
const POSTS_PER_PAGE = 15;

interface NewsPageListProps {
  menuItem: MenuItem;
  /** Reloads the menu item. */
  refresh: () => Promise<unknown>;
  showFeedTypeSwitch: boolean;
}

export const NewsDashboardList = (props: NewsPageListProps) => (
  <NewsPageList {...props} query={useNewsPageDashboard(props.menuItem.id, POSTS_PER_CHANNEL)} />
);

export const NewsRecentList = (props: NewsPageListProps) => (
  <NewsPageList {...props} query={useNewsPagePosts(props.menuItem.id, POSTS_PER_PAGE)} />
);

interface ListProps extends NewsPageListProps {
  query: PagedQuery<Channel> | PagedQuery<Post>;
}

function NewsPageList({ menuItem, refresh, showFeedTypeSwitch, query }: ListProps) {
  return (
    <NewsListContent
      query={query}
      refreshOwner={refresh}
      // The cached menu can have a newer marker than the page's own record.
      unreadMarker={(we.authMgr.getMenuItem(menuItem.id) ?? menuItem).unreadMarker}
      showFeedTypeSwitch={showFeedTypeSwitch}
    />
  );
}
