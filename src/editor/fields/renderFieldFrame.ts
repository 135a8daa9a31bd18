/** The outer element and the label that all fields of the editor form share. */
import { domUtil } from '~/foundation/app/domUtil';
import './fields.css';

let nextId = 0;

/** `headline.id` is unique, for `aria-labelledby`. There is no headline element without a text. */
export function renderFieldFrame(parent: HTMLElement, options: { slug?: string; headline?: string }) {
  const container = domUtil.createEl('div', `editor-field editor-field-${options.slug}`, null, null, parent);
  if (!options.headline) return { container };
  nextId += 1;
  // A field's label is no part of the page's outline.
  const attributes = { id: `editor-field-headline-${nextId}`, role: 'presentation' };
  const headline = domUtil.createEl('h5', 'editor-field-headline', null, attributes, container);
  headline.textContent = options.headline;
  return { container, headline };
}
