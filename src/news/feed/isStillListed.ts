/** Whether a post that was loaded earlier still belongs to its lists, or was deleted or unpublished here meanwhile. */
import type { Id } from '~/foundation/server/records';
import { selectPost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';

export function isStillListed(id: Id): boolean {
  const post = selectPost(store.getState(), id);
  return !!post?.published && !post.deleted;
}
