/**
 * Rewrites the pictures of server markup before it is shown: each gets a tiny placeholder and the URLs of the
 * variants that this screen will need, so that the full pictures load only after insertion.
 */

import { App } from '~/foundation/app/App';
import { getMarkup, type Markup } from '~/foundation/app/markup';
import { MediaServerImage, type Size } from '../../../media/MediaServerImage';
import { cssUrl, parseInert } from '../../inertHtml';
import { toPlainText } from '../../text/plainText';
import { sanitize } from '../html';
import {
  getGalleryImageSize,
  getGalleryType,
  getMaxImagePreviewDimensions,
  getMaxPrintContentDimensions,
} from './sizes';
import './images.css';

/** New values by attribute name. Null removes the attribute; `classes` are added to the existing ones. */
interface ChangeRecord {
  classes?: string[];
  [attribute: string]: string | number | null | undefined | string[];
}

const { imgIsTransformable, resizeImage } = MediaServerImage;
const asButton = { tabindex: '0', role: 'button' };
const placeholderSize = { width: 10, height: 10 };

/** The size in pixels from both attributes; undefined if one is missing or a percentage. */
export function readSize(element: Element, widthAttribute = 'width', heightAttribute = 'height') {
  const [width, height] = [widthAttribute, heightAttribute].map(name => {
    const value = element.getAttribute(name) ?? '';
    return value.includes('%') ? 0 : Number.parseInt(value, 10);
  });
  return width && height ? { width, height } : undefined;
}

/** Pictures that may exceed the maximum height, except on narrow phones. */
export const _skipImageHeightOptimization = (element: Element) =>
  element.classList.contains('do-not-optimize-height') && !(App.isMobile && App.isCompact);

const fitScreenContent = ({ width, height }: Size) => {
  const content = MediaServerImage.getMaxScreenContentDimensions();
  return MediaServerImage.getPreviewSize(width, height, content.width, content.height);
};

/** The size for showing a picture full screen: as large as the screen, but not larger than the original. */
export function getFullscreenSize(original: Size): Size {
  const fitted = fitScreenContent(original);
  const [width, height] = MediaServerImage.adjustToRetina(fitted.width, fitted.height);
  return { width: Math.min(width, original.width), height: Math.min(height, original.height) };
}

function getFullscreenAttributes(address: string, original: Size): ChangeRecord {
  const shown = getFullscreenSize(original);
  return {
    'data-preview-src': resizeImage(address, {
      ...fitScreenContent(original),
      cMode: 'limit',
      adjustToRetina: true,
    }),
    'data-preview-width': shown.width,
    'data-preview-height': shown.height,
  };
}

/** Reserves the picture's space while its placeholder is shown, which only roughly has the same proportions. */
function reservePlace(image: Element, known: Size | undefined, box: Size): ChangeRecord {
  if (!known) return {};
  const ownStyle = image.getAttribute('style')?.trimEnd().replace(/;?$/, ';') ?? '';
  const [maxWidth, maxHeight] = MediaServerImage.adjustToRetina(box.width, box.height);
  const shown = MediaServerImage.getPreviewSize(known.width, known.height, maxWidth, maxHeight);
  const width = readSize(image) ? '' : `--place-width:${shown.width}px;`;
  return { style: `${ownStyle}--place-ratio:${known.width}/${known.height};${width}` };
}

const getURL = (image: Element) => image.getAttribute('data-original-src') || image.getAttribute('src');

/** A picture that acts as a button needs a name. Its title is a caption, and may contain markup. */
const getAltText = (image: Element) =>
  image.getAttribute('alt') || toPlainText(image.getAttribute('title')) || we.i18n.get('media.image');

export function _optimizeImage(image: Element, contentType?: string): ChangeRecord | undefined {
  const address = getURL(image);
  if (!address) return undefined;
  const isUpdate = contentType === 'updates';
  const base = isUpdate ? { 'data-base-src': address } : {};
  const control = { ...asButton, alt: getAltText(image) };
  if (!imgIsTransformable(address)) return { ...base, 'data-original-src': null, src: address, ...control };

  const edited = readSize(image);
  const original = readSize(image, 'data-original-width', 'data-original-height');
  const content = edited ? resizeImage(address, edited) : address;
  const box = getMaxImagePreviewDimensions();
  return {
    ...base,
    'data-original-src': resizeImage(content, {
      cMode: 'limit',
      width: box.width,
      height: _skipImageHeightOptimization(image) ? undefined : box.height,
      adjustToRetina: true,
    }),
    ...(original && getFullscreenAttributes(address, original)),
    src: resizeImage(content, {
      ...placeholderSize,
      cMode: isUpdate ? 'fill' : 'limit',
      focusFaces: isUpdate,
    }),
    ...reservePlace(image, edited ?? original, box),
    classes: ['loading', 'optimized'],
    ...control,
  };
}

