/** Reads and writes the links of a quick links widget, stored as a list whose items contain an icon and a link. */

import { nanoid } from 'nanoid';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { setMarkup } from '~/foundation/app/markup';
import { createTextEl } from '~/ui/util/elements';
import { parseStored } from '~/ui/util/inertHtml';
import { decodeHTML, sanitize } from '~/ui/util/ui/html';
import { sanitizeURL } from '~/ui/util/ui/links';

export interface QuickLink {
  id: string;
  /** Plain text, unless the stored title has formatting. */
  title?: string;
  /** A character of the icon font. */
  icon?: string;
  link?: string;
  /** The stored list item, so that unknown content survives an edit. */
  originalLinkCode?: string;
}

/**
 * Checked on each call rather than once at load, so the answer follows the flags of the running
 * app.
 */
const isMigrating = () => FlagMgr.has(FeatureFlag.ENABLE_WIDGET_MIGRATION);

/**
 * Takes the direct items of the first list under the root, so items of a list nested inside a
 * link's item are not counted. Without a list the result is empty.
 */
export const getListItems = (root: Element) =>
  [...(root.querySelector('ul')?.children ?? [])].filter((child): child is HTMLElement =>
    child.matches('li'),
  );

/**
 * During migration the anchor's decoded content is the title. Otherwise the title attribute wins,
 * and an empty attribute falls back to the content as a missing one does.
 */
function readTitle(anchor: Element | null) {
  const label = decodeHTML(anchor?.innerHTML);
  // Older anchors have no title attribute.
  return isMigrating() ? label : anchor?.getAttribute('title') || label;
}

export const parseLinks = (root: Element): QuickLink[] =>
  getListItems(root).map(item => {
    const anchor = item.querySelector('a');
    // The id is new on every parse and is never written back, so it cannot match links between two
    // parses.
    return {
      id: nanoid(),
      title: readTitle(anchor),
      icon: item.querySelector('span.icon')?.textContent?.trim(),
      link: anchor?.getAttribute('href') ?? undefined,
      originalLinkCode: item.outerHTML,
    };
  });

function writeTitle(anchor: Element, title = '') {
  // An unchanged title leaves the anchor's content alone, including any formatting inside it.
  if (title === readTitle(anchor)) return;
  // An anchor that contains elements takes the title as sanitized markup. Otherwise it is set as
  // text, so a "<" stays a literal character.
  if (anchor.firstElementChild) setMarkup(anchor, sanitize(title));
  else anchor.textContent = title;
}

function setOrRemove(element: Element, name: string, value?: string) {
  if (value) element.setAttribute(name, value);
  else element.removeAttribute(name);
}

function writeItem({ title, icon, link, originalLinkCode }: QuickLink): string {
  // Editing starts from the stored item, so content unknown to this code is kept. A new link
  // starts from an empty item.
  const item = parseStored(originalLinkCode ?? '').firstElementChild ?? domUtil.createEl('li');
  // A new link without a title gets no anchor, and then neither its icon nor its address is
  // written.
  const anchor = item.querySelector('a') ?? (title ? item.appendChild(domUtil.createEl('a')) : null);
  const iconElement = item.querySelector('span.icon');
  if (!icon) iconElement?.remove();
  else if (iconElement) iconElement.textContent = icon;
  else anchor?.before(createTextEl('span', 'icon we-icon', icon, { 'aria-hidden': true }));

  if (anchor) {
    // Must run before the title attribute is set below: outside migration readTitle reads that
    // attribute, so the new title would seem unchanged and the visible text would stay old.
    writeTitle(anchor, title);
    setOrRemove(anchor, 'href', sanitizeURL(link));
    // This is the rich text editor's own copy of the address, which would still hold the previous
    // one.
    anchor.removeAttribute('data-mce-href');
    // During migration a stored item keeps its title attribute as it was, while a new link still
    // gets one.
    if (!originalLinkCode || !isMigrating()) setOrRemove(anchor, 'title', title);
  }
  return item.outerHTML;
}

export const serializeLinks = (links: QuickLink[]) => `<ul>${links.map(writeItem).join('')}</ul>`;
