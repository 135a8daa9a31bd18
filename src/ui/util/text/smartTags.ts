/**
 * Older content has its attachments and videos in brackets, such as [attachment href="…" title="…" size="2048"]. They
 * are shown as links and players, with a list of all attachments below the text.
 */

import { markup, setMarkup } from '~/foundation/app/markup';
import { ByteFormat } from '~/foundation/state/i18n/ByteFormat';
import { getFileClass } from '../../written/fileTypes';
import { classNames } from '../classNames';
import '../../media/attachments.css';
import { cssUrl, parseInert } from '../inertHtml';
import { decodeHTML, encodeHTML, sanitize } from '../ui/html';

const tagRegex = /\[[^\]]*\]/g;
const elementRegex = /<(?:"[^"]*"|[^">])*>/g;
/** More of them would block the page for seconds, so the others are left as text. */
const MAX_TAGS = 200;
const videoFormats = ['mp4', 'webm', 'flv', '3g'];

/** Parses a tag into its kind and values. The values come from sanitised markup, and are still markup. */
function parseTag(tag: string) {
  const words =
    tag
      .replace(/&nbsp;/g, ' ')
      .slice(1, -1)
      .match(/(?:"[^"]*"|[^\s"])+/g) ?? [];
  const pairs = words.slice(1).filter(word => word.includes('='));
  const values = Object.fromEntries(
    pairs.map(pair => [
      pair.slice(0, pair.indexOf('=')),
      pair.slice(pair.indexOf('=') + 1).replace(/"/g, ''),
    ]),
  );
  return { kind: words[0], values: values as Partial<Record<'href' | 'title' | 'size' | 'preview', string>> };
}

const span = (className: string, html: string) => `<span class="${className}">${html}</span>`;

/** The values come from sanitised markup. */
function addToList(list: Element | undefined, href: string, html: string) {
  const entry = sanitize(`<li><a class="item clickable" target="_blank" href="${href}">${html}</a></li>`);
  list?.append(...parseInert(entry).childNodes);
}

/** Replaces the first occurrence of the tag in the markup. Unknown tags are left unchanged. */
export function _renderTag(tag: string, html: string, list?: Element): string {
  const { kind, values } = parseTag(tag);
  const { href, title, preview } = values;
  if (!href || (kind !== 'attachment' && kind !== 'video')) return html;
  const file = href.split('/').pop() ?? '';
  const extension = file.split('.').pop() ?? '';
  const type = extension.toUpperCase();

  if (kind === 'video') {
    const isPlayable = videoFormats.some(format => extension.includes(format));
    const name = title || file;
    const player = isPlayable
      ? `<video controls><source src="${href}" type="video/${extension}"><b>${name}</b> kann nicht wiedergegeben werden.</video>`
      : `<a href="${href}" target="_blank">${name} (Video) wiedergegeben</a>`;
    addToList(list, href, title ? `${title} (${type || 'Video'})` : file);
    return html.replace(tag, () => player);
  }

  const size = ByteFormat.formatBytes(Number.parseInt(values.size ?? '', 10));
  const classes = ['attachment', getFileClass(extension), title && 'with-title', size && 'with-size'].filter(
    Boolean,
  );
  const style = preview && encodeHTML(`background-image: ${cssUrl(decodeHTML(preview) ?? '')}`);
  const inner = [
    span('type', type),
    title ? `${title}<small>${file || href}</small>` : file || href,
    size && span('size', size),
  ];
  const link = [
    `<a class="${classNames(...classes)}" href="${href}" target="_blank">`,
    style && `<span class="preview" style="${style}"></span>`,
    span('inner', inner.filter(Boolean).join('')),
    '</a><br>',
  ];
  addToList(list, href, `${title || file} (${type}${size ? `, ${size}` : ''})`);
  return html.replace(tag, () => link.filter(Boolean).join(''));
}

/** Adds the attachments that a plugin has inserted into the text to the list. */
function addPluginAttachments(target: Element, list: Element) {
  for (const attachment of target.querySelectorAll('.attachment.plugin')) {
    const read = (part: string) => attachment.querySelector(`.${part}`)?.innerHTML.trim() ?? '';
    const details = [read('type'), read('size')].filter(Boolean).join(', ');
    addToList(list, encodeHTML(attachment.getAttribute('href') ?? '') ?? '', `${read('title')} (${details})`);
  }
}

export function renderSmartTags(html: string, target: Element, noList = false) {
  // A bracket inside an attribute is not a tag: replacing it would end the attribute.
  const sanitized = sanitize(html, 'basic').replace(elementRegex, element =>
    element.replaceAll('[', '&#91;'),
  );
  const heading = we.i18n.get('post.attachments');
  const attachments = parseInert(
    markup`<div class="attachments"><h2 class="with-separator"><span>${heading}</span></h2><ol></ol></div>`,
  );
  const list = noList ? undefined : (attachments.querySelector('ol') ?? undefined);
  // Without the text after the last tag, which would be searched again from each "[" in it.
  const end = sanitized.lastIndexOf(']') + 1;
  let count = 0;
  const render = (tag: string) => {
    if (count === MAX_TAGS) return tag;
    const medium = _renderTag(tag, tag, list);
    if (medium !== tag) count++;
    return medium;
  };
  const rendered = sanitized.slice(0, end).replace(tagRegex, render) + sanitized.slice(end);
  // The values of the tags have only now become markup, so sanitise it again.
  setMarkup(target, sanitize(rendered, 'basic'));
  if (!list?.childElementCount) return;
  addPluginAttachments(target, list);
  target.append(...attachments.childNodes);
}
