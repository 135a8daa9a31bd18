/**
 * The crop tool for phones and tablets: a full-screen view in which the user moves and zooms the image behind a frame.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { setBtnLoading } from '../../util/ui/feedback';
import {
  getMaxMobileCroppingDimensions,
  getPreviewSize,
  preloadImg,
  resizeImage,
} from '../../util/ui/images';
import { Dialog } from '../../widgets/dialog/Dialog';
import type { Size } from '../MediaServerImage';
import { type CropArea, type CropData, type Point, toCropData } from './cropData';
import { FixedFrame } from './FixedFrame';
import './crop.css';

interface CropViewOptions {
  src: string;
  type?: 'square' | 'circle';
  /** The size of the frame on the screen. */
  viewport?: Size;
  /** The area in which the image can be moved. */
  boundary?: Size;
  /** The size of the source image. If given, phones and tablets use a smaller copy. */
  width?: number;
  height?: number;
  /** Height divided by width. */
  ratio?: number;
  /** The initial crop, in source pixels. */
  cropArea?: CropArea;
  /** The confirm button stays busy until the caller hides the view or resets the button. */
  onDone?: (crop: CropData, view: CropView) => void;
}

interface Settings extends CropViewOptions {
  viewport: Size;
  boundary: Size & { isMax: boolean; max: number };
}

const VIEWPORT_SHARE = 0.8;

function getSettings(options: CropViewOptions): Settings {
  // In Android's browser, the window's size changes with the URL bar and the keyboard.
  const [width, height] =
    App.isAndroid && !App.isNative ? [screen.availWidth, screen.availHeight] : [innerWidth, innerHeight];
  const max = Math.max(width, height);
  const side = VIEWPORT_SHARE * Math.min(width, height);
  const ratio = options.ratio ?? 1;
  const viewport = options.viewport ?? {
    width: side / Math.max(ratio, 1),
    height: side * Math.min(ratio, 1),
  };
  const boundary = options.boundary ?? (App.isCompact ? { width, height } : { width: max, height: max });
  const isMax = boundary.width === max && boundary.height === max;
  return { type: 'square', ...options, viewport, boundary: { ...boundary, isMax, max } };
}

const scaleArea = ({ x, y, width, height }: Point & Size, factor: number) => ({
  x: Math.round(x * factor),
  y: Math.round(y * factor),
  width: Math.round(width * factor),
  height: Math.round(height * factor),
});

const getPage = () => globalThis.NavigationMgr?.getPage();

export class CropView {
  readonly options: Settings;
  /** Contains the confirm button (".ok-button") once the view is shown. */
  widget?: HTMLElement;
  private dialog?: Dialog;
  private isHidden = false;
  /** Pixels of the shown image per source pixel. */
  private scale = 1;
  private imageSize?: Size;
  private area?: Point & Size;

  constructor(options: CropViewOptions) {
    this.options = getSettings(options);
    const { src, width, height } = options;
    const page = getPage();
    if (!App.isMobile || !width || !height) this.show(src);
    else
      preloadImg(src, (image, isLoaded) => {
        // The user has left the page, and would see the crop view above another one.
        if (getPage() !== page) return;
        const max = getMaxMobileCroppingDimensions();
        const size = getPreviewSize(isLoaded ? image : null, max.width, max.height, width, height);
        const reduced = resizeImage(src, size);
        if (reduced !== src) this.scale = size.width / width;
        this.show(reduced);
      });
  }

  hide() {
    this.isHidden = true;
    this.dialog?.hide();
  }

  private show(src: string) {
    if (this.isHidden) return;
    const { type, viewport, boundary, cropArea } = this.options;
    const content = domUtil.createEl('div', 'crop-stage');
    this.dialog = new Dialog(
      {
        type: 'confirm',
        cssClass: 'crop-view full-cover',
        headline: we.i18n.get('CropView.title'),
        content,
        cancelButtonText: we.i18n.get('cancel'),
        okButtonText: we.i18n.get('save'),
        autoHide: false,
        onHide: () => unmount(content),
      },
      () => this.confirm(),
    );
    this.widget = this.dialog.widget;
    mount(
      content,
      <FixedFrame
        src={src}
        isRound={type === 'circle'}
        viewport={viewport}
        boundary={boundary}
        initialArea={cropArea && scaleArea({ ...cropArea.pos, ...cropArea.size }, this.scale)}
        onLoad={size => {
          this.imageSize = size;
        }}
        onChange={area => {
          this.area = area;
        }}
      />,
    );
  }

  private confirm() {
    const { area, imageSize, scale } = this;
    const { src, onDone } = this.options;
    if (!area || !imageSize || !onDone) return this.hide();
    const { width = imageSize.width, height = imageSize.height } = this.options;
    setBtnLoading(
      this.widget?.querySelector<HTMLElement>('.ok-button'),
      true,
      we.i18n.get('save.loading'),
      true,
    );
    onDone(toCropData(src, scaleArea(area, 1 / scale), { width, height }), this);
  }
}

declare global {
  interface WeUiWidget {
    CropView?: typeof CropView;
  }
}
zura.deploy('we.ui.widget.CropView', () => CropView);
