/** An article or picture as a slide. Texts and actions overlap the lower part of its picture or video. */
import { type KeyboardEvent, type MouseEvent, useContext, useState } from 'react';
import { styled } from 'styled-components';
import type { Post } from '~/foundation/server/records';
import { postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { classNames } from '~/ui/util/classNames';
import { FeedDisplayOptionsContext } from '../cards/FeedDisplayOptionsContext';
import { PostChannelLink } from '../cards/PostChannelLink';
import { PostHeadline } from '../cards/PostHeadline';
import { PostKicker } from '../cards/PostKicker';
import { openPost } from '../cards/PostLink';
import { PostMedia } from '../cards/PostMedia';
import { PostTeaser } from '../cards/PostTeaser';
import { useStoredPost } from '../cards/useStoredPost';
import { NewsContentType } from '../models/contentTypes';
import { FeedPostModel } from '../models/FeedPostModel';
import { PostSocialActions } from '../social/PostSocialActions';

/**
 * Draws one post from its stored record, with the parts that the display options of the
 * surrounding context switch on. Starting a video sets local state, which changes the layout
 * through the class `is-playing`, and then tells the context, where the carousel pauses. The slide
 * itself takes the focus and opens the post on Enter, while the links and buttons inside keep
 * their own actions. The styles below depend on this nesting: media and content must stay direct
 * children of the slide.
 */
export function SlidePost({ data }: { data: Post }) {
  const { showChannelNames, showKicker, showTeaser, showSocialActions, onVideoStartPlaying } =
    useContext(FeedDisplayOptionsContext);
  // `PostSocialActions` needs a model of the stored record: its actions change the store, not
  // `data`.
  const record = useStoredPost(data);
  const post = new FeedPostModel(record);
  const [isPlaying, setIsPlaying] = useState(false);

  // The callback is optional, so a slide also works in a context without a carousel. Stopping the
  // video resets only the local state.
  const onPlayVideo = () => {
    setIsPlaying(true);
    onVideoStartPlaying?.();
  };
  const openOnEnter = (event: KeyboardEvent) => {
    // Key events bubble up from the links and buttons inside. Without the comparison, Enter on the
    // like button would open the post as well.
    if (event.key === 'Enter' && event.target === event.currentTarget) openPost(event, post.link);
  };
  /** A picture is a link to the post; its placeholder is not. */
  const openFromPlaceholder = (event: MouseEvent) => {
    // `matches` tests the clicked element itself, not its ancestors, so a click on a picture or a
    // play button does nothing here.
    if ((event.target as Element).matches('.news-feed-post-media-dummy')) openPost(event, post.link);
  };

  // The click is handled in the capture phase, so the referrer is derived before a link or button
  // inside reacts, even if that one stops the event. The channel ID comes from the embedded
  // channel if there is one, otherwise from the post's own field.
  return (
    <Slide
      className={classNames(`slide-post slide-post-type-${post.contentType}`, isPlaying && 'is-playing')}
      data-post-id={post.id}
      data-channel-id={record.channel?.id ?? record.channelID}
      tabIndex={0}
      onKeyDown={openOnEnter}
      onClickCapture={event => postReferrerMgr.derivePostReferrerFromEvent(event)}
    >
      <Media className="news-slider-media-wrapper" onClick={openFromPlaceholder}>
        <PostMedia
          post={post}
          useBigMedia
          renderDummyIfEmpty
          noCaption
          onPlayVideo={onPlayVideo}
          onStopVideo={() => setIsPlaying(false)}
        />
      </Media>
      <Content className="news-slider-content-wrapper">
        <div className="news-slider-header-wrapper">
          {showChannelNames && <PostChannelLink post={post} />}
          {showKicker && <PostKicker post={post} />}
          {post.contentType === NewsContentType.Articles && <PostHeadline post={post} />}
        </div>
        {(showTeaser || showSocialActions) && (
          <div className="news-slider-body-wrapper">
            {showTeaser && <PostTeaser post={post} clickable />}
            {showSocialActions && <PostSocialActions post={post} showLabel={false} />}
          </div>
        )}
      </Content>
    </Slide>
  );
}

/**
 * In the gradient layout the slide redefines the colour variables. Whatever inside reads them
 * turns light on black without rules of its own.
 */
const Slide = styled.article`
  display: flex;
  flex-direction: column;
  height: 100%;

  .news-slider-layout-gradient & {
    --text: #fff;
    --text-secondary: rgb(255 255 255 / 90%);
    --branch-dark: #fff;
    --hover: rgb(255 255 255 / 16%);

    background: #000;
  }
`;

/**
 * The negative margin pulls the content over the picture. Percentages refer to the width: on a
 * slide 600px wide the figure is 337.5px high (16:9) and the overlap is 90px. A playing video gets
 * margin 0 and no shade, so nothing covers it. The shade ignores the pointer, because otherwise it
 * would take the clicks meant for the picture or placeholder beneath it, and the play button is
 * raised above it by its `z-index`.
 */
const Media = styled.div`
  position: relative;
  flex: none;
  margin-bottom: -15%;
  overflow: hidden;
  transition: margin-bottom 0.3s;

  .is-playing > & {
    margin-bottom: 0;
  }

  && figure {
    margin: 0;
    padding-bottom: 56.25%;
  }

  /* Without a picture: the news icon, placed above the overlapping texts. */
  && .news-feed-post-media-dummy {
    background: linear-gradient(var(--branch), var(--branch-hover));
    color: var(--branch-text);
    cursor: pointer;
  }

  .news-feed-post-media-dummy::before {
    position: absolute;
    inset: 0 0 22%;
    display: grid;
    place-content: center;
    font: 400 clamp(48px, 14cqw, 96px) / 1 'trovane-icons', sans-serif;
    opacity: 0.55;
    content: '\\4e' / '';
  }

  && img {
    position: absolute;
    height: 100%;
    object-fit: cover;
    cursor: pointer;
  }

  .play {
    position: relative;
    z-index: 1;
  }

  .news-feed-post-media-link {
    display: block;
  }

  .news-slider-layout-overlay & {
    border-radius: var(--radius-card);
  }

  .news-slider-layout-gradient :not(.is-playing) > & figure::after {
    position: absolute;
    inset: 0;
    background: linear-gradient(to top, #000, rgb(0 0 0 / 70%) 27%, transparent 65%);
    content: '';
    pointer-events: none;
  }
`;

/**
 * Positioned and later in the document than the media, so it is painted over them where they
 * overlap. In the gradient layout the texts sit at the bottom; in the overlay layout they start at
 * the top of a card. A card without link, section, button or kicker becomes invisible but keeps
 * its space. Sizes follow the width of the container within limits: at 600px the headline's 3cqw
 * are 18px, at 400px the lower limit of 17px applies. The counts of the social footer are hidden,
 * so a slide shows just its buttons.
 */
const Content = styled.div`
  position: relative;
  display: flex;
  flex: 1;
  flex-direction: column;
  justify-content: flex-end;
  padding: 0 clamp(16px, 3.3cqw, 24px) 16px;
  color: var(--text);

  .is-playing > & {
    padding-top: 12px;
  }

  .news-slider-layout-overlay & {
    justify-content: flex-start;
    margin-inline: 15px;
    padding: 16px 20px;
    border-radius: var(--radius-card);
    background: var(--card);
    box-shadow: var(--shadow);

    &:not(:has(a, section, button, .news-feed-post-kicker)) {
      visibility: hidden;
    }
  }

  .compact .news-slider-layout-overlay & {
    margin-inline: 10px;
    padding: 14px 16px;
  }

  .feed-post-channel-link,
  .news-feed-post-kicker {
    display: inline;
    color: var(--branch-dark);
    font: 600 13px / 20px var(--font);
  }

  .feed-post-channel-link + .news-feed-post-kicker::before {
    content: ' - ';
  }

  .news-feed-post-headline {
    max-width: 34ch;
    margin: 2px 0 0;
    font: 700 clamp(17px, 3cqw, 22px) / 1.33 var(--font);

    a {
      text-decoration: none;
    }
  }

  .news-slider-layout-overlay & .news-feed-post-headline {
    max-width: none;
  }

  .news-feed-post-teaser {
    display: -webkit-box;
    max-width: 72ch;
    overflow: hidden;
    cursor: pointer;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 3;
  }

  /* A picture has no headline, so its text takes that place. */
  .slide-post-type-pictures & .news-feed-post-teaser {
    color: var(--text);
    font: 600 clamp(17px, 3cqw, 22px) / 1.33 var(--font);
  }

  /* All slides have the same height, with the actions at the bottom. */
  .news-slider-body-wrapper {
    display: flex;
    flex-direction: column;
  }

  .news-slider-layout-overlay & .news-slider-body-wrapper {
    flex: 1;
    justify-content: space-between;
  }

  .news-feed-post-teaser > [aria-hidden],
  .news-feed-post-social-footer > .news-feed-post-social-counts {
    display: none;
  }

  .news-feed-post-social-footer {
    margin: 4px -10px -8px;
  }

  .news-feed-post-social-actions {
    padding: 0;
    border: 0;
  }

  .action-share {
    margin-left: auto;
  }
`;
