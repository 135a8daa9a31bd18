/** The scrolling list of the contact picker: it renders search results and loads further pages. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Group, User } from '~/foundation/server/records';
import { Mouse } from '~/foundation/state/dom/Mouse';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { renderGroupRow, renderUserRow } from './contactRows';
import type { MemberAutocomplete } from './MemberAutocomplete';
import type { MemberItem } from './memberSources';
import type { Participants } from './Participants';

/**
 * Participants and the source are read through getters at the time of use: the picker replaces its
 * Participants object when it is shown or disposed, and the view builds its search after this
 * list. A stored reference would go stale.
 */
interface ContactListOptions {
  groupMode: boolean;
  editMode: boolean;
  getParticipants(): Participants;
  getSource(): MemberAutocomplete | undefined;
  onTap(id: string): void;
}

export class ContactList {
  readonly content: HTMLElement;
  readonly list: HTMLElement;
  /** Contains a spinner, a hint or an error below the rows. */
  private readonly footer = domUtil.createEl('div', 'list-footer');
  /**
   * Rows by item ID, for marking a row after a tap and for skipping an item that a later page
   * repeats. It must be emptied together with the list element, or a new search would drop items
   * as duplicates.
   */
  private readonly rows = new Map<string, HTMLElement>();
  private readonly scrolling: Mouse;
  /**
   * Stays undefined where the browser has no ResizeObserver, hence the optional calls below. A
   * taller list may show its rows without a scrollbar, so the check for another page runs again.
   */
  private readonly resizing = globalThis.ResizeObserver && new ResizeObserver(() => this.fill());

  constructor(private readonly options: ContactListOptions) {
    const { groupMode, editMode } = options;
    const className = classNames('page-content scrolling', editMode && !App.isMobile && 'scrollable');
    const label = we.i18n.get(
      groupMode ? 'widget.chat.contacts.select.group' : 'widget.chat.contacts.select.direct',
    );
    this.content = domUtil.createEl('div', className);
    this.list = domUtil.createEl(groupMode ? 'fieldset' : 'div', 'scroller ma-list', null, {
      tabindex: -1,
      role: groupMode ? null : 'listbox',
      'aria-label': label,
    });
    this.content.append(this.list, this.footer);
    this.list.addEventListener('click', event => this.tap(event));
    this.list.addEventListener('keydown', event => this.onKeyDown(event));
    this.scrolling = new Mouse(this.content);
    this.scrolling.on('scrollend', this.loadMore);
    this.resizing?.observe(this.content);
  }

  showLoading() {
    this.clear();
    new Spinner({ parent: this.footer });
  }

  showBlankSlate() {
    const text = we.i18n.get('widget.chat.contacts.blankslate.search');
    this.footer.replaceChildren(createTextEl('div', 'blank-slate', text, { role: 'status' }));
  }

  /**
   * The search calls this with no items when a new term starts, then with the items of one page. A
   * first page replaces the rows, a later one is appended.
   */
  render(items: MemberItem[], isNextPage: boolean) {
    const source = this.options.getSource();
    if (!source) return;
    if (isNextPage) this.footer.replaceChildren();
    else this.clear();
    for (const item of items) this.addRow(item);
    // While a request runs, an empty result proves nothing yet, so neither the hint nor an error
    // may appear.
    if (source.isLoading()) return;
    // The retry depends on what failed: a later page is requested again and the rows stay, a first
    // page restarts the search.
    if (source.hasFailed() && !items.length)
      this.footer.append(
        createBlankSlate(we.i18n.get('page.error'), isNextPage ? this.loadMore : () => source.reloadData()),
      );
    else if (source.hasMore()) this.footer.append(source.statusEl);
    else if (!this.rows.size) this.showBlankSlate();
    this.fill();
  }

  markRow(id: string) {
    const row = this.rows.get(id);
    // Both functions are called without their object, so Participants must define them in a way
    // that does not need `this`.
    const { isSelected, isDisabled } = this.options.getParticipants();
    if (!row || !this.options.groupMode) return;
    row.classList.toggle('selected', isSelected(id));
    row.classList.toggle('disabled', isDisabled(id));
    row.setAttribute('aria-checked', String(isSelected(id)));
    if (isDisabled(id)) row.setAttribute('aria-disabled', 'true');
  }

  dispose() {
    this.scrolling.off('scrollend', this.loadMore);
    this.resizing?.disconnect();
  }

  private clear() {
    this.rows.clear();
    this.list.replaceChildren();
    this.footer.replaceChildren();
  }

  private addRow(item: MemberItem) {
    const { users, groups } = this.options.getParticipants();
    const user = item.type === 'group' ? undefined : (item.entity as User);
    if (user?.chatOptOut || this.rows.has(item.id)) return;
    // The selection works with IDs; the records stored here let the picker turn them into users
    // and groups later.
    if (user) users.set(item.id, user);
    else groups.set(item.id, item.entity as Group);
    const row = user
      ? renderUserRow(user, this.options.groupMode ? 'checkbox' : 'option')
      : renderGroupRow(item);
    // `markRow` looks the row up in the map, so it must be registered first. This gives
    // preselected members their tick as soon as they appear.
    this.rows.set(item.id, row);
    this.markRow(item.id);
    this.list.append(row);
  }

  /** Loads more pages until the list can be scrolled; otherwise the next page would never be requested. */
  private fill() {
    // A hidden list has a height of 0 and must not load pages. `scrollHeight` is at least
    // `clientHeight`: with 480 pixels of rows in a 600 pixel list both are 600 and a page is
    // loaded, with 900 pixels of rows it is not. After a failure the retry button takes over, or
    // the request would repeat in a loop.
    const { clientHeight, scrollHeight } = this.content;
    if (clientHeight && scrollHeight <= clientHeight && !this.options.getSource()?.hasFailed())
      this.loadMore();
  }

  private readonly loadMore = () => {
    const source = this.options.getSource();
    if (!source?.hasMore() || source.isLoading() || !source.isEndlessScrollingSupported()) return;
    this.footer.replaceChildren(source.statusEl);
    source.getNextItems(true);
  };

  private tap(event: Event) {
    const row = (event.target as Element).closest<HTMLElement>('.item:not(.disabled)');
    const id = row?.dataset.userId ?? row?.dataset.groupId;
    if (id) this.options.onTap(id);
  }

  private onKeyDown(event: KeyboardEvent) {
    const row = event.target as HTMLElement;
    const neighbours: Record<string, Element | null> = {
      ArrowDown: row.nextElementSibling,
      ArrowUp: row.previousElementSibling,
    };
    const isTap = event.key === 'Enter' || event.key === ' ';
    // Keys pressed on the list itself have no row to act on. For the handled keys the default is
    // suppressed, since Space and the arrows would scroll the page.
    if (event.defaultPrevented || row === this.list || !(isTap || event.key in neighbours)) return;
    event.preventDefault();
    event.stopPropagation();
    if (isTap) this.tap(event);
    else (neighbours[event.key] as HTMLElement | null)?.focus();
  }
}
