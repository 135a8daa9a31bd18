/** A comment outside a comment section, for example on a profile. Includes its replies by default. */
import { CommentReplyThread } from './CommentSection';
import { CommentWithReplies } from './item/CommentWithReplies';

interface CommentItemProps {
  commentId: string;
  hideChildComments?: boolean;
}

export const CommentItem = ({ commentId, hideChildComments }: CommentItemProps) => (
  <CommentWithReplies commentId={commentId} Thread={hideChildComments ? undefined : CommentReplyThread} />
);
