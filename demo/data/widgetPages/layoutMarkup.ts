/** The markup of layout widgets: sections, hero images, links and portfolios. */
import type { Html } from '../../../src/foundation/server/records';
import { menuId } from '../../ids';
import { type PhotoName, photoSize, photoUrl } from '../../media/pictures';
import { block, type WidgetPlan, widget } from './markup';

/**
 * Writes the markup of the layout widgets, from plain values to finished HTML strings. Photos are
 * named, not linked: their address and size are looked up, and a centred crop in the needed shape
 * is worked out in whole pixels. Settings are merged with defaults before they go to widget, which
 * writes them as attributes. Page links are made from a slug through its menu ID, so the slug has
 * to belong to a page in the menu.
 */
export const pageLink = (slug: string) => `/content/page/${menuId(slug)}`;

/** Returns the largest centred rectangle with the given aspect ratio. */
function centredCrop(name: PhotoName, ratio: number) {
  const size = photoSize(name);
  // Either the full width fits or the height sets the limit. For ratio 3, a photo of 1200 by 800
  // keeps its width and becomes 1200 by 400, while one of 2000 by 500 becomes 1500 by 500.
  const width = Math.min(size.width, Math.floor(size.height * ratio));
  const height = Math.floor(width / ratio);
  // The shift halves the margin and drops any fraction, so the origin is a whole pixel: 1200 by
  // 400 inside 1200 by 800 starts at 0, 200.
  return { width, height, x: (size.width - width) >> 1, y: (size.height - height) >> 1 };
}

/**
 * Wraps each column in a div of its own, so the count of columns should fit the grid type. The
 * settings of the plan are replaced by the grid type; its title, card and attributes are kept.
 */
export const section = (gridType: string, columns: Html[], plan: WidgetPlan = {}) =>
  widget(
    'Section',
    { ...plan, conf: { 'grid-type': gridType } },
    columns.map(column => `<div>${column}</div>`).join('\n'),
  );

export function hero(name: PhotoName, heading: Html, description: Html, settings: WidgetPlan['conf'] = {}) {
  const { x, y, width, height } = centredCrop(name, 3);
  // The caller's settings come last and can override any of these, the crop included. The plant
  // page adds fixed heights this way.
  const conf = {
    'background-image-url': photoUrl(name),
    'crop-origin-x': x,
    'crop-origin-y': y,
    'crop-width': width,
    'crop-height': height,
    'mobile-zone': 50,
    'background-overlay-color': 'rgba(18, 48, 62, 0.72)',
    ...settings,
  };
  return widget(
    'HeroImage',
    { conf },
    `<div data-heading="">${heading}</div><div data-description="">${description}</div>`,
  );
}

export type Link = [icon: string, title: string, href: string];

export function quickLinks(type: 'list' | 'tiles', links: Link[], plan: WidgetPlan = {}) {
  // The title goes through block twice: encoded as an attribute, and as it is for the visible
  // text.
  const items = links.map(
    ([icon, title, href]) =>
      `<li><span class="icon we-icon" aria-hidden="true">${icon}</span>${block('a', { href, title }, title)}</li>`,
  );
  const conf = { design: 2, type, ...plan.conf };
  // Lists sit on a card and tiles do not, unless the plan decides otherwise. The merged conf has
  // to follow the plan, or the plan's own conf would push out the design and type.
  return widget('QuickLinks', { onCard: type === 'list', ...plan, conf }, `<ul>${items.join('')}</ul>`);
}

export type Panel = [photo: PhotoName, title: string, description: string, link?: string];

export function portfolio(title: string, panels: Panel[]) {
  const items = panels.map(([name, heading, description, link]) => {
    // A photo of 1000 by 800 is cropped to 1000 by 562 and starts 119 pixels from the top.
    const { x, y, width, height } = centredCrop(name, 16 / 9);
    // A panel without a link gets no link attribute, since undefined values are left out.
    const attributes = {
      'data-panel': '',
      'data-panel-image': photoUrl(name),
      'data-panel-crop-width': width,
      'data-panel-crop-height': height,
      'data-panel-crop-origin-x': x,
      'data-panel-crop-origin-y': y,
      'data-panel-link': link,
    };
    const texts = `<div data-panel-title="">${heading}</div><div data-panel-description="">${description}</div>`;
    return block('div', attributes, texts);
  });
  return widget('Portfolio', { title }, items.join(''));
}
