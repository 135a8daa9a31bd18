/**
 * The sizes in which pictures are shown on this screen, and those that are rendered in advance when an editor saves.
 */
import { App } from '~/foundation/app/App';
import type { Size } from '../../../media/MediaServerImage';

type ArticleSizeArguments = [
  type: string,
  isSingle: boolean,
  isFirst: boolean,
  isMobile?: boolean,
  isCompact?: boolean,
  isSmall?: boolean,
];
type GalleryType = 'multiple' | 'three' | 'two' | 'one' | 'single';
/** A single number means a square, or only a width. */
type PreloadSize = number | [width: number, height: number];

const RATIO_4_3_HEIGHT = 0.75;
const RATIO_16_9_HEIGHT = 0.5625;
const SMALL_SCREEN_WIDTH = 360;

const square = (side: number): Size => ({ width: side, height: side });

let windowWidth: number | undefined;

/** Cached until the next resize: on a phone, each read of `innerWidth` forces a layout, and every card needs it. */
function getWindowWidth(): number {
  if (windowWidth === undefined) {
    windowWidth = window.innerWidth;
    const forget = () => {
      windowWidth = undefined;
    };
    // In the capture phase, so that it runs before listeners that render again.
    window.addEventListener('resize', forget, { once: true, capture: true });
  }
  return windowWidth;
}

export function getMaxImagePreviewDimensions(): Size {
  const innerWidth = getWindowWidth();
  const isWide = !App.isMobile || innerWidth > 800;
  return { width: isWide ? 1000 : innerWidth > 500 ? 800 : 500, height: 1000 };
}

export const getMaxMobileCroppingDimensions = () => square(window.devicePixelRatio > 1 ? 2000 : 1000);

export const getMaxPrintContentDimensions = () => square(2000);

function getArticleImageWidth(
  ...[type, isSingle, isFirst, isMobile, isCompact, isSmall]: ArticleSizeArguments
) {
  if (isSingle || isFirst) return !isMobile ? 1000 : isCompact ? 500 : 800;
  if (type === 'pictures') return isMobile && !isCompact ? 400 : 500;
  if (!isMobile || !isCompact) return 178;
  return isSmall ? 101 : 142;
}

/** The size of a post's picture: in the post itself, in the feed's first card or in another card. */
export function getArticleImageSize(
  type: string,
  isSingle: boolean,
  isFirst: boolean,
  isMobile = App.isMobile,
  isCompact = App.isCompact,
  isSmall = getWindowWidth() <= SMALL_SCREEN_WIDTH,
): Size {
  const wanted = getArticleImageWidth(type, isSingle, isFirst, isMobile, isCompact, isSmall);
  const width = Math.min(wanted, getMaxImagePreviewDimensions().width);
  const ratio = App.getWhitelabelOption('velmarkAdjustments') ? RATIO_4_3_HEIGHT : RATIO_16_9_HEIGHT;
  return { width, height: Math.round(ratio * width) };
}

const galleryTypes: GalleryType[] = ['multiple', 'three', 'two', 'one', 'single'];
const laterCellSides: Partial<Record<string, number>> = { multiple: 125, three: 169, two: 257, one: 257 };

export const getGalleryType = (gallery: Element): GalleryType | undefined =>
  galleryTypes.find(type => gallery.classList.contains(type));

export function getGalleryImageSize(type: string | undefined, index: number): Size {
  const side = laterCellSides[type ?? ''];
  const isLarge = !side || (index === 0 && type !== 'one');
  return isLarge ? { width: 520, height: 314 } : square(side);
}

/** The general sizes, and those that `getSize` returns for each of the argument lists, also doubled. */
export function getPreloadSizes<A extends unknown[]>(
  getSize?: (...args: A) => Size,
  argumentLists: A[] = [],
): PreloadSize[] {
  const sizes = [square(10), square(1000), square(2000)];
  const add = (size: Size) => {
    if (!sizes.some(({ width, height }) => width === size.width && height === size.height)) sizes.push(size);
  };
  for (const { width, height } of getSize ? argumentLists.map(args => getSize(...args)) : []) {
    add({ width, height });
    add({ width: width * 2, height: height * 2 });
  }
  return sizes.map(({ width, height }) => (width === height ? width : [width, height]));
}

/** All combinations with different sizes, as flags: single post, first card, phone, narrow phone, small phone. */
const articleCases =
  'TTTTT TTTTF TTTFT TTFTT TFTTT FTTTT FTTTF FTTFT FTFTT FFTTT FFTTF FFTFT FFFTT FFFTF FFFFT FFFFF';

export function getArticleImagePreloadSizes(type = 'articles'): PreloadSize[] {
  const argumentLists = articleCases
    .split(' ')
    .map(flags => [type, ...Array.from(flags, flag => flag === 'T')] as ArticleSizeArguments);
  return getPreloadSizes(getArticleImageSize, argumentLists);
}

export const getMediaBoxPreloadSizes = () => getPreloadSizes();

export const getGalleryPreloadSizes = () =>
  getPreloadSizes(getGalleryImageSize, [
    ['single', 0],
    ['one', 0],
    ['two', 0],
    ['two', 1],
    ['three', 0],
    ['three', 1],
    ['multiple', 0],
    ['multiple', 1],
  ]);
