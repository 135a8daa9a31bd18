import { type Markup, setMarkup } from '~/foundation/app/markup';

/** Shared, since creating a document takes longer than parsing most markup. Nothing is ever attached to it. */
let inertDocument: Document | undefined;

/**
 * Parses markup without loading its pictures or running its event handlers, to read or rewrite it before it is shown.
 */
export function parseInert(html: Markup | ''): HTMLElement {
  inertDocument ??= document.implementation.createHTMLDocument('');
  const block = inertDocument.createElement('div');
  setMarkup(block, html);
  return block;
}

/**
 * Parses markup as it is stored, to read from it or to write what will be stored. Its elements must never be inserted
 * into the page, nor their markup shown.
 */
export const parseStored = (html: string) => parseInert(html as Markup);

/** Writes markup that will be stored into an element of an inert document. */
export function writeStored(element: Element, html: string) {
  if (element.ownerDocument.defaultView) throw new TypeError('Stored markup must not reach the page.');
  setMarkup(element, html as Markup);
}

/** Replaces an element by its content, node by node: a very long list of arguments would be an error. */
export function unwrap(element: Element) {
  while (element.firstChild) element.before(element.firstChild);
  element.remove();
}

/** A URL as a CSS value, encoded so that none of its characters can end the value. */
export const cssUrl = (address: string) =>
  `url("${address.replace(/["\\\n\r\f]/g, character => encodeURIComponent(character))}")`;
