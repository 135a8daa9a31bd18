/** A picture, video or attachment of an update post, and its markup in the stored media box. */
import { domUtil } from '~/foundation/app/domUtil';
import { preloadImg } from '~/ui/util/ui/images/load';
import { backgroundStyle, readBackground } from '../backgroundImage';
import { readAttachment, renderAttachment } from '../plugins/attachment/attachmentMarkup';

export interface MediaBoxItem {
  /** "img", "video", "attachment", or the element name of any other child. */
  type: string;
  src: string;
  title: string;
  preview?: string;
  width?: number;
  height?: number;
  /** The embed code of a video, URI-encoded. */
  code?: string;
  /** Other children are written back unchanged. */
  markup?: string;
}

function readImage(element: HTMLElement, title: string): MediaBoxItem {
  const src = element.getAttribute('src') || element.getAttribute('data-src') || '';
  const [width, height] = ['width', 'height'].map(
    name => Number.parseInt(element.getAttribute(name) ?? '', 10) || undefined,
  );
  const item = { type: 'img', src, title, preview: readBackground(element) || src, width, height };
  if (src && !(width && height))
    preloadImg(src, (image, isLoaded) => {
      if (isLoaded) Object.assign(item, { width: image.naturalWidth, height: image.naturalHeight });
    });
  return item;
}

/** Returns one item per picture for a gallery, and exactly one for anything else. */
export function readItems(element: HTMLElement): MediaBoxItem[] {
  const title = element.getAttribute('title') ?? '';
  if (element.matches('.picture-gallery')) return [...element.querySelectorAll('figure')].flatMap(readItems);
  if (element.matches('img, figure[data-src]')) return [readImage(element, title)];
  if (element.matches('div.video, a.video:not(.attachment)')) {
    const src = element.getAttribute('data-url') || element.getAttribute('href') || '';
    const code = element.getAttribute('data-html') ?? '';
    return [{ type: 'video', src, title, preview: readBackground(element), code }];
  }
  if (element.matches('a.attachment')) {
    const attachment = readAttachment(element);
    return [
      { type: 'attachment', src: attachment.url, title: attachment.title ?? '', preview: attachment.preview },
    ];
  }
  return [{ type: element.localName, src: '', title, markup: element.outerHTML }];
}

/** Created in an inert document, so that the image is not requested. */
function writeImage({ height, width, title, src }: MediaBoxItem) {
  const image = document.createElement('template').content.ownerDocument.createElement('img');
  for (const [name, value] of Object.entries({ height, width, title, src, 'data-src': src }))
    if (value !== undefined) image.setAttribute(name, String(value));
  return image.outerHTML;
}

export function writeItem(item: MediaBoxItem): string {
  const { type, src, title, preview, code, markup } = item;
  if (markup) return markup;
  if (type === 'img') return writeImage(item);
  if (type === 'attachment') return renderAttachment({ url: src, title, preview }).outerHTML;
  const style = preview ? backgroundStyle(preview) : null;
  return domUtil.createEl('div', 'video', null, { style, title, 'data-url': src, 'data-html': code })
    .outerHTML;
}
