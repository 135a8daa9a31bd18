/**
 * The search field of the older screens. On phones it is shown inside an overlay's page header; in the administration
 * it has a button that shows and hides it.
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
  /** Called when the user presses Enter or the keyboard's search key; only with `renderAsForm`. */
  submitFn?: (term: string) => unknown;
  clearFn?: () => unknown;
  cancelFn?: () => unknown;
  toggleFn?: (isActive: boolean) => unknown;
  /** The initial text, which is searched for immediately. */
  term?: string;
  /** The input's event that starts a search. */
  trigger?: string;
  /** Shows the field in a page header, with a cancel button. */
  framed?: boolean;
  /** Whether that header has the branch's colour. */
  colored?: boolean;
  renderAsForm?: boolean;
  /** Whether Escape clears the field. */
  useHotkeys?: boolean;
  /** Keeps the field when the search is cancelled. */
  preventAutoHide?: boolean;
  activeByDefault?: boolean;
  skipFocus?: boolean;
  i18n?: { placeholder?: string; doSearch?: string; cancel?: string };
}

const PAUSE = 200;
/** The duration (ms) of showing and hiding the field. */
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

  /** If the field is empty, the key is left to its surroundings, such as a dialog. */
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

  /** Does nothing if the text was cleared or the field closed during the pause. */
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
