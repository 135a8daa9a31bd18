/** The markup in which the editor stores widgets and content blocks. */
import type { Html } from '../../../src/foundation/server/records';

/**
 * Turns widget and block descriptions into HTML strings, with all settings stored as attributes.
 * Both block and widget rely on one attribute writer, which encodes values and leaves out
 * undefined ones. The inner HTML is inserted unchanged, so the result of one call can be the
 * content of the next.
 */
type Attributes = { [name: string]: string | number | boolean | undefined };

/**
 * The ampersand goes first; otherwise the one in a fresh &quot; would be encoded again.
 */
const encode = (text: string) => text.replace(/&/g, '&amp;').replace(/"/g, '&quot;');

/**
 * Only undefined is dropped: false, 0 and an empty text are written out, as in on-card="false".
 */
const writeAttributes = (attributes: Attributes, prefix = '') =>
  Object.entries(attributes)
    .map(([name, value]) => (value === undefined ? '' : ` ${prefix}${name}="${encode(String(value))}"`))
    .join('');

export const block = (tag: string, attributes: Attributes = {}, html: Html = ''): Html =>
  `<${tag}${writeAttributes(attributes)}>${html}</${tag}>`;

export interface WidgetPlan {
  title?: string;
  onCard?: boolean;
  /** The widget's settings, such as `{ 'auto-collapse': true }`. */
  conf?: Attributes;
  /** Other attributes, with their full names. */
  attributes?: Attributes;
}

export function widget(
  type: string,
  { title = '', onCard, conf = {}, attributes = {} }: WidgetPlan = {},
  html: Html = '',
) {
  const src = `internal://trovane.content.${type === 'VideoBlock' ? 'video' : 'widgets'}.${type}`;
  const frame = writeAttributes({ src, type, title, 'on-card': onCard }, 'data-widget-');
  // Settings get a prefix, so auto-collapse becomes data-widget-conf-auto-collapse, while other
  // attributes keep their names.
  return `<div${frame}${writeAttributes(conf, 'data-widget-conf-')}${writeAttributes(attributes)}>${html}</div>`;
}
