/**
 * The photographs and faces of the demo company. The photographs come from npm packages and are in the public domain;
 * different sections and tones are used to create several pictures from one. All others are drawings (`drawings/`).
 */
import type { ImageVariants } from '../../src/foundation/server/records';
import { HERE } from '../http/links';
import { type DrawingName, isDrawing } from './drawings';
import { SHEET } from './drawings/shapes';

/**
 * Width and height of each original in pixels. `photoSection` calculates with them, so they must
 * match the real files. The keys are also the last part of the package names from which
 * `renderPhoto` loads the images.
 */
const SOURCES = {
  'acanthus-mollis': [790, 1024],
  'airplane-from-above': [1024, 717],
  'allium-oreophilum': [807, 1024],
  'black-canyon': [1024, 750],
  'dust-bowl-home': [1024, 788],
  'french-alpine-landscape': [1024, 484],
  'locomotion-house-cat': [1024, 510],
  'march-pastoral': [1024, 498],
  'nagasaki-boats': [1024, 819],
} as const;

export type Source = keyof typeof SOURCES;
export type Tone = 'warm' | 'cool' | 'grey';
export interface Photo {
  source: Source;
  tone?: Tone;
  /** Left, top, width and height of the section, in thousandths of the photograph. Default: the whole photograph. */
  section?: [number, number, number, number];
}

/**
 * `satisfies` checks the entries but keeps their exact keys, from which `PhotoName` is derived. A
 * name must not also be that of a drawing, because `isDrawing` is asked first and the photograph
 * would not be reached. In a section, left + width and top + height must not exceed 1000, or the
 * cut would leave the photograph.
 */
export const PHOTOS = {
  alps: { source: 'french-alpine-landscape', tone: 'grey' },
  peaks: { source: 'french-alpine-landscape', tone: 'cool', section: [80, 60, 620, 700] },
  forest: { source: 'french-alpine-landscape', section: [0, 120, 560, 880] },
  ridge: { source: 'french-alpine-landscape', tone: 'cool', section: [460, 60, 540, 820] },
  plane: { source: 'airplane-from-above', tone: 'grey' },
  clouds: { source: 'airplane-from-above', tone: 'cool', section: [0, 400, 560, 600] },
  canyon: { source: 'black-canyon' },
  river: { source: 'black-canyon', tone: 'cool', section: [120, 380, 700, 560] },
  boat: { source: 'black-canyon', section: [60, 540, 480, 400] },
  hut: { source: 'dust-bowl-home', tone: 'grey' },
  sky: { source: 'dust-bowl-home', tone: 'cool', section: [0, 0, 620, 480] },
  station: { source: 'dust-bowl-home', section: [440, 200, 560, 480] },
  sheep: { source: 'march-pastoral' },
  lamb: { source: 'march-pastoral', section: [380, 260, 420, 740] },
  flock: { source: 'march-pastoral', tone: 'grey', section: [560, 40, 440, 620] },
  harbour: { source: 'nagasaki-boats' },
  quay: { source: 'nagasaki-boats', tone: 'grey', section: [0, 660, 1000, 330] },
  mast: { source: 'nagasaki-boats', tone: 'cool', section: [380, 120, 560, 640] },
  village: { source: 'nagasaki-boats', section: [0, 300, 620, 420] },
  thistle: { source: 'acanthus-mollis' },
  thorns: { source: 'acanthus-mollis', tone: 'grey', section: [80, 80, 800, 480] },
  allium: { source: 'allium-oreophilum' },
  blossom: { source: 'allium-oreophilum', tone: 'warm', section: [0, 60, 1000, 560] },
  cat: { source: 'locomotion-house-cat' },
  steps: { source: 'locomotion-house-cat', tone: 'grey', section: [0, 20, 660, 500] },
} satisfies { [name: string]: Photo };

export type PhotoName = keyof typeof PHOTOS | DrawingName;
export const PHOTO_WIDTH = 1600;

