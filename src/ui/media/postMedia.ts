/** The containers for a post's picture or video, on cards and on its own page. */
import { css, styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { MediaServerImage } from './MediaServerImage';

/** The padding between a card's edge and its content, in pixels. */
export const getCardPadding = () => (App.isMobile ? 16 : 20);

const frame = css`
  position: relative;
  margin: 0;
  overflow: hidden;
  background: var(--hover);

  img {
    position: relative;
    display: block;
    width: 100%;
    height: auto;
    /* Firefox would show the alternative text while the picture loads. */
    color: transparent;
  }
`;

/** For pictures beside the text of a card. */
export const SmallStyledMedia = styled.figure`
  ${frame}
  float: left;
  width: var(--media-width);
  height: var(--media-height);
  margin-right: 16px;
  border-radius: var(--radius-field);

  &.news-feed-post-video {
    width: 178px;
    height: 100px;
  }
`;

/**
 * For pictures above the text of a card, extending to the card's edges. The percentage padding does not include the
 * negative margins, so they are added.
 */
export const BigStyledMedia = styled.figure`
  ${frame}
  height: 0;
  margin: ${() => `-${getCardPadding()}px -${getCardPadding()}px 0`};
  padding-bottom: ${() => `calc(${MediaServerImage.PERCENTAGE_16_9_HEIGHT}% + ${Math.round(2 * getCardPadding() * MediaServerImage.RATIO_9_16)}px)`};
`;

/** For the post's own page. */
export const DetailStyledMedia = styled.figure`
  ${frame}
  height: 0;
  padding-bottom: ${MediaServerImage.PERCENTAGE_16_9_HEIGHT}%;

  .with-preview & {
    cursor: zoom-in;
  }
`;

/** Fills its container. */
export const NakedStyledMedia = styled.div`
  ${frame}
  position: absolute;
  inset: 0;
`;
