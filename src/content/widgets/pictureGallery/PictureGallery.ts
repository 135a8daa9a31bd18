/** The picture gallery widget: a slideshow of the pictures in its settings. It has no editor support. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { escapeText } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { GalleryImageList } from '~/ui/media/photoViewer/GalleryImageList';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { cssUrl } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { getArticleImageSize } from '~/ui/util/ui/images/sizes';
import { sanitizeURL } from '~/ui/util/ui/links';
import type { ContentWidget, WidgetConfig } from '../ContentWidget';
import { Carousel } from '../carousel/Carousel';
import './pictureGallery.css';

/**
 * Reads the pictures once, in the constructor, and builds the DOM only on the first call of
 * `getWidget`. `readPicture` drops unusable entries, and `renderSlide` turns each remaining
 * picture into a focusable figure on a slide of the `Carousel`. Clicks and key presses on the
 * figures are handled at the root by `onAction`, which opens the same pictures in a
 * `GalleryImageList`. If no picture is left, no carousel is created and a text is shown instead.
 */
const DEFAULT_SPEED_MS = 5000;
const FIGURE_CLASS = 'picture-gallery-figure';

export interface Picture {
  url: string;
  /**
   * 0 if the settings have no usable number; the same holds for the height. `getImageStyle` and
   * `fillsFrame` both cope with that.
   */
  width: number;
  height: number;
  /** `title` and `alt` are plain text. */
  title: string;
  alt: string;
}

const readText = (text: unknown) => (typeof text === 'string' ? toPlainText(text) : '');

/** Skips entries without a valid URL. */
function readPicture(entry: Partial<Record<keyof Picture, unknown>> | null): Picture[] {
  // An entry that is null, or whose URL is not a string, gives a falsy value here instead of an
  // exception, so one broken entry does not cost the whole gallery.
  const url = typeof entry?.url === 'string' && sanitizeURL(entry.url);
  // The result is a list because the constructor uses `flatMap`: an empty list makes the entry
  // disappear, a list of one keeps it.
  if (!url) return [];
  const size = { width: Number(entry.width) || 0, height: Number(entry.height) || 0 };
  return [{ url, ...size, title: readText(entry.title), alt: readText(entry.alt) }];
}

export class PictureGallery implements ContentWidget {
  readonly version = '1.0.0';
  widget: HTMLElement | null = null;
  private carousel?: Carousel;
  /**
   * Taken before invalid entries are dropped. It lets the blank slate tell a gallery without
   * entries from one whose entries are all unusable.
   */
  private readonly hasEntries: boolean;
  private readonly pictures: Picture[];

  /** Throws if "data" is not a JSON list; the widget is then left out. */
  constructor(readonly config: WidgetConfig = {}) {
    // A missing or empty setting is read as an empty list, since parsing an empty string as JSON
    // would throw.
    const entries: unknown = JSON.parse(String(config.data || '[]'));
    if (!Array.isArray(entries)) throw new Error('The pictures of a gallery must be a list.');
    this.hasEntries = entries.length > 0;
    this.pictures = entries.flatMap(readPicture);
  }

  static getImageStyle({ url, width, height }: Pick<Picture, 'url' | 'width' | 'height'>): string {
    const box = getArticleImageSize('pictures', true, true);
    // The preview size needs both dimensions. If either is 0, the whole box is the limit instead.
    const size =
      width && height ? MediaServerImage.getPreviewSize(width, height, box.width, box.height) : box;
    const resized = MediaServerImage.resizeImage(url, { cMode: 'limit', ...size, adjustToRetina: true });
    return `background-image: ${cssUrl(resized)};`;
  }

  getWidget() {
    // Later calls return the same element, so a second carousel is never created for this widget.
    this.widget ??= this._initUI();
    return this.widget;
  }

  dispose() {
    // There is no carousel before the first `getWidget`, nor when the blank slate is shown.
    this.carousel?.dispose();
  }

  private isOn(setting: string) {
    // Only the exact string "false" turns a setting off, so a missing setting counts as on.
    return this.config[setting] !== 'false';
  }

