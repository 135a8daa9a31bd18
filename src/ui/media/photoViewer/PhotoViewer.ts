/** The full-screen viewer: that of the package, with the app's buttons, texts and captions. */

import Viewer from 'photoswipe';
import { setMarkup } from '~/foundation/app/markup';
import 'photoswipe/style.css';
import { App } from '~/foundation/app/App';
import { toPlainText } from '../../util/text/plainText';
import { sanitize } from '../../util/ui/html';
import { HotkeyRegistry } from '../../widgets/dialog/HotkeyRegistry';
import type { GalleryImage, PhotoViewerOptions } from './GalleryImage';
import './photoViewer.css';

/**
 * Adapts the package through its events: the constructor registers handlers, and they run once
 * `init` is called. Buttons and caption are added while the package builds its controls, and the
 * root element is completed after that. `images` has the same order as the package's data source,
 * so `currIndex` finds the picture for caption and sharing. `close` and `toggleZoom` are
 * overridden because of the opening and closing animations.
 */
const fullscreenIcon = 'M8 8h6v2h-4v4H8V8zm10 0h6v6h-2v-4h-4V8zM8 18h2v4h4v2H8v-6zm14 0h2v6h-6v-2h4v-4z';
const shareIcon = 'M16 6l5 5-1.4 1.4L17 9.8V19h-2V9.8l-2.6 2.6L11 11l5-5zM9 16h2v7h10v-7h2v9H9v-9z';

/**
 * The path's id and `outlineID` have to be equal, since the package draws the icon's outline by
 * referring to that id.
 */
const asIcon = (path: string, name: string) => ({
  isCustomSVG: true,
  inner: `<path d="${path}" id="pswp__icn-${name}"/>`,
  outlineID: `pswp__icn-${name}`,
});

/** Differences up to this come from rounding. */
const SAME_RATIO = 0.02;

/** Gives the slide the size of its picture if the given one was missing or has other proportions. */
function fitToPicture(slide: NonNullable<Viewer['currSlide']>): boolean {
  const { element } = slide.content;
  // Before the picture has loaded there is no natural size to compare with, so the given one
  // stays.
  if (!(element instanceof HTMLImageElement) || !element.naturalWidth) return false;
  const { naturalWidth: width, naturalHeight: height } = element;
  // A given 100 × 50 has the ratio 2. A picture of 1000 × 500 gives 2 · 500 / 1000 − 1 = 0 and
  // changes nothing; one of 800 × 600 gives 0.5 and replaces the size. A missing size of 0 × 0
  // gives NaN, which is not below the limit, so it is replaced too.
  const given = slide.width / slide.height;
  if (Math.abs((given * height) / width - 1) < SAME_RATIO) return false;
  // Content and slide each hold a size, and both are set so that they agree.
  Object.assign(slide.content, { width, height });
  Object.assign(slide, { width, height });
  return true;
}

export class PhotoViewer extends Viewer {
  private readonly images: GalleryImage[];

