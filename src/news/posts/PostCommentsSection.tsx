/** The comments of a post, if the user may see them. */
import { useEffect, useEffectEvent } from 'react';
import { App } from '~/foundation/app/App';
import type { Id, Post } from '~/foundation/server/records';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import { CommentPlaceKeeper } from '../comments/CommentPlaceKeeper';
import { CommentSection, getCommentSort } from '../comments/CommentSection';
import { isCommentBegun as isBegun } from '../comments/drafts';
import { canComment } from '../models/postState';
import { getListedComments } from '../queries/cacheComments';
import { usePost, usePostComments } from '../queries/newsHooks';

export const hasComments = (post?: Post): boolean => !App.isPublic && !!post && canComment(post);

/** Whether somebody has begun a comment, a reply or an edit here, which must not vanish while they write. */
export function isCommentBegun(post?: Post): boolean {
  if (!post || !queryClient.getQueryData([NewsQueryKey.POST_COMMENTS_LIST, post.id])) return false;
  const ids = getListedComments(post.id, false).flatMap(({ id }) => [
    id,
    ...getListedComments(id, true).map(reply => reply.id),
  ]);
  return isBegun([post.id, ...ids]);
}

/** How many pages are loaded to show an older comment, such as that of a notification. */
const MAX_TARGET_PAGES = 5;

const isListed = (postID: Id, commentID: Id) =>
  getListedComments(postID, false).some(
    ({ id, comments }) => id === commentID || comments?.data?.some(reply => reply.id === commentID),
  );

interface PostCommentsSectionProps {
  postId: string;
  focusTarget?: string;
}

export function PostCommentsSection({ postId, focusTarget }: PostCommentsSectionProps) {
  const post = usePost(postId).data;
  const isActive = hasComments(post);
  const comments = usePostComments(postId, isActive);
  const total = post?.comments?.total;
  // The post can be newer than its cached comments, for example after the feed was reloaded.
  const refetchIfStale = useEffectEvent((count: number) => {
    if (comments.data && count !== comments.data.at(-1)?.total)
      void comments.refetch({ cancelRefetch: false });
  });
  useEffect(() => {
    if (isActive && total !== undefined) refetchIfStale(total);
  }, [isActive, total]);

  const isLoaded = !!comments.data;
  const loadTarget = useEffectEvent(async (target: string) => {
    let hasMore = comments.canFetchMore;
    for (let page = 0; hasMore && page < MAX_TARGET_PAGES && !isListed(postId, target); page++) {
      const { length } = getListedComments(postId, false);
      // A failure is shown once: after it, only the user tries again.
      hasMore = (await comments.fetchMore()) && getListedComments(postId, false).length > length;
    }
  });
  useEffect(() => {
    if (isLoaded && focusTarget && !['stream', 'create'].includes(focusTarget)) void loadTarget(focusTarget);
  }, [isLoaded, focusTarget]);
  if (!isActive && !isCommentBegun(post)) return null;
  return (
    <>
      <CommentSection
        data={comments}
        parentId={postId}
        parentType="post"
        showPostLinks={false}
        allowEmpty
        sort={getCommentSort()}
        focusTarget={focusTarget}
      />
      <CommentPlaceKeeper pages={comments.data} />
    </>
  );
}
