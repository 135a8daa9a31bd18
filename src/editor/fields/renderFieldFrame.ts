/** Renders the outer element and the label of an editor field. */
import { domUtil } from '~/foundation/app/domUtil';
import './fields.css';

let nextId = 0;

/** `headline.id` is unique, for `aria-labelledby`. Without a text there is no headline element. */
export function renderFieldFrame(parent: HTMLElement, options: { slug?: string; headline?: string }) {
  const container = domUtil.createEl('div', `editor-field editor-field-${options.slug}`, null, null, parent);
  if (!options.headline) return { container };
  nextId += 1;
  // A field's label is not part of the page's heading structure.
  const attributes = { id: `editor-field-headline-${nextId}`, role: 'presentation' };
  const headline = domUtil.createEl('h5', 'editor-field-headline', null, attributes, container);
  headline.textContent = options.headline;
  return { container, headline };
}
