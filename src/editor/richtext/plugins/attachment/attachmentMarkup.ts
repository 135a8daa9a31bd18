/** Reads and writes the markup of attachments. */
import { domUtil } from '~/foundation/app/domUtil';
import type { StoredMedia } from '~/foundation/server/records';
import { formatBytes } from '~/foundation/state/i18n/ByteFormat';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { getUrlFileParts } from '~/ui/util/text/urls';
import { sanitizeURL } from '~/ui/util/ui/links';
import { backgroundStyle, readBackground } from '../../backgroundImage';

/**
 * Converts between stored media, attachment data and the link element shown in the content. An
 * upload passes through toAttachment and renderAttachment; an existing link is read by
 * readAttachment and changed in place by setAttachmentTitle. The attachment class must survive
 * replaceAttachments, since the selector finds stored links by it.
 */
export const ATTACHMENT_SELECTOR = 'a.attachment';

export interface Attachment {
  url: string;
  /** Taken from the URL by default. */
  fileName?: string;
  /** The file name without its extension by default. */
  title?: string;
  bytes?: number;
  preview?: string;
}

export const toAttachment = ({ label, resourceInfo, transformations }: StoredMedia): Attachment => ({
  url: resourceInfo.url,
  fileName: label,
  bytes: resourceInfo.size,
  preview: transformations?.t_preview?.resourceInfo?.url,
});

function getFileName(url: string) {
  const name = getUrlFileParts(url, 'name');
  try {
    // Throws on a malformed escape, as in "100%.pdf"; the name is then used undecoded.
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

export function renderAttachment({ url, fileName = getFileName(url), bytes, preview, ...rest }: Attachment) {
  const extension = /\.([a-z\d]+)$/i.exec(fileName)?.[1].toLowerCase();
  // An empty title also falls back to the file name. "Report.PDF" gives the extension "pdf" and
  // the title "Report". The pattern needs a character before the dot, so ".env" keeps its full
  // name as title.
  const title = rest.title || fileName.replace(/(.)\.[a-z\d]+$/i, '$1');
  // Readers detect attachments by the start of the class attribute.
  const link = domUtil.createEl('a', classNames('attachment plugin', extension, 'mceNonEditable'), null, {
    href: sanitizeURL(url),
    title,
    target: '_blank',
    contenteditable: 'false',
  });
  if (preview) domUtil.createEl('span', 'preview', null, { style: backgroundStyle(preview) }, link);
  const inner = domUtil.createEl('span', 'inner', null, null, link);
  inner.append(createTextEl('span', 'title', title), createTextEl('small', '', fileName));
  if (extension) inner.append(createTextEl('span', 'type', extension.toUpperCase()));
  // An unknown size and a size of 0 are both left out.
  if (bytes) inner.append(createTextEl('span', 'size', formatBytes(bytes) ?? ''));
  return link;
}

/**
 * File name and size are not read back, so rendering this result would derive the name from the
 * URL and show no size.
 */
export const readAttachment = (link: Element): Attachment => ({
  url: link.getAttribute('href') ?? '',
  title: link.querySelector('.inner .title')?.textContent ?? '',
  preview: readBackground(link.querySelector<HTMLElement>('.preview')),
});

/**
 * The title is held twice, in the attribute and in the visible span, and both must change
 * together.
 */
export function setAttachmentTitle(link: Element, title: string) {
  link.setAttribute('title', title);
  const element = link.querySelector('.inner .title');
  if (element) element.textContent = title;
  else link.querySelector('.inner')?.prepend(createTextEl('span', 'title', title));
}

/** Removes the editor's markers from attachments before the content is stored. */
export function replaceAttachments(root: ParentNode) {
  for (const link of root.querySelectorAll(ATTACHMENT_SELECTOR)) {
    link.classList.remove('mceNonEditable');
    link.removeAttribute('contenteditable');
  }
}
