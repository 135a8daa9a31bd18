/** The content of a message: text with links, sanitised HTML, images, videos and other files. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { escapeText } from '~/foundation/app/markup';
import { formatBytes } from '~/foundation/state/i18n/ByteFormat';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { cssUrl } from '~/ui/util/inertHtml';
import { contain, limitText } from '~/ui/util/text/plainText';
import { getFullscreenSize } from '~/ui/util/ui/images/optimize';
import { sanitizeURL } from '~/ui/util/ui/links';
import { getFileClass } from '~/ui/written/fileTypes';
import { isSafePicture } from '~/ui/written/pictures';
import { showWritten, writtenMessage, writtenText } from '~/ui/written/writtenContent';
import { type ChatMessagePart, describePart, getPartKind, isTextKind } from '../messageParts';
import '~/ui/media/attachments.css';

type Attachment = NonNullable<ChatMessagePart['attachment']>;

/** No file system has longer names. A message can, and would fill the conversation. */
const MAX_NAME = 255;
/**
 * Applies to the file format shown as a label, which comes from the message and may have any
 * length.
 */
const MAX_TYPE = 10;
const MAX_TITLE = 1000;

const limitTo = (url: string, size: number) =>
  MediaServerImage.resizeImage(url, { cMode: 'limit', width: size, height: size, adjustToRetina: true });

/**
 * A preview that is missing or not accepted gives undefined; videos and files are then shown
 * without a picture.
 */
const getPreview = ({ preview }: Attachment) =>
  preview?.url && isSafePicture(preview.url) ? preview.url : undefined;

/** Returns undefined for a part that cannot be shown. */
export function renderPart(parts: ChatMessagePart[], index: number, maxImageWidth: number) {
  // Needs the whole list and not just one part, because the classes depend on the position and an
  // image takes its title from a later part.
  const part = parts[index];
  const kind = getPartKind(part);
  if (!kind) return undefined;
  // Positions refer to the parts of the message, including those for which this function returns
  // undefined.
  const classes = classNames(
    `part type-${kind}`,
    index === 0 && 'first',
    index === parts.length - 1 && 'last',
  );
  const element = domUtil.createEl('div', classes, null, { 'data-part-index': index });
  const { attachment, body = '' } = part;
  // Lets the browser choose the writing direction from the text itself, whatever the language of
  // the app is.
  if (isTextKind(kind)) element.dir = 'auto';

  // Text and HTML need only a body. The other kinds need an attachment, and without one the part
  // is left out, although its element has already been created.
  if (kind === 'text') showWritten(element, writtenText(body));
  else if (kind === 'html') showWritten(element, writtenMessage(body));
  else if (!attachment) return undefined;
  else if (kind === 'image')
    element.append(renderImage(attachment, getImageTitle(parts, index), maxImageWidth));
  else if (kind === 'video') element.append(renderVideo(attachment, part.mimeType));
  else element.append(renderAttachment(attachment));
  return element;
}

/** The first text after an image is its caption. */
function getImageTitle(parts: ChatMessagePart[], index: number): string {
  // Other images in between do not end the search: with image, image, text, both images get the
  // same caption.
  const caption = parts.slice(index + 1).find(part => isTextKind(getPartKind(part)));
  // Cuts the text twice: to 5000 characters before contain runs, so that it never has to process
  // an endless message, and to 1000 afterwards for the title itself.
  return caption ? limitText(contain(limitText(describePart(caption), 5 * MAX_TITLE)), MAX_TITLE) : '';
}

function renderImage({ resourceInfo: { url, width, height } }: Attachment, title: string, maxWidth: number) {
  const label = we.i18n.get('widget.chat.inbox.attachment.image');
  // Shows a version limited to 500 pixels and keeps the address of the larger one in a data
  // attribute, from which openImageGallery reads it.
  const image = domUtil.createEl('img', classNames(App.isTouchDevice && 'clickable'), null, {
    loading: 'lazy',
    src: limitTo(url, 500),
    'data-full-url': limitTo(url, 1000),
    title,
    alt: label,
    tabindex: 0,
    role: 'button',
    'aria-label': label,
  });
  // A missing or zero size would break the ratio below. Such an image is shown without reserved
  // space, and the gallery uses its natural size.
  if (!width || !height) return image;
  const full = getFullscreenSize({ width, height });
  image.dataset.fullWidth = String(full.width);
  image.dataset.fullHeight = String(full.height);
  // Sets the size before the image has loaded, so that nothing moves afterwards.
  image.width = Math.min(maxWidth, full.width, devicePixelRatio > 1 ? 1000 : 500);
  // Scales the height like the width: an image of 2000 by 1000 that is shown 300 wide becomes 150
  // high.
  image.height = Math.round((height * image.width) / width);
  // Keeps the proportions if a style changes the width.
  image.style.aspectRatio = `${width} / ${height}`;
  return image;
}

function renderVideo(attachment: Attachment, mimeType: string) {
  const { url, format } = attachment.resourceInfo;
  const preview = getPreview(attachment);
  const poster = preview ? limitTo(preview, 500) : undefined;
  // An address that sanitizeURL does not accept becomes an empty string, so that the word
  // "undefined" does not get into the markup.
  const source = sanitizeURL(url) ?? '';
  // The player is only built as a string here, so each value inserted into it must go through
  // escapeText. It contains autoplay, and the returned element merely carries it, encoded, in a
  // data attribute.
  const player =
    '<div></div><div class="chat-video"><video controls controlsList="nodownload" disablePictureInPicture autoplay' +
    `${poster ? ` poster="${escapeText(poster)}"` : ''}>` +
    `<source src="${escapeText(source)}" type="${escapeText(mimeType || 'video/mp4')}"></video></div>`;
  const video = domUtil.createEl('div', classNames('video', getFileClass(format)), null, {
    'data-url': source,
    'data-html': encodeURIComponent(player),
  });
  if (poster) video.style.backgroundImage = cssUrl(poster);
  domUtil.createEl('div', 'blocker', null, null, video);
  return video;
}

function renderAttachment(attachment: Attachment) {
  const { name, resourceInfo } = attachment;
  const { url, format, bytes } = resourceInfo;
  const preview = getPreview(attachment);
  // A size of 0 counts as unknown: it gets neither the class nor a label.
  const classes = classNames(
    'attachment',
    getFileClass(format),
    !!bytes && 'with-size',
    preview && 'with-preview',
    App.isTouchDevice && 'clickable',
  );
  // Opens in a new tab, where noopener keeps the opened page from reaching this window.
  const link = domUtil.createEl('a', classes, null, {
    href: sanitizeURL(url),
    target: '_blank',
    rel: 'noopener noreferrer',
  });
  if (preview) domUtil.createEl('span', 'preview', null, null, link).style.backgroundImage = cssUrl(preview);
  const inner = domUtil.createEl('span', 'inner', null, null, link);
  if (format) inner.append(createTextEl('span', 'type', format.slice(0, MAX_TYPE).toUpperCase()));
  // The space at the end separates the name from the size, also when the text is copied or read
  // out.
  inner.append(createTextEl('span', 'title', `${limitText(contain(name ?? ''), MAX_NAME)} `));
  if (bytes) inner.append(createTextEl('span', 'size', `(${formatBytes(bytes)})`));
  return link;
}
