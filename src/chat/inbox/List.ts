/** A list of selectable rows. It uses the caller's array, and its row operations change that array. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { createRetryButton } from '~/ui/widgets/endlessScrolling/createRetryButton';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { syncChildren } from '../syncChildren';
import './classes';

export interface ListOptions {
  /** The suffix of the rows' "data-" attribute that contains the record's id. */
  dataKeySuffix?: string;
  /** Shown when there are no records. */
  blankSlate?: string;
  /**
   * Called for clicks on rows, not when code calls `changeSelection()`.
   */
  onSelect?: { callback(id: string): void };
}

/**
 * The records say what should be shown, while the rows are read from the DOM whenever they are
 * needed. Changes to rows go through `showRows()`, which also restores the focus and the marks.
 */
export class List<T extends { id: string }> {
  readonly widget = domUtil.createEl('div', 'scroller ma-list', null, { role: 'list', tabindex: 0 });
  readonly itemDataKey: string;
  private records: T[] = [];
  /**
   * Outlives a refresh even if its record is gone; then no row is marked.
   */
  private selectedID?: string;
  /** The rendered markup of each row; rows whose markup has not changed are kept. */
  private readonly markup = new WeakMap<Element, string>();
  private _spinner?: Spinner;
  private retryEntry?: HTMLElement;

  constructor(readonly options: ListOptions = {}) {
    if (options.onSelect && typeof options.onSelect.callback !== 'function')
      throw new TypeError('The onSelect callback method must be callable!');
    // Without a suffix this is "data-id"; the suffix "conversation-id" gives
    // "data-conversation-id".
    this.itemDataKey = `data-${options.dataKeySuffix ?? 'id'}`;
    domUtil.on(this.widget, 'click', '.item', (_event, row) => {
      const id = row.getAttribute(this.itemDataKey);
      // Phones never get the "selected" class, so there the same row can be pressed repeatedly.
      if (!id || row.classList.contains('selected')) return;
      this.changeSelection(id);
      options.onSelect?.callback(id);
    });
  }

  getWidget() {
    return this.widget;
  }

  hasItems() {
    return this.records.length > 0;
  }

  hasBlankSlateOption() {
    return !!this.options.blankSlate;
  }

  refresh(records = this.records, hasMore = false) {
    // Looks at the former records, so it must come before the assignment. A list that was empty
    // forgets its selection, and the call at the end then selects the first record.
    if (!this.hasItems()) this.selectedID = undefined;
    this.records = records;
    // Existing rows by id, so that `getRow()` can keep the elements that need no change.
    const shown = new Map(this.rows.map(row => [row.getAttribute(this.itemDataKey), row]));
    this.widget.classList.toggle('more', hasMore);
    this.showRows(records.flatMap(record => this.getRow(record, shown.get(record.id)) ?? []));
    this.changeSelection(this.selectedID);
  }

  /**
   * The row goes to the top, but a new record goes to the end of the array. The next `refresh()`
   * follows the array, so the caller has to sort it.
   */
  prependListItem(record: T, select = false) {
    const former = this.findItemByID(record.id);
    const row = this.getRow(record, former);
    if (!row) return;
    if (!this.records.some(({ id }) => id === record.id)) this.records.push(record);
    this.showRows([row, ...this.rows.filter(other => other !== former)]);
    if (select) this.changeSelection(record.id);
  }

  /** Returns false if the record has no row. */
  updateListItem(record: T, inPlace = false): boolean {
    const former = this.findItemByID(record.id);
    const row = former && this.getRow(record, former);
    if (!row) return false;
    const position = this.records.findIndex(({ id }) => id === record.id);
    if (position >= 0) this.records[position] = record;
    // With rows a, b, c, an update of c gives c, a, b, or the same order if done in place. The
    // record keeps its position in the array either way.
    const { rows } = this;
    this.showRows(
      inPlace ? rows.with(rows.indexOf(former), row) : [row, ...rows.filter(other => other !== former)],
    );
    return true;
  }

  removeListItem({ id }: { id: string }): boolean {
    const row = this.findItemByID(id);
    if (!row) return false;
    const position = this.records.findIndex(record => record.id === id);
    if (position >= 0) this.records.splice(position, 1);
    this.showRows(this.rows.filter(other => other !== row));
    return true;
  }

  /** By default selects the first record. Phones do not highlight the selected row. */
  changeSelection(id?: string): boolean {
    if (!this.hasItems()) return false;
    // The check above guarantees a first record. An unknown id is accepted, but marks nothing.
    this.selectedID = id ?? this.records[0].id;
    this.markRows();
    return true;
  }

  findItemByID(id: string): HTMLElement | undefined {
    return this.rows.find(row => row.getAttribute(this.itemDataKey) === id);
  }

  /** Replaces the rows with the given content, but keeps the records. */
  clear(...content: Element[]) {
    this.widget.classList.remove('more');
    this.widget.replaceChildren(...content);
    this.markRows();
  }

  showLoading() {
    this._spinner ??= new Spinner({ parent: this.widget });
    this._spinner.showOrAdd(this.widget);
  }

  hideLoading() {
    // Only detaches the spinner, which `showLoading()` adds again later.
    this._spinner?.wrapper.remove();
  }

  /** Adds a button below the rows, which stays until they are shown again. */
  showRetry(retry: () => void) {
    this.retryEntry?.remove();
    // Lacks the class "item", so it does not count as a row and cannot be selected.
    this.retryEntry = domUtil.createEl('div', null, null, { role: 'listitem' }, this.widget);
    this.retryEntry.append(createRetryButton(retry));
  }

  /**
   * Subclasses may return nothing to leave a record out. A row needs the class "item" and the id
   * attribute, or it will not be found again.
   */
  protected _renderListItem(record: T): HTMLElement | undefined {
    const classes = classNames('item with-arrow', App.isMobile && 'clickable');
    return domUtil.createEl('div', classes, null, { [this.itemDataKey]: record.id });
  }

  /**
   * Direct children only, so an "item" nested inside a row is not mistaken for one.
   */
  private get rows() {
    return [...this.widget.querySelectorAll<HTMLElement>(':scope > .item')];
  }

  private getRow(record: T, former?: HTMLElement) {
    const row = this._renderListItem(record);
    if (!row) return undefined;
    // Compares with the markup saved at creation, not the current one, because `markRows()` has
    // since added classes such as "first" and "selected". Comparing those would replace unchanged
    // rows.
    if (former && this.markup.get(former) === row.outerHTML) return former;
    this.markup.set(row, row.outerHTML);
    return row;
  }

  private showRows(rows: HTMLElement[]) {
    const { blankSlate } = this.options;
    // Remembers the id, not the element, since the focused row may be replaced by a new one.
    const focusedID = this.rows.find(row => row === document.activeElement)?.getAttribute(this.itemDataKey);
    syncChildren(
      this.widget,
      rows.length || !blankSlate ? rows : [createTextEl('div', 'blank-slate', blankSlate)],
    );
    this.markRows();
    if (focusedID) this.findItemByID(focusedID)?.focus({ preventScroll: true });
  }

  private markRows() {
    const { rows } = this;
    // An element with the role "list" may only contain items.
    this.widget.role = rows.length ? 'list' : null;
    if (App.isMobile) return;
    for (const row of rows) {
      const isSelected = row.getAttribute(this.itemDataKey) === this.selectedID;
      row.classList.toggle('first', row === rows[0]);
      row.classList.toggle('last', row === rows.at(-1));
      row.classList.toggle('selected', isSelected);
      row.ariaCurrent = isSelected ? 'true' : null;
    }
  }
}

zura.deploy('trovane.ui.widget.List', () => List);
