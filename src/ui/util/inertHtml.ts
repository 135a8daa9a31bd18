/** Shared, because a document costs more to create than most markup to parse. Nothing is ever attached to it. */
let inertDocument: Document | undefined;

/** Markup as elements that load no picture and run no handler: for reading and rewriting it before it is shown. */
export function parseInert(html: string): HTMLElement {
  inertDocument ??= document.implementation.createHTMLDocument('');
  const block = inertDocument.createElement('div');
  block.innerHTML = html;
  return block;
}

/** A URL as a value of a style; no character of it can end the value. */
export const cssUrl = (address: string) =>
  `url("${address.replace(/["\\\n\r\f]/g, character => encodeURIComponent(character))}")`;
