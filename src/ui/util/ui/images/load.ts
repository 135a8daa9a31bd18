/** Loads the pictures of inserted markup in the size that the screen has room for. */
import { MediaServerImage, type Size } from '../../../media/MediaServerImage';
import { toPlainText } from '../../text/plainText';
import { _skipImageHeightOptimization, readSize } from './optimize';

/**
 * Calls back with the picture, whether it could be loaded or not. It is requested like the element that shows it later,
 * without CORS, as the browser would otherwise download it a second time.
 */
export function preloadImg(address: string, callback: (image: HTMLImageElement, isLoaded: boolean) => void) {
  const image = new Image();
  image.onload = () => callback(image, true);
  image.onerror = () => callback(image, false);
  image.src = address;
}

export const preloadImgProm = (address: string) =>
  new Promise<HTMLImageElement>((resolve, reject) => {
    preloadImg(address, (image, isLoaded) =>
      isLoaded ? resolve(image) : reject(new Error(`The picture ${address} could not be loaded.`)),
    );
  });

/** Makes `count` - 1 attempts; returns null if all of them fail. */
export async function preloadImgWithRetry(address: string, count = 3): Promise<HTMLImageElement | null> {
  for (let attempt = 1; attempt < count; attempt += 1) {
    const image = await preloadImgProm(address).catch(() => null);
    if (image) return image;
  }
  return null;
}

/** The size in which the element shows the picture; undefined if the picture could not be loaded. */
function measure(element: Element, natural: Size): Size | undefined {
  const size = readSize(element) ?? natural;
  if (!size.width || !size.height) return undefined;
  const content = MediaServerImage.getMaxScreenContentDimensions();
  const maxHeight = _skipImageHeightOptimization(element) ? size.height : content.height;
  const fitted = MediaServerImage.getPreviewSize(size.width, size.height, content.width, maxHeight);
  const [width, height] = MediaServerImage.adjustToRetina(fitted.width, fitted.height);
  return { width: Math.min(width, size.width), height: Math.min(height, size.height) };
}

function applySize(element: Element, size: Size | undefined) {
  if (size) {
    element.setAttribute('width', String(size.width));
    element.setAttribute('height', String(size.height));
  }
  element.setAttribute('role', 'img');
  const nameAttribute = element instanceof HTMLImageElement ? 'alt' : 'aria-label';
  // The title is a caption, and may contain markup.
  if (!element.getAttribute(nameAttribute))
    element.setAttribute(
      nameAttribute,
      toPlainText(element.getAttribute('title')) || we.i18n.get('media.image'),
    );
  element.classList.remove('loading');
}

function loadImage(element: HTMLImageElement) {
  const address = element.getAttribute('data-original-src') || element.getAttribute('src');
  if (!address) return;
  preloadImg(address, ({ naturalWidth, naturalHeight }) => {
    element.src = address;
    element.removeAttribute('data-original-src');
    applySize(element, measure(element, { width: naturalWidth, height: naturalHeight }));
  });
}

/** The cells of a gallery already have their picture as background, but the viewer needs its size. */
function loadGalleryCell(cell: Element) {
  const own = readSize(cell);
  if (own) return applySize(cell, measure(cell, own));
  const address = cell.getAttribute('data-src');
  if (!address) return;
  preloadImg(address, ({ naturalWidth, naturalHeight }) =>
    applySize(cell, measure(cell, { width: naturalWidth, height: naturalHeight })),
  );
}

/** Skips the pictures in content widgets, which load them themselves, using `force`. */
export function loadImages(container: Element, force?: boolean) {
  const isOurs = (element: Element) =>
    force === true || !element.closest('.content-widget, [data-widget-src]');
  for (const image of container.querySelectorAll<HTMLImageElement>('img.optimized'))
    if (isOurs(image)) loadImage(image);
  for (const cell of container.querySelectorAll('.picture-gallery .gallery-image'))
    if (isOurs(cell)) loadGalleryCell(cell);
}
