/** Turns a text input into a picker of people, groups and tokens, with one server search per term. */

import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Mouse } from '~/foundation/state/dom/Mouse';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { Autocomplete, ROW_CLASS } from './Autocomplete';
import { MemberSelection, type SelectionChanges } from './MemberSelection';
import {
  buildItems,
  builtInSources,
  findSource,
  getGroupIcon,
  getGroupTitle,
  getUserIcon,
  getUserTitle,
  type MemberItem,
  type SelectionMap,
  type SourceOptions,
} from './memberSources';
import { ITEM_ID_ATTRIBUTE, renderMemberItem } from './renderMemberItem';
import { SearchStatus } from './SearchStatus';
import { UpdateOp } from './UpdateOp';

export interface MemberAutocompleteOptions extends SourceOptions {
  /** The sources to search, in the order of their results. */
  types?: string[];
  selected?: SelectionMap;
  /**
   * Defaults to 99. With a limit of 1 the selected item is rendered as a single item.
   */
  selectLimit?: number;
  /** If false, the caller renders the results passed to `onRefresh`. */
  renderResults?: boolean;
  itemRenderer?: typeof renderMemberItem;
  isRemovable?(item: MemberItem): unknown;
  noResultsItems?: string;
  fixedItems?: MemberItem[];
  renderSelectedItemsInOptionsList?: boolean;
  onEscape?(event: KeyboardEvent): void;
  clientSideFiltering?: boolean;
  /**
   * True appends pages and loads them on scrolling, false rules further pages out. If left
   * undefined, pages can still be requested through `getNextItems`, but each one replaces the
   * suggestions.
   */
  withEndlessScrolling?: boolean;
  skipInitialLoad?: boolean;
  resetOnFocus?: boolean;
  /**
   * A picked item replaces the selection instead of joining it.
   */
  singleItemSelect?: boolean;
  keepFocus?: boolean;
  /**
   * Called with an empty array when a search starts, then with the items of each page, not with
   * the accumulated list.
   */
  onRefresh?(items: MemberItem[], isNextPage: boolean): void;
  /**
   * Receives the selected item with `singleItemSelect`, undefined once it is removed, and
   * otherwise the changes.
   */
  onSelectionChanged?(change: SelectionChanges | MemberItem | undefined): void;
}

const DEFAULT_SELECT_LIMIT = 99;

/**
 * Input leads to `search`, which starts an UpdateOp for the term; its items pass through
 * `takeResults` to the suggestions and to `onRefresh`. Picking or removing an item goes through
 * `select`, which redraws the selection and reports it.
 */
export class MemberAutocomplete {
  static readonly _UpdateOp = UpdateOp;
  static readonly ITEM_ID_ATTRIBUTE = ITEM_ID_ATTRIBUTE;
  static readonly AUTOCOMPLETE_LIST_ITEM_CLASS = ROW_CLASS;
  static readonly getUserIcon = getUserIcon;
  static readonly getUserTitle = getUserTitle;
  static readonly getGroupIcon = getGroupIcon;
  static readonly getGroupTitle = getGroupTitle;

  /** The caller inserts it into the page. */
  readonly selectedItemsEl = domUtil.createEl('div', 'autocomplete-selected-list');
  /**
   * Missing if the input has no parent element when the constructor runs.
   */
  readonly _spinner?: Spinner;
  private readonly status = new SearchStatus();
  private readonly types: string[];
  private readonly selection: MemberSelection;
  private readonly suggestions: Autocomplete<MemberItem>;
  /**
   * The search for the current term, kept after it has finished for its term, error and further
   * pages. Undefined before the first search and after `cancel`.
   */
  private operation?: UpdateOp;

