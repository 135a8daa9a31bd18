/** A suggestion list under a text input, usable by keyboard and pointer. The caller supplies the items. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';
import type { AutocompleteItem, AutocompleteOptions } from './AutocompleteOptions';
import { getMatchedTerm } from './getMatchedTerm';
import './autocomplete.css';

/**
 * Filters the items by the input's text and renders them as rows, of which one is highlighted.
 * Focus and typing lead to `refresh`, which rebuilds the rows if the text has changed; keys and
 * clicks then move the highlight, complete the text or pick a row. A row holds only its index in
 * `data` or `fixedItems`, and `pick` looks the item up there. After changing these arrays or the
 * hidden items, call `refresh(true)`, or the rows no longer fit them.
 */
export const ROW_CLASS = 'autocomplete-list-item';
/** The minimum space above the input (px) for opening the list upwards. */
const MIN_ROOM_ABOVE = 250;

const getKey = (item: AutocompleteItem) => (typeof item === 'string' ? item : item.id);

export class Autocomplete<Item extends AutocompleteItem> {
  static readonly _getMatchedTerm = getMatchedTerm;

  /**
   * A copy of the passed options in which both arrays are present. Assign new data here, not to
   * the object that was passed in.
   */
  readonly options: AutocompleteOptions<Item> & { data: Item[]; fixedItems: Item[] };
  readonly list = domUtil.createEl('div', 'autocomplete-list');
  /**
   * Items left out of the list, by key, usually because they have been picked. Fixed items are
   * shown regardless.
   */
  readonly deactivatedItems = new Map<string, Item>();
  /**
   * The highlighted row, which Enter picks. It is undefined if the list shows no items.
   */
  selectedEl?: HTMLElement;
  /** The text for which the list was last rendered. */
  private value?: string;

  constructor(
    readonly input: HTMLInputElement,
    options: AutocompleteOptions<Item> = {},
  ) {
    this.options = { ...options, data: options.data ?? [], fixedItems: options.fixedItems ?? [] };
    const parent = input.parentElement;
    // The input needs a parent beforehand; without one, neither the list nor the listeners are
    // attached.
    if (!parent) return;
    input.classList.add('autocomplete-input');
    parent.classList.add('autocomplete-parent');
    parent.append(this.list);
    const onInput = (event: Event) =>
      options.onInput ? options.onInput(false, event) : this.refresh(false, event);
    input.addEventListener('focus', onInput);
    input.addEventListener('input', onInput);
    input.addEventListener('keydown', event => this.onKeyDown(event));
    this.list.addEventListener('click', event => this.onClick(event));
    // Keeps the focus in the field, as the list closes without it.
    this.list.addEventListener('mousedown', event => event.preventDefault());
  }

  /**
   * Does not redraw the list, unlike `reactivateItem`.
   */
  deactivateItem(item?: Item) {
    if (item) this.deactivatedItems.set(getKey(item), item);
  }

  reactivateItem(key: string) {
    this.deactivatedItems.delete(key);
    delete this.options.addedItemsByID?.[key];
    this.refresh(true);
  }

  reset(dropHiddenItems = false) {
    if (dropHiddenItems) this.deactivatedItems.clear();
    this.refresh(true);
  }

  scrollTop() {
    this.list.scrollTop = 0;
  }

  createItem() {
    // Only `true` itself clears the input; a promise or a missing result leaves the text for
    // another try.
    if (this.options.onCreate?.(this.input.value) !== true) return;
    this.input.value = '';
    this.refresh();
  }

  refresh(force = false, event?: Event) {
    if (force || this.input.value !== this.value) this.rebuild();
    if (event?.type !== 'focus') return;
    // The list has to be measured in its position below the input, so an earlier decision is
    // undone first.
    this.list.classList.remove('above');
    requestAnimationFrame(() => {
      const { top, bottom } = this.list.getBoundingClientRect();
      // In a body 700 px high, a list from 500 to 760 opens upwards. One from 200 to 760 stays
      // below, as 200 px are too little room.
      this.list.classList.toggle('above', bottom > document.body.clientHeight && top > MIN_ROOM_ABOVE);
    });
  }

  private get rendersResults() {
    return this.options.renderResults !== false;
  }

  private rebuild() {
    const { fixedItems, data, skipMatching } = this.options;
    const term = this.input.value;
    const rows = document.createDocumentFragment();
    this.value = term;
    // Cleared so that `renderRow` highlights the first new row.
    this.selectedEl = undefined;
    // The text is still recorded, and without a highlighted row the arrow keys and Enter have
    // nothing to act on.
    if (!this.rendersResults) return this.list.replaceChildren();

    for (const [index, item] of fixedItems.entries())
      this.renderRow(item, index, '', rows).classList.add('fixed-item');
    if (fixedItems.length) rows.append(domUtil.createEl('hr', 'fixed-items-separator'));
    // The index counts hidden items too. If the first of three is hidden, the second still gets 1,
    // its place in `data`.
    for (const [index, item] of data.entries()) {
      if (this.isHidden(item)) continue;
      const markup = getMatchedTerm(this.getValue(item).text, term);
      // Empty markup means no match. Without a term all items are shown, and `skipMatching` leaves
      // the filtering to the caller.
      if (!term || markup || skipMatching === true) this.renderRow(item, index, markup, rows);
    }
    // Any row, also that of a fixed item, suppresses the message.
    if (!this.selectedEl) rows.append(this.renderMessage(term));
    this.list.replaceChildren(rows);
  }

