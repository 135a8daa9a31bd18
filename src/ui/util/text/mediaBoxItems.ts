/** Reads the pictures, attachments and videos of an update's markup as items of its media box. */

import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { escapeText, type Markup, markup, setMarkup } from '~/foundation/app/markup';
import { imageUrlRegex } from '~/foundation/state/links/urlPatterns';
import { MediaServerImage } from '../../media/MediaServerImage';
import type { MediaGridItem } from '../../media/mediaGrid/MediaGrid';
import type { GalleryImage } from '../../media/photoViewer/GalleryImage';
import { getFileClass } from '../../written/fileTypes';
import { classNames } from '../classNames';
import { createTextEl } from '../elements';
import { cssUrl, parseInert } from '../inertHtml';
import { sanitize } from '../ui/html';
import { getFullscreenSize, readSize } from '../ui/images/optimize';
import { toPlainText } from './plainText';
import { getUrlFileParts } from './urls';
import './mediaBoxItems.css';

/**
 * The size is missing if the markup does not state one; the ratio is then the default.
 */
export interface MediaItem extends MediaGridItem {
  type?: 'image' | 'attachment' | 'video';
  width?: number;
  height?: number;
}
/**
 * `dataId` links a preview to its tile. It is the position among the media shown, so it has gaps
 * where attachments or videos stand between pictures.
 */
export type MediaPreview = GalleryImage & { dataId: number };

/**
 * The matches come in document order, not in the order of this list, so the tiles follow the order
 * in the text.
 */
export const mediaBoxFragmentSelector = 'img, .picture-gallery figure, .attachment, .video';

/** If there are more items than this, the last tile shows how many are left. */
const MAX_TILES = 6;

/**
 * Sanitises before parsing. The result is a plain array, so its length stays the same when
 * `getMediaBoxData` removes elements from their parent.
 */
export const getMediaBoxFragments = (html: string): HTMLElement[] => [
  ...parseInert(sanitize(html, 'basic')).querySelectorAll<HTMLElement>(mediaBoxFragmentSelector),
];