  constructor(
    private readonly input: HTMLInputElement,
    private readonly options: MemberAutocompleteOptions = {},
  ) {
    // Names without a source are dropped here, which matters later because the number of types
    // decides about endless scrolling.
    this.types = (options.types ?? Object.keys(builtInSources)).filter(type => findSource(type, options));
    const parent = input.parentElement;
    parent?.classList.add('for-member-autocomplete');
    if (parent) this._spinner = new Spinner({ parent }, { radius: 3, length: 2, lines: 9, width: 1 });
    this._spinner?.hide();
    // Listens in the capture phase, so a click on the remove button is handled before it reaches
    // the row below.
    this.selectedItemsEl.addEventListener('click', event => this.onRemoveClick(event), true);
    this.selection = new MemberSelection(buildItems(this.types, options.selected ?? {}, options));
    this.renderSelection();

    this.suggestions = new Autocomplete<MemberItem>(input, {
      dataValue: item => item.title,
      renderer: options.itemRenderer ?? renderMemberItem,
      noResultsItems: options.noResultsItems ?? we.i18n.get('plugin.add.add-user.items'),
      skipMatching: options.clientSideFiltering !== true,
      renderResults: options.renderResults,
      fixedItems: options.fixedItems,
      renderSelectedItemsInOptionsList: options.renderSelectedItemsInOptionsList,
      onEscape: options.onEscape,
      onInput: () => this.onInput(),
      onSelect: item => this.pick(item),
    });
    if (options.withEndlessScrolling)
      new Mouse(this.suggestions.list).on('scrollend', () => this.getNextItems(true));
    // Has to come last: a search uses the selection, the suggestions and the status. It starts
    // with the text already in the input.
    if (!options.skipInitialLoad) this.search();
  }

  get statusEl() {
    return this.status.widget;
  }

  /**
   * Arrow functions, so they can be handed over without their object, as `pick` does with `show`.
   */
  getSelected = () => this.selection.groupBySource();
  getSelectedIds = () => this.selection.ids;
  isSelectedId = (id: string) => this.selection.ids.includes(id);
  /**
   * With the default limit, 98 items leave room for one more and 99 do not.
   */
  canSelectItems = () => this.selection.items.length < (this.options.selectLimit ?? DEFAULT_SELECT_LIMIT);
  applyChanges = () => this.selection.applyChanges();
  hasChanges = () => this.selection.hasChanges();
  getChanges = () => this.selection.getChanges();

  hasMore = () => !!this.operation?.hasMore;
  isLoading = () => !!this.operation?.isRunning();
  hasFailed = () => !!this.operation?.error;
  getSearchTerm = () => this.operation?.searchTerm ?? '';
  show = () => this.input.focus();
  hide = () => this.input.blur();

  /**
   * Before there is information about results, a single source is assumed to support it and
   * several are not. Afterwards the running operation decides.
   */
  isEndlessScrollingSupported(): boolean {
    if (this.options.withEndlessScrolling === false) return false;
    const { operation } = this;
    const hasResults = operation && Object.keys(operation.resultsMeta).length > 0;
    return hasResults ? operation.hasMoreEndlessScroll() : this.types.length === 1;
  }

  /**
   * Replaces the whole selection and does not add to it.
   */
  updatedSelected(map: SelectionMap) {
    this.select(buildItems(this.types, map, this.options));
  }

  removeSelectedId(id: string) {
    if (!this.isSelectedId(id)) return;
    this.select(this.selection.items.filter(item => item.id !== id));
    // Selected items are filtered out of the results, so a new search is needed for the removed
    // one to show up again.
    this.reloadData();
  }

  getNextItems(lastOnly = false): DeferredPromise<MemberItem[] | undefined, Error> {
    const { operation } = this;
    // Joins the running request. Its results are already being handled, so no second handler is
    // attached and no page is added twice.
    if (operation?.isRunning()) return operation.deferred;
    // With nothing left to load, the caller gets an already resolved promise with undefined
    // instead of an array.
    if (!operation?.hasMore || !operation.hasMoreEndlessScroll())
      return new Deferred<undefined, Error>().resolve(undefined);
    const load = operation.loadNext(lastOnly);
    // Runs after `loadNext` has started, so that the status shows the loading state.
    this.renderStatus();
    return load.done(items => this.takeResults(items, true));
  }

  reloadData() {
    this.search(true);
  }

  clearSearch() {
    this.input.value = '';
    // Does nothing if the last search was already for the empty term.
    this.search();
    this.suggestions.scrollTop();
    this.suggestions.reset();
  }

  /** Aborts the running search without calling back. */
  cancel() {
    this.operation?.cancel();
    // Forgetting the operation also means that the same term can be searched again without
    // `force`.
    this.operation = undefined;
    this.renderStatus();
  }

