/** Reads and writes the markup of picture galleries. */
import { domUtil } from '~/foundation/app/domUtil';
import type { StoredMedia } from '~/foundation/server/records';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { classNames } from '~/ui/util/classNames';
import { preloadImg } from '~/ui/util/ui/images/load';
import { getGalleryImageSize } from '~/ui/util/ui/images/sizes';
import { backgroundStyle, unwrapCssUrl } from '../../backgroundImage';
import { DEFAULT_GALLERY_TYPE } from '../../constants';

/**
 * Converts between gallery entries and the figures that represent them in the content.
 * renderGallery creates an empty container and leaves the filling to appendToGallery, which picks
 * a size class by the total number of images and has renderFigure build each tile. The attributes
 * written there are the ones readGallery looks for, so a gallery can be read, changed and rendered
 * anew. Both sides must change together.
 */
export const GALLERY_SELECTOR = '.picture-gallery';
const FIGURE_SELECTOR = 'figure[data-src]';

export type GalleryType = 'thumbnails' | 'slideshow';

export interface GalleryEntry {
  src: string;
  /**
   * Plain URL of the image to show. It differs from src where data-src holds a CSS url(...) value,
   * which readGallery unwraps.
   */
  preview: string;
  title: string;
  /** 0 if unknown. */
  width: number;
  height: number;
  /** Name of the uploaded file. */
  label: string;
}

/** Indexed by the number of images. An image narrower than the threshold is marked as small. */
const sizeClasses = [
  { name: 'single', threshold: 520 },
  { name: 'one', threshold: 257 },
  { name: 'two', threshold: 257 },
  { name: 'three', threshold: 169 },
  { name: 'multiple', threshold: 125 },
];

/**
 * Sizes missing from the upload become 0, which makes renderFigure find them out by loading the
 * image.
 */
export function toGalleryEntry({ resourceInfo, label = '' }: StoredMedia): GalleryEntry {
  const { url, width = 0, height = 0 } = resourceInfo;
  return { src: url, preview: url, title: '', width, height, label };
}

/**
 * No gallery, no attribute and an unknown value all lead to the default type.
 */
export const readGalleryType = (gallery?: Element | null): GalleryType =>
  gallery?.getAttribute('data-type') === 'slideshow' ? 'slideshow' : DEFAULT_GALLERY_TYPE;

export function readGallery(gallery: Element): GalleryEntry[] {
  return Array.from(gallery.querySelectorAll(FIGURE_SELECTOR), figure => {
    const read = (name: string) => figure.getAttribute(name) ?? '';
    const src = read('data-src');
    return {
      src,
      preview: src.startsWith('url(') ? unwrapCssUrl(src) : src,
      title: read('title'),
      width: Number.parseInt(read('width'), 10) || 0,
      height: Number.parseInt(read('height'), 10) || 0,
      label: read('data-label'),
    };
  });
}

function renderFigure(entry: GalleryEntry, index: number, sizeClass: (typeof sizeClasses)[number]) {
  const url = entry.preview || entry.src;
  // The first image is measured against 520 in every gallery. Among six images, one 200 px wide is
  // small in first place, but not in a later one, where the threshold is 125.
  const threshold = index === 0 ? sizeClasses[0].threshold : sizeClass.threshold;
  // An unknown width is 0 and does not count as small.
  const isSmall = entry.width > 0 && entry.width < threshold;
  const tile = MediaServerImage.resizeImage(url, {
    cMode: 'fill',
    ...getGalleryImageSize(sizeClass.name, index),
    focusFaces: true,
    bg: 'ffffff',
  });
  const figure = domUtil.createEl('figure', classNames('gallery-image', isSmall && 'small'), null, {
    'data-src': entry.src,
    title: entry.title,
    'data-label': entry.label,
    style: `${backgroundStyle(tile)};`,
  });
  const setSize = (width: number, height: number) => {
    figure.setAttribute('width', String(width));
    figure.setAttribute('height', String(height));
  };
  // If either size is unknown, both attributes follow once the image has loaded. After a failed
  // load they stay absent, and readGallery returns 0 for them.
  if (entry.width && entry.height) setSize(entry.width, entry.height);
  else preloadImg(url, (image, isLoaded) => isLoaded && setSize(image.naturalWidth, image.naturalHeight));
  return figure;
}

export function appendToGallery(gallery: Element, entries: GalleryEntry[]) {
  const offset = gallery.querySelectorAll(FIGURE_SELECTOR).length;
  // One image plus one new one gives index 1, "one"; five or more give index 4, "multiple". With
  // no images at all the index would be -1 and the next steps would fail.
  const sizeClass = sizeClasses[Math.min(offset + entries.length, sizeClasses.length) - 1];
  gallery.classList.remove(...sizeClasses.map(({ name }) => name));
  gallery.classList.add(sizeClass.name);
  // The offset continues the numbering, so that an added image is not treated as the first one of
  // the gallery.
  gallery.append(...entries.map((entry, index) => renderFigure(entry, offset + index, sizeClass)));
  for (const lineBreak of gallery.querySelectorAll('br')) lineBreak.remove();
}

/** Requires at least one entry. */
export function renderGallery(entries: GalleryEntry[], type: GalleryType = DEFAULT_GALLERY_TYPE) {
  const gallery = domUtil.createEl('div', 'picture-gallery plugin mceNonEditable', null, {
    contenteditable: 'false',
    'data-mce-contenteditable': 'false',
    'data-type': type,
  });
  appendToGallery(gallery, entries);
  return gallery;
}
