/**
 * A justified grid of pictures and other media, without components: rows span the full width, and all tiles of a row
 * have the same height. Tiles have their final size before anything has loaded.
 */
import { classNames } from '../../util/classNames';
import { cssUrl } from '../../util/inertHtml';
import './mediaGrid.css';

export interface MediaGridItem {
  /** The picture's URL; empty if the tile only shows its element. */
  filename: string;
  aspectRatio: number;
  classExtensions: string[];
  el?: HTMLElement;
  dataId?: number;
  title?: string | null;
  figureTagName?: string;
}

interface MediaGridOptions {
  container: HTMLElement;
  classPrefix: string;
  figureTagName: string;
  /** In pixels. */
  spaceBetweenImages: number;
  thumbnailSize: number;
  urlForSize(address: string, size: number): string;
  /** A row is full when the aspect ratios of its tiles add up to this. */
  getMinAspectRatio(): number;
  getImageSize(): number;
}

/** In pixels. */
const MAX_UPRIGHT_HEIGHT = 420;
const MIN_ROW_RATIO = 1.3;

export class MediaGrid<T extends MediaGridItem> {
  constructor(
    private readonly items: T[],
    private readonly options: MediaGridOptions,
  ) {}

  /** Renders the tiles into the container. */
  enable() {
    const { container, classPrefix, spaceBetweenImages } = this.options;
    const rows = this.fillRows().map(items => {
      const row = document.createElement('div');
      row.className = `${classPrefix}-row`;
      const ratio = sumRatios(items);
      row.style.aspectRatio = String(ratio);
      row.append(...items.map(item => this.createTile(item, item.aspectRatio / ratio)));
      return row;
    });
    container.style.setProperty('--space', `${spaceBetweenImages}px`);
    // Even side by side, pictures of phone screens are higher than wide.
    const ratio = sumRatios(this.items);
    if (ratio < 1) container.style.maxWidth ||= `${MAX_UPRIGHT_HEIGHT * ratio}px`;
    container.replaceChildren(...rows);
    return this;
  }

  private fillRows(): T[][] {
    const minRatio = this.options.getMinAspectRatio();
    const rows: T[][] = [[]];
    for (const item of this.items) {
      if (sumRatios(rows[rows.length - 1]) >= minRatio) rows.push([]);
      rows[rows.length - 1].push(item);
    }
    const last = rows[rows.length - 1];
    const isMoreTile = last.length === 1 && !last[0].classExtensions.length;
    if (rows.length === 1 || (sumRatios(last) >= 1 && !isMoreTile)) return rows;
    // An upright last picture would be higher than wide, and the tile "+2 more" a large empty area, so they share a row.
    const previous = rows[rows.length - 2];
    const balanced = [previous.slice(0, -1), [...previous.slice(-1), ...last]];
    const isBalanced = balanced.every(row => sumRatios(row) >= MIN_ROW_RATIO);
    return [...rows.slice(0, -2), ...(isBalanced ? balanced : [[...previous, ...last]])];
  }

  /** `share` is the tile's part of the row's width. */
  private createTile(item: T, share: number): HTMLElement {
    const { classPrefix, figureTagName } = this.options;
    const tile = document.createElement(item.figureTagName ?? figureTagName);
    tile.className = classNames(`${classPrefix}-figure`, ...item.classExtensions);
    tile.style.flexGrow = String(share);
    if (item.filename && !item.classExtensions.includes('no-bg')) tile.append(this.createPicture(item));
    if (item.el) tile.append(item.el);
    else {
      tile.dataset.id = String(item.dataId);
      tile.tabIndex = 0;
      tile.setAttribute('role', 'button');
      tile.setAttribute('aria-label', item.title || we.i18n.get('media.image'));
    }
    return tile;
  }

  /** The picture, with a tiny copy of it as background while it loads. */
  private createPicture({ filename }: T): HTMLImageElement {
    const { urlForSize, thumbnailSize, getImageSize } = this.options;
    const picture = new Image();
    picture.alt = '';
    picture.className = 'loading';
    picture.style.backgroundImage = cssUrl(urlForSize(filename, thumbnailSize));
    picture.onload = picture.onerror = () => picture.classList.remove('loading');
    picture.src = urlForSize(filename, getImageSize());
    return picture;
  }
}

const sumRatios = (items: MediaGridItem[]) => items.reduce((sum, { aspectRatio }) => sum + aspectRatio, 0);
