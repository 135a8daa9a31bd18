/**
 * Restricts what any colleague can write: updates, comments and chat messages. The sanitiser also allows the elements
 * of pages, but here a block could show an external page or join a group, and a widget could send the reader's data
 * away.
 */
import type { Markup } from '~/foundation/app/markup';
import { parseInert } from './inertHtml';

/**
 * Also ids and names: browsers turn them into global variables, and the app's styles and scripts use them in
 * selectors.
 */
const isForbiddenAttribute = (name: string) =>
  name === 'id' || name === 'name' || name.startsWith('data-widget-');

/** Replaces blocks, widgets and buttons with their content; only mentions are kept. */
export function restrictUserContent(root: Element) {
  for (const element of root.querySelectorAll('*')) {
    for (const name of element.getAttributeNames())
      if (isForbiddenAttribute(name)) element.removeAttribute(name);
    const isBlock = element.localName.includes('-') && element.localName !== 'mention-block';
    if (isBlock || element.localName === 'button') element.replaceWith(...element.childNodes);
  }
}

/** Returns inert elements. */
export function parseUserContent(html: Markup): HTMLElement {
  const content = parseInert(html);
  restrictUserContent(content);
  return content;
}
