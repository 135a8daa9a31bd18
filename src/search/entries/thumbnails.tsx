/** The picture or icon at the start of a search result. */
import { styled } from 'styled-components';
import type { IconRecord, SearchEntry } from '~/foundation/server/records';
import { launchpadIconSize } from '~/navigation/pages/launchpad/launchpadApps';
import { Icon } from '~/ui/icons/Icon';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { SearchConstants, ThumbnailShape } from '../SearchConstants';

/**
 * Thumbnails get the whole entry, as some need its author or icon and others its image.
 */
export interface ThumbnailProps {
  result: SearchEntry;
}

/**
 * The || also replaces an empty char, which ?? would keep, so the icon has a character to show.
 */
export const ResultIconThumbnail = ({ result }: ThumbnailProps) => (
  <Icon char={result.icon?.char || SearchConstants.DEFAULT_RESULT_ICON} />
);

/**
 * Handles both kinds of image record: a picture with an address, and a character of the icon font.
 */
export function ResultImageThumbnail({ image }: { image: IconRecord }) {
  if (image.type === 'image' && image.href)
    return <img src={image.href} alt={we.i18n.get('media.image')} loading="lazy" />;
  // Also reached by a record of type 'image' without an href, which then gets the default icon, as
  // does a font record without a char.
  return <Icon char={(image.type === 'font' && image.char) || SearchConstants.DEFAULT_RESULT_ICON} />;
}

/**
 * The drawn icon has the class we-icon, so that ThumbnailStyled centres and colours it like the
 * font icons.
 */
export function LaunchpadAppThumbnail({ image, label }: { image?: string; label: string }) {
  // The picture is requested at the launchpad's icon size, not at its full size.
  if (image) return <img src={MediaServerImage.resizeImage(image, launchpadIconSize)} alt={label} />;
  return (
    <span className="we-icon">
      <svg
        width="27"
        height="27"
        viewBox="0 0 27 27"
        fill="none"
        stroke="currentColor"
        strokeWidth="1.5"
        aria-hidden
      >
        <path d="M12 7H6v14h14v-6M15 6h6v6M21 6l-9 9" />
      </svg>
    </span>
  );
}

/**
 * The value serves as a class name in ThumbnailStyled. Both shapes take up 40px in height: the
 * rectangle has 32px plus two margins of 4px, so titles line up.
 */
export const getThumbnailShape = ({ image }: SearchEntry) =>
  image ? ThumbnailShape.RECTANGLE : ThumbnailShape.ROUND;

/** Hidden from screen readers, as the title next to it names the result. */
export const ThumbnailStyled = styled.div.attrs({ role: 'img', 'aria-hidden': true })`
  flex: none;
  overflow: hidden;
  width: 40px;
  height: 40px;

  &.${ThumbnailShape.ROUND} {
    border-radius: 50%;
  }

  &.${ThumbnailShape.RECTANGLE} {
    height: 32px;
    margin: 4px 0;
    border-radius: 4px;
    background: var(--hover);
  }

  > img {
    display: block;
    width: 100%;
    height: 100%;
    object-fit: cover;
  }

  > .we-icon {
    display: grid;
    place-items: center;
    height: 100%;
    background: var(--branch-hover);
    color: var(--branch-text);
    font-size: 19px;
  }
`;
