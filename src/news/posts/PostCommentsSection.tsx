/** The comments of a post, if the user may see them. */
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
  const isActive = hasComments(usePost(postId).data);
  const comments = usePostComments(postId, isActive);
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
