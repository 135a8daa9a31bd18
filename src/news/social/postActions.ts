/** Actions to like, bookmark and acknowledge a post. The results update the store and the hand-built lists. */
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Id, Likes } from '~/foundation/server/records';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import {
  type PostAction,
  updatePost,
  updatePostAcknowledgement,
  updatePostLike,
} from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import type { PostModel } from '../models/PostModel';

const newsApi = new NewsApi();

export function changePost(id: Id, action: PostAction) {
  store.dispatch(action);
  we.cacheMgr.dispatchPostsChanged(id);
}

export async function toggleLike({ id, data, likedByMe }: PostModel) {
  const link = linksStore.getAction(data, likedByMe ? 'unlike' : 'like');
  const likes = await (link?.performPromise<Likes | null>() ?? newsApi.setPostLiked(id, !likedByMe));
  changePost(id, updatePostLike(id, { isLiked: likes?.isLiked === true, total: likes?.total ?? 0 }));
}

/** Reloads the post, because only its links tell whether it is bookmarked. */
export async function toggleBookmark({ id, data, isBookmarked }: PostModel) {
  const link = linksStore.getAction(data, isBookmarked ? 'delete_bookmark' : 'create_bookmark');
  if (!link) return;
  await link.performPromise();
  changePost(id, updatePost(await newsApi.getPost(id)));
}

export const acknowledge = ({ id }: PostModel) =>
  new Promise<void>((resolve, reject) => {
    we.api
      .acknowledgePost(id)
      .done(acknowledgements => {
        if (!acknowledgements?.isAcknowledged) return reject({});
        changePost(id, updatePostAcknowledgement(id, acknowledgements));
        resolve();
      })
      .fail(reject);
  });
