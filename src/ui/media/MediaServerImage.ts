/**
 * Pictures of the media server. The server renders any variant of a stored picture; size, crop and format are part of
 * the URL. Only this module reads and writes such URLs.
 */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { mediaHostPattern } from './mediaHosts';

export interface Size {
  width: number;
  height: number;
}

interface ImageDescriptor extends Size {
  url: string;
  format?: string;
}

export interface ImageTransformation {
  cMode?: 'limit' | 'fill' | 'crop' | 'pad' | 'blurpad' | 'thumb' | (string & {});
  /** True centres on faces. Only used with the crop modes "fill", "crop" and "thumb". */
  focusFaces?: boolean | string;
  width?: number | null;
  height?: number | null;
  x?: number;
  y?: number;
  /** The position of the frame in a video, such as "10p" for ten percent. */
  so?: string;
  /** Hexadecimal colour, with or without "#". */
  bg?: string;
  quality?: number | string;
  format?: string;
  /** Doubles the size on high-density screens. */
  adjustToRetina?: boolean;
  /** Discards the transformations in the URL, and starts from the stored picture. */
  cleanTransformations?: boolean;
}

/** Pictures that the media server only delivers to signed-in users. */
export const secureMediaUrlRegex =
  /^https?:\/\/[^/]+\/[^/]+\/[^/]+\/upload\/(?:[^/]+\/)*v\d{10}\/sec_[^/]*\//;

const MAX_DIMENSION = 30720;
const CONTENT_BASE = 1000;
const DEFAULT_CONTENT_FACTOR = 3;

const isNoNumber = (value: unknown) =>
  value !== undefined && value !== null && (typeof value !== 'number' || Number.isNaN(value));

const isTransformationSegment = (segment: string) => /[_,]/.test(segment) && !segment.startsWith('sec_');

const RATIO_16_9 = 16 / 9;
const BLUR_PAD_ALLOWED_IMAGE_FORMATS = /(png|jpg|jpeg)$/i;

const getMediaServerUrlRegex = () => new RegExp(`^https?://${mediaHostPattern()}/.*/\\w*/upload/`);

const imgIsTransformable = (url: string | null | undefined): boolean =>
  !!url && !/\.svg$/i.test(url) && getMediaServerUrlRegex().test(url);

function resizeImage(url: string, options: ImageTransformation = {}): string {
  if (!imgIsTransformable(url)) return url;
  const { cMode, so, bg, quality, format } = options;
  if ([options.width, options.height, options.x, options.y].some(isNoNumber)) return url;

  const [fullWidth, fullHeight] = options.adjustToRetina
    ? adjustToRetina(options.width, options.height)
    : [options.width, options.height];
  const width = getIntegerValue(fullWidth);
  const height = getIntegerValue(fullHeight);
  const x = getIntegerValue(options.x);
  const y = getIntegerValue(options.y);
  const faces = isFocusFaceAllowed(cMode) && options.focusFaces;

  const transformations = [
    faces && `g_faces:${faces === true ? 'center' : faces}`,
    cMode && `c_${cMode}`,
    width && `w_${width}`,
    height && `h_${height}`,
    x && `x_${x}`,
    y && `y_${y}`,
    so && `so_${so}`,
    bg && `b_rgb:${bg.replace('#', '')}`,
    quality && `q_${quality}`,
  ].filter(Boolean);

  let result = options.cleanTransformations ? getImageBaseURL(url) : url;
  if (transformations.length) {
    const { prefix, suffix } = splitMediaServerUrl(result);
    result = `${prefix}${transformations.join(',')}/${suffix}`;
  }
  checkForResizeError(width, height);
  return format ? replaceFileFormat(new URL(result), format).href : result;
}

/** The URL of the stored picture, without transformations. Returned unchanged if it has no version segment. */
function getImageBaseURL(url: string): string {
  const prefix = getMediaServerUrlRegex().exec(url)?.[0];
  const stored = /\/(v\d*\/.*)$/s.exec(url)?.[1];
  return prefix && stored ? prefix + stored : url;
}

/**
 * Splits the URL where a further transformation has to be inserted: after the existing ones, as they apply in order.
 */
function splitMediaServerUrl(url: string): { prefix: string; suffix: string } {
  let prefix = getMediaServerUrlRegex().exec(url)?.[0] ?? '';
  const folders = url.slice(prefix.length).split('/').slice(0, -1);
  for (const folder of folders) {
    if (!isTransformationSegment(folder)) break;
    prefix += `${folder}/`;
  }
  return { prefix, suffix: url.slice(prefix.length) };
}

