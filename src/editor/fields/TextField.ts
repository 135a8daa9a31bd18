/** A one-line plain-text field of the editor form, such as the title. */
import { domUtil } from '~/foundation/app/domUtil';
import { toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { highlight } from '~/ui/util/ui/feedback';
import { LocalizedField, type LocalizedFieldOptions } from './LocalizedField';
import { renderFieldFrame } from './renderFieldFrame';

export interface TextFieldOptions extends LocalizedFieldOptions<string> {
  placeholder?: string;
  maxlength?: number;
  /** Fixed text before the input. */
  prefix?: string | null;
}

function show(input: HTMLInputElement | HTMLTextAreaElement, text: string) {
  // A one-line input would join the words.
  const shown = input.localName === 'input' ? text.replace(/[\r\n]+/g, ' ') : text;
  if (shown === input.value) return;
  const hasFocus = input === document.activeElement;
  // Moving the input clears its undo history, which would insert parts of the former text, such as another language's.
  input.parentElement?.append(input);
  if (hasFocus) input.focus();
  input.value = shown;
}

export class TextField<Options extends TextFieldOptions = TextFieldOptions> extends LocalizedField<
  string,
  Options
> {
  private _input?: HTMLInputElement | HTMLTextAreaElement;
  /** An unedited value is returned as it was stored, including its entities and line breaks. */
  private _shown = { value: '', text: '' };

  render(parent: HTMLElement) {
    const { container, headline } = renderFieldFrame(parent, this.options);
    const { placeholder, maxlength, prefix, required } = this.options;
    const row = domUtil.createEl('div', 'editor-field-text', null, null, container);
    if (prefix) domUtil.text(prefix, domUtil.createEl('span', 'editor-field-prefix', null, null, row));

    const input = this._createInput();
    input.className = 'editor-field-input';
    input.name = this.slug;
    input.dir = 'auto';
    input.autocomplete = 'off';
    if (placeholder) input.placeholder = placeholder;
    if (maxlength) input.maxLength = maxlength;
    if (required) input.setAttribute('aria-required', 'true');
    if (headline) input.setAttribute('aria-labelledby', headline.id);
    input.addEventListener('input', () => input.removeAttribute('aria-invalid'));
    headline?.addEventListener('click', () => input.focus());
    row.append(input);

    this.container = container;
    this._input = input;
  }

  protected _createInput(): HTMLInputElement | HTMLTextAreaElement {
    return domUtil.createEl('input', null, null, { type: 'text' });
  }

  getValue(locale?: string) {
    if (locale) return this.contents[locale];
    if (!this._input || this._input.value === this._shown.text) return this._shown.value;
    return toStoredText(this._input.value);
  }

  setValue(value: string | null | undefined) {
    if (this._input) show(this._input, toPlainText(value));
    this._input?.removeAttribute('aria-invalid');
    this._shown = { value: value ?? '', text: this._input?.value ?? '' };
  }

  /** Compares the plain texts, because editing text that only looks like markup is a change, too. */
  override hasContentChanged(locale: string): boolean {
    const value = this.contents[locale];
    return !!value && toPlainText(value) !== toPlainText(this._oldContents[locale]);
  }

  highlight() {
    if (!this._input) return;
    this._input.setAttribute('aria-invalid', 'true');
    this._input.focus();
    highlight(this._input);
  }

  dispose() {
    this.container?.remove();
    this.container = undefined;
    this._input = undefined;
  }
}
