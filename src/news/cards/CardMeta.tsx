/** The line below a headline: publication date and channel. */
import { formatDate } from '~/ui/util/text/dates';
import type { PostModel } from '../models/PostModel';
import { StyledMeta } from './cardStyles';
import { PostChannelLink } from './PostChannelLink';
import { PostLink } from './PostLink';

interface CardMetaProps {
  post: PostModel;
  withChannel: boolean;
  /** Makes the date a link to the post, for posts without a headline. */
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
