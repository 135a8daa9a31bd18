/** A widget without editor support: a search field that sends its term to an external search page. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import uiUtil from '~/ui/util/ui';
import type { ContentWidget, WidgetConfig } from '../ContentWidget';
import './externalSearchBar.css';

/**
 * Builds a search form from the stored settings, with these values as fallbacks, and decides on
 * submission who opens the result. In a browser, the form submits itself unless the address
 * contains a placeholder for the term. Otherwise the handler stops the submission, builds the
 * address and opens it. The form's attributes are fixed when it is first built, while the handler
 * reads the settings again each time.
 */
const defaults = {
  url: 'about:blank',
  method: 'GET',
  'param-name': 'q',
  target: '_blank',
  placeholder: '',
  'btn-text': '',
  'param-placeholder': '',
};

export class ExternalSearchBar implements ContentWidget {
  widget: HTMLElement | null = null;
  form: HTMLFormElement | null = null;
  field: HTMLInputElement | null = null;

  constructor(readonly config: WidgetConfig = {}) {}

  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  private get(key: keyof typeof defaults): string {
    // `||` also replaces empty strings, so an empty `param-name` becomes `q`.
    return String(this.config[key] || defaults[key]);
  }

  private get url(): string {
    return uiUtil.sanitizeURL(this.get('url')) ? this.get('url') : defaults.url;
  }

  private _initUI(): HTMLElement {
    const widget = domUtil.createEl('div', 'external-searchbar-widget');
    const placeholder = this.get('placeholder');
    const text = this.get('btn-text');
    const fallbackLabel = we.i18n.get('Search.doSearch');
    const form = { action: this.url, method: this.get('method'), target: this.get('target'), role: 'search' };
    this.form = domUtil.createEl(
      'form',
      'input-group with-button',
      null,
      { ...form, 'aria-label': placeholder || fallbackLabel },
      widget,
    );
    this.field = domUtil.createEl('input', 'external-searchbar-field', null, {
      name: this.get('param-name'),
      type: 'search',
      required: '',
      pattern: '.{1,}',
      placeholder,
      'aria-label': placeholder || fallbackLabel,
    });
    // A button without text shows just an icon and needs the label as its name. With text, the
    // text names it.
    const button = domUtil.createEl('button', 'external-searchbar-btn', null, {
      type: 'submit',
      title: text || undefined,
      'aria-label': text ? undefined : fallbackLabel,
    });
    createTextEl('span', 'we-icon search', IconChar.search, { 'aria-hidden': 'true' }, button);
    if (text) button.append(createTextEl('span', 'external-searchbar-btn-text', text));
    this.form.append(this.field, button);
    this.form.addEventListener('submit', event => this.onSubmit(event));
    return widget;
  }

  private onSubmit(event: Event) {
    // A term of spaces satisfies the field's `required`, but is empty after trimming and is
    // stopped below.
    const term = this.field?.value.trim();
    // A form sends its term as a separate field and cannot put it inside the address, so a
    // placeholder needs the handler.
    const browserSubmits = !App.isNative && !this.get('param-placeholder');
    if (term && browserSubmits) return;
    event.preventDefault();
    // The check comes after the term is inserted, since the term can change what the address
    // means. An empty term skips it and ends below.
    const url = term && uiUtil.sanitizeURL(this.getSearchURL(encodeURIComponent(term)));
    if (!url) return;
    if (App.isNative) uiUtil.openLink({}, url);
    else window.open(url, '_blank', 'noopener');
  }

  private getSearchURL(term: string): string {
    const { url } = this;
    const placeholder = this.get('param-placeholder');
    if (placeholder) return url.replace(placeholder, term);
    return `${url}${url.includes('?') ? '&' : '?'}${this.get('param-name')}=${term}`;
  }
}

zura.deploy('trovane.content.widgets.ExternalSearchBar', () => ExternalSearchBar);
