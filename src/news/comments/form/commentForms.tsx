/** The three variants of the comment form. Each is rendered only if its records are loaded and the user may write. */
import { useSelector } from 'react-redux';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { isCommentReplyable } from '~/foundation/state/store/comments';
import type { RootState } from '~/foundation/state/store/store';
import { canComment } from '../../models/postState';
import { useComment, usePost } from '../../queries/newsHooks';
import { CommentModel } from '../CommentModel';
import { getDraft } from '../drafts';
import { CommentForm } from './CommentForm';

/** Why a text that somebody has begun can no longer be sent. */
function getRefusal({ error }: ReturnType<typeof usePost>, mayWrite?: boolean): string | undefined {
  // Comes first, so that a missing post is reported as gone and not as closed, whatever the rights
  // in the cached record say.
  if (isGone(error)) return we.i18n.get('rendering.comments.compose.gone');
  // An undefined right counts as none, for example if the post has no record of its comments.
  return mayWrite ? undefined : we.i18n.get('rendering.comments.compose.closed');
}

/**
 * A refused form is still rendered if it has a draft, so that a text already begun is not lost
 * from view. It then shows the reason and cannot be sent.
 */
export function PostCommentForm({ parentId }: { parentId: string }) {
  const query = usePost(parentId);
  const { data: post } = query;
  // Needs both: the post accepts comments, and this user has the right to create one.
  const isOpen = !!post && canComment(post) && post.comments?.rights?.includes(AccessRight.CREATE);
  const refusal = getRefusal(query, isOpen);
  if (!post || (refusal && !getDraft('compose', parentId))) return null;
  // A total of 0 or a missing one invites the user to write the first comment.
  const key = post.comments?.total
    ? 'rendering.comments.compose.placeholder'
    : 'rendering.comments.compose.placeholder.bethefirst';
  return (
    <CommentForm
      parentId={parentId}
      parentType="post"
      accessorLink={linksStore.getAction(post, 'accessors')}
      placeholder={we.i18n.get(key)}
      refusal={refusal}
    />
  );
}

/**
 * Needs two records: the comment for the right to reply, and the post at its root for the
 * accessors and for the error if it is gone.
 */
export function ReplyCommentForm({ parentId }: { parentId: string }) {
  const { data: comment } = useComment(parentId);
  // Until the comment is loaded, there is no id to ask for.
  const query = usePost(comment?.rootID);
  const { data: post } = query;
  // The form takes the focus only if the reply was requested and the comment has no replies yet.
  const isRequested = useSelector((state: RootState) => isCommentReplyable(state, parentId));
  if (!comment || !post) return null;
  const refusal = getRefusal(query, new CommentModel(comment).allowsReplies);
  // The draft of a reply is kept under the id of the comment it answers, as in the form itself.
  if (refusal && !getDraft('compose', parentId)) return null;
  return (
    <CommentForm
      parentId={parentId}
      parentType="comment"
      accessorLink={linksStore.getAction(post, 'accessors')}
      placeholder={we.i18n.get('rendering.comments.replies.compose.placeholder')}
      takesFocus={isRequested && !comment.comments?.total}
      refusal={refusal}
    />
  );
}

/**
 * The id of the comment itself is passed as the parent, since the form saves and keeps its draft
 * under that id.
 */
export function CommentEditForm({ comment }: { comment: CommentModel }) {
  const { id, postId, raw } = comment;
  // The post is needed only for its link to the accessors, but the form waits for it.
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
