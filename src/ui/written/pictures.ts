/**
 * Decides which pictures of colleagues are shown. A browser draws SVG on the page's own thread, and a small file can
 * contain millions of shapes, so what any colleague sends as SVG is a file and not a picture.
 */
import { domUtil } from '~/foundation/app/domUtil';
import { getOuterMarkup, type Markup } from '~/foundation/app/markup';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import type { NativeFileHandle } from '~/foundation/runtime/native/NativeFileHandle';
import type { ImageVariant } from '~/foundation/server/records';
import { createTextEl } from '../util/elements';
import { sanitizeURL } from '../util/ui/links';
import '../media/attachments.css';

/**
 * The media server's address can contain another one, and galleries have stored some as `url("…")`. Browsers also draw
 * "data://image/svg+xml,…".
 */
const drawing = /\.svgz?(?![\w. -])|data:\s*(?:image)?\/svg/i;

/** Also for relative addresses. */
export function isSafePicture(address: string, mimeType?: string | null): boolean {
  try {
    const { protocol, pathname } = new URL(address, 'https://media.invalid/');
    // Unlike `decodeURIComponent`, it does not throw for names such as "100%.png".
    return !/svg/i.test(mimeType ?? '') && !drawing.test(unescape(protocol + pathname));
  } catch {
    // It is no address, and cannot be loaded.
    return true;
  }
}

/** Whether a post of this type is shown without these pictures: any colleague may write updates and picture posts. */
export const refusesPictures = (
  contentType: string | null | undefined,
  variants: readonly (Pick<ImageVariant, 'url'> | null | undefined)[],
): boolean =>
  (contentType === 'updates' || contentType === 'pictures') &&
  variants.some(variant => variant && !isSafePicture(variant.url));

/** Whether the picture fields that everybody has accept the file. */
export function isSafePictureFile(file: FileHandle): boolean {
  try {
    return isSafePicture(`/${file.fileName()}`, file.mimeType());
  } catch {
    // In the phone shell, a file of an unknown type, such as WebP, has neither type nor name.
    const { resourcePath, type } = (file as NativeFileHandle).nativeFile;
    return isSafePicture(`/${resourcePath}`, type);
  }
}

/** The link that replaces a picture that is not shown. Undefined for embedded data, which has no address. */
export function createFileLink(address: string): HTMLElement | undefined {
  const href = sanitizeURL(address);
  if (!href) return undefined;
  const link = domUtil.createEl('a', 'attachment svg', null, {
    href,
    target: '_blank',
    rel: 'noopener noreferrer',
  });
  const inner = domUtil.createEl('span', 'inner', null, null, link);
  inner.append(
    createTextEl('span', 'type', 'SVG'),
    createTextEl('span', 'title', we.i18n.get('media.image')),
  );
  return link;
}

export function getFileLinkMarkup(address: string): Markup | '' {
  const link = createFileLink(address);
  return link ? getOuterMarkup(link) : '';
}
