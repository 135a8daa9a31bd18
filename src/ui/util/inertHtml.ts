/** Shared, since creating a document takes longer than parsing most markup. Nothing is ever attached to it. */
let inertDocument: Document | undefined;

/**
 * Parses markup without loading its pictures or running its event handlers, to read or rewrite it before it is shown.
 */
export function parseInert(html: string): HTMLElement {
  inertDocument ??= document.implementation.createHTMLDocument('');
  const block = inertDocument.createElement('div');
  block.innerHTML = html;
  return block;
}

/** A URL as a CSS value, encoded so that none of its characters can end the value. */
export const cssUrl = (address: string) =>
  `url("${address.replace(/["\\\n\r\f]/g, character => encodeURIComponent(character))}")`;
