/** The line below a headline: when the post was published, and in which channel. */
import { formatDate } from '~/ui/util/text/dates';
import type { PostModel } from '../models/PostModel';
import { StyledMeta } from './cardStyles';
import { PostChannelLink } from './PostChannelLink';
import { PostLink } from './PostLink';

interface CardMetaProps {
  post: PostModel;
  withChannel: boolean;
  /** Without a headline, the date is the keyboard's way to the post. */
  isLink?: boolean;
}

export function CardMeta({ post, withChannel, isLink }: CardMetaProps) {
  const date = post.published ? formatDate(post.published, { relative: true }) : we.i18n.get('post.draft');
  return (
    <StyledMeta className="news-feed-post-meta">
      {isLink ? <PostLink post={post}>{date}</PostLink> : date}
      {withChannel && post.channelTitle && (
        <>
          {' · '}
          <PostChannelLink post={post} />
        </>
      )}
    </StyledMeta>
  );
}
