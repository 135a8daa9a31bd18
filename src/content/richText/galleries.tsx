/** Renders the galleries of a text, which are stored as lists of pictures, as slideshows or grids. */
import { domUtil } from '~/foundation/app/domUtil';
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { GridGallery } from '~/ui/media/gridGallery';
import { toPlainText } from '~/ui/util/text/plainText';
import { trim } from '~/ui/util/text/strings';
import { createWidgetElement } from '../widgets/widgetMarkup';

type GalleryType = 'slideshow' | 'thumbnails';

interface GalleryItem {
  title: string;
  alt: string;
  url: string;
  height: number;
  width: number;
}

const SLIDESHOW = 'trovane.content.widgets.PictureGallery';

/**
 * The returned list is static, so callers can replace galleries in the document while looping
 * without skipping one.
 */
const getGalleries = (section: HTMLElement, type: GalleryType) =>
  section.querySelectorAll<HTMLElement>(`.picture-gallery[data-type="${type}"]`);

/** Skips pictures without a URL. */
function getGalleryItems(gallery: HTMLElement): GalleryItem[] {
  // A missing size becomes NaN, because parsing an empty string yields no number, while "640px"
  // yields 640.
  const items = [...gallery.querySelectorAll('figure')].map(figure => ({
    title: figure.getAttribute('title') ?? '',
    alt: figure.getAttribute('alt') ?? '',
    url: trim(figure.getAttribute('data-src')),
    height: Number.parseInt(figure.getAttribute('height') ?? '', 10),
    width: Number.parseInt(figure.getAttribute('width') ?? '', 10),
  }));
  return items.filter(({ url }) => url);
}

/** The widget manager then renders them as carousels. */
export function prepareSlideshowGalleries(section: HTMLElement) {
  for (const gallery of getGalleries(section, 'slideshow')) {
    const items = getGalleryItems(gallery);
    // A gallery without usable pictures keeps its stored markup instead of becoming an empty
    // slideshow.
    if (!items.length) continue;
    // Values have to be strings to fit into attributes, hence the JSON. It turns a NaN size into
    // null.
    const settings = {
      'data-widget-version': '1.0.0',
      'data-widget-conf-disable-preview': 'true',
      'data-widget-conf-data': JSON.stringify(items),
      'data-widget-conf-autoplay': 'false',
    };
    // `RichText` calls this before `WidgetMgr.render`, as the new element is ordinary widget
    // markup that still has to be rendered.
    gallery.replaceWith(createWidgetElement(SLIDESHOW, settings));
  }
}

/** Returns the elements into which the grids are mounted. */
export function prepareThumbnailGalleries(section: HTMLElement, isCollapsed: boolean): HTMLElement[] {
  return [...getGalleries(section, 'thumbnails')].flatMap(gallery => {
    const items = getGalleryItems(gallery);
    if (!items.length) return [];
    const container = domUtil.createEl('div', 'picture-gallery-wrapper');
    gallery.replaceWith(container);
    // NaN and 0 are both falsy, so a picture lacking either dimension gets a square ratio and no
    // division by zero. With 800 by 600 the ratio is about 1.33.
    const data = items.map(({ url, width, height, title, alt }) => ({
      title: toPlainText(title),
      alt: toPlainText(alt),
      type: 'image' as const,
      filename: url,
      // Older galleries do not contain the size of their pictures.
      ...(width && height ? { width, height, aspectRatio: width / height } : { aspectRatio: 1 }),
    }));
    // Each grid is a React root of its own, which removing the surrounding markup does not
    // unmount. The caller therefore keeps the containers and unmounts them, as
    // `RichText.unmountGalleries` does.
    mount(
      container,
      <BaseProviders>
        <GridGallery data={data} collapsible collapsed={isCollapsed} />
      </BaseProviders>,
    );
    return [container];
  });
}
