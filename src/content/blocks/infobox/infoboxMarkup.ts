/** Reads and writes an infobox's heading and paragraphs, which are stored as the element's inner markup. */

import type { Markup } from '~/foundation/app/markup';
import { joinMarkup, markup } from '~/foundation/app/markup';
import { sanitize } from '~/ui/util/ui/html';

export const infoboxBlockName = 'infobox-block';

export type InfoboxType = 'info' | 'idea' | 'warning';

export interface InfoboxContent {
  /** Plain text. */
  title?: string;
  text?: Markup;
}

export const normalizeInfoboxType = (type: unknown): InfoboxType =>
  type === 'idea' || type === 'warning' ? type : 'info';

const readTitle = (element: Element) => element.querySelector('h1, [data-infobox-title]')?.textContent;

function readText(element: Element, separator: string, innerOnly = false): Markup | undefined {
  const paragraphs = [...element.querySelectorAll('p')].map(p => (innerOnly ? p.innerHTML : p.outerHTML));
  return paragraphs.length ? sanitize(paragraphs.join(separator)) : undefined;
}

/** Reads the stored or the rendered form. With `innerOnly`, the text has one line per paragraph, for a text field. */
export const extractInfoboxContent = (element: Element, innerOnly = false): InfoboxContent => ({
  title: readTitle(element),
  text: readText(element, '\n', innerOnly),
});

export const serializeInfobox = ({ title, text }: InfoboxContent) =>
  joinMarkup([...(title ? [markup`<h1>${title}</h1>`] : []), ...(text ? [text] : [])]);

export const buildInfoboxMarkup = (element: Element) =>
  serializeInfobox({ title: readTitle(element), text: readText(element, '') });