export function _optimizePrintImage(image: Element): ChangeRecord | undefined {
  const address = getURL(image);
  if (!address) return undefined;
  const edited = readSize(image);
  const content = edited ? resizeImage(address, edited) : address;
  return {
    src: resizeImage(content, { ...getMaxPrintContentDimensions(), cMode: 'limit' }),
    'data-original-src': null,
  };
}

const getCellVariant = (address: string, size: Size, adjustToRetina: boolean) =>
  resizeImage(address, {
    ...size,
    cMode: 'fill',
    focusFaces: true,
    adjustToRetina,
    cleanTransformations: true,
    bg: 'ffffff',
  });

const asBackground = (...layers: string[]) => `background-image: ${layers.map(cssUrl).join(', ')}`;

export function _optimizeGalleryImage(
  cell: Element,
  contentType: string | undefined,
  galleryType: string | undefined,
  index: number,
): ChangeRecord | undefined {
  const address = cell.getAttribute('data-src');
  if (!address) return undefined;
  const base = contentType === 'updates' ? { 'data-base-src': address } : {};
  if (!imgIsTransformable(address))
    return { ...base, 'data-src': address, style: asBackground(address), ...asButton };
  return {
    ...base,
    'data-src': resizeImage(address, {
      ...MediaServerImage.getMaxScreenContentDimensions(),
      cMode: 'limit',
      adjustToRetina: true,
    }),
    style: asBackground(
      getCellVariant(address, getGalleryImageSize(galleryType, index), true),
      getCellVariant(address, placeholderSize, false),
    ),
    classes: ['loading', 'optimized'],
    ...asButton,
  };
}

export function _optimizeGalleryPrintImage(
  cell: Element,
  galleryType: string | undefined,
  index: number,
): ChangeRecord | undefined {
  const address = cell.getAttribute('data-src');
  if (!address) return undefined;
  const shown = imgIsTransformable(address)
    ? getCellVariant(address, getGalleryImageSize(galleryType, index), false)
    : address;
  return { style: asBackground(shown), 'data-src': null };
}

/** Applies each record to the element with the same index, and returns the container's markup. */
export function _applyOptimizationChanges(
  elements: Element[],
  changes: (ChangeRecord | undefined)[],
  container: Element,
): Markup {
  elements.forEach((element, index) => {
    const { classes = [], ...attributes } = changes[index] ?? {};
    for (const [name, value] of Object.entries(attributes))
      if (value === null) element.removeAttribute(name);
      else element.setAttribute(name, String(value || ''));
    element.classList.add(...classes);
  });
  return getMarkup(container);
}

/** Moves the URLs of all pictures to other attributes, so that inserting them does not load them. */
function delayImages(block: HTMLElement) {
  for (const image of block.querySelectorAll('img[src]')) {
    if (!image.hasAttribute('data-original-src'))
      image.setAttribute('data-original-src', image.getAttribute('src') ?? '');
    image.removeAttribute('src');
  }
  for (const cell of block.querySelectorAll('figure[class="gallery-image"]')) cell.removeAttribute('style');
}

export function prepareImages(html: string): Markup {
  const block = parseInert(sanitize(html, 'basic'));
  delayImages(block);
  return getMarkup(block);
}

/** Changes the pictures inside an inert element. */
export function optimizeImagesIn(block: HTMLElement, contentType?: string, isPrint = false) {
  delayImages(block);
  const images = [...block.querySelectorAll('img')];
  const changes = images.map(image =>
    isPrint ? _optimizePrintImage(image) : _optimizeImage(image, contentType),
  );
  const cells: Element[] = [];
  for (const gallery of block.querySelectorAll('.picture-gallery')) {
    const type = getGalleryType(gallery);
    gallery.querySelectorAll('.gallery-image').forEach((cell, index) => {
      cells.push(cell);
      changes.push(
        isPrint
          ? _optimizeGalleryPrintImage(cell, type, index)
          : _optimizeGalleryImage(cell, contentType, type, index),
      );
    });
  }
  _applyOptimizationChanges([...images, ...cells], changes, block);
}

export function optimizeImages(html: string, contentType?: string, isPrint?: boolean): Markup {
  const block = parseInert(sanitize(html, 'basic'));
  optimizeImagesIn(block, contentType, isPrint);
  return getMarkup(block);
}
