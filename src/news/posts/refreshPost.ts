/** Loads what is new in a post to which a notification leads, as the post may be open or cached. */
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import type { BasePostPage } from './BasePostPage';

export function refreshPost(path: string) {
  const [, , area, , id, part] = path.split(/[/?#]/);
  if (area !== 'news' || !id) return;
  for (const key of [NewsQueryKey.SINGLE_POST, NewsQueryKey.POST_COMMENTS_LIST])
    void queryClient.invalidateQueries({ queryKey: [key, id] });
  const page = NavigationMgr.isPageShown(['post', 'feed-post-page']) as BasePostPage | false;
  // With a path to its comments, the page does this itself.
  if (page && page.post?.id === id && !part) page.loadChanges();
}
