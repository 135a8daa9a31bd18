/** Renders the channel manager's list: collapsible folders, and a row for each channel. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '~/ui/util/elements';
import { markEnds, renderRow } from '../subscriptions/subscriptionRow';
import type { ChannelEntry, ChannelTree } from './ChannelTree';

const SEPARATOR = ' - ';

/** With a search term, folders are expanded and empty ones are included. */
export function renderChannelTree(tree: ChannelTree, term?: string): HTMLElement[] {
  // Calls itself for the entries of a folder. Returns an array so that a folder without entries
  // can add nothing at all when there is no search.
  const renderEntry = (entry: ChannelEntry): HTMLElement[] => {
    const subscription = tree.subscriptions.get(entry.id);
    const row = renderRow(entry.id, renderTitle(entry), subscription, !!entry.children);
    // Rows without a subscription, such as folders, are styled as categories.
    row.classList.toggle('category', !subscription);
    row.classList.toggle('with-match', !!entry.match);
    if (!entry.children) return [row];
    if (!entry.children.length && !term) return [];
    return [renderFolder(entry, row, entry.children.flatMap(renderEntry), !!term)];
  };
  const entries = term ? tree.search(term) : tree.entries;
  return entries.flatMap((entry, index) => {
    const elements = renderEntry(entry);
    for (const element of elements) markEnds(element, index, entries.length);
    return elements;
  });
}

/**
 * Keeps the class and the state for screen readers in step. The first toggle found is the folder's
 * own, because its row comes before its children.
 */
export function setFolderOpen(folder: Element, isOpen: boolean) {
  folder.classList.toggle('closed', !isOpen);
  folder.querySelector('.toggle')?.setAttribute('aria-expanded', String(isOpen));
}

function renderFolder(entry: ChannelEntry, row: HTMLElement, content: HTMLElement[], isOpen: boolean) {
  const folder = domUtil.createEl('div', 'folder', null, { 'data-id': entry.id });
  const attributes = { type: 'button', 'aria-label': entry.title };
  row.prepend(domUtil.createEl('button', 'action toggle clickable', null, attributes));
  const children = domUtil.createEl('div', App.isMobile ? 'children ma-list' : 'children');
  children.append(...content);
  children.classList.toggle('has-child-folders', !!entry.children?.some(child => child.children));
  folder.append(row, children);
  // Has to follow the append above, since it looks for the toggle inside the folder.
  setFolderOpen(folder, isOpen);
  return folder;
}

/**
 * The match is cut out of the title and put back in bold, at every place where it occurs. For "Old
 * news" and the match " news", the pieces are "Old" and "", with the bold part between them.
 * Strings are appended as text, so markup in a title is not interpreted.
 */
function renderTitle({ title, match }: ChannelEntry): HTMLElement {
  const highlight = (text: string) =>
    match
      ? text
          .split(match)
          .flatMap((piece, index) => (index ? [createTextEl('strong', '', match), piece] : piece))
      : [text];
  // With this option, "A - B - C" becomes the main title "A" and the small text "B - C". Otherwise
  // the title stays in one piece.
  const [main = '', ...rest] = App.getWhitelabelOption('velmarkAdjustments')
    ? title.split(SEPARATOR)
    : [title];
  const element = domUtil.createEl('span', 'title');
  element.append(...highlight(main));
  if (rest.length) {
    element.append(' ');
    domUtil.createEl('small', null, null, null, element).append(...highlight(rest.join(SEPARATOR)));
  }
  return element;
}
