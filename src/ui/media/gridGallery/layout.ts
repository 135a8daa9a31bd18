/**
 * Calculates the rows of a grid gallery and the sizes of its items. All items of a row have the same height and keep
 * their proportions; a long gallery ends in the second row with a tile for the remaining items.
 */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { getMaxImagePreviewDimensions } from '../../util/ui/images/sizes';
import { isAudioAttachment } from '../audio/isAudioAttachment';
import { MediaServerImage, type Size } from '../MediaServerImage';

export interface GridGalleryItem {
  type: 'image' | 'attachment' | 'video' | 'more' | 'collapse';
  /** The picture's URL; for attachments and videos, their preview's. */
  filename?: string;
  width?: number;
  height?: number;
  aspectRatio?: number;
  /** The element that represents an attachment or a video. */
  el?: HTMLElement;
  classExtensions?: string | string[];
  title?: string;
  alt?: string;
  moreURL?: string;
  /** The number of hidden items that a tile represents. */
  count?: number;
  renderSrc?: string;
  style?: { flex: string; paddingBottom: string };
}
type PreparedItem = GridGalleryItem & { aspectRatio: number };

export interface GridGalleryRow {
  items: PreparedItem[];
  /** The sum of the items' aspect ratios. */
  aspectRatio: number;
  /** In percent of the row's width. */
  height: number;
}

export interface LayoutOptions {
  collapsible?: boolean;
  collapsed?: boolean;
  preventCollapse?: boolean;
  full?: boolean;
  moreURL?: string;
}

const MIN_FIRST_RATIO = 1.333;
const ASSUMED_SIDE = 1000;

export const getMinAspectRatio = () => (App.isCompact ? 3 : 4);

function getAspectRatio(item: GridGalleryItem): number {
  if (item.type === 'video') return MediaServerImage.RATIO_16_9;
  const isPlayer = item.type === 'attachment' && isAudioAttachment(item.el);
  if (isPlayer && we.authMgr?.hasFlag(FeatureFlag.PREVIEW_AUDIO_VIEWER)) return getMinAspectRatio();
  return MediaServerImage.limitTileRatio(
    item.aspectRatio || (item.width || ASSUMED_SIDE) / (item.height || ASSUMED_SIDE),
  );
}

/** Copies of the items that can be shown, with their aspect ratios. */
export const calculateAspectRatios = (items: GridGalleryItem[]): PreparedItem[] =>
  items
    .filter(({ filename, el, type }) => filename || el || type === 'more')
    .filter(({ width, height, aspectRatio }) => (width && height) || aspectRatio)
    .map(item => ({ ...item, aspectRatio: getAspectRatio(item) }));

/** A tile that replaces the item and represents `count` hidden ones. */
const replaceItem = (type: 'more' | 'collapse', count?: number, item?: PreparedItem): PreparedItem => ({
  type,
  count,
  filename: item?.filename,
  aspectRatio: item?.aspectRatio || 1,
});

export function fitIntoRows(items: PreparedItem[], options: LayoutOptions): GridGalleryRow[] {
  const { collapsible, collapsed, preventCollapse, full, moreURL } = options;
  const rows: GridGalleryRow[] = [];
  const startRow = () => rows.push({ items: [], aspectRatio: 0, height: 0 });
  const add = (item: PreparedItem) => {
    const row = rows[rows.length - 1];
    row.items.push(item);
    row.aspectRatio += item.aspectRatio;
  };
  startRow();

  for (const [index, item] of items.entries()) {
    const following = items.length - index - 1;
    const isMedia = item.type === 'video' || item.type === 'attachment';
    // The last picture does not get a row of its own.
    if (!following && rows.length > 1 && !rows[rows.length - 1].items.length && !isMedia) rows.pop();

    if (index === 0 && following !== 1) {
      add({ ...item, aspectRatio: Math.max(item.aspectRatio, MIN_FIRST_RATIO) });
      if (following) startRow();
      continue;
    }
    add(item);
    const row = rows[rows.length - 1];
    if (!following) {
      if (collapsible && !collapsed && !preventCollapse) add(replaceItem('collapse'));
      break;
    }
    if (row.aspectRatio < getMinAspectRatio()) continue;
    if (rows.length === 2) {
      if (following === 1) continue;
      if (collapsible && collapsed) {
        row.items[row.items.length - 1] = replaceItem('collapse', following + 1, item);
        break;
      }
      if (!collapsible && !full) {
        row.items[row.items.length - 1] = { ...replaceItem('more', following + 1, item), moreURL };
        break;
      }
    }
    startRow();
  }
  return rows.filter(row => row.items.length);
}

/** The picture's URL in the given size. In the first row, the whole picture may be shown on a blurred background. */
export function generateRenderSrc(rowIndex: number, item: GridGalleryItem, size: Size): string {
  const { filename, width = Number.NaN, height = Number.NaN } = item;
  if (!filename) return '';
  const usesBlurPad =
    rowIndex === 0 && MediaServerImage.shouldUseBlurPad({ url: filename, width, height }, size, true);
  const skipsGround = usesBlurPad && FlagMgr.has(FeatureFlag.BLURRY_SKIP_WHITE_BACKGROUND);
  return MediaServerImage.resizeImage(filename, {
    ...size,
    cMode: usesBlurPad ? 'blurpad' : 'limit',
    adjustToRetina: true,
    bg: skipsGround ? undefined : '#ffffff',
  });
}

export function calculateLayout(items: GridGalleryItem[], options: LayoutOptions): GridGalleryRow[] {
  const budget = getMaxImagePreviewDimensions().width;
  return fitIntoRows(calculateAspectRatios(items), options).map((row, rowIndex) => {
    const height = 100 / row.aspectRatio;
    const placed = row.items.map(item => {
      const width = budget / Math.max(1, row.items.length / item.aspectRatio);
      return {
        ...item,
        renderSrc: generateRenderSrc(rowIndex, item, { width, height: width / item.aspectRatio }),
        style: { flex: `${item.aspectRatio / row.aspectRatio} 1 0%`, paddingBottom: `${height}%` },
      };
    });
    return { ...row, height, items: placed };
  });
}
