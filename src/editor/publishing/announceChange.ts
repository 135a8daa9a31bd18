/** Updates all screens that show a record after it was saved, reloaded or deleted. */
import type { StaticPage } from '~/content/pages/StaticPage';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import type { Installation, Post } from '~/foundation/server/records';
import { cacheInstallation } from '~/foundation/state/store/installations';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { updatePost } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { dropListedPost, invalidateFeeds } from '~/news/queries/cachePosts';

const SHOWING_PAGES = ['post', 'staticPage', 'feed', 'feed-post-page', 'archive', 'page'];

/** The routed post page updates itself through its query, but must be closed if its post was deleted. */
function updateRoutedPost(record: Post | Installation) {
  const isDeleted = 'deleted' in record && !!record.deleted;
  const queryKey = [NewsQueryKey.SINGLE_POST, record.id];
  void queryClient.invalidateQueries({ queryKey, refetchType: isDeleted ? 'none' : 'active' });
  const page = NavigationMgr.isPageShown('news') || undefined;
  if (!isDeleted || !page?.widget?.classList.contains(`post-${record.id}`)) return;
  if (page === NavigationMgr.page) NavigationMgr.goTo(we.getHomeLink());
  else NavigationMgr.hideOverlay(page);
}

export function announceChange(record: Post | Installation) {
  store.dispatch(record.entityType === 'installation' ? cacheInstallation(record) : updatePost(record));
  if (record.entityType !== 'installation') {
    if (record.published) invalidateFeeds();
    else dropListedPost(record.id);
  }
  updateRoutedPost(record);
  const page = NavigationMgr.isPageShown(SHOWING_PAGES);
  if (record.entityType !== 'installation') refreshWidgetsBeneath(page);
  if (page) page.refresh?.(record);
}

/** The news of a content page may contain the post. Refreshing the whole page would also change the window's title. */
function refreshWidgetsBeneath(page: StackEntry | false) {
  for (const beneath of NavigationMgr.history)
    if (beneath !== page && beneath.id === 'staticPage')
      (beneath as StaticPage)._richTextRef?.refreshWidgets();
}
