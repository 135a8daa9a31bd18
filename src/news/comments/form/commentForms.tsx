/** The three variants of the comment form. Each is rendered only if its records are loaded and the user may write. */
import { useSelector } from 'react-redux';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { isCommentReplyable } from '~/foundation/state/store/comments';
import type { RootState } from '~/foundation/state/store/store';
import { useComment, usePost } from '../../queries/newsHooks';
import { CommentModel } from '../CommentModel';
import { CommentForm } from './CommentForm';

export function PostCommentForm({ parentId }: { parentId: string }) {
  const { data: post } = usePost(parentId);
  if (!post?.comments?.rights?.includes(AccessRight.CREATE)) return null;
  const key = post.comments.total
    ? 'rendering.comments.compose.placeholder'
    : 'rendering.comments.compose.placeholder.bethefirst';
  return (
    <CommentForm
      parentId={parentId}
      parentType="post"
      accessorLink={linksStore.getAction(post, 'accessors')}
      placeholder={we.i18n.get(key)}
    />
  );
}

export function ReplyCommentForm({ parentId }: { parentId: string }) {
  const { data: comment } = useComment(parentId);
  const { data: post } = usePost(comment?.rootID);
  const isRequested = useSelector((state: RootState) => isCommentReplyable(state, parentId));
  if (!comment || !post || !new CommentModel(comment).allowsReplies) return null;
  return (
    <CommentForm
      parentId={parentId}
      parentType="comment"
      accessorLink={linksStore.getAction(post, 'accessors')}
      placeholder={we.i18n.get('rendering.comments.replies.compose.placeholder')}
      takesFocus={isRequested && !comment.comments?.total}
    />
  );
}

export function CommentEditForm({ comment }: { comment: CommentModel }) {
  const { id, postId, raw } = comment;
  const { data: post } = usePost(postId);
  // The form keeps the text with which it is first rendered, so it waits for the original.
  if (!post || comment.allowsRetranslation) return null;
  return (
    <CommentForm
      parentId={id}
      parentType="comment"
      accessorLink={linksStore.getAction(post, 'accessors')}
      initialData={{ text: raw.text, image: raw.image }}
      takesFocus
    />
  );
}
