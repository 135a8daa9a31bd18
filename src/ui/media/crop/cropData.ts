/** The crop rectangle that both crop tools return, in pixels of the source image. */
import { getImageTransformationData } from '../../util/ui/images';
import { MediaServerImage, type Size } from '../MediaServerImage';

export interface Point {
  x: number;
  y: number;
}

export interface CropArea {
  pos: Point;
  size: Size;
}

export interface CropData {
  offset: Point;
  size: Size;
  /** The source URL with this crop as its transformation. */
  src: string;
}

const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(Math.round(value), max));

/** Rounds to whole pixels and keeps the rectangle inside the image. */
export function toCropData(url: string, area: Point & Size, image: Size): CropData {
  const size = { width: clamp(area.width, 1, image.width), height: clamp(area.height, 1, image.height) };
  const offset = {
    x: clamp(area.x, 0, image.width - size.width),
    y: clamp(area.y, 0, image.height - size.height),
  };
  return { offset, size, src: MediaServerImage.resizeImage(url, { cMode: 'crop', ...size, ...offset }) };
}

/** Reads the crop from a media-server URL. URLs omit zeros, so a missing offset is 0. */
export function readCropArea(url = ''): CropArea | undefined {
  const { c: mode, x = 0, y = 0, w, h } = getImageTransformationData(url);
  const size = { width: Number(w), height: Number(h) };
  if (mode !== 'crop' || !size.width || !size.height) return undefined;
  return { pos: { x: Number(x), y: Number(y) }, size };
}
