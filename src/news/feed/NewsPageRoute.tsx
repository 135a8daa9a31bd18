/** Route of a news page: the channels of a menu folder. */
import { useState } from 'react';
import { App } from '~/foundation/app/App';
import type { FeedType } from '~/foundation/server/session/user';
import type { MenuItem } from '~/navigation/menus/MenuItem';
import { NotFoundRoute } from '~/navigation/routed/NotFoundRoute';
import { PageLoading } from '~/navigation/routed/PageLoading';
import {
  usePageAttributes,
  usePageClasses,
  usePageIdentity,
  useRouteLocation,
} from '~/navigation/routed/RoutePageContext';
import { RoutePageHeader } from '~/navigation/routed/RoutePageHeader';
import { useMenuItemModel } from '~/navigation/routed/storeItems';
import { usePageBackground } from '~/navigation/usePageBackground';
import { FeedTypeContext } from '~/ui/widgets/pageContent/FeedTypeContext';
import { useCreatePostHeaderButtons } from '../channels/createPostButtons';
import { FeedTypeSwitchBar } from './FeedTypeSwitchBar';
import { NewsDashboardList, NewsRecentList } from './NewsPageLists';

/**
 * Menu items of any other kind are treated as not found by the route.
 */
const isNewsFolder = ({ nodeType, restrictedPluginId }: MenuItem) =>
  nodeType === 'folder' && restrictedPluginId === 'news';

/**
 * A saved preference counts only while the item still offers that type. With feed types of just
 * posts and a saved dashboard preference, the result is posts; an empty list gives dashboard.
 */
function getFirstFeedType({ id, feedTypes }: MenuItem): FeedType {
  const preference = we.authMgr.getFeedTypePreference(id);
  if (preference && feedTypes.includes(preference)) return preference;
  return feedTypes.includes('dashboard') ? 'dashboard' : (feedTypes[0] ?? 'dashboard');
}

/**
 * The hooks run on each render, also for a missing item, so the return for a failed page has to
 * stay below them.
 */
export function NewsPageRoute() {
  const { id = '' } = useRouteLocation().parameters;
  const { result, isLoading, isError, refresh } = useMenuItemModel(id);
  const item = result && isNewsFolder(result) ? result : undefined;
  const hasFailed = isError || (!isLoading && !item);
  const [feedType, setFeedType] = useState<FeedType>();
  // Setting state while rendering makes React render again at once, before the children. The check
  // for an unset type ends this after one round and keeps a later reload of the item from undoing
  // the user's choice.
  if (item && !feedType) setFeedType(getFirstFeedType(item));

  const switchFeedType = (type: FeedType) => {
    we.authMgr.setFeedTypePreference(id, type);
    setFeedType(type);
    if (App.isWeb && type !== feedType) window.scrollTo(0, 0);
  };

  usePageIdentity({ id: 'feed', menuItemID: id });
  const backgroundClasses = usePageBackground(undefined, item?.raw);
  usePageClasses(['new-feed', 'feed', item && `feed-${item.id}`, ...backgroundClasses], !hasFailed);
  usePageAttributes({
    'data-menu-id': item?.id,
    'data-installation-id': item?.installationId,
    'data-space-id': item?.spaceId,
  });
  const sides = useCreatePostHeaderButtons(item?.id, 'newspage');
  const hasBothTypes = item?.feedTypes.length === 2;
  // On mobile the switch is not added here; `showFeedTypeSwitch` passes it on to the list's
  // content.
  if (hasBothTypes && feedType && !App.isMobile && sides.right)
    sides.right = [
      <FeedTypeSwitchBar key="feed-type" currentType={feedType} onSwitch={switchFeedType} />,
      ...sides.right,
    ];

  if (hasFailed) return <NotFoundRoute pluginId="news" refresh={refresh} />;
  // The two lists are different components, so a switch unmounts one and mounts the other with its
  // own query.
  const List = feedType === 'posts' ? NewsRecentList : NewsDashboardList;
  return (
    <FeedTypeContext value={{ feedType, setFeedType: switchFeedType }}>
      <RoutePageHeader title={item?.title} {...sides} />
      {isLoading && <PageLoading pluginId="news" />}
      {item && <List menuItem={item} refresh={refresh} showFeedTypeSwitch={hasBothTypes} />}
    </FeedTypeContext>
  );
}
