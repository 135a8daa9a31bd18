/** A post's picture, in a frame that reserves its final size before it is loaded. */
import type { CSSProperties } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { ImageVariant, ImageVariants } from '~/foundation/server/records';
import { MediaServerImage, type Size } from '~/ui/media/MediaServerImage';
import { BigStyledMedia, DetailStyledMedia, getCardPadding, SmallStyledMedia } from '~/ui/media/postMedia';
import { cssUrl } from '~/ui/util/inertHtml';
import { getArticleImageSize } from '~/ui/util/ui/images/sizes';
import { defaultContentType, NewsContentType } from '../models/contentTypes';
import type { PostModel } from '../models/PostModel';
import { PostLink } from './PostLink';

/**
 * Renders a post's picture in one of three layouts: the large or small frame of a card, which
 * links to the post, or the figure of the full view, which can have a caption. PostImage picks a
 * variant of the picture and the box for the layout, and fitIntoBox turns both into a source
 * address and a size. That size sets the attributes of the img and, unless blurfill fixes the
 * proportions, the frame's height, so both are known before the picture arrives. A post without a
 * usable variant renders nothing.
 */
export const PostImageStyling = { LARGE: 0, SMALL: 1, DETAIL: 2 } as const;
export type PostImageStyling = (typeof PostImageStyling)[keyof typeof PostImageStyling];

interface PostImageProps {
  post: PostModel;
  styling: PostImageStyling;
  /** Uses a 16:9 frame regardless of the picture's proportions. */
  blurfill?: boolean;
  /**
   * Affects the detail layout only, since cards show no caption. The caption still serves as the
   * alt text.
   */
  noCaption?: boolean;
}

const WHITE = '#ffffff';
/**
 * These functions are called without MediaServerImage as their "this", so they must not depend on
 * it.
 */
const { PERCENTAGE_16_9_HEIGHT, getPreviewSize, resizeImage } = MediaServerImage;

/**
 * A crop wins over the variants per screen size. Without one, a large picture on a wide screen
 * uses "wide_first" and a small one on a compact screen uses "compact". There is no fallback
 * between these keys: if the chosen one is missing, PostImage renders nothing.
 */
function getVariant(image: ImageVariants | null | undefined, isLarge: boolean) {
  return image?.crop ?? image?.[`${App.isCompact ? 'compact' : 'wide'}${isLarge ? '_first' : ''}`];
}

/** Fills the rest of the box with a blurred copy of the picture, added by the media server or as a background. */
function fitIntoBox(variant: ImageVariant, box: Size, blurfill: boolean) {
  const { url } = variant;
  // A missing or zero dimension is replaced by that of the box, each on its own. If both are
  // missing, the picture is treated as having the box's proportions.
  const picture = { ...variant, width: variant.width || box.width, height: variant.height || box.height };
  // The check and the size calculation must get the same arguments, or the size could belong to a
  // different decision.
  if (MediaServerImage.shouldUseBlurPad(picture, box, true, blurfill)) {
    const size = MediaServerImage.getBlurPadTargetDimensions(picture, box, true, blurfill);
    const bg = FlagMgr.has(FeatureFlag.BLURRY_SKIP_WHITE_BACKGROUND) ? undefined : WHITE;
    return { size, src: resizeImage(url, { ...size, cMode: 'blurpad', adjustToRetina: true, bg }) };
  }
  const size = getPreviewSize(picture.width, picture.height, box.width, box.height);
  // The background is false unless the picture leaves part of the box's height free. With a box
  // 400 high and a size of 300, a copy of 10 by 10 pixels is requested, which is enough because it
  // is stretched until it blurs.
  return {
    size,
    src: resizeImage(url, { ...size, cMode: 'limit', adjustToRetina: true, bg: WHITE }),
    background:
      box.height > size.height && resizeImage(url, { cMode: 'fill', width: 10, height: 10, format: 'png' }),
  };
}