  private _initUI() {
    const classes = classNames(
      'picture-gallery-widget',
      this.isOn('show-dots') && 'with-dots',
      !!App.getWhitelabelOption('velmarkAdjustments') && 'classic-ratio',
    );
    const root = domUtil.createEl('div', classes, null, { 'aria-live': 'off', role: 'marquee' });
    if (!this.pictures.length) return this._renderBlankSlate(root);

    const counter = domUtil.createEl('div', 'swiper-counter');
    // A missing speed becomes NaN, which fails the `speed > 0` test below just as 0 and negative
    // numbers do. So "3000" gives 3000 ms, while "abc", "0" or "-5" give 5000 ms.
    const speed = Number.parseInt(String(this.config.speed), 10);
    this.carousel = new Carousel({
      previousLabel: we.i18n.get('startpage.widget.PictureGallery.prev'),
      nextLabel: we.i18n.get('startpage.widget.PictureGallery.next'),
      showArrows: this.isOn('show-arrows'),
      showDots: this.isOn('show-dots'),
      loop: true,
      autoplayDelay: this.isOn('autoplay') ? (speed > 0 ? speed : DEFAULT_SPEED_MS) : undefined,
      // The index counts from 0: index 0 of four pictures is shown as "1/4". The counter is
      // updated even if it is not attached to the page.
      onChange: index => {
        counter.textContent = `${index + 1}/${this.pictures.length}`;
      },
      onDrag: isDragging => root.classList.toggle('no-click', isDragging),
    });
    if (this.isOn('show-counter')) this.carousel.container.append(counter);
    this.carousel.setSlides(this.pictures.map(renderSlide));
    root.append(this.carousel.element);

    // Unlike the settings read by `isOn`, this one has to be exactly "true" to have an effect, so
    // the preview is available by default.
    if (this.config['disable-preview'] !== 'true')
      for (const type of ['click', 'keydown']) domUtil.on(root, type, `.${FIGURE_CLASS}`, this.onAction);
    return root;
  }

  /**
   * An arrow function keeps `this` bound to the gallery, because the method is handed to
   * `domUtil.on` as a bare reference.
   */
  private readonly onAction = (event: Event, figure: Element) => {
    // Other keys leave before the event is stopped, so Tab, for example, still reaches handlers
    // further out.
    if (event instanceof KeyboardEvent && event.key !== 'Enter') return;
    // The surrounding content would also open its own viewer.
    event.stopPropagation();
    // The viewer gets the original URLs, not the resized ones of the slides. The figure's
    // `data-preview-src` holds the same original URL and so identifies the picture to show.
    const images = this.pictures.map(({ url, width, height, title }) => ({
      src: url,
      w: width,
      h: height,
      // The viewer reads a caption as markup.
      title: escapeText(title),
    }));
    void new GalleryImageList(images).show(figure.getAttribute('data-preview-src'));
  };

  private _renderBlankSlate(root: HTMLElement) {
    const text = this.hasEntries
      ? we.i18n.get('startpage.widget.PictureGallery.pictures-error')
      : readText(this.config.blankslate);
    root.classList.add('no-data');
    root.append(createTextEl('div', 'blank-slate', text));
    return root;
  }
}

/** Whether the picture has the proportions of its frame, which 16:9 pictures have by default. */
function fillsFrame({ width, height }: Picture): boolean {
  const frame = getArticleImageSize('pictures', true, true);
  // Compares the two ratios with a tolerance of 1 %. For a 320 × 180 frame, 1600 × 900 gives
  // 288000 / 288000 - 1 = 0 and fits, while 800 × 600 gives 0.75 - 1 and does not. An unknown size
  // leads to NaN, Infinity or 1, none of which is below 0.01.
  return Math.abs((width * frame.height) / (height * frame.width) - 1) < 0.01;
}

function renderSlide(picture: Picture): HTMLElement {
  const slide = domUtil.createEl('div', App.isTouchDevice ? 'clickable' : null);
  // `readText` returns an empty string for missing texts, so `||` is needed to reach the next
  // fallback. `??` would stop at the empty string.
  const alt = picture.alt || picture.title || we.i18n.get('media.image');
  const attributes = {
    title: picture.title,
    alt,
    'aria-label': alt,
    'data-preview-src': picture.url,
    'data-preview-height': picture.height,
    'data-preview-width': picture.width,
    tabindex: 0,
    role: 'img',
    style: PictureGallery.getImageStyle(picture),
  };
  // The listener in `_initUI` finds figures by this class, and `tabindex` lets them take the
  // focus, without which Enter would never reach them.
  const classes = classNames(FIGURE_CLASS, fillsFrame(picture) && 'fills-frame');
  domUtil.createEl('figure', classes, null, attributes, slide);
  return slide;
}

zura.deploy('trovane.content.widgets.PictureGallery', () => PictureGallery);
