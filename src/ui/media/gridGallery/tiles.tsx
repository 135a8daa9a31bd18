/** The tiles of a grid gallery. They have their final size before their pictures have loaded. */

import type { ComponentProps, KeyboardEvent, MouseEvent, ReactNode } from 'react';
import { css, styled } from 'styled-components';
import { withMarkup } from '~/foundation/app/markup';
import { isTriggerEvent } from '~/foundation/runtime/accessibility/keys';
import { Icon } from '../../icons/Icon';
import { lazyComponent } from '../../lazyComponent';
import { classNames } from '../../util/classNames';
import { cssUrl } from '../../util/inertHtml';
import { sanitize } from '../../util/ui/html';
import { isSafePicture } from '../../written/pictures';
import { MediaServerImage } from '../MediaServerImage';
import type { GridGalleryItem } from './layout';

interface TileProps {
  item: GridGalleryItem;
  isCollapsed: boolean;
  onToggle: () => void;
  onPlayVideo?: () => void;
}

/** Loaded lazily, since most galleries have no video. */
const GridVideo = lazyComponent(async () => {
  const { PostVideo, PostVideoStyling } = await import('../video/PostVideo');
  type Props = Pick<ComponentProps<typeof PostVideo>, 'video' | 'onPlayVideo'>;
  return (props: Props) => <PostVideo {...props} styling={PostVideoStyling.NAKED} />;
});

const { imgIsTransformable, resizeImage } = MediaServerImage;

const getClassName = ({ type, classExtensions = [] }: GridGalleryItem) =>
  classNames('grid-gallery-item', `type-${type}`, ...[classExtensions].flat());

const asBackground = (address?: string) => (address ? { backgroundImage: cssUrl(address) } : {});

/** Runs the action on a click, Enter or Space, instead of the browser's default. */
const onTrigger = (action: () => void) => (event: MouseEvent | KeyboardEvent) => {
  if (!isTriggerEvent(event.nativeEvent)) return;
  event.preventDefault();
  action();
};

function ImageTile({ item }: TileProps) {
  const { filename, width, height, title } = item;
  return (
    <Figure className={getClassName(item)} style={item.style}>
      <Picture
        className="grid-gallery-item-image"
        src={item.renderSrc}
        data-preview-src={filename ? resizeImage(filename, { cMode: 'limit', width, height }) : ''}
        data-preview-width={width}
        data-preview-height={height}
        alt={item.alt || title || we.i18n.get('media.image')}
        title={title}
        tabIndex={0}
      />
    </Figure>
  );
}

function AttachmentTile({ item }: TileProps) {
  if (!item.el) return null;
  return (
    <Box
      className={getClassName(item)}
      // Without a preview, it is the file's own address.
      style={{ ...item.style, ...(isSafePicture(item.renderSrc ?? '') && asBackground(item.renderSrc)) }}
    >
      <div {...withMarkup(sanitize(item.el.outerHTML, 'basic'))} />
    </Box>
  );
}

function VideoTile({ item, onPlayVideo }: TileProps) {
  const { url, preview } = item.el?.dataset ?? {};
  if (!url) return null;
  return (
    <Box className={getClassName(item)} style={item.style}>
      <GridVideo
        video={{ url, thumbnail: preview ? { url: preview } : undefined }}
        onPlayVideo={onPlayVideo}
      />
    </Box>
  );
}

/** A tile that shows its content above a blurred copy of the picture that it replaces. */
function CoveredTile({ item, children }: { item: GridGalleryItem; children: ReactNode }) {
  const { filename } = item;
  const ground = imgIsTransformable(filename)
    ? resizeImage(filename ?? '', { cMode: 'fill', width: 10, height: 10, format: 'jpg' })
    : '';
  return (
    <Figure className={getClassName(item)} style={{ ...item.style, ...asBackground(ground) }}>
      {children}
    </Figure>
  );
}

function MoreTile({ item }: TileProps) {
  const { moreURL, count } = item;
  if (!moreURL) return null;
  const label = we.i18n.get('feed.more-media-items.label', [count]);
  const open = onTrigger(() => NavigationMgr.goTo(moreURL, { postOptions: { collapseGalleries: false } }));
  return (
    <CoveredTile item={item}>
      <Cover
        as="a"
        className="internal-link news-feed-post-link clickable"
        href={moreURL}
        title={label}
        aria-label={label}
        onClick={open}
        onKeyDown={open}
      >
        <span aria-hidden="true">{we.i18n.get('feed.more-media-items.title', [count])}</span>
      </Cover>
    </CoveredTile>
  );
}

function CollapseTile({ item, isCollapsed, onToggle }: TileProps) {
  const showsCount = isCollapsed && !!item.count;
  return (
    <CoveredTile item={item}>
      <Cover
        type="button"
        aria-label={we.i18n.get(`feed.collapse-media-items.${isCollapsed}`)}
        aria-expanded={!isCollapsed}
        onClick={onTrigger(onToggle)}
      >
        {!showsCount && <Arrow name="down" $isUp={!isCollapsed} />}
      </Cover>
      {showsCount && <Count aria-hidden="true">+ {item.count}</Count>}
    </CoveredTile>
  );
}

const tiles = {
  image: ImageTile,
  attachment: AttachmentTile,
  video: VideoTile,
  more: MoreTile,
  collapse: CollapseTile,
};

export function Tile(props: TileProps) {
  const Kind = tiles[props.item.type];
  return <Kind {...props} />;
}

const tile = css`
  position: relative;
  min-width: 0;
  height: 0;
  margin: 0;
  overflow: hidden;
  border-radius: 4px;
  background: var(--hover) center / cover no-repeat;

  > * {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
  }
`;
const Figure = styled.figure`
  ${tile}
`;
const Box = styled.div`
  ${tile}
`;

const Picture = styled.img`
  object-fit: contain;
  cursor: zoom-in;

  &:focus-visible {
    outline: 3px solid var(--branch);
    outline-offset: -3px;
  }
`;

const centred = css`
  display: grid;
  place-content: center;
  color: #fff;
  font: 600 22px / 1 var(--font);
`;

const Cover = styled.button`
  ${centred}
  padding: 0;
  border: 0;
  background: color-mix(in srgb, var(--text) 65%, transparent);
  cursor: pointer;

  &:focus-visible {
    outline-offset: -3px;
  }
`;

/** Shown above the button, which has its own accessible name. */
const Count = styled.span`
  ${centred}
  pointer-events: none;
`;

const Arrow = styled(Icon)<{ $isUp: boolean }>`
  transform: rotate(${({ $isUp }) => ($isUp ? 180 : 0)}deg);
`;