  constructor(images: GalleryImage[], options: PhotoViewerOptions) {
    // The caller's options come first, so the values below take precedence. `escKey` is off
    // because Escape is handled through `HotkeyRegistry`.
    super({
      ...options,
      dataSource: images.map(image => ({
        ...image,
        width: image.w,
        height: image.h,
        alt: toPlainText(image.title) || we.i18n.get('media.image'),
      })),
      closeTitle: we.i18n.get('PhotoSwipe.controls.close'),
      zoomTitle: we.i18n.get('PhotoSwipe.controls.zoom'),
      arrowPrevTitle: we.i18n.get('PhotoSwipe.controls.previous'),
      arrowNextTitle: we.i18n.get('PhotoSwipe.controls.next'),
      bgOpacity: 1,
      escKey: false,
      // On larger screens, buttons and caption do not cover the picture.
      paddingFn: ({ x }) => ({ top: x < 600 ? 0 : 60, bottom: x < 600 ? 0 : 60, left: 0, right: 0 }),
      errorMsg: we.i18n.get('error.req-abort-bad-connection'),
    });
    this.images = images;
    this.on('uiRegister', () => {
      // Browsers can forbid full screen, for example in a frame; the button is then left out.
      if (options.fullscreenEl && document.fullscreenEnabled)
        this.addButton('fullscreen', we.i18n.get('PhotoSwipe.controls.fullscreen'), fullscreenIcon, () =>
          this.toggleFullscreen(),
        );
      if (options.shareEl)
        this.addButton('share', we.i18n.get('PhotoSwipe.controls.share'), shareIcon, () => this.share());
      this.ui?.registerElement({ name: 'caption', appendTo: 'root', onInit: box => this.showCaptions(box) });
    });
    this.on('afterInit', () => {
      this.completeRoot();
      // Uses the registry, so that a dialog beneath stays open.
      const hotkey = HotkeyRegistry.add('esc', () => this.close());
      this.on('destroy', () => HotkeyRegistry.remove(hotkey));
    });
    // A picture that has already loaded gets its size before the slide is laid out. For others
    // this happens on `loadComplete`, where the slide also has to be resized, but only if the size
    // has changed.
    this.on('slideInit', ({ slide }) => void fitToPicture(slide));
    this.on('loadComplete', ({ slide }) => fitToPicture(slide) && slide.resize());
    // Keeps the wheel from zooming or moving the picture until the opening animation has ended,
    // and while the viewer closes.
    this.on('wheel', event => !this.opener.isOpen && event.preventDefault());
    // Otherwise the package would move the focus to its root element.
    this.on('keydown', event => event.originalEvent.key === 'Tab' && event.preventDefault());
    this.on('close', () => {
      // Full screen that was started by another element is left alone.
      if (document.fullscreenElement === this.element) void document.exitFullscreen();
    });
  }

  /** The package ignores `close` during the opening animation, so it is called again afterwards. */
  override close() {
    // `isOpen` is set from `init` on, `opener.isOpen` once the opening animation has ended. While
    // only the first is set, the call waits.
    if (this.opener.isOpen || !this.isOpen) super.close();
    else this.on('openingAnimationEnd', () => super.close());
  }

  /** Zooming during the opening or closing animation would interrupt it, and the viewer could no longer be closed. */
  override toggleZoom() {
    if (this.opener.isOpen) super.toggleZoom();
  }

  private get image() {
    return this.images[this.currIndex];
  }

  private addButton(name: string, title: string, icon: string, onClick: () => void) {
    // The order 9 places the button before the package's zoom and close buttons, which have 10 and
    // 20.
    this.ui?.registerElement({ name, title, order: 9, isButton: true, html: asIcon(icon, name), onClick });
  }

  private toggleFullscreen() {
    // A refused request is ignored, and the viewer stays as it was.
    if (document.fullscreenElement) void document.exitFullscreen();
    else this.element?.requestFullscreen().catch(() => {});
  }

  private share() {
    const { src, title } = this.image;
    // Dismissing the share dialog rejects the promise, which is no error here. Browsers without
    // sharing open the picture in a new tab instead.
    if (!navigator.share) window.open(src, '_blank', 'noopener');
    else navigator.share({ url: src, title: toPlainText(title) }).catch(() => {});
  }

  private showCaptions(box: HTMLElement) {
    // The package also sends `change` for the first slide, so the caption needs no separate start.
    this.on('change', () => {
      setMarkup(box, sanitize(this.image?.title, 'basic'));
      // A title without visible text would leave an empty box over the picture.
      box.hidden = !box.textContent?.trim();
    });
  }

  private completeRoot() {
    const { element, scrollWrap } = this;
    const label = we.i18n.get('rendering.gallery');
    element?.setAttribute('aria-label', label);
    element?.setAttribute('aria-modal', 'true');
    scrollWrap?.setAttribute('aria-label', label);
    scrollWrap?.setAttribute('tabindex', '0');
    for (const button of element?.querySelectorAll('.pswp__button') ?? []) {
      // On mobile, only the close and arrow buttons remain for screen readers and the Tab key; the
      // others stay visible but are skipped.
      const isAlwaysNamed = button.matches('.pswp__button--close, .pswp__button--arrow');
      const isHidden = !isAlwaysNamed && App.isMobile;
      button.setAttribute('aria-hidden', String(isHidden));
      button.setAttribute('tabindex', isHidden ? '-1' : '0');
    }
  }
}
