/**
 * The search field of the older screens. It calls back while the user types. Overlays of a phone show it inside a
 * page header; the administration gives it a button that shows and hides it.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { resetStatusBarStyle, setStatusBarStyle } from '../../theme/statusBar';
import { debounce } from '../../util/common';
import { delayedFocus } from '../../util/ui/focus';
import { HotkeyRegistry } from '../dialog/HotkeyRegistry';
import { renderAdminSearch, renderClientSearch, type SearchElements } from './renderSearch';
import './search.css';

export interface SearchOptions {
  /** Called while the user types. */
  searchFn?: (term: string) => unknown;
  /** Called by the search key of the keyboard; only with `renderAsForm`. */
  submitFn?: (term: string) => unknown;
  clearFn?: () => unknown;
  cancelFn?: () => unknown;
  toggleFn?: (isActive: boolean) => unknown;
  /** Searched at once. */
  term?: string;
  /** The event of the input that starts a search. */
  trigger?: string;
  /** Inside a page header with a button that cancels. */
  framed?: boolean;
  /** That header has the branch's colour. */
  colored?: boolean;
  renderAsForm?: boolean;
  /** Esc clears the field. */
  useHotkeys?: boolean;
  /** The field stays when the search is cancelled. */
  preventAutoHide?: boolean;
  activeByDefault?: boolean;
  skipFocus?: boolean;
  i18n?: { placeholder?: string; doSearch?: string; cancel?: string };
}

const PAUSE = 200;
/** As long as the field takes to appear and disappear. */
const TRANSITION = 350;

const isNativeIOS = () => App.isNative && App.isIOS;

export class Search {
  term: string;
  isActive = false;
  widget!: HTMLElement;
  content!: HTMLElement;
  input!: HTMLInputElement;
  clearBtn!: HTMLButtonElement;
  form?: HTMLFormElement;
  searchButton?: HTMLButtonElement;
  toggleButton?: HTMLButtonElement;
  hotkey?: ReturnType<typeof HotkeyRegistry.add>;
  private readonly isAdmin = we.authMgr.isPrivilegedArea();

  constructor(readonly options: SearchOptions = {}) {
    this.term = options.term ?? '';
    this.init();
  }

  init() {
    const { options } = this;
    if (this.term) options.searchFn?.(this.term);
    this.render();

    this.clearBtn.addEventListener('click', this.clear);
    this.input.addEventListener('input', this.updateFlag);
    this.input.addEventListener(options.trigger ?? 'input', this.search);
    this.form?.addEventListener('submit', this.submit);
    this.form?.addEventListener('click', () => this.input.focus());
    if (options.useHotkeys !== false && !App.isMobile && !App.isTouchDevice)
      this.hotkey = HotkeyRegistry.add('esc', this.clearByKey, { element: this.input });
    if (options.activeByDefault) this.show();
  }

  getInput = () => this.input;
  getToggle = () => this.toggleButton;
  getWidget = () => this.widget ?? this.render();

  search = () => {
    this.term = this.input.value;
    if (this.isActive) this.reportSearch(this.term);
  };

  submit = (event?: Event) => {
    event?.preventDefault();
    if (!this.isActive) return;
    this.input.blur();
    this.term = this.input.value;
    this.reportSubmit(this.term);
  };

  cancel = (event?: Event) => {
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    if (this.isActive) this.options.cancelFn?.();
    if (!this.options.preventAutoHide) this.hide();
  };

  clear = () => {
    this.empty();
    if (this.isActive) this.options.clearFn?.();
    if (App.isMobile) this.input.focus();
  };

  /** In an empty field the key means what is around it, such as a dialog. */
  private clearByKey = () => (this.input.value ? this.clear() : false);

  toggle = () => {
    if (this.isActive) this.cancel();
    else this.show();
    this.options.toggleFn?.(this.isActive);
  };

  show = () => {
    const { framed, colored, skipFocus } = this.options;
    if (isNativeIOS() && framed && !colored) setStatusBarStyle('default');
    this.toggleButton?.classList.add('active');
    this.isActive = true;
    if (!skipFocus) delayedFocus(this.input, TRANSITION);
    this.widget.classList.add('visible');
  };

  hide = () => {
    if (isNativeIOS() && !this.options.colored) resetStatusBarStyle();
    this.toggleButton?.classList.remove('active');
    this.input.blur();
    this.isActive = false;
    this.widget.classList.remove('visible');
    setTimeout(this.empty, TRANSITION);
  };

  dispose = () => {
    HotkeyRegistry.remove(this.hotkey);
    if (this.isActive) this.hide();
  };

  /** A search that was emptied or left during the pause is over. */
  private reportSearch = debounce((term: string) => {
    if (this.isActive && term === this.term) this.options.searchFn?.(term);
  }, PAUSE);

  private reportSubmit = debounce((term: string) => void this.options.submitFn?.(term), PAUSE);

  private empty = () => {
    this.input.value = '';
    this.term = '';
    this.updateFlag();
  };

  private updateFlag = () => {
    this.content.classList.toggle('with-user-input', !!this.input.value);
  };

  private render(): HTMLElement {
    const renderLayout: (search: Search) => SearchElements = this.isAdmin
      ? renderAdminSearch
      : renderClientSearch;
    Object.assign(this, renderLayout(this));
    return this.widget;
  }
}

declare global {
  interface WeUiWidget {
    Search?: typeof Search;
  }
}
export default Search;
zura.deploy('we.ui.widget.Search', () => Search);
