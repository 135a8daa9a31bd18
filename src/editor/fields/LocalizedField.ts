/**
 * Base class of all fields of the editor form. It stores one value per locale, the baseline that was loaded or last
 * saved, and a count of pending work. The current locale's value stays in the input until it is saved into `contents`.
 */
import { domUtil } from '~/foundation/app/domUtil';
import { copy, isDefined } from '~/ui/util/common';
import { trim } from '~/ui/util/text/strings';
import type { FieldContents, FieldValue } from '../FormContents';

export interface LocalizedFieldOptions<Value = FieldValue> {
  slug?: string;
  contents?: FieldContents<Value>;
  /** The label, as plain text. */
  headline?: string;
  required?: boolean;
  /** Shown by the form if the required field is empty. */
  requiredError?: string;
  parentForm?: object;
}

export abstract class LocalizedField<
  Value = FieldValue,
  Options extends LocalizedFieldOptions<Value> = LocalizedFieldOptions<Value>,
> {
  options: Options;
  contents: FieldContents<Value>;
  /** The baseline. It is a separate copy, because the records in `contents` may be edited in place. */
  _oldContents: FieldContents<Value>;
  _currentLocale?: string;
  /** The field's outer element. Undefined before `render` and after `dispose`. */
  container?: HTMLElement;
  private _blockers = 0;

  constructor(options: Options) {
    this.options = options;
    this.contents = options.contents ?? {};
    this._oldContents = copy(this.contents);
  }

  get slug(): string {
    return this.options.slug ?? '';
  }

  /** Returns the value in the input, or the stored one of `locale`. Undefined removes the locale on saving. */
  abstract getValue(locale?: string): Value | null | undefined;
  /** `isEdit`: the value is a change (for example an import), not a stored value that is displayed. */
  abstract setValue(value: Value | null | undefined, isEdit?: boolean): void;
  abstract render(parent: HTMLElement): void;
  abstract highlight(): void;
  abstract dispose(): void;

  /**
   * Replaces the text comparison in `getUpdatedContents` and `hasChanged`. Required for fields whose values are
   * records.
   */
  hasContentChanged?(locale: string): boolean;

  saveValue(locale = this._currentLocale) {
    if (!locale) throw new Error('Called saveValue without locale set!');
    const value = this.getValue();
    if (value === undefined) delete this.contents[locale];
    else this.contents[locale] = value;
  }

  getContents(skipSave = false): FieldContents<Value> {
    if (!skipSave) this.saveValue();
    return this.contents;
  }

  /** Returns the locales that differ from the baseline; null deletes the value. */
  getUpdatedContents(skipSave = false): FieldContents<Value> {
    if (!skipSave) this.saveValue();
    const updated: FieldContents<Value> = {};
    for (const locale of this.getAllLocales()) {
      const value = this.contents[locale];
      const old = this._oldContents[locale];
      if (value && !isDefined(old)) updated[locale] = value;
      if (!value && locale in this._oldContents) updated[locale] = null;
      if (this.hasContentChanged?.(locale) ?? (value && value !== old)) updated[locale] = value ?? null;
    }
    return updated;
  }

  hasChanged(skipSave = false): boolean {
    if (!skipSave) this.saveValue();
    return [...this.getAllLocales()].some(locale => {
      const value = this.contents[locale];
      const old = this._oldContents[locale];
      if (value ? !isDefined(old) : old) return true;
      if (this.hasContentChanged) return this.hasContentChanged(locale);
      return !!value && !domUtil.isHTMLEqual(String(value), String(old));
    });
  }

  addLanguage(locale?: string, shouldCopy = false, fromLocale?: string, skipSave = false) {
    if (!locale) return;
    if (!skipSave) this.saveValue();
    const source = shouldCopy && fromLocale ? this.contents[fromLocale] : undefined;
    this.contents[locale] = source ? copy(source) : (this.contents[locale] ?? null);
  }

  switchLanguage(locale?: string, skipSave = false) {
    if (!locale || locale === this._currentLocale) return;
    if (!skipSave) this.saveValue();
    this._currentLocale = locale;
    this.setValue(this.contents[locale]);
  }

  removeLanguage(locale?: string, skipSave = false) {
    if (!locale) return;
    if (!skipSave) this.saveValue();
    if (this._oldContents[locale]) this.contents[locale] = null;
    else delete this.contents[locale];
  }

  /** Call it before work that will change the field later, such as an upload or an open dialog. */
  block() {
    this._blockers += 1;
  }

  unblock() {
    this._blockers = Math.max(0, this._blockers - 1);
  }

  isBlocked(): boolean {
    return this._blockers > 0;
  }

  /** Returns true if the field is filled, otherwise the first empty locale, or false if the field has no locale. */
  checkRequired(skipSave = false): boolean | string {
    if (!this.options.required) return true;
    if (!skipSave) this.saveValue();
    const entries = Object.entries(this.contents);
    const blank = entries.find(([, value]) => typeof value === 'string' && this.isBlank(value));
    return blank?.[0] ?? entries.length > 0;
  }

  /** Whether a text has no visible content. */
  protected isBlank(value: string): boolean {
    return !trim(value);
  }

  /** Replaces both the value and the baseline with newer data from the server. */
  refreshContents(contents: FieldContents<Value>) {
    this.contents = copy(contents);
    this.applyChanges();
    if (this._currentLocale) this.setValue(this.contents[this._currentLocale]);
  }

  setContentsForLocale(locale: string | undefined, value: Value | null | undefined) {
    if (locale && value) this.contents[locale] = value;
  }

  /** Call it before `render` if the field's contents are already edited. `stored` is what they were loaded from. */
  setBaseline(stored: FieldContents<Value>) {
    this._oldContents = copy(stored);
  }

  applyChanges() {
    this._oldContents = copy(this.contents);
  }

  getAllLocales(): Set<string> {
    return new Set([...Object.keys(this.contents), ...Object.keys(this._oldContents)]);
  }

  protected _requireLocale(): string {
    if (!this._currentLocale) throw new Error('Called method but _currentLocale was not set!');
    return this._currentLocale;
  }
}
