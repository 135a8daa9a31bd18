/** Hands a saved, reloaded or deleted record to the screens that show it. */
import type { Installation, Post } from '~/foundation/server/records';
import { cacheInstallation } from '~/foundation/state/store/installations';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { updatePost } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { dropListedPost, invalidateFeeds } from '~/news/queries/cachePosts';

const SHOWING_PAGES = ['post', 'staticPage', 'feed', 'feed-post-page', 'archive', 'page'];

/** The routed post page is not among the showing pages: it follows its query, and has to be closed with its post. */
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
  if (page) page.refresh?.(record);
}
