/** Styles of a card: its box, its spacing in a list, and its meta line. The layout depends on the card's own width. */
import { styled } from 'styled-components';
import { getCardPadding } from '~/ui/media/postMedia';

/**
 * Styles a news card in a list: the spacer around it, its box, and its meta line. StyledSpacer is
 * the size container "news-card", and the container queries in StyledWrapper measure it, so the
 * narrow layouts need a wrapper inside a spacer. Classes on the wrapper, such as big-media and
 * small-media, select the basic layout, and the width of the container then adapts it. Classes of
 * the elements inside, such as the media link and the teaser, are part of this contract and must
 * match the components that set them.
 */
export const StyledMeta = styled.div`
  margin-top: 3px;
  color: var(--text-tertiary);
  font: var(--font-meta);

  a {
    color: inherit;
  }

  .feed-post-channel-link {
    color: var(--branch-dark);
    font-weight: 600;
  }

  .post-type-updates & {
    margin-top: 0;
  }
`;

/** Padding instead of margin, because the virtual list measures its rows. */
export const StyledSpacer = styled.div`
  container: news-card / inline-size;
  padding-top: 12px;

  &.is-first {
    padding-top: 0;
  }
`;

/**
 * The padding is a function, which styled-components calls when it renders the card. PostImage
 * uses the same value for its height, and the narrowest layout uses it as a negative margin to
 * bring media to the card's edges. In a container 280px wide both queries match: the first hides
 * the teaser, and the second replaces the 92px media size with the full width, so it must stay
 * last. The doubled ampersand of the rule for a playing video outranks both, so the player keeps
 * its 16:9 shape at each width.
 */
export const StyledWrapper = styled.article`
  --card-padding: ${getCardPadding}px;

  position: relative;
  padding: var(--card-padding);
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);
  color: var(--text);
  font: var(--font-text);
  transition: box-shadow var(--motion);

  &.news-feed-post {
    cursor: pointer;
  }

  .mouse &.news-feed-post:hover {
    box-shadow: var(--shadow), 0 4px 16px rgba(22, 32, 44, 0.08);
  }

  &.with-social-actions {
    padding-bottom: 8px;
  }

  .news-feed-post-media-link {
    display: block;
  }

  &.big-media :is(.news-feed-post-image, .news-feed-post-video) {
    margin-bottom: 16px;
    border-radius: var(--radius-card) var(--radius-card) 0 0;
  }

  &.big-media.news-feed-post-type-articles .news-feed-post-headline {
    font: var(--font-first-card-title);
  }

  &:is(.news-feed-post-type-pictures, .post-type-updates) .news-feed-post-teaser {
    color: var(--text);
  }

  /* Small media are next to the text, in the size that is requested: a larger box would blur them. */
  &.small-media {
    display: grid;
    grid-template-columns: minmax(0, 1fr) auto;
    column-gap: 20px;

    > :is(.news-feed-post-media-link, .news-feed-post-video) {
      grid-row: 1;
      grid-column: 2;
      margin: 0;
    }

    > .news-feed-post-social-footer {
      grid-column: 1 / -1;
    }

    > .news-feed-post-media-link {
      width: 178px;
      height: 100px;
    }

    .news-feed-post-image {
      width: 100%;
      height: 100%;
      margin: 0;

      img {
        height: 100%;
        object-fit: cover;
      }
    }
  }

  /* A playing video needs more space than its thumbnail. */
  &&.small-media:has(> .news-feed-post-video :is(video, iframe)) {
    display: block;

    > .news-feed-post-video {
      float: none;
      width: auto;
      height: auto;
      aspect-ratio: 16 / 9;
      margin-bottom: 12px;
    }
  }

  @container news-card (width < 520px) {
    &.small-media {
      column-gap: 16px;

      > :is(.news-feed-post-media-link, .news-feed-post-video) {
        width: 92px;
        height: 92px;
      }

      .news-feed-post-teaser {
        display: none;
      }
    }
  }

  /* Next to a picture, long words of the headline would break, so the picture is above the text, as on a big card. */
  @container news-card (width < 290px) {
    &:not(.big-media) .news-feed-post-headline {
      font-size: clamp(15px, 9cqw, 17px);
    }

    &.small-media {
      display: block;

      > :is(.news-feed-post-media-link, .news-feed-post-video) {
        float: none;
        width: auto;
        height: auto;
        aspect-ratio: 16 / 9;
        margin: calc(-1 * var(--card-padding)) calc(-1 * var(--card-padding)) 14px;
        border-radius: var(--radius-card) var(--radius-card) 0 0;
      }

      .news-feed-post-image {
        border-radius: inherit;
      }
    }

    > .news-feed-post-social-footer {
      flex-wrap: wrap;
    }
  }
`;