/** The URL of the element's background image. */
const getBackground = (element?: HTMLElement | null) =>
  /url\((["']?)(.*?)\1\)/.exec(element?.style.backgroundImage ?? '')?.[2] ?? '';

/**
 * Without a size, the ratio is 16:9. Otherwise it is width / height within limits: 1500 x 1000
 * gives 1.5, while 1 x 100,000 is raised to 0.25.
 */
const getRatio = (size?: { width: number; height: number }) =>
  size ? MediaServerImage.limitTileRatio(size.width / size.height) : MediaServerImage.RATIO_16_9;

function createEl(
  tag: string,
  classes: string[],
  attributes: Record<string, string | null>,
  html: Markup | '' = '',
) {
  const element = document.createElement(tag);
  element.className = classNames(...classes);
  for (const [name, value] of Object.entries(attributes))
    if (value !== null) element.setAttribute(name, value);
  setMarkup(element, html);
  return element;
}

/** Reads a picture, or a gallery's cell, which has its URL in a separate attribute. */
function readImage(element: HTMLElement, dataId: number): { item: MediaItem; preview: MediaPreview } {
  const title = toPlainText(element.getAttribute('title'));
  // The original has priority over the gallery cell's address and the displayed one. With `||`,
  // empty attributes are skipped as well.
  const fullURL = element.dataset.originalSrc || element.dataset.src || element.getAttribute('src') || '';
  // The size attributes come first, and the stored original size is the fallback. The ratio is
  // taken from this size, but the tile and preview get the one adapted to the full screen.
  const own = readSize(element) ?? readSize(element, 'data-original-width', 'data-original-height');
  const shown = own && getFullscreenSize(own);
  return {
    item: {
      type: 'image',
      filename: element.dataset.baseSrc || fullURL,
      aspectRatio: getRatio(own),
      classExtensions: ['item', 'img', 'clickable'],
      dataId,
      title,
      ...shown,
    },
    preview: { src: fullURL, w: shown?.width ?? 0, h: shown?.height ?? 0, dataId, title: escapeText(title) },
  };
}

function readAttachment(element: HTMLElement): MediaItem {
  const href = element.getAttribute('href') ?? '';
  // A `.title` element has priority over the small text. Just the name part is kept, so
  // "a/Q&A.pdf" becomes "Q&A.pdf".
  const label = element.querySelector('.title') ?? element.querySelector('.inner small');
  const title = getUrlFileParts(label?.textContent ?? '', 'name');
  const extension = getUrlFileParts(href, 'extension');
  const preview = getBackground(element.querySelector<HTMLElement>('.preview'));
  const kind = [getFileClass(extension), preview ? '' : 'no-bg'];
  // The type is shown only beside a title and without a preview picture. If there is no title, the
  // label itself shows the extension, and it would appear twice.
  const type = !preview && title && extension ? createTextEl('span', 'type', extension.toUpperCase()) : '';
  const size = readSize(element);
  return {
    type: 'attachment',
    filename: preview || href,
    aspectRatio: getRatio(size),
    classExtensions: ['item', 'attachment', 'clickable', ...kind].filter(Boolean),
    ...size,
    el: createEl(
      'a',
      ['clickable', ...kind],
      { href, title, target: '_blank', rel: 'noopener noreferrer', dir: 'auto' },
      markup`${type}<span class="label">${title || extension.toUpperCase()}</span>`,
    ),
    figureTagName: 'div',
    title,
  };
}

function readVideo(element: HTMLElement): MediaItem {
  const background = getBackground(element);
  // A background that is not recognised as a picture is dropped, and the video gets the class
  // `no-bg`. The query is cut off first, so that the pattern tests the address without it.
  const isPicture =
    MediaServerImage.imgIsTransformable(background) || imageUrlRegex.test(background.split('?')[0]);
  const preview = isPicture ? background : '';
  const size = readSize(element);
  // Read at each call, so a changed flag applies to the next box. The class `pig-video` is added
  // only while the flag is off.
  const isNewFeed = FlagMgr.has(FeatureFlag.NEWS_FEED_V2);
  return {
    type: 'video',
    filename: '',
    aspectRatio: getRatio(size),
    classExtensions: ['item', 'video', 'clickable'],
    ...size,
    el: createEl(
      'div',
      ['item', 'video', 'clickable', isNewFeed ? '' : 'pig-video', preview ? '' : 'no-bg'],
      {
        title: toPlainText(element.getAttribute('title')) || null,
        'data-url': element.getAttribute('data-url'),
        'data-html': element.getAttribute('data-html'),
        'data-preview': preview || null,
        style: preview ? `background-image: ${cssUrl(preview)}` : null,
      },
      markup`<span class="label"><button class="we-icon we-icon-play no-styles" aria-label="${we.i18n.get('video.play')}">|</button></span>`,
    ),
    figureTagName: 'div',
  };
}

/**
 * The tile takes the sixth place, so five media are visible and 8 of them give "+3". The caller's
 * element is changed itself: used a second time, it would get a second label.
 */
function createMoreTile(element: HTMLElement, count: number): MediaItem {
  element.append(
    createEl('span', ['label'], {}, markup`+${count - (MAX_TILES - 1)}<br>${we.i18n.get('rendering.more')}`),
  );
  element.classList.add('more', 'item');
  return {
    filename: '',
    aspectRatio: MediaServerImage.RATIO_16_9,
    classExtensions: [],
    el: element,
    figureTagName: 'div',
  };
}

/**
 * Converts the elements to items of the media box. `more` is the tile for those that do not fit, unless `showAll` is
 * set.
 */
export function getMediaBoxData(fragments: HTMLElement[], more?: HTMLElement | null, showAll = false) {
  const imageData: MediaItem[] = [];
  const forPreview: MediaPreview[] = [];
  // Exactly six media fit without a cut.
  const isCut = !showAll && fragments.length > MAX_TILES;
  // With a tile for the rest, one place less is left for media. Pictures beyond the cut get no
  // preview either, so the gallery does not contain them.
  const shown = isCut ? fragments.slice(0, more ? MAX_TILES - 1 : MAX_TILES) : fragments;

  shown.forEach((fragment, index) => {
    // A gallery's `figure` with an address is a picture; one without is read as an attachment
    // below.
    const isGalleryCell = fragment.tagName === 'FIGURE' && !!fragment.dataset.src;
    if (fragment.tagName === 'IMG' || isGalleryCell) {
      const { item, preview } = readImage(fragment, index);
      imageData.push(item);
      forPreview.push(preview);
    } else if (fragment.matches('figure, .attachment')) imageData.push(readAttachment(fragment));
    else if (fragment.matches('.video')) imageData.push(readVideo(fragment));
    // Takes the element out of its parent, so the caller must not pass elements that should stay
    // on a page. Those beyond the cut are not touched.
    fragment.remove();
  });
  // The array still has its full length, as removing elements from their parent does not shorten
  // it.
  if (isCut && more) imageData.push(createMoreTile(more, fragments.length));
  return { imageData, forPreview };
}
