/** Renders the frame around a widget: its title and, optionally, a card. */
import { domUtil } from '~/foundation/app/domUtil';
import { classNames } from '~/ui/util/classNames';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitizeURL } from '~/ui/util/ui/links';
import type { ContentWidget, WidgetConfig, WidgetOptions } from './ContentWidget';
import './widgets.css';

/**
 * Also the hook by which `toggle` finds the frame again, so the class must stay on the wrapper.
 */
const WRAPPER = 'content-widget-wrapper';

function createTitle({ config, title, titleLink }: WidgetOptions): HTMLElement {
  const heading = domUtil.createEl('h2', 'content-widget-title');
  // The link in the widget's own configuration wins; an empty one falls back to the link from the
  // options.
  const link = sanitizeURL(config.titleLink || titleLink);
  // Links are disabled in the editor.
  const href = config.isEditor ? null : link;
  // Depends on `link`, not on `href`, so a linked title is an anchor in the editor too.
  const label = link
    ? domUtil.createEl('a', we.touch ? 'clickable' : null, null, { href }, heading)
    : domUtil.createEl('span', null, null, null, heading);
  // Takes over only the text, so markup in a stored title adds no elements to the heading.
  label.textContent = parseStored(title).textContent;
  return heading;
}

/**
 * Moves `element` into a new wrapper and returns that wrapper, which the caller has to insert into
 * the page. The title must be appended before the element to stand above it.
 */
export function wrapWidget(element: HTMLElement, widget: ContentWidget, opts: WidgetOptions): HTMLElement {
  element.classList.add('content-widget');
  if (opts.config.id) element.setAttribute('data-widget-id', String(opts.config.id));

  const classes = classNames(WRAPPER, widget.wrapperClassName);
  const wrapper = domUtil.createEl('div', classes, null, widget.getWrapperAttributes?.(opts));
  if (opts.onCard && !widget.ignoreOnCard) wrapper.classList.add('widget-on-card');
  if (opts.title && !widget.ignoreTitle) wrapper.append(createTitle(opts));
  wrapper.append(element);
  return wrapper;
}

/**
 * Searches upwards from the element itself, so anything inside a widget will do, and with nested
 * widgets the nearest frame is toggled. Nothing happens outside a frame.
 */
const toggle = (element: Element, isHidden: boolean) =>
  element.closest(`.${WRAPPER}`)?.classList.toggle('hide-widget', isHidden);
export const _hideWidget = (element: Element) => void toggle(element, true);
export const _showWidget = (element: Element) => void toggle(element, false);

/** Widgets that can be empty start hidden until they report content. */
export const startsHidden = ({ mayBeEmpty }: ContentWidget, config: WidgetConfig) =>
  !config.isEditor && !!mayBeEmpty && String(config['hide-if-empty']) === 'true';
