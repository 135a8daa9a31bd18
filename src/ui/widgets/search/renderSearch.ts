/** The markup of the older screens' search field, for the app and for the administration. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '../../icons/IconChar';
import type { Search } from './Search';

/**
 * `Search` copies the result onto itself with `Object.assign`, so the keys must be names of its
 * fields. `form` comes only from the client layout, the search and toggle buttons only from the
 * administration's.
 */
export type SearchElements = Pick<Search, 'widget' | 'content' | 'input' | 'clearBtn'> &
  Partial<Pick<Search, 'form' | 'searchButton' | 'toggleButton'>>;

function createInput({ term, options }: Search): HTMLInputElement {
  const placeholder = options.i18n?.placeholder ?? we.i18n.get('Search.placeholder');
  const type = options.renderAsForm ? 'search' : 'text';
  const input = domUtil.createEl('input', null, null, { type, placeholder, 'aria-label': placeholder });
  // Setting the value from a script fires no `input` event, so the initial term is not searched
  // twice: `Search.init` has already reported it.
  input.value = term;
  return input;
}

/**
 * The default type keeps a button from submitting a form around it.
 */
function createButton(className: string, text: string, label: string | null, type = 'button') {
  const button = domUtil.createEl('button', className, null, { type, 'aria-label': label });
  button.textContent = text;
  return button;
}

/**
 * `updateFlag` runs only when the text is edited or emptied, so an initial term needs the class
 * from the start.
 */
const withTerm = (className: string, { term }: Search) => (term ? `${className} with-user-input` : className);

/** A click next to the input focuses it. */
function focusOnClick(container: HTMLElement, input: HTMLInputElement) {
  if (App.isWeb) container.addEventListener('click', () => input.focus());
}

export function renderClientSearch(search: Search): SearchElements {
  const { framed, renderAsForm } = search.options;
  const content = domUtil.createEl('div', withTerm('search-wrap', search));
  const icon = App.isAndroid && framed ? '' : ' with-icon';
  const className = `input-group with-button search${icon}`;
  const form = renderAsForm ? domUtil.createEl('form', className, null, { action: '' }, content) : undefined;
  const container = form ?? domUtil.createEl('div', className, null, null, content);

  const input = createInput(search);
  const clearClass = 'we-icon light no-styles clear-button';
  // Inside a form, this type also triggers the browser's reset. That leaves the field empty,
  // because the initial term was set as a property and not as the default value.
  const clearBtn = createButton(clearClass, IconChar.cancel, we.i18n.get('cancel'), 'reset');
  container.append(input, clearBtn);
  focusOnClick(container, input);
  // `Search` toggles `visible` on the widget and `with-user-input` on the content. With a frame
  // these are two elements, without one they are the same.
  return { content, form, input, clearBtn, widget: framed ? frame(search, content) : content };
}

/**
 * `cancel` can be taken off the search and passed on because it is an arrow function field, which
 * keeps its `this`.
 */
function frame({ options, cancel }: Search, dom: HTMLElement): HTMLElement {
  const type = App.isAndroid ? 'back' : App.isCompact ? 'right custom' : 'custom';
  const text = options.i18n?.cancel ?? we.i18n.get(App.isAndroid ? 'back' : 'Search.cancel');
  const header = new we.ui.widget.Header({
    type: 'search-header',
    asOverlay: true,
    bypassComponent: true,
    title: { dom },
    buttons: [{ type, text, action: cancel }],
  }).getWidget();
  header.classList.add('search-frame');
  if (options.colored) header.classList.add('colored');
  return header;
}

export function renderAdminSearch(search: Search): SearchElements {
  const label = we.i18n.get('Search.placeholder');
  const content = domUtil.createEl('div', withTerm('search-container input-group with-button', search));
  const input = createInput(search);
  const clearBtn = createButton('we-icon clear-button', IconChar.cancel, label);
  const searchText = search.options.i18n?.doSearch ?? we.i18n.get('Search.doSearch');
  const searchButton = createButton('search-button', searchText, null);
  // Goes through the same debounced report as typing, so a click also waits for the pause and does
  // nothing while the field is inactive.
  searchButton.addEventListener('click', search.search);
  content.append(input, clearBtn, searchButton);
  focusOnClick(content, input);

  // Not appended to `content`, which is what gets shown and hidden; `getToggle` hands it out for
  // placing elsewhere.
  const toggleButton = createButton('search we-icon', IconChar.search, label);
  toggleButton.addEventListener('click', search.toggle);
  return { widget: content, content, input, clearBtn, searchButton, toggleButton };
}
