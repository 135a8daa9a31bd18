/** The card of a post. Clicks that no other element handles open the post. */

import { type MouseEvent, memo, useContext } from 'react';
import type { Channel, Post } from '~/foundation/server/records';
import { returnToPlace } from '~/navigation/returnToPlace';
import { ErrorBoundary } from '~/ui/ErrorBoundary';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import { classNames } from '~/ui/util/classNames';
import { defaultContentType, NewsContentType } from '../models/contentTypes';
import { FeedPostModel } from '../models/FeedPostModel';
import { countSocialActions, PostSocialActions } from '../social/PostSocialActions';
import { CardMeta } from './CardMeta';
import { CollectionLink } from './CollectionLink';
import { StyledWrapper } from './cardStyles';
import { FeedListOptionsContext } from './FeedListOptionsContext';
import { PostBadges } from './PostBadge';
import { PostByline } from './PostByline';
import { PostHeadline } from './PostHeadline';
import { PostKicker } from './PostKicker';
import { openPost } from './PostLink';
import { PostMedia } from './PostMedia';
import { PostMediaBox } from './PostMediaBox';
import { PostTeaser } from './PostTeaser';
import { useStoredPost } from './useStoredPost';

/**
 * Puts a card together from the parts that suit the post's content type. Card takes the post from
 * useStoredPost(), wraps it in a FeedPostModel and derives from the type, the list's context and
 * the index whether there is media, how large it is and whether a headline is shown. One meta line
 * is built for all types and, for updates, placed inside the byline. Being in a collection takes
 * away the large media of articles, the collection link and the social actions.
 */
interface PostCardProps {
  data: Post;
  /** The channel it is listed under. */
  channel?: Channel;
  /** Index in the list or channel. */
  index: number;
  /** Listed inside its collection: small, without social actions and without the link to the collection. */
  inCollection?: boolean;
}

const { Articles, Updates } = NewsContentType;
/**
 * Clicks on elements that match this, or that lie inside a match, do not make the card open the
 * post.
 */
const OWN_HANDLING = 'a, button, .grid-gallery, .news-feed-post-video';

/** A card that cannot be rendered is left out of the list. */
export const PostCard = memo((props: PostCardProps) => (
  <ErrorBoundary>
    <Card {...props} />
  </ErrorBoundary>
));

function Card({ data, channel, index, inCollection }: PostCardProps) {
  const { bigMedia, perPostChannelLinks } = useContext(FeedListOptionsContext);
  const post = new FeedPostModel(useStoredPost(data, channel));
  const type = post.contentType ?? defaultContentType;
  const hasMedia = type !== Updates && !!(post.video?.url || post.image);
  // The list's setting comes first: with 'first', index 0 gets large media and index 3 does not.
  // The post decides for itself only if bigMedia is unset.
  const isWanted = bigMedia
    ? bigMedia === 'all' || (bigMedia === 'first' && !index)
    : post.shouldUseBigFeedMedia(index);
  // Only articles can be small; other types stay big, even inside a collection.
  const isBig = (isWanted && !inCollection) || type !== Articles;
  // Without a headline, the date in the meta line becomes the link to the post.
  const hasHeadline = type === Articles && !!post.title;

  // React events also bubble out of portals, whose elements lie outside the card's DOM; the
  // contains() check ignores those. A click that ends a text selection must not open the post
  // either.
  const open = (event: MouseEvent) => {
    const target = event.target as Element;
    const isSelecting = window.getSelection()?.type === 'Range';
    if (event.currentTarget.contains(target) && !target.closest(OWN_HANDLING) && !isSelecting)
      openPost(event, post.link);
  };
  // Runs in the capture phase, before handlers further inside can navigate or stop the event.
  const rememberPlace = () => returnToPlace.remember(post.id);
  const meta = <CardMeta post={post} withChannel={perPostChannelLinks} isLink={!hasHeadline} />;

  return (
    <StyledWrapper
      className={classNames(
        `news-feed-post news-feed-post-type-${type}`,
        type === Updates && 'post-type-updates',
        hasMedia && (isBig ? 'big-media' : 'small-media'),
        !inCollection && countSocialActions(post) > 0 && 'with-social-actions',
      )}
      data-post-id={post.id}
      onClick={open}
      onClickCapture={rememberPlace}
      onKeyDownCapture={rememberPlace}
    >
      {hasMedia && <PostMedia post={post} useBigMedia={isBig} />}
      <div className="news-feed-post-text">
        {!inCollection && <CollectionLink data={post.data} />}
        <PostBadges post={post} />
        <PostKicker post={post} />
        {hasHeadline && <PostHeadline post={post} />}
        {type === Updates ? <PostByline post={post}>{meta}</PostByline> : meta}
        <PostTeaser post={post} />
        {!!post.mediaBox?.length && (
          <FullscreenPreviewWrapper>
            <PostMediaBox post={post} moreURL={post.link} />
          </FullscreenPreviewWrapper>
        )}
      </div>
      {!inCollection && <PostSocialActions post={post} showLabel={false} />}
    </StyledWrapper>
  );
}
