/** Renders the outer element of image and video fields, with a help text next to the label. */
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon } from '~/ui/util/elements';
import { renderFieldFrame } from './renderFieldFrame';
import './mediaFields.css';

/**
 * Without a headline the tooltip is left out, too, because its marker sits inside the headline.
 */
export function renderMediaFieldFrame(
  parent: HTMLElement,
  options: { slug?: string; headline?: string; tooltip?: string },
): HTMLElement {
  const { container, headline } = renderFieldFrame(parent, options);
  if (!headline) return container;
  container.classList.add('with-headline');
  if (options.tooltip) {
    headline.classList.add('with-tooltip');
    // The marker can be focused with the keyboard and carries the text as its label. The visible
    // paragraph is hidden from screen readers, which would otherwise read the text twice.
    const attributes = { tabindex: 0, role: 'note', 'aria-label': options.tooltip };
    const marker = domUtil.createEl('span', 'help tooltip-parent', null, attributes, headline);
    marker.append(createIcon(IconChar.help));
    domUtil.createEl('p', 'tooltip', null, { 'aria-hidden': true }, marker).textContent = options.tooltip;
  }
  return container;
}
