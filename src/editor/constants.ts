/** Sizes, ratios and modes shared by the editor's image and video fields. */
import { type ImageTransformation, MediaServerImage, type Size } from '~/ui/media/MediaServerImage';

/** The variants of a post's image. `original_scaled` fits into its size; the others match it exactly. */
export const EditorImageSizes = {
  original_scaled: { width: 2000, height: 2000 },
  wide_first: { width: 1900, height: 1069 },
  wide: { width: 700, height: 394 },
  compact_first: { width: 800, height: 450 },
  compact: { width: 400, height: 225 },
  thumb: { width: 240, height: 135 },
} as const satisfies Record<string, Size>;

/** 16:9 as width / height and as height / width. */
export const ratios = { wh: MediaServerImage.RATIO_16_9, hw: MediaServerImage.RATIO_9_16 };

export const isRatio16to9 = ({ width, height }: Size) => Math.round((height / width) * 100) === 56;

export const PrimaryMediaMode = { CHOOSER: 0, IMAGE: 1, VIDEO: 2 } as const;
export type PrimaryMediaMode = (typeof PrimaryMediaMode)[keyof typeof PrimaryMediaMode];

export const videoThumbnailOptions = {
  cMode: 'limit',
  width: 1000,
  height: 1000,
  bg: 'ffffff',
  format: 'jpg',
} as const satisfies ImageTransformation;
