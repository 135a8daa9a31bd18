/** Hands a saved, reloaded or deleted record to the screens that show it. */
import type { Installation, Post } from '~/foundation/server/records';
import { cacheInstallation } from '~/foundation/state/store/installations';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { updatePost } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';

const SHOWING_PAGES = ['post', 'staticPage', 'feed', 'feed-post-page', 'archive', 'page'];

export function announceChange(record: Post | Installation) {
  store.dispatch(record.entityType === 'installation' ? cacheInstallation(record) : updatePost(record));
  // The routed post page is not among the showing pages; it follows its query.
  void queryClient.invalidateQueries({ queryKey: [NewsQueryKey.SINGLE_POST, record.id] });
  const page = NavigationMgr.isPageShown(SHOWING_PAGES);
  if (page) page.refresh?.(record);
}
