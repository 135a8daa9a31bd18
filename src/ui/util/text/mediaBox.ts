/** The media grid above the text of an update: its pictures, attachments and videos. */
import { domUtil } from '~/foundation/app/domUtil';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { MediaServerImage } from '../../media/MediaServerImage';
import { MediaGrid } from '../../media/mediaGrid/MediaGrid';
import { environment } from '../ui/environment';
import { eventWasPressEnter } from '../ui/focus';
import { getMediaBoxData, getMediaBoxFragments, type MediaItem, type MediaPreview } from './mediaBoxItems';

export { getMediaBoxData, getMediaBoxFragments, mediaBoxFragmentSelector } from './mediaBoxItems';
export { _renderTag, renderSmartTags } from './smartTags';

/**
 * In pixels. It limits the height indirectly, through the width of a box with a single portrait
 * item.
 */
const MAX_PORTRAIT_HEIGHT = 420;

/**
 * An empty list gives NaN (0 / 0). `createMediaBox` returns before this can happen.
 */
const average = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

/**
 * A higher result means wider, and therefore lower, rows. The order of the checks matters: three
 * items with a deviation of 0.32 pass neither the second check nor the 0.35 of the last one, and
 * get 3.5.
 */
function getMinAspectRatio(count: number, deviation: number) {
  if (count === 1) return 1;
  if (count <= 4 && deviation < 0.3) return 2;
  return deviation >= 0.35 && count < 6 ? 2.5 : 3.5;
}

/** The picture's URL for this width; for an uploaded video, that of a frame. */
function urlForSize(address: string, size: number) {
  // Videos are recognised by their upload path and do without the two options that are added for
  // pictures below.
  const isVideo = address.includes('video/upload');
  return MediaServerImage.resizeImage(address, {
    width: size,
    focusFaces: true,
    adjustToRetina: true,
    bg: 'ffffff',
    ...(!isVideo && { cMode: 'limit', cleanTransformations: true }),
  });
}

/**
 * The deviation is the mean distance from the average: ratios of 0.5 and 2 have the average 1.25
 * and the deviation 0.75. The tile for remaining media counts as an item here, with its own ratio.
 */
export function getMediaBoxOptions(items: MediaItem[], container: HTMLElement) {
  const ratios = items.map(({ aspectRatio }) => aspectRatio);
  const averageRatio = average(ratios);
  const deviationRatio = average(ratios.map(ratio => Math.abs(ratio - averageRatio)));
  return {
    averageRatio,
    deviationRatio,
    container,
    classPrefix: 'pig',
    figureTagName: 'figure',
    spaceBetweenImages: 1,
    thumbnailSize: 10,
    urlForSize,
    getMinAspectRatio: () => getMinAspectRatio(items.length, deviationRatio),
    getImageSize: () => 500,
  };
}

/** Opens the gallery at the picture that was clicked or activated by a key. */
function openPicture(event: Event, previews: MediaPreview[]) {
  if (environment.embedMode === 'sharepoint' || eventWasPressEnter(event)) return;
  const target = event.target as Element;
  const picture = target.closest<HTMLElement>('figure.img');
  if (!picture || target.classList.contains('loading')) return;
  // `dataId` is the position among all media, not among the previews, so it has to be searched
  // for. Data attributes are strings, hence the conversion. An unknown picture opens the gallery
  // at the start.
  const index = previews.findIndex(({ dataId }) => String(dataId) === picture.dataset.id);
  void NativeBridge.openGallery(previews, Math.max(index, 0));
}

/**
 * Loads the player code only for boxes with a video. The box is returned to the caller before the
 * handler is attached.
 */
async function addVideoHandler(box: HTMLElement) {
  const { default: VideoElementHandler } = await import('../../media/video/VideoElementHandler');
  new VideoElementHandler(box, '.video:not(.replaced)');
}

/** Returns false if the markup has no media. */
export function createMediaBox(
  html: string,
  more?: HTMLElement | null,
  showAll?: boolean,
): HTMLElement | false {
  const fragments = getMediaBoxFragments(html);
  if (!fragments.length) return false;
  const count = fragments.length;
  const box = domUtil.createEl('div', `media pig-grid count-${Math.min(count, 6)}`, null, {
    'data-count': count,
  });
  // NaN if the element has no width; the `||` below then falls back to the width computed from the
  // height limit.
  const ownWidth = Number.parseInt(fragments[0].getAttribute('width') ?? '', 10);
  const { imageData, forPreview } = getMediaBoxData(fragments, more, showAll);
  const options = getMediaBoxOptions(imageData, box);
  // Square items count as portrait too. With a ratio of 0.5, the box is at most 420 * 0.5 = 210
  // pixels wide.
  if (fragments.length === 1 && options.averageRatio <= 1) {
    const width = MAX_PORTRAIT_HEIGHT * options.averageRatio;
    box.classList.add('portrait');
    box.style.maxWidth = `${Math.min(ownWidth || width, width)}px`;
  }
  // Fills the box, which is empty until now, so the search for videos below has to come after it.
  new MediaGrid(imageData, options).enable();

  const open = (event: Event) => openPicture(event, forPreview);
  // The listeners are on the box and react to `figure` elements. Attachments, videos and the tile
  // for the rest use `div` instead, so they do not open the gallery.
  domUtil.on(box, 'click', 'figure', open);
  domUtil.on(box, 'keydown', 'figure', open);
  if (box.querySelector('.video')) void addVideoHandler(box);
  return box;
}
