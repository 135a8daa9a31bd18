/** Hands posts and channels that a query has read to the other screens. */
import type { Post } from '~/foundation/server/records';
import { cacheInstallation } from '~/foundation/state/store/installations';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { updatePost } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';

interface PostPage {
  data?: Post[];
}

export function cachePostPage<P extends PostPage>(page: P): P {
  for (const post of page.data ?? []) {
    store.dispatch(updatePost(post));
    if (post.channel) store.dispatch(cacheInstallation(post.channel));
  }
  return page;
}

/** Whoever opens one of the posts finds it there. */
export function cacheListedPosts(page?: PostPage) {
  for (const post of page?.data ?? []) queryClient.setQueryData([NewsQueryKey.SINGLE_POST, post.id], post);
  if (page) cachePostPage(page);
}
