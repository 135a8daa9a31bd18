/**
 * What any colleague can write: updates, comments and chat messages. The sanitiser lets the parts of pages through, but
 * here a block could frame an outside page or join a group, and a widget could send the reader's data away.
 */
import { parseInert } from './inertHtml';

/** No id or name: the browser makes them global variables, and the app's styles and scripts look elements up by them. */
const isForbiddenAttribute = (name: string) =>
  name === 'id' || name === 'name' || name.startsWith('data-widget-');

/** Leaves the text of blocks, widgets and buttons. Only mentions stay blocks. */
export function restrictUserContent(root: Element) {
  for (const element of root.querySelectorAll('*')) {
    for (const name of element.getAttributeNames())
      if (isForbiddenAttribute(name)) element.removeAttribute(name);
    const isBlock = element.localName.includes('-') && element.localName !== 'mention-block';
    if (isBlock || element.localName === 'button') element.replaceWith(...element.childNodes);
  }
}

/** Takes sanitised markup and returns it as inert elements. */
export function parseUserContent(html: string): HTMLElement {
  const content = parseInert(html);
  restrictUserContent(content);
  return content;
}
