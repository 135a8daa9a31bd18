/** Anchors: elements of a page with an id, to which links can lead. */
import type { Editor } from 'hugerte';
import { getGrowl } from '~/foundation/app/growlStore';
import { isAdminPanel } from '~/foundation/server/session/frontEnd';
import { parseInert } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import { writeToClipboard } from '~/ui/util/writeToClipboard';

export const ANCHOR_SELECTOR = '[id]:not(body, [data-mce-bogus], [data-mce-type], [data-mce-bogus="all"] *)';
export const MENU_CLASS = 'anchor-overlay-menu-wrapper';

const adminPanelIds = [
  'theme-styles',
  'inline-styles',
  'safe-area-styles',
  'icon-font-styles',
  'detectElementResize',
  'u0',
  'header',
  'menu',
  'wrapper',
  'toolbar',
  'mega-menu',
  'content',
];

export const isValidAnchorId = (id: string) => /^\S+$/.test(id);

/**
 * Whether the reader's sanitiser keeps the id. It removes ids that would shadow a member of `document`, such as
 * "location".
 */
function survivesSanitizing(id: string): boolean {
  const paragraph = document.createElement('p');
  paragraph.id = id;
  return parseInert(sanitize(paragraph.outerHTML)).firstElementChild?.id === id;
}

export function isReservedAnchorId(id: string): boolean {
  if (!survivesSanitizing(id)) return true;
  if (isAdminPanel()) return adminPanelIds.includes(id);
  const element = document.getElementById(id);
  return id === 'content' || (!!element && !element.closest('#content'));
}

export const getAnchorElements = (editor: Editor) => [
  ...editor.getBody().querySelectorAll<HTMLElement>(ANCHOR_SELECTOR),
];

export function removeOverlayMenus(root: Element) {
  for (const menu of root.querySelectorAll(`.${MENU_CLASS}`)) menu.remove();
}

/** Returns the text without the overlay menu and the invisible characters that the editor inserts for the caret. */
export function getAnchorText(element?: Element | null): string {
  if (!element) return '';
  const copy = element.cloneNode(true) as Element;
  removeOverlayMenus(copy);
  return copy.textContent.replaceAll('\uFEFF', '');
}

export function anchorGrowl(type: 'success' | 'error' = 'success') {
  const text =
    type === 'success'
      ? we.i18n.get('editor.field.rich-text.plugin.anchor.growl.success')
      : we.i18n.get('editor.field.rich-text.plugin.anchor.growl.error');
  getGrowl().show(text, { type });
}

export async function copyToClipboard(text: string) {
  if (text)
    await writeToClipboard(text).then(
      () => anchorGrowl(),
      () => anchorGrowl('error'),
    );
}

export async function copyAnchorLink(urlPrefix: string, id = '') {
  if (id) await copyToClipboard(`${urlPrefix}#${id}`);
}
