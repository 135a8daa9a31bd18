/** One comment outside a section, such as on a profile; by default with its replies. */
import { CommentReplyThread } from './CommentSection';
import { CommentWithReplies } from './item/CommentWithReplies';

interface CommentItemProps {
  commentId: string;
  hideChildComments?: boolean;
}

export const CommentItem = ({ commentId, hideChildComments }: CommentItemProps) => (
  <CommentWithReplies commentId={commentId} Thread={hideChildComments ? undefined : CommentReplyThread} />
);
