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
      row.style.aspectRatio = String(sumRatios(items));
      row.append(...items.map(item => this.createTile(item)));
      return row;
    });
    container.style.setProperty('--space', `${spaceBetweenImages}px`);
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
    return rows;
  }

  private createTile(item: T): HTMLElement {
    const { classPrefix, figureTagName } = this.options;
    const tile = document.createElement(item.figureTagName ?? figureTagName);
    tile.className = classNames(`${classPrefix}-figure`, ...item.classExtensions);
    tile.style.flexGrow = String(item.aspectRatio);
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
