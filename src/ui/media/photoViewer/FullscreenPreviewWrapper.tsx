/** Wraps rendered content: a click, Enter or Space on one of its pictures opens all of them full screen. */
import { createRef, PureComponent, type ReactNode, type SyntheticEvent } from 'react';
import { escapeText } from '~/foundation/app/markup';
import { toPlainText } from '../../util/text/plainText';
import { eventWasPressEnter } from '../../util/ui/focus';
import type { GalleryImage } from './GalleryImage';
import { GalleryImageList } from './GalleryImageList';

/**
 * Handles actions on pictures in its children by delegation, so the content needs no handlers of
 * its own. Once `onAction` has accepted a picture, `parseImageItems` collects the eligible ones
 * into `preview` in document order, and `openImagePreview` then opens that list at the chosen
 * source. The list is filled on demand and emptied when the component updates.
 */
const WRAPPER_CLASS = 'fullscreen-preview-wrapper';
const PICTURE = 'img:not(.user-pic):not(.no-fullscreen-preview)';
/**
 * Includes the copied slides that `PREVIEWED` leaves out. Choosing a copy still works, because the
 * picture is looked up by its source and the original slide has the same one.
 */
const TRIGGER = `${PICTURE}, .picture-gallery figure, .picture-gallery-widget figure`;
/** A looping carousel contains copies of its first and last slides. */
const PREVIEWED =
  `${PICTURE}, .picture-gallery figure, ` +
  '.picture-gallery-widget .swiper-slide:not(.swiper-slide-duplicate) figure';
/** The titles of these tiles are already plain text; those of pictures in a text are still as stored. */
const TILE = '.grid-gallery-item-image, .picture-gallery-figure';
/**
 * Pictures inside these are neither opened nor collected, and the event keeps its default action.
 */
const OPENS_POST = '.news-feed-post-image, .news-feed-widget .feed-post';

/**
 * An empty attribute counts as missing, so the next name is tried; the result is an empty string
 * if none has a value.
 */
const readAttribute = (element: Element, ...names: string[]) =>
  names.map(name => element.getAttribute(name)).find(Boolean) ?? '';
/**
 * Text without a leading number gives 0, which later keeps the picture out of the list.
 */
const readNumber = (value: string | number) => Number.parseInt(String(value), 10) || 0;

export class FullscreenPreviewWrapper extends PureComponent<{ children?: ReactNode }> {
  private readonly wrapper = createRef<HTMLDivElement>();
  readonly preview = new GalleryImageList();

  /**
   * The large version is used if its address and both sizes are given. Otherwise the natural size
   * counts, then the `width` and `height` attributes, as for a `figure` or a picture that has not
   * loaded.
   */
  static transformImageToPreview(element: Element): GalleryImage {
    const { naturalWidth, naturalHeight } = element as Partial<HTMLImageElement>;
    const stored = readAttribute(element, 'title');
    const title = escapeText(element.matches(TILE) ? stored : toPlainText(stored));
    const src = readAttribute(element, 'data-preview-src');
    const width = readAttribute(element, 'data-preview-width');
    const height = readAttribute(element, 'data-preview-height');
    if (src && width && height) return { src, w: readNumber(width), h: readNumber(height), title };
    return {
      src: readAttribute(element, 'src', 'data-src'),
      w: readNumber(naturalWidth || readAttribute(element, 'width')),
      h: readNumber(naturalHeight || readAttribute(element, 'height')),
      title,
    };
  }

  override componentDidUpdate() {
    // Collecting adds and replaces but does not remove, so pictures that have left the content
    // would otherwise stay in the list.
    this.preview.cleanCache();
  }

  onAction = (event: SyntheticEvent) => {
    if (eventWasPressEnter(event.nativeEvent)) return;
    const target = event.target as Element;
    // The cover of a blurred picture is beside the `img`, not around it, so `closest` cannot find
    // the picture.
    const blurredPicture = target.matches('.blurry') ? target.parentElement?.querySelector('img') : null;
    const picture = target.closest(TRIGGER) ?? blurredPicture;
    if (!picture || !this.shouldPreviewImage(picture) || picture.classList.contains('attachment')) return;
    // Otherwise Space would scroll the page.
    event.preventDefault();
    // Has to come first, since `show` finds the picture by its position in this list.
    this.parseImageItems();
    this.openImagePreview(picture);
  };

  openImagePreview(element: Element) {
    const { src } = FullscreenPreviewWrapper.transformImageToPreview(element);
    if (src) void this.preview.show(src);
  }

  parseImageItems() {
    for (const element of this.wrapper.current?.querySelectorAll(PREVIEWED) ?? []) {
      if (!this.shouldPreviewImage(element)) continue;
      const image = FullscreenPreviewWrapper.transformImageToPreview(element);
      // A picture without a known size is left out, and choosing it then opens nothing.
      if (image.src && image.w && image.h) this.preview.updateImage(image);
    }
  }

  shouldPreviewImage(element: Element): boolean {
    // Looks at the direct parent alone; a link further up does not count.
    const isLink = element.parentElement?.tagName === 'A';
    return !element.closest(OPENS_POST) && !isLink && this.isClosestWrapper(element);
  }

  /** Nested wrappers open their own pictures. */
  isClosestWrapper(element: Element): boolean {
    return element.closest(`.${WRAPPER_CLASS}`) === this.wrapper.current;
  }

  override render() {
    const { children } = this.props;
    if (!children) return null;
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: the pictures inside are the controls.
      <div className={WRAPPER_CLASS} ref={this.wrapper} onClick={this.onAction} onKeyDown={this.onAction}>
        {children}
      </div>
    );
  }
}