/** The largest size that fits into the box, with the same proportions and without enlarging. */
function getPreviewSize(
  width: number,
  height: number,
  maxWidth?: number | null,
  maxHeight?: number | null,
): Size {
  const boxWidth = maxWidth || width;
  const boxHeight = maxHeight || height;
  let fittedWidth = width;
  let fittedHeight = height;
  if (width > boxWidth) {
    fittedHeight = (height / width) * boxWidth;
    if (fittedHeight > boxHeight) fittedWidth = (width / height) * boxHeight;
  } else if (height > boxHeight) {
    fittedWidth = (width / height) * boxHeight;
  }
  return {
    width: Math.round(Math.min(fittedWidth, boxWidth)),
    height: Math.round(Math.min(fittedHeight, boxHeight)),
  };
}

const getPreviewSizeOf = (image: HTMLImageElement, maxWidth?: number | null, maxHeight?: number | null) =>
  getPreviewSize(image.naturalWidth, image.naturalHeight, maxWidth, maxHeight);

/** The largest size in which this screen can show pictures. */
function getMaxScreenContentDimensions(factor?: number): Size {
  const scale =
    typeof factor === 'number' && !Number.isNaN(factor) ? Math.abs(factor) : DEFAULT_CONTENT_FACTOR;
  const square = (side: number) => ({ width: Math.round(side), height: Math.round(side) });
  if (!FlagMgr.has(FeatureFlag.REAL_SCREEN_SIZE_LIMIT)) return square(CONTENT_BASE * scale);

  const { innerWidth, innerHeight } = window;
  if (App.isMobile) return square(Math.min(Math.max(innerWidth, innerHeight), CONTENT_BASE));
  return {
    width: Math.round(Math.max(innerWidth, CONTENT_BASE) * scale),
    height: Math.round(Math.max(innerHeight, CONTENT_BASE) * scale),
  };
}

const getImageRatio = ({ width, height }: Size) => width / height;

/** Pictures can be stored with any size. A tile that is even more upright would fill the page. */
const MIN_TILE_RATIO = 0.25;
const limitTileRatio = (ratio: number) => Math.max(ratio, MIN_TILE_RATIO);

/** Whether to show the whole picture on a blurred background instead of cropping it to the target. */
function shouldUseBlurPad(
  image: ImageDescriptor,
  target: Size,
  checkWidth = false,
  checkHeight = false,
): boolean {
  if (!BLUR_PAD_ALLOWED_IMAGE_FORMATS.test(image.format || image.url)) return false;
  return (
    (checkWidth && target.width > image.width) ||
    (checkHeight && target.height > image.height) ||
    getImageRatio(image) < RATIO_16_9
  );
}

function getBlurPadTargetDimensions(
  image: Size,
  target: Size,
  checkWidth = false,
  checkHeight = false,
): Size {
  if (!checkWidth && !checkHeight) return { width: image.width, height: image.height };
  const fillsTarget = getImageRatio(image) < RATIO_16_9 && image.height >= target.height;
  return { width: target.width, height: fillsTarget || checkHeight ? target.height : image.height };
}

function adjustToRetina<W extends number | null | undefined>(width: W, height: W): [W | number, W | number] {
  if (!(window.devicePixelRatio > 1)) return [width, height];
  return [width ? width * 2 : width, height ? height * 2 : height];
}

const isFocusFaceAllowed = (cMode?: string) => cMode === 'fill' || cMode === 'crop' || cMode === 'thumb';

function replaceFileFormat(url: URL, format: string): URL {
  url.pathname = url.pathname.replace(/\.[a-z0-9]+$/i, `.${format}`);
  return url;
}

const getIntegerValue = (value?: number | null): number | undefined => Math.trunc(value ?? 0) || undefined;

/** Reports sizes that the media server refuses to the client error log. */
function checkForResizeError(width = 0, height = 0) {
  if (width <= MAX_DIMENSION && height <= MAX_DIMENSION) return;
  reportError(new Error(`Too big image dimensions! w_${width},h_${height}`));
}

export const MediaServerImage = {
  RATIO_16_9,
  RATIO_9_16: 0.5625,
  /** The height of a 16:9 box in percent of its width. */
  PERCENTAGE_16_9_HEIGHT: 56.25,
  BLUR_PAD_ALLOWED_IMAGE_FORMATS,
  get mediaServerUrlRegex() {
    return getMediaServerUrlRegex();
  },
  imgIsTransformable,
  resizeImage,
  getImageBaseURL,
  splitMediaServerUrl,
  getPreviewSize,
  getPreviewSizeOf,
  getMaxScreenContentDimensions,
  getImageRatio,
  limitTileRatio,
  shouldUseBlurPad,
  getBlurPadTargetDimensions,
  adjustToRetina,
  isFocusFaceAllowed,
  replaceFileFormat,
  getIntegerValue,
  checkForResizeError,
};

export default MediaServerImage;
