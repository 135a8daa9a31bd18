/** The number of likes and comments of a post, as links. */
import type { SyntheticEvent } from 'react';
import { PostLink } from '../cards/PostLink';
import type { PostModel } from '../models/PostModel';
import { withQuery } from '../models/paths';
import { showLikes } from './showLikes';

/**
 * Both counts render a number with its unit through this component, and choose the singular text
 * for exactly 1, so 0 takes the plural. They differ in what a click does: likes open a list in
 * place, comments leave the action to the caller.
 */
const Count = ({ count, unit }: { count: number; unit: string }) => (
  <>
    {count}
    <span className="unit">&nbsp;{unit}</span>
  </>
);

export function LikeCount({ post }: { post: PostModel }) {
  const count = post.likeCount;
  const unit = we.i18n.get(count === 1 ? 'post.like.count-only.single' : 'post.like.count-only');
  // Without likes there is nobody to list, so this is plain text instead of a link.
  if (!count)
    return (
      <span className="likes" title={`${count}\u00a0${unit}`}>
        <Count count={count} unit={unit} />
      </span>
    );
  const open = (event: SyntheticEvent) => {
    // Keeps the browser from following the link, and the handlers of surrounding elements from
    // reacting to the click as well.
    event.preventDefault();
    event.stopPropagation();
    showLikes('likes', post.id, withQuery(`${post.path}/likes`));
  };
  return (
    <PostLink post={post} queryString="/likes" classes={['likes']} onAction={open}>
      <Count count={count} unit={unit} />
    </PostLink>
  );
}

export function CommentCount({
  post,
  onAction,
}: {
  post: PostModel;
  onAction?: (event: SyntheticEvent) => void;
}) {
  const count = post.commentCount;
  const unit = we.i18n.get(count === 1 ? 'post.comments.count-only.single' : 'post.comments.count-only');
  // Unlike the likes, this stays a link at 0.
  return (
    <PostLink
      post={post}
      queryString="/comments"
      classes={['comments', 'scroll-to-comments']}
      onAction={onAction}
    >
      <Count count={count} unit={unit} />
    </PostLink>
  );
}
