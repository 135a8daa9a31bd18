/** Shows which post a comment belongs to and whose comment it replies to. */
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { limitText, stripTags, toPlainText } from '~/ui/util/text/plainText';
import { PostLink } from '../../cards/PostLink';
import { PostModel } from '../../models/PostModel';
import { useComment, usePost } from '../../queries/newsHooks';
import { CommentModel } from '../CommentModel';
import { CommentAuthorLink } from './CommentHeader';

/**
 * Renders a line with a link to the post of a comment and, for a reply, a note naming the author
 * of the parent comment. Post and parent comment come from separate queries: without the post the
 * whole line is missing, without the parent's author just the note.
 */
const LONGEST_TITLE = 60;

export function ParentPostLine({ comment }: { comment: CommentModel }) {
  const { data } = usePost(comment.postId);
  if (!data) return null;
  // The title falls back to the text of the post and then to a generic word. Tags are removed
  // before limitText shortens the result, so the cut cannot fall inside a tag.
  const post = new PostModel(data);
  // Updates have no title.
  const title =
    post.title ||
    toPlainText(stripTags(post.content, { cleanWhitespace: true })) ||
    we.i18n.get('post.title');
  return (
    <span className="parent-post">
      {comment.isReply && <ReplyNote comment={comment} />}
      <Icon char={IconChar.article} /> <PostLink post={post}>{limitText(title, LONGEST_TITLE)}</PostLink>
    </span>
  );
}

function ReplyNote({ comment }: { comment: CommentModel }) {
  const { data } = useComment(comment.parentId);
  // The link is forced if somebody else wrote the parent comment. If user 7 replies to user 3, the
  // name of 3 is linked in any list; if 7 replies to 7, the setting of the list decides.
  if (!data?.author) return null;
  return (
    <>
      <Icon char={IconChar.discussion} />
      &nbsp;{we.i18n.get('rendering.comments.reply-note')}&nbsp;
      <CommentAuthorLink author={data.author} force={data.author.id !== comment.authorId}>
        {new CommentModel(data).authorName}
      </CommentAuthorLink>
      :&nbsp;
    </>
  );
}
