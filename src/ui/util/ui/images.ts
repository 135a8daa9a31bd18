/** The picture functions of `we.util.ui`: sizes, rewriting and loading of content pictures, and video frames. */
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

/** Fits the picture into the box, or the given size if there is no picture. */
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

/** The transformation parameters of a media-server URL, such as {w: "100", h: "50"}. */
export function getImageTransformationData(address: string): Record<string, string> {
  const prefix = MediaServerImage.mediaServerUrlRegex.exec(address)?.[0];
  const segment = prefix ? address.slice(prefix.length).split('/')[0] : '';
  const items = segment.split(',').filter(item => item.includes('_'));
  return Object.fromEntries(
    items.map(item => [item.slice(0, item.indexOf('_')), item.slice(item.indexOf('_') + 1)]),
  );
}

/**
 * Requests a variant that readers will need, so that the media server renders it in advance. The picture itself is not
 * used.
 */
export function triggerImageCreation(address: string) {
  const call = we.api.call(
    address,
    null,
    { type: 'GET', baseURL: '', apiPath: '', absoluteURL: true, skipSession: true },
    false,
  );
  setTimeout(() => we.api.abortCall(call), 1000);
}
