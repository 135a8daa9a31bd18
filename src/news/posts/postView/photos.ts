/** Opens a post's pictures in the photo viewer: first its own, then those in its text. */

import { escapeText } from '~/foundation/app/markup';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { ImageVariant } from '~/foundation/server/records';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import type { GalleryImage } from '~/ui/media/photoViewer/GalleryImage';
import { toPlainText } from '~/ui/util/text/plainText';
import { eventWasPressEnter } from '~/ui/util/ui/focus';
import { getFullscreenSize } from '~/ui/util/ui/images/optimize';
import type { LegacyPostPage } from '../LegacyPostPage';
import { getContents } from './shownPost';

const textPictures =
  '.feed-post > .content img:not(.user-pic), .feed-post > .content .picture-gallery figure';
/**
 * Used for the click handlers and for the decision to prefetch the viewer. It adds the post's own
 * image, which `_onOpenImage` reads separately.
 */
export const pictures = `.feed-post > .post-image, ${textPictures}`;

export const loadPhotoViewer = () => import('~/ui/media/photoViewer');

const toCaption = (text?: string | null) => escapeText(toPlainText(text));
/**
 * Reads "640px" as 640; missing or non-numeric text such as "auto" gives 0, which later excludes
 * the picture.
 */
const readNumber = (text?: string | null) => Number.parseInt(text ?? '', 10) || 0;
/**
 * The address that the browser actually chose and has finished loading, so it can be shown at once
 * while the large picture loads.
 */
const getLoaded = (image?: Element | null) =>
  image instanceof HTMLImageElement && image.complete ? image.currentSrc : undefined;
const getSource = (element: Element) => element.getAttribute('src') ?? element.getAttribute('data-src') ?? '';

export function _onOpenImage(this: LegacyPostPage, event: Event, picture: Element) {
  const target = event.target as Element;
  // Links and media elements keep their own behaviour, and pictures marked as loading are not
  // opened.
  if (eventWasPressEnter(event) || target.closest('a[href], .media') || target.matches('.loading')) return;
  // Otherwise the space key would scroll the page.
  event.preventDefault();
  // The event may come from an image inside the matched element; then the source of that image is
  // looked for.
  const source = getSource(target.matches('img') ? target : picture);
  const own = getOwnPicture(this);
  const others = [...(this.scroller?.querySelectorAll(textPictures) ?? [])];
  // Keeps each element's source beside its viewer item, because the item may point to a larger
  // preview with another address. Items without address, width or height are dropped.
  const entries = [
    ...(own ? [{ source: own.src, item: own }] : []),
    ...others.map(element => ({ source: getSource(element), item: readPicture(element) })),
  ].filter(({ item }) => item.src && item.w && item.h);
  const isOwn = picture.matches('.post-image');
  // The post's own image is found by identity, as its scaled address differs from the shown one.
  // If a source occurs twice in the text, the first entry is opened.
  const index = entries.findIndex(entry => (isOwn ? entry.item === own : entry.source === source));
  // A picture that could not be loaded is not in the list.
  if (index < 0) return;
  // The index fits because it was determined after filtering, on the same list.
  void NativeBridge.openGallery(
    entries.map(({ item }) => item),
    index,
  );
}

/**
 * Prefers the original scaled to the screen, and falls back to the image on the page. If that has
 * not loaded, its natural size is 0 and `_onOpenImage` drops it. Without an image caption, the
 * post's title is used.
 */
function getOwnPicture({ post, scroller }: LegacyPostPage): GalleryImage | undefined {
  const { image, imageCaption, title } = post ? getContents(post) : {};
  const shown = scroller?.querySelector<HTMLImageElement>('.feed-post > .post-image img');
  const caption = toCaption(imageCaption || title);
  const original = image?.original?.url ? scaleToScreen(image.original) : undefined;
  if (original) return { ...original, msrc: getLoaded(shown), title: caption };
  return shown
    ? { src: shown.src, w: shown.naturalWidth, h: shown.naturalHeight, title: caption }
    : undefined;
}

/**
 * Gives undefined if the size is unknown or no address results, so that the caller falls back to
 * the shown image.
 */
function scaleToScreen({ url, width, height }: ImageVariant) {
  if (!width || !height) return undefined;
  const src = MediaServerImage.resizeImage(url, {
    ...MediaServerImage.getMaxScreenContentDimensions(),
    cMode: 'limit',
    adjustToRetina: true,
  });
  const size = getFullscreenSize({ width, height });
  return src ? { src, w: size.width, h: size.height } : undefined;
}

function readPicture(element: Element): GalleryImage {
  const { previewSrc, previewWidth, previewHeight } = (element as HTMLElement).dataset;
  // Gallery figures have no natural size, hence `Partial`.
  const { naturalWidth, naturalHeight } = element as Partial<HTMLImageElement>;
  const title = toCaption(element.getAttribute('title'));
  // The preview counts only if its address and both dimensions are given; otherwise the element's
  // own data is used.
  if (previewSrc && previewWidth && previewHeight)
    return {
      src: previewSrc,
      w: readNumber(previewWidth),
      h: readNumber(previewHeight),
      msrc: getLoaded(element.matches('img') ? element : element.querySelector('img')),
      title,
    };
  // An image that has not loaded has a natural width of 0, so `width="800"` gives 800. A figure
  // without these attributes ends up with 0 and is left out of the gallery.
  return {
    src: getSource(element),
    w: naturalWidth || readNumber(element.getAttribute('width')),
    h: naturalHeight || readNumber(element.getAttribute('height')),
    title,
  };
}
