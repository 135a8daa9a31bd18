/** The visible section of an uploaded picture, and its URL on the media server. */
import { MediaServerImage, type Size } from '~/ui/media/MediaServerImage';

export interface ImageCrop extends Size {
  x: number;
  y: number;
}

/** From markup or from a dialog. */
export type StoredCrop = Partial<Record<keyof ImageCrop, string | number>>;

/** Returns undefined unless all four values form a rectangle. */
export function parseCrop(stored: StoredCrop = {}): ImageCrop | undefined {
  const read = (key: keyof ImageCrop) => (stored[key] === '' ? Number.NaN : Number(stored[key]));
  const crop = { x: read('x'), y: read('y'), width: read('width'), height: read('height') };
  return Object.values(crop).every(Number.isFinite) && crop.width >= 1 && crop.height >= 1 ? crop : undefined;
}

/** `share` is the part of the screen's content area that the picture can fill. External URLs are returned unchanged. */
export function getCroppedImageUrl(url: string, crop: ImageCrop | undefined, share = 1): string {
  if (!crop) return url;
  const box = MediaServerImage.getMaxScreenContentDimensions(1);
  const [maxWidth, maxHeight] = [box.width, box.height].map(side => Math.round(side * share));
  const size = MediaServerImage.getPreviewSize(crop.width, crop.height, maxWidth, maxHeight);
  const cropped = MediaServerImage.resizeImage(url, { cMode: 'crop', ...crop });
  return MediaServerImage.resizeImage(cropped, { cMode: 'limit', ...size, adjustToRetina: true });
}
