/** Keeps the lines of imported HTML apart whose elements are replaced by their content. */
import { getMarkup } from '~/foundation/app/markup';
import { parseStored } from '../inertHtml';

const names =
  'address|article|aside|caption|center|dd|details|dir|dl|dt|fieldset|figcaption|footer|form|h[456]|header|legend|main|menu|' +
  'nav|pre|section|summary';
const isInMarkup = new RegExp(`<(?:${names})[\\s/>]`, 'i');
const isReplaced = new RegExp(`^(?:${names})$`);
const isKeptOrUnseen = /^(?:blockquote|div|figure|h[123r]|li|[ou]l|p|script|style|table)$/;

/**
 * Puts the text of these elements into a `div`. Returns whether the parent has text outside such lines. Widgets and
 * blocks read their own markup, so it is not changed.
 */
function wrapLines(parent: Element): boolean {
  let hasText = false;
  for (const node of [...parent.childNodes]) {
    if (node.nodeType === Node.TEXT_NODE) hasText ||= /\S/.test(node.nodeValue ?? '');
    if (node.nodeType !== Node.ELEMENT_NODE) continue;
    const element = node as Element;
    const { localName } = element;
    if (localName.includes('-') || element.hasAttribute('data-widget-src')) continue;
    const hasOwnText = wrapLines(element);
    if (!isReplaced.test(localName)) hasText ||= hasOwnText && !isKeptOrUnseen.test(localName);
    else if (hasOwnText) {
      const line = element.ownerDocument.createElement('div');
      line.append(...element.childNodes);
      element.replaceWith(line);
    }
  }
  return hasText;
}

export function keepLines(html: string): string {
  if (!isInMarkup.test(html)) return html;
  const root = parseStored(html);
  wrapLines(root);
  return getMarkup(root);
}
