/**
 * Sanitises the markup of updates. All staff can write them, and the backend stores any markup, so only what the update
 * editor can produce is kept: text, links, mentions, pictures, galleries, videos and attachments.
 */
import { getMarkup, type Markup } from '~/foundation/app/markup';
import { sanitize } from '~/ui/util/ui/html';
import { parseUserContent } from '~/ui/util/userContent';

/** Read by the media box, which renders them again. */
const media =
  'img, a.attachment, a.attachment *, div.video, div.video *, div.picture-gallery, div.picture-gallery figure';
const allowedClasses =
  /^(?:media-box|user-mention(?:-self)?|mceNonEditable|clickable|internal-link|link-external)$/;
/** Text formatting and lists. Other styles could cover the buttons below the text. */
const allowedStyles =
  /^(?:(?:background-)?color|font-(?:style|weight)|list-style-type|padding-left|text-(?:align|decoration.*))$/;

/** Media may also have a background image, which is their preview. */
function restrictStyle(element: HTMLElement) {
  const { style } = element;
  const isAllowed = (name: string) =>
    allowedStyles.test(name) || (name === 'background-image' && element.matches(media));
  for (const name of [...style]) if (!isAllowed(name)) style.removeProperty(name);
}

function restrictAttributes(element: HTMLElement) {
  const { classList } = element;
  classList.remove(...[...classList].filter(name => !allowedClasses.test(name)));
  for (const name of element.getAttributeNames())
    if (name.startsWith('data-') || (/^(?:class|style)$/.test(name) && !element.getAttribute(name)))
      element.removeAttribute(name);
}

export function sanitizeUpdate(html?: string | null): Markup {
  const sanitized = sanitize(html, 'basic');
  if (!sanitized.includes('<')) return sanitized;
  const content = parseUserContent(sanitized);
  content.querySelectorAll<HTMLElement>('[style]').forEach(restrictStyle);
  content.querySelectorAll<HTMLElement>(`:not(${media})`).forEach(restrictAttributes);
  return getMarkup(content);
}
