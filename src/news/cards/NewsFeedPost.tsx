/** A row of a feed: the card of a post, or a channel with the cards of its latest posts. */
import type { CSSProperties, Ref } from 'react';
import { classNames } from '~/ui/util/classNames';
import { type FeedRow, isChannel } from '../queries/cachePosts';
import { ChannelBlock } from './ChannelBlock';
import { StyledSpacer } from './cardStyles';
import { PostCard } from './PostCard';

interface NewsFeedPostProps {
  idx: number;
  data: FeedRow;
  /** Position of the row in a virtual list. */
  style?: CSSProperties;
  isFirst?: boolean;
  isLast?: boolean;
  ref?: Ref<HTMLDivElement>;
}

export const NewsFeedPost = ({ idx, data, style, isFirst, isLast, ref }: NewsFeedPostProps) => (
  <StyledSpacer
    ref={ref}
    data-index={idx}
    className={classNames(isFirst && 'is-first', isLast && 'is-last')}
    style={style}
  >
    {isChannel(data) ? <ChannelBlock data={data} /> : <PostCard data={data} index={idx} />}
  </StyledSpacer>
);