  private onInput() {
    const { input } = this;
    // The input is neither focused nor filled, so the event is taken as a reset and not as typing.
    const isIdle = document.activeElement !== input && !input.matches('.focused') && !input.value;
    if (this.options.resetOnFocus && isIdle) this.clearSearch();
    else this.search();
  }

  private search(force = false) {
    // Terms are compared trimmed and in lower case: going from "ann" to " Ann " starts no new
    // search.
    const term = this.input.value.trim().toLowerCase();
    if (!force && this.operation?.searchTerm === term) return;
    this.operation?.cancel();
    // With endless scrolling, results are appended, so the items of the previous term must go
    // first.
    if (this.options.withEndlessScrolling) this.suggestions.options.data = [];
    const operation = new UpdateOp(term, this.types, this.options);
    // Set before the calls below, because the status and the receiver of `onRefresh` ask this
    // object whether it is loading.
    this.operation = operation;
    this.renderStatus();
    this.options.onRefresh?.([], false);
    operation.deferred.done(items => this.takeResults(items, false));
  }

  private takeResults(found: MemberItem[], isNextPage: boolean) {
    const { renderSelectedItemsInOptionsList, withEndlessScrolling, onRefresh } = this.options;
    // Filtering can leave a page empty although the server found items, for instance if both of
    // two matches are already selected.
    const items = found.filter(({ id }) => renderSelectedItemsInOptionsList || !this.isSelectedId(id));
    const list = this.suggestions.options;
    // With 20 items listed and a page of 5, endless scrolling gives 25 suggestions, otherwise the
    // 5 new ones remain.
    list.data = withEndlessScrolling ? [...list.data, ...items] : items;
    this.suggestions.reset(true);
    this.renderStatus();
    onRefresh?.(items, isNextPage);
  }

  private renderStatus() {
    const { status, _spinner } = this;
    if (this.isLoading()) {
      _spinner?.show();
      status.showLoading();
    } else {
      _spinner?.hide();
      // More results exist but scrolling will not bring them, so the status says so for the
      // current term.
      if (this.hasMore() && !this.isEndlessScrollingSupported()) status.showHasMore(this.getSearchTerm());
      else status.clear();
    }
    // Puts the status element back if it has lost its place in the list. If the caller renders the
    // results, it places `statusEl` itself.
    if (this.options.renderResults !== false && !status.widget.parentNode)
      this.suggestions.list.append(status.widget);
  }

  private pick(item: MemberItem) {
    this.select(this.options.singleItemSelect ? [item] : [...this.selection.items, item]);
    this.clearSearch();
    // The short delay sets the focus after the current event has been handled.
    if (this.options.keepFocus) setTimeout(this.show, 10);
  }

  private select(items: MemberItem[]) {
    const { singleItemSelect, onSelectionChanged } = this.options;
    this.selection.items = items;
    this.renderSelection();
    this.applyChanges();
    if (this.hasChanges()) onSelectionChanged?.(singleItemSelect ? items[0] : this.getChanges());
  }

  /** Hides the field when the limit is reached. */
  private renderSelection() {
    const { itemRenderer = renderMemberItem, isRemovable, selectLimit } = this.options;
    this.selectedItemsEl.replaceChildren();
    for (const item of this.selection.items) {
      const renderRemoveBtn = !isRemovable || !!isRemovable(item);
      itemRenderer(item, '', this.selectedItemsEl, { renderRemoveBtn, singleItemRender: selectLimit === 1 });
    }
    const field = this.input.parentElement;
    // Determined before the class is toggled, which would hide the difference. Focus is set if the
    // field returns, for instance after removing the one item allowed by a limit of 1, but not on
    // a first rendering with a visible field.
    const reappears = this.canSelectItems() && field?.matches('.hidden');
    field?.classList.toggle('hidden', !this.canSelectItems());
    if (reappears) this.show();
  }

  private onRemoveClick(event: Event) {
    // Finds the button first and then its row, so clicks elsewhere in the row pass through
    // untouched.
    const row = (event.target as Element).closest('.action-item-remove')?.closest(`[${ITEM_ID_ATTRIBUTE}]`);
    if (!row) return;
    event.stopPropagation();
    this.removeSelectedId(row.getAttribute(ITEM_ID_ATTRIBUTE) ?? '');
  }
}

zura.deploy('trovane.ui.widget.MemberAutocomplete', () => MemberAutocomplete);