  private isHidden(item: Item) {
    return this.deactivatedItems.has(getKey(item));
  }

  private getValue(item: Item) {
    const value = this.options.dataValue?.(item) ?? getKey(item);
    return typeof value === 'string' ? { text: value, isRich: false } : { text: value.text, isRich: true };
  }

  private renderRow(item: Item, index: number, markup: string, parent: ParentNode): HTMLElement {
    const { text, isRich } = this.getValue(item);
    // A custom renderer appends its row itself. The default row takes markup, hence the
    // sanitizing.
    const row =
      this.options.renderer?.(item, markup, parent) ??
      parent.appendChild(domUtil.createEl('div', 'item', sanitize(markup || text)));
    // `complete` writes this into the input, where tags would show as text.
    const plainText = toPlainText(text);
    row.classList.add(ROW_CLASS);
    Object.assign(row.dataset, { index, value: plainText });
    if (!isRich) row.title = plainText;
    if (!this.selectedEl) this.highlight(row);
    return row;
  }

  private renderMessage(term: string): HTMLElement {
    const { data, noResultsCreateItem, createString, noResultsAvailable, noResultsFound } = this.options;
    const className = `${ROW_CLASS} no-result`;
    if (noResultsCreateItem && term) {
      const create = createString ? we.i18n.get(createString, term) : '';
      // It looks selected but does not become `selectedEl`, so that Enter creates an item instead
      // of picking one.
      return createTextEl('div', `${className} with-create-option selected`, create);
    }
    const items = this.options.noResultsItems ?? we.i18n.get('autocomplete.no-results-items');
    const text =
      data.length && data.every(item => this.isHidden(item))
        ? (noResultsAvailable ?? we.i18n.get('autocomplete.no-results-available', items))
        : (noResultsFound ?? we.i18n.get('autocomplete.no-results-found', items));
    return createTextEl('div', className, text);
  }

  private highlight(row: HTMLElement) {
    this.selectedEl?.classList.remove('selected');
    this.selectedEl = row;
    row.classList.add('selected');
  }

  private onKeyDown(event: KeyboardEvent) {
    // During composition, as in Japanese input, Enter and the arrows belong to the input method.
    if (event.isComposing) return;
    if (event.key === 'Escape') {
      event.stopPropagation();
      this.input.blur();
      this.options.onEscape?.(event);
    } else if (event.key === 'Enter') {
      event.stopPropagation();
      if (this.selectedEl) this.pick(this.selectedEl);
      else if (this.options.noResultsCreateItem && this.input.value) this.createItem();
    } else if (['ArrowRight', 'End', 'Tab'].includes(event.key)) this.complete(event);
    else if (event.key === 'ArrowUp') this.move(event, -1);
    else if (event.key === 'ArrowDown') this.move(event, 1);
  }

  private complete(event: KeyboardEvent) {
    const value = this.selectedEl?.dataset.value;
    const isTab = event.key === 'Tab';
    // With an empty input, Tab leaves the field as usual.
    if (value === undefined || (isTab && !this.input.value)) return;
    // With "an" typed and "Anna" highlighted, the first Tab completes the name and stays; the
    // second finds equal texts and moves on.
    if (isTab && value !== this.input.value) {
      event.preventDefault();
      event.stopPropagation();
    }
    this.input.value = value;
    this.refresh();
  }

  private move(event: KeyboardEvent, step: 1 | -1) {
    if (!this.selectedEl) return;
    event.preventDefault();
    const rows = [...this.list.querySelectorAll<HTMLElement>(`.${ROW_CLASS}`)];
    // There is no row before the first or after the last, so the highlight stops there.
    const next = rows[rows.indexOf(this.selectedEl) + step];
    if (!next) return;
    this.highlight(next);
    next.scrollIntoView?.({ block: 'nearest' });
  }

  private onClick(event: Event) {
    const row = (event.target as Element).closest<HTMLElement>(`.${ROW_CLASS}`);
    // Messages share the row class but have no index to pick by.
    if (row && !row.matches('.no-result')) this.pick(row);
    else if (row?.matches('.with-create-option') && this.options.createString) this.createItem();
  }

  private pick(row: HTMLElement) {
    const { fixedItems, data, renderSelectedItemsInOptionsList, onSelect } = this.options;
    const item = (row.matches('.fixed-item') ? fixedItems : data)[Number(row.dataset.index)];
    if (!item) return;
    // Done before `onSelect`, so the callback already finds the item hidden.
    if (!renderSelectedItemsInOptionsList) this.deactivateItem(item);
    onSelect?.(item);
    this.input.value = '';
    this.refresh(true);
    // Forgetting the text makes the next focus rebuild the list even though the input is still
    // empty.
    this.value = undefined;
    this.input.blur();
  }
}

declare global {
  interface WeUiWidget {
    Autocomplete?: typeof Autocomplete;
  }
}
zura.deploy('we.ui.widget.Autocomplete', () => Autocomplete);