/** Returns the section in pixels of the original photograph. */
export function photoSection({ source, section = [0, 0, 1000, 1000] }: Photo) {
  // `peaks` has the section 80, 60, 620, 700 of 1024 x 484 pixels, which gives left 82, top 29,
  // width 635 and height 339.
  const [width, height] = SOURCES[source];
  return {
    left: Math.round((section[0] * width) / 1000),
    top: Math.round((section[1] * height) / 1000),
    width: Math.round((section[2] * width) / 1000),
    height: Math.round((section[3] * height) / 1000),
  };
}

export function photoSize(name: PhotoName) {
  // A copy, so that callers cannot change the shared sheet size.
  if (isDrawing(name)) return { ...SHEET };
  const { width, height } = photoSection(PHOTOS[name]);
  // The height follows from the section, as in `renderPhoto`, which sets only the width. For
  // `peaks` it is 339 * 1600 / 635, rounded to 854.
  return { width: PHOTO_WIDTH, height: Math.round((height * PHOTO_WIDTH) / width) };
}

export const photoUrl = (name: PhotoName) => `${HERE}/media/image/upload/v1/photos/${name}.jpg`;
export const photoVariants = (name: PhotoName) => imageVariants(photoUrl(name), photoSize(name));

/** Faces are drawings of 512 x 512 pixels. The prefix of the file name determines the length of the hair. */
export function faceVariants(userName: string, shortHair: boolean): ImageVariants {
  // `renderFace` reads the prefix and uses the whole file name as its seed. `findFile` accepts
  // only lower-case letters, dots and hyphens after the prefix, so a user name with a digit would
  // have no face.
  const address = `${HERE}/media/image/upload/v1/faces/${shortHair ? 'short' : 'long'}-${userName}.png`;
  return imageVariants(address, { width: 512, height: 512 }, faceSizes);
}

type Sizes = { [variant in keyof ImageVariants]: [crop: string, width: number, height: number] };

/**
 * `c_fill` sizes are reported as exact dimensions, `c_limit` sizes as an upper bound for both
 * sides.
 */
export const faceSizes: Sizes = {
  compact: ['c_fill', 400, 400],
  thumb: ['c_fill', 200, 200],
  icon: ['c_fill', 48, 48],
};
const POST_SIZES: Sizes = {
  original_scaled: ['c_limit', 2000, 2000],
  wide_first: ['c_fill', 1900, 1069],
  wide: ['c_fill', 700, 394],
  compact_first: ['c_fill', 800, 450],
  compact: ['c_fill', 400, 225],
  thumb: ['c_fill', 240, 135],
};
export const UPLOAD_SIZES: { [purpose: string]: Sizes } = {
  simple: faceSizes,
  comment: { original_scaled: ['c_limit', 2000, 2000], compact: ['c_limit', 400, 400] },
  article: POST_SIZES,
};

/**
 * Only builds addresses and dimensions; the media server renders a variant when its address is
 * requested. The URL must contain `/upload/`, where the step is inserted, and must end with the
 * file's extension, because everything after the last dot becomes the format.
 */
export function imageVariants(
  url: string,
  size: { width: number; height: number },
  sizes: Sizes = POST_SIZES,
): ImageVariants {
  const format = url.slice(url.lastIndexOf('.') + 1);
  const variants: ImageVariants = { original: { url, ...size, format } };
  for (const [name, [crop, width, height]] of Object.entries(sizes)) {
    // The factor is at most 1, so a small picture is not reported as enlarged. For `c_limit` with
    // 400 x 400, a picture of 1600 x 854 has the factor 0.25 and becomes 400 x 214.
    const scale = Math.min(1, width / size.width, height / size.height);
    const limited = { width: Math.round(size.width * scale), height: Math.round(size.height * scale) };
    variants[name as keyof Sizes] = {
      url: url.replace(/\/upload\//, `/upload/${crop},w_${width},h_${height}/`),
      ...(crop === 'c_limit' ? limited : { width, height }),
      format,
    };
  }
  return variants;
}
