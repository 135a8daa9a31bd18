/** The comments of a post, if the user may see them. */
import { useEffect, useEffectEvent } from 'react';
import { App } from '~/foundation/app/App';
import type { Post } from '~/foundation/server/records';
import { CommentSection, getCommentSort } from '../comments/CommentSection';
import { usePost, usePostComments } from '../queries/newsHooks';

export const hasComments = (post?: Post): boolean =>
  !App.isPublic && !!post?.commentingAllowed && !!post.commentingEnabled;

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
  if (!isActive) return null;
  return (
    <CommentSection
      data={comments}
      parentId={postId}
      parentType="post"
      showPostLinks={false}
      allowEmpty
      sort={getCommentSort()}
      focusTarget={focusTarget}
    />
  );
}
