/** Computes and compares the variants of a post's image. */
import type { ImageVariant } from '~/foundation/server/records';
import type { CropData } from '~/ui/media/crop/cropData';
import { getPreviewSize, resizeImage } from '~/ui/util/ui/images';
import { EditorImageSizes, isRatio16to9 } from '../../constants';
import type { EditorImageValue } from '../../FormContents';

/**
 * The variants that `getFrames` derives from a single URL. Each name must also be a key of
 * `EditorImageSizes`, which supplies its size.
 */
const frameNames = ['wide_first', 'wide', 'compact_first', 'compact', 'thumb'] as const;
export const variantNames = ['original', 'original_scaled', 'crop', ...frameNames] as const;

/** Returns the variant that shows how the image is currently cropped. */
export const getCurrentCut = (image: EditorImageValue) => (image.crop?.url ? image.crop : image.wide);

/**
 * An image without a current cut, or with a cut that lacks its width or height, counts as not cut
 * to 16:9.
 */
export function isCutTo16to9(image: EditorImageValue): boolean {
  const { width, height } = getCurrentCut(image) ?? {};
  return !!width && !!height && isRatio16to9({ width, height });
}

/**
 * Null and undefined are equal here, so a `crop` of null matches a baseline without a crop. If
 * only one side exists, they differ.
 */
export function isSameVariant(one?: ImageVariant | null, other?: ImageVariant | null): boolean {
  if (!one || !other) return !one && !other;
  return one.url === other.url && one.width === other.width && one.height === other.height;
}

/**
 * Every frame shows the same picture at its own size. `fill` is used for the 16:9 cut and `pad`
 * where nothing may be cut off.
 */
function getFrames(url: string, cMode: 'fill' | 'pad'): EditorImageValue {
  const frames: EditorImageValue = {};
  for (const name of frameNames) {
    const size = EditorImageSizes[name];
    frames[name] = { url: resizeImage(url, { cMode, ...size }), ...size };
  }
  return frames;
}

/**
 * An existing scaled variant is reused as a copy, so the new image does not share the object with
 * the old one. Otherwise the size is worked out from the original's dimensions, because `limit`
 * need not fill the whole box.
 */
function getScaled(image: EditorImageValue, original: ImageVariant): ImageVariant {
  if (image.original_scaled?.url) return { ...image.original_scaled };
  const { width, height } = EditorImageSizes.original_scaled;
  return {
    url: resizeImage(original.url, { cMode: 'limit', width, height }),
    ...getPreviewSize(null, width, height, original.width, original.height),
  };
}

/** Returns the image with a custom crop, which is padded to fit all frames. */
export function withCrop(image: EditorImageValue, { src, size }: CropData): EditorImageValue {
  if (!image.original) return image;
  const original_scaled = getScaled(image, image.original);
  // The frames are spread last, so they replace those of the former cut. Other members of the
  // image are kept.
  return { ...image, original_scaled, crop: { url: src, ...size }, ...getFrames(src, 'pad') };
}

/** Returns the image either filling the 16:9 frames, or complete and padded. */
export function withRatio(image: EditorImageValue, is16to9: boolean): EditorImageValue {
  const { original } = image;
  if (!original) return image;
  // For 16:9, `crop` is null, so `getCurrentCut` falls back to `wide`. For the full image, `crop`
  // is a copy of the original and takes precedence over `wide`. This is how the toggle's state can
  // be read back from the stored variants.
  return {
    original: { ...original },
    original_scaled: getScaled(image, original),
    crop: is16to9 ? null : { ...original },
    ...getFrames(original.url, is16to9 ? 'fill' : 'pad'),
  };
}
