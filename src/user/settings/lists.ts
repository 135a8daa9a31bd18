/** Creates the lists and rows of the settings pages. */
import { domUtil } from '~/foundation/app/domUtil';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { sanitizeURL } from '~/ui/util/ui/links';

/** Pass a falsy value for a row that does not apply. */
export type Row = HTMLElement | false | '' | null | undefined;

/** Creates a card with rows and an optional heading. */
export function createList(className: string, heading: string | null, rows: Row[]): HTMLElement {
  const list = domUtil.createEl('div', classNames('ma-list', className));
  if (heading) list.append(createTextEl('h2', '', heading));
  // Must exist before `addRows`, which looks it up by its class.
  domUtil.createEl('div', 'rows', null, null, list);
  addRows(list, rows);
  return list;
}

/**
 * Can be called again later to append to a list that is already shown, as the legal links do.
 * Falsy rows are dropped, and the end markers are set anew.
 */
export function addRows(list: HTMLElement, rows: Row[]) {
  list.querySelector('.rows')?.append(...rows.filter(row => !!row));
  markEnds(list);
}

export function removeRow(row: HTMLElement) {
  // Looked up before the removal, because a detached row no longer has a list above it.
  const list = row.closest('.ma-list');
  row.remove();
  if (list) markEnds(list);
}

/**
 * Recomputes both markers for all items, so that a former last row loses its class. Of three
 * items, index 0 becomes first and index 2 last; a single item gets both.
 */
function markEnds(list: Element) {
  // Searches all descendants, since an item can sit inside a wrapper, such as a hosted React row.
  const items = [...list.querySelectorAll('.item')];
  for (const [index, { classList }] of items.entries()) {
    classList.toggle('first', index === 0);
    classList.toggle('last', index === items.length - 1);
  }
}

export const createLinkRow = (text: string, href: string, className = '', id?: string) =>
  createTextEl('a', classNames('item with-arrow clickable', className), text, {
    href: sanitizeURL(href),
    id,
  });

export function createButtonRow(text: string, className: string, onClick: (row: HTMLButtonElement) => void) {
  // The explicit type keeps the button from submitting a surrounding form.
  const row = createTextEl('button', classNames('item clickable', className), text, { type: 'button' });
  row.addEventListener('click', () => onClick(row));
  return row;
}

export function createValueRow(label: string, value: string) {
  const row = createTextEl('div', 'item with-details', label);
  row.append(createTextEl('span', 'details', value));
  return row;
}

export const createDescription = (text: string) => createTextEl('p', 'ma-list-descr', text);
