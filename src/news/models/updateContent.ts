/**
 * The markup of updates. Ordinary staff write them, and a backend stores what it is sent, so only what the editor of
 * updates can produce is shown or edited: text, links, mentions, pictures, galleries, videos and attachments.
 */
import { sanitize } from '~/ui/util/ui/html';
import { parseUserContent } from '~/ui/util/userContent';

/** These are read by the media box, which renders them again. */
const media =
  'img, a.attachment, a.attachment *, div.video, div.video *, div.picture-gallery, div.picture-gallery figure';
const allowedClasses =
  /^(?:media-box|user-mention(?:-self)?|mceNonEditable|clickable|internal-link|link-external)$/;
/** Emphasis and lists. Anything else could lay the text over the buttons below it. */
const allowedStyles =
  /^(?:(?:background-)?color|font-(?:style|weight)|list-style-type|padding-left|text-(?:align|decoration.*))$/;

/** Media have their preview in the background. */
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

export function sanitizeUpdate(html?: string | null): string {
  const sanitized = sanitize(html, 'basic');
  if (!sanitized.includes('<')) return sanitized;
  const content = parseUserContent(sanitized);
  content.querySelectorAll<HTMLElement>('[style]').forEach(restrictStyle);
  content.querySelectorAll<HTMLElement>(`:not(${media})`).forEach(restrictAttributes);
  return content.innerHTML;
}
