/** Actions to like, bookmark and acknowledge a post. The results update the store and the hand-built lists. */
import { ignoreGone } from '~/foundation/server/api/ignoreGone';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Id, Likes } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import {
  type PostAction,
  selectPost,
  updatePost,
  updatePostAcknowledgement,
  updatePostLike,
} from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import type { PostModel } from '../models/PostModel';
import { noteLikes } from './ownLikes';

const newsApi = new NewsApi();

export function changePost(id: Id, action: PostAction) {
  store.dispatch(action);
  we.cacheMgr.dispatchPostsChanged(id);
}

/** Call it after a reply or a deletion. Backends differ in whether replies count, so only the response has the number. */
export async function reloadCommentCount(id: Id): Promise<void> {
  const queryKey = [NewsQueryKey.SINGLE_POST, id];
  const former = selectPost(store.getState(), id)?.comments?.total;
  const answer = await newsApi.getPost(id).catch(() => undefined);
  // The next visit loads it.
  if (!answer) return queryClient.invalidateQueries({ queryKey, refetchType: 'none' });
  const post = selectPost(store.getState(), id);
  if (!post) return;
  // The response may not contain what the user has written meanwhile.
  if (post.comments?.total !== former) return reloadCommentCount(id);
  const counted = { ...post, comments: answer.comments };
  queryClient.setQueryData(queryKey, counted);
  changePost(id, updatePost(counted));
}

export async function toggleLike({ id, data, likedByMe }: PostModel) {
  const link = linksStore.getAction(data, likedByMe ? 'unlike' : 'like');
  const request = link?.performPromise<Likes | null>() ?? newsApi.setPostLiked(id, !likedByMe);
  const answer = await request.catch(error => {
    // The post may have been deleted. An open route then loads it again, and says so.
    if (isGone(error)) void queryClient.invalidateQueries({ queryKey: [NewsQueryKey.SINGLE_POST, id] });
    throw error;
  });
  const likes = { isLiked: answer?.isLiked === true, total: answer?.total ?? 0 };
  noteLikes(id, likes);
  changePost(id, updatePostLike(id, likes));
}

const bookmarkLinks = ['bookmark', 'create_bookmark', 'delete_bookmark'];
const isBookmarkLink = ([name]: [string, unknown]) => bookmarkLinks.includes(name);

/** Loads the post again, because only its links tell whether it is bookmarked. */
export async function toggleBookmark({ id, data, isBookmarked }: PostModel) {
  const link = linksStore.getAction(data, isBookmarked ? 'delete_bookmark' : 'create_bookmark');
  if (!link) return;
  await (isBookmarked ? ignoreGone(link.performPromise()) : link.performPromise());
  const { links } = await newsApi.getPost(id);
  // The stored record may be a translation that was opened on an older page, with other links of its own.
  const stored = selectPost(store.getState(), id) ?? data;
  const kept = Object.entries(stored.links ?? {}).filter(entry => !isBookmarkLink(entry));
  const changed = Object.entries(links ?? {}).filter(isBookmarkLink);
  changePost(id, updatePost({ ...stored, links: Object.fromEntries([...kept, ...changed]) }));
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
