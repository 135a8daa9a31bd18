/** The part of an uploaded picture that a widget shows, and the URL under which the media server delivers it. */
import { MediaServerImage, type Size } from '~/ui/media/MediaServerImage';

export interface ImageCrop extends Size {
  x: number;
  y: number;
}

/** As it stands in markup, or as a dialog returns it. */
export type StoredCrop = Partial<Record<keyof ImageCrop, string | number>>;

/** Undefined unless all four values make a rectangle. */
export function parseCrop(stored: StoredCrop = {}): ImageCrop | undefined {
  const read = (key: keyof ImageCrop) => (stored[key] === '' ? Number.NaN : Number(stored[key]));
  const crop = { x: read('x'), y: read('y'), width: read('width'), height: read('height') };
  return Object.values(crop).every(Number.isFinite) && crop.width >= 1 && crop.height >= 1 ? crop : undefined;
}

/** `share` is the part of the screen's content box that the picture may fill. Foreign URLs stay as they are. */
export function getCroppedImageUrl(url: string, crop: ImageCrop | undefined, share = 1): string {
  if (!crop) return url;
  const box = MediaServerImage.getMaxScreenContentDimensions(1);
  const [maxWidth, maxHeight] = [box.width, box.height].map(side => Math.round(side * share));
  const size = MediaServerImage.getPreviewSize(crop.width, crop.height, maxWidth, maxHeight);
  const cropped = MediaServerImage.resizeImage(url, { cMode: 'crop', ...crop });
  return MediaServerImage.resizeImage(cropped, { cMode: 'limit', ...size, adjustToRetina: true });
}
