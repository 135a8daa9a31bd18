/** The picture members of `we.util.ui`: sizes, rewriting and loading of content pictures, and video frames. */
import { MediaServerImage, type Size } from '../../media/MediaServerImage';

export * from './images/load';
export {
  _applyOptimizationChanges,
  _optimizeGalleryImage,
  _optimizeGalleryPrintImage,
  _optimizeImage,
  _optimizePrintImage,
  _skipImageHeightOptimization,
  optimizeImages,
  prepareImages,
} from './images/optimize';
export * from './images/sizes';
export * from './images/videoFrames';

export const { resizeImage, imgIsTransformable } = MediaServerImage;

export const getImageBaseURL = (address?: string | null) =>
  address ? MediaServerImage.getImageBaseURL(address) : '';

/** Fits the picture, or without one the given size, into the box. */
export const getPreviewSize = (
  image: HTMLImageElement | null | undefined,
  maxWidth: number,
  maxHeight: number,
  width = 0,
  height = 0,
): Size =>
  image
    ? MediaServerImage.getPreviewSizeOf(image, maxWidth, maxHeight)
    : MediaServerImage.getPreviewSize(width, height, maxWidth, maxHeight);

/** What the URL asks of the media server, such as {w: "100", h: "50"}. */
export function getImageTransformationData(address: string): Record<string, string> {
  const prefix = MediaServerImage.mediaServerUrlRegex.exec(address)?.[0];
  const segment = prefix ? address.slice(prefix.length).split('/')[0] : '';
  const items = segment.split(',').filter(item => item.includes('_'));
  return Object.fromEntries(
    items.map(item => [item.slice(0, item.indexOf('_')), item.slice(item.indexOf('_') + 1)]),
  );
}

/** Lets the media server render a variant that readers will ask for; nobody waits for the picture itself. */
export function triggerImageCreation(address: string) {
  const call = we.api.call(
    address,
    null,
    { type: 'GET', baseURL: '', apiPath: '', absoluteURL: true, skipSession: true },
    false,
  );
  setTimeout(() => we.api.abortCall(call), 1000);
}
