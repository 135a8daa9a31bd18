/** Computes and compares the variants of a post's image. */
import type { ImageVariant } from '~/foundation/server/records';
import type { CropData } from '~/ui/media/crop/cropData';
import { getPreviewSize, resizeImage } from '~/ui/util/ui/images';
import { EditorImageSizes, isRatio16to9 } from '../../constants';
import type { EditorImageValue } from '../../FormContents';

const frameNames = ['wide_first', 'wide', 'compact_first', 'compact', 'thumb'] as const;
export const variantNames = ['original', 'original_scaled', 'crop', ...frameNames] as const;

/** The variant that tells how the image is cut now. */
export const getCurrentCut = (image: EditorImageValue) => (image.crop?.url ? image.crop : image.wide);

export function isCutTo16to9(image: EditorImageValue): boolean {
  const { width, height } = getCurrentCut(image) ?? {};
  return !!width && !!height && isRatio16to9({ width, height });
}

export function isSameVariant(one?: ImageVariant | null, other?: ImageVariant | null): boolean {
  if (!one || !other) return !one && !other;
  return one.url === other.url && one.width === other.width && one.height === other.height;
}

function getFrames(url: string, cMode: 'fill' | 'pad'): EditorImageValue {
  const frames: EditorImageValue = {};
  for (const name of frameNames) {
    const size = EditorImageSizes[name];
    frames[name] = { url: resizeImage(url, { cMode, ...size }), ...size };
  }
  return frames;
}

function getScaled(image: EditorImageValue, original: ImageVariant): ImageVariant {
  if (image.original_scaled?.url) return { ...image.original_scaled };
  const { width, height } = EditorImageSizes.original_scaled;
  return {
    url: resizeImage(original.url, { cMode: 'limit', width, height }),
    ...getPreviewSize(null, width, height, original.width, original.height),
  };
}

/** The image with the editor's own crop, padded into every frame. */
export function withCrop(image: EditorImageValue, { src, size }: CropData): EditorImageValue {
  if (!image.original) return image;
  const original_scaled = getScaled(image, image.original);
  return { ...image, original_scaled, crop: { url: src, ...size }, ...getFrames(src, 'pad') };
}

/** The image either filling the 16:9 frames, or whole and padded into them. */
export function withRatio(image: EditorImageValue, is16to9: boolean): EditorImageValue {
  const { original } = image;
  if (!original) return image;
  return {
    original: { ...original },
    original_scaled: getScaled(image, original),
    crop: is16to9 ? null : { ...original },
    ...getFrames(original.url, is16to9 ? 'fill' : 'pad'),
  };
}
