/**
 * The search bar of the contact picker: the app's search field, connected to a member picker that renders no results
 * itself.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { Search, type SearchOptions } from '~/ui/widgets/search/Search';
import { getChatSourceNames, getChatSources } from './chatSources';
import { MemberAutocomplete, type MemberAutocompleteOptions } from './MemberAutocomplete';

/**
 * Joins a search bar and a member picker on the same input element. The bar provides the field,
 * its form and its buttons; the picker reacts to the text and reports to the caller through
 * `onRefresh`. Clearing or hiding the bar reloads the picker's data, so the two stay in step.
 */
interface AutocompleteSearchOptions
  extends Omit<SearchOptions, 'searchFn' | 'trigger'>,
    Pick<MemberAutocompleteOptions, 'types' | 'selected' | 'itemFilter' | 'onRefresh'> {
  installationID: string;
}

export class AutocompleteSearch {
  readonly autocomplete: MemberAutocomplete;
  private readonly bar: Search;

  constructor(options: AutocompleteSearchOptions) {
    const { installationID, types = getChatSourceNames(), selected, itemFilter, onRefresh } = options;
    // The three settings after the spread override the caller's. The code below therefore reads
    // the caller's wishes from `options`, not from the bar.
    this.bar = new Search({
      ...options,
      renderAsForm: true,
      useHotkeys: false,
      preventAutoHide: true,
      cancelFn: () => {
        options.cancelFn?.();
        // The bar never hides itself on cancelling; it is hidden here unless the caller has
        // forbidden it.
        if (!options.preventAutoHide) this.hide();
      },
      clearFn: () => {
        options.clearFn?.();
        // The picker is created after the bar, as it needs the bar's input, so this must not run
        // during the bar's construction.
        this.autocomplete.reloadData();
        this.bar.input.focus();
      },
    });
    const { input, form, content } = this.bar;
    // The bar's own hotkeys are off. Escape is handled by the picker instead, and only with
    // neither a phone nor a touch device.
    const usesHotkeys = options.useHotkeys !== false && !App.isMobile && !App.isTouchDevice;
    this.autocomplete = new MemberAutocomplete(input, {
      ...getChatSources(installationID),
      types,
      selected,
      itemFilter,
      onRefresh,
      renderResults: false,
      onEscape: usesHotkeys ? () => this.clear() : undefined,
    });
    content.prepend(this.autocomplete.selectedItemsEl);
    input.autocomplete = 'off';
    input.classList.add('no-search-decoration');
    form?.setAttribute('role', 'search');
    // Checks the caller's option, since the bar itself is always rendered as a form.
    if (App.isWeb && !options.renderAsForm) form?.addEventListener('submit', () => input.focus());
  }

  get isActive() {
    return this.bar.isActive;
  }

  /**
   * This and the following members are arrow functions, so they can be handed over as callbacks
   * without losing the instance.
   */
  getWidget = () => this.bar.getWidget();
  getToggle = () => this.bar.getToggle();
  show = () => this.bar.show();
  toggle = () => this.bar.toggle();
  cancel = (event?: Event) => this.bar.cancel(event);
  clear = () => this.bar.clear();
  submit = (event?: Event) => this.bar.submit(event);

  hide() {
    this.bar.hide();
    this.bar.input.value = '';
    this.autocomplete.reloadData();
  }

  search(text: string) {
    const { input, content } = this.bar;
    // Setting a value in code fires no `input` event, so the picker does not refresh by itself;
    // the class below is set by hand too.
    input.value = this.bar.term = text;
    content.classList.toggle('with-user-input', !!text);
    if (App.isMobile) input.focus();
  }

  setInputLoaderVisibility(isVisible: boolean) {
    // Does nothing as long as the picker has no spinner.
    if (isVisible) this.autocomplete._spinner?.show();
    else this.autocomplete._spinner?.hide();
  }

  dispose() {
    this.bar.dispose();
    this.autocomplete.cancel();
  }
}

declare global {
  interface ChatComponents {
    AutocompleteSearch?: typeof AutocompleteSearch;
  }
}
zura.deploy('we.ui.widget.chatcomponents.AutocompleteSearch', () => AutocompleteSearch);