/** Data attributes for the photo viewer. */
function getPreviewAttributes({ url, width, height }: ImageVariant) {
  // Without both dimensions no preview size can be calculated. Spreading undefined into the img
  // adds no attributes.
  if (!width || !height) return undefined;
  const screen = MediaServerImage.getMaxScreenContentDimensions();
  const size = getPreviewSize(width, height, screen.width, screen.height);
  return {
    'data-preview-src': resizeImage(url, { ...size, cMode: 'limit', adjustToRetina: true }),
    'data-preview-width': size.width,
    'data-preview-height': size.height,
  };
}

export function PostImage({ post, styling, blurfill = false, noCaption }: PostImageProps) {
  // The detail layout counts as large too, for the variant, the box and the blurred background.
  const isLarge = styling !== PostImageStyling.SMALL;
  const isDetail = styling === PostImageStyling.DETAIL;
  const variant = getVariant(post.image, isLarge);
  if (!variant?.url) return null;

  const box = getArticleImageSize(post.contentType ?? defaultContentType, false, isLarge);
  const { size, src, background } = fitIntoBox(variant, box, blurfill);
  const caption = post.imageCaption;
  // All three frames share this element. In the detail view no link surrounds it, so the img
  // itself becomes a focusable button; on cards it is loaded lazily instead. The preview
  // attributes prefer the original picture to the variant, which may be cropped.
  const picture = (
    <>
      {isLarge && background && <Blurry className="blurry" style={{ backgroundImage: cssUrl(background) }} />}
      <img
        src={src}
        alt={caption || post.title || we.i18n.get('media.image')}
        {...size}
        {...getPreviewAttributes(post.image?.original ?? variant)}
        {...(isDetail ? { role: 'button', tabIndex: 0 } : { loading: 'lazy' })}
      />
    </>
  );
  // The height as a percentage of the width: 800 by 400 gives 50. A square would give 100 and is
  // limited to the 16:9 value, so tall pictures do not get tall frames.
  const percent = blurfill
    ? PERCENTAGE_16_9_HEIGHT
    : Math.min(PERCENTAGE_16_9_HEIGHT, (100 * size.height) / size.width);

  if (isDetail)
    return (
      <Figure className="news-detail-post-image-wrapper with-preview">
        <DetailStyledMedia className="news-detail-post-image" style={{ paddingBottom: `${percent}%` }}>
          {picture}
        </DetailStyledMedia>
        {!noCaption && caption && (
          <StyledImageCaption className="news-feed-post-image-caption" dir="auto">
            {caption}
          </StyledImageCaption>
        )}
      </Figure>
    );

  // The frame is wider than the card's content by the padding on both sides.
  const extraHeight = blurfill ? 0 : Math.round((2 * getCardPadding() * percent) / 100);
  // The small frame gets its size as custom properties instead of a padding. The cast is needed
  // because CSSProperties does not accept such names.
  const smallSize = {
    '--media-width': `${size.width}px`,
    '--media-height': `${size.height}px`,
  } as CSSProperties;
  // Posts of type "pictures" have no headline that links to the post, so the picture must be focusable.
  const tabIndex = post.contentType === NewsContentType.Pictures ? undefined : -1;
  // With a card padding of 20 and 50 percent, extraHeight is 20px: the frame is 40px wider than
  // the content, and half of that is added to its height.
  return (
    <PostLink post={post} classes={['news-feed-post-media-link']} tabIndex={tabIndex}>
      {isLarge ? (
        <BigStyledMedia
          className="news-feed-post-image"
          style={{ paddingBottom: `calc(${percent}% + ${extraHeight}px)` }}
        >
          {picture}
        </BigStyledMedia>
      ) : (
        <SmallStyledMedia className="news-feed-post-image" style={smallSize}>
          {picture}
        </SmallStyledMedia>
      )}
    </PostLink>
  );
}

/**
 * Browsers give a figure a margin of its own, which would indent the picture.
 */
const Figure = styled.figure`
  margin: 0;
`;

/**
 * Covers its nearest positioned ancestor, so the frame around it has to be positioned.
 */
const Blurry = styled.div`
  position: absolute;
  inset: 0;
  background: center / cover no-repeat;
`;

export const StyledImageCaption = styled.figcaption`
  margin-top: 8px;
  color: var(--text-tertiary);
  font: var(--font-meta);
`;
