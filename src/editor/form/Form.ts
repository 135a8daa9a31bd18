/**
 * The editor's content form. It creates the fields of a content type, keeps them in the same language, and returns the
 * full contents or the changes to save. It is blocked while an editor is starting or an upload is running.
 */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { escapeText } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { ContentTranslationClient } from '~/foundation/server/rest/ContentTranslationClient';
import { copy } from '~/ui/util/common';
import { stripTags } from '~/ui/util/text/plainText';
import { sanitize } from '~/ui/util/ui/html';
import { Growl } from '~/ui/widgets/growl/Growl';
import { EditorContentType } from '../EditorContentType';
import type { FieldContents, FormChangeSet, FormContents, LocaleContents } from '../FormContents';
import type { LocalizedField } from '../fields/LocalizedField';
import { PrimaryMediaField } from '../fields/PrimaryMediaField';
import { TextField } from '../fields/TextField';
import { RichTextField } from '../richtext/RichTextField';
import { getContentsBySlug } from '../util/contents';
import { FieldFactory } from './FieldFactory';
import type { FormOptions } from './FormOptions';
import { type FieldLayout, layouts, toFormContentType } from './layouts';
import { TranslationSwitcher } from './translation/TranslationSwitcher';
import './form.css';

export type { FormOptions } from './FormOptions';

const translationClient = new ContentTranslationClient();

const readField = (field: LocalizedField, contents?: FormContents) =>
  getContentsBySlug(field.slug, contents, field instanceof RichTextField);

/** Update posts have no title or teaser, so both are derived from the content. */
const deriveSummary = (content: string) => ({
  title: sanitize(stripTags(content, { convertOwnTags: true }), 'flat'),
  teaser: stripTags(content, { convertOwnTags: true, keepOtherTags: true }),
});

export class Form {
  options: FormOptions;
  readonly form: HTMLElement;
  private _fields: LocalizedField[] = [];
  private _locale: string;
  /** In the order in which they were first used. */
  private _locales: string[];
  private _languageSwitcher?: TranslationSwitcher;

  constructor(options: FormOptions = {}) {
    const contentType = toFormContentType(options.contentType);
    const contents = options.contents ?? {};
    this.options = { ...options, contentType, contents };
    this._locale = we.i18n.getPreferredContentLocale(contents) ?? we.i18n.getLanguage().locale;
    contents[this._locale] ??= {};
    this._locales = Object.keys(contents);

    this.form = domUtil.createEl(
      'div',
      `form editor type-${contentType}`,
      null,
      // The field of a comment is already inside a form.
      { role: contentType === 'comment' ? null : 'form' },
      options.parent,
    );
    this.renderLanguageSwitcher();
    const factory = new FieldFactory(this);
    const layout = layouts[contentType](factory);
    this._fields = factory.fields;
    if (options.storedContents) this.setBaseline(options.storedContents);
    this.renderFields(layout, this.form);

    for (const field of this._fields) field.switchLanguage(this._locale, true);
    if (!App.isMobile && options.autoFocusRichText === undefined)
      this.form.querySelector<HTMLElement>('.editor-field-input')?.focus({ preventScroll: true });
    options.onUpdate?.();
  }

  addLanguage = (locale: string, shouldCopy = false, sourceLocale?: string, skipSave = false) => {
    for (const field of this._fields) field.addLanguage(locale, shouldCopy, sourceLocale, skipSave);
    if (!this._locales.includes(locale)) this._locales.push(locale);
  };

  /**
   * Adds a locale with machine-translated texts and a copy of all other values, unless the signal is aborted before the
   * translation has arrived. Rejects if the translation fails.
   */
  addAutoTranslation = async (sourceLocale: string, targetLocale: string, signal?: AbortSignal) => {
    const texts: Record<string, string> = {};
    for (const field of this._fields) {
      if (!(field instanceof TextField || field instanceof RichTextField)) continue;
      const text = field.getContents()[sourceLocale];
      if (typeof text === 'string' && text) texts[field.slug] = text;
    }
    const { contents } = await translationClient.getContentTranslations(
      sourceLocale,
      targetLocale,
      texts,
      signal,
    );
    // Cancelled meanwhile, or the form was disposed of.
    if (signal?.aborted || !this._fields.length) return;

    this.addLanguage(targetLocale, false, sourceLocale);
    for (const field of this._fields) {
      const translated = readField(field, { [targetLocale]: contents })[targetLocale];
      if (translated) field.setContentsForLocale(targetLocale, translated);
      else field.addLanguage(targetLocale, true, sourceLocale, true);
    }
  };

  switchLanguage = (locale: string, skipSave = false) => {
    for (const field of this._fields) field.switchLanguage(locale, skipSave);
    this._locale = locale;
    this.options.onUpdate?.();
  };

  removeLanguage = (locale: string, skipSave = false) => {
    for (const field of this._fields) field.removeLanguage(locale, skipSave);
    this._locales = this._locales.filter(used => used !== locale);
  };

  block() {
    for (const field of this._fields) field.block();
  }

  unblock() {
    for (const field of this._fields) field.unblock();
  }

  isBlocked(): boolean {
    return this._fields.some(field => field.isBlocked());
  }

  /**
   * Called by the fields. The language cannot be changed while the form is blocked, so that an upload ends in the
   * locale where it was started.
   */
  onBlockStateChange = () => {
    const isBlocked = this.isBlocked();
    if (isBlocked) this._languageSwitcher?.disable();
    else this._languageSwitcher?.enable();
    this.options.onBlockStateChange?.(isBlocked);
  };

  /** Shows the first empty required field, in the affected language. */
  checkRequiredFields(): boolean {
    for (const field of this._fields) {
      const locale = this.findEmptyLocale(field);
      if (!locale) continue;
      this._languageSwitcher?._switchLocale(locale);
      field.highlight();
      if (field.options.requiredError) new Growl(escapeText(field.options.requiredError));
      return false;
    }
    return true;
  }

  getContents(): FormContents {
    const contents = this.collect(field => field.getContents());
    if (this.isUpdatePost)
      for (const values of Object.values(contents))
        Object.assign(values, deriveSummary(String(values.content ?? '')));
    return contents;
  }

  /** Returns all values in their present state. A later form continues with them and the option `storedContents`. */
  getUnsavedContents(): FormContents {
    const contents = this.collect(field => field.getContents());
    const media = this.getField('primaryMedia');
    if (media instanceof PrimaryMediaField)
      for (const [locale, image] of Object.entries(media.hiddenImages))
        if (contents[locale]) contents[locale].image ||= image;
    return Object.fromEntries(this._locales.map(locale => [locale, contents[locale] ?? {}]));
  }

  /**
   * Never empty, even for an unedited form, because empty fields are included as null. Use `hasChanged` to detect
   * changes.
   */
  getUpdatedContents(): FormChangeSet {
    const changes: FormChangeSet = {};
    for (const [locale, values] of Object.entries(this.collect(field => field.getUpdatedContents()))) {
      if (this._locales.includes(locale)) changes[locale] = { ...values, ...this.getSummaryChange(values) };
      else if (Object.keys(this.options.contents?.[locale] ?? {}).length) changes[locale] = null;
    }
    return changes;
  }

  /** Shows imported values in the current language. The other fields are not changed. */
  updateContents(values?: LocaleContents) {
    const { contents } = this.options;
    if (!values || !contents) return;
    contents[this._locale] = { ...contents[this._locale], ...values };
    for (const field of this._fields)
      if (field.slug in values) field.setValue(readField(field, contents)[this._locale], true);
    if (!('image' in values || 'video' in values)) return;
    // The media field selects its mode based on the stored values.
    for (const slug of ['image', 'video']) this.getField(slug)?.saveValue();
    this.getField('primaryMedia')?.refreshContents({});
  }

  /** Replaces all values and baselines, for example with newer contents from the server. */
  refreshContents(contents?: FormContents) {
    if (!contents) return;
    this.options.contents = copy(contents);
    for (const field of this._fields) field.refreshContents(readField(field, contents));
    this.adoptLocales(Object.keys(contents));
  }

  /** Call it after saving: the stored values become the baseline. */
  applyChanges(contents?: FormContents) {
    if (!contents) return;
    this.options.contents = copy(contents);
    for (const field of this._fields) field.applyChanges();
  }

  hasChanged(skipSave = false): boolean {
    return this._fields.some(field => field.hasChanged(skipSave));
  }

  getField(slug: string): LocalizedField | undefined {
    return this._fields.find(field => field.slug === slug);
  }

  getForm = () => this.form;
  getLocale = () => this._locale;
  getLocales = () => this._locales;

  dispose() {
    for (const field of this._fields) field.dispose();
    this.onBlockStateChange();
    this._languageSwitcher = undefined;
    this.form.remove();
    this.options = {};
    this._fields = [];
    this._locales = [];
    this._locale = '';
  }

  private setBaseline(stored: FormContents) {
    this.options.contents = copy(stored);
    for (const field of this._fields) field.setBaseline(readField(field, stored));
  }

  private get isUpdatePost() {
    return this.options.contentType === EditorContentType.UpdatePost;
  }

  private getSummaryChange({ content }: LocaleContents) {
    if (!this.isUpdatePost) return undefined;
    return content ? deriveSummary(String(content)) : { title: null, teaser: null };
  }

  private collect(read: (field: LocalizedField) => FieldContents): FormContents {
    const contents: FormContents = {};
    for (const field of this._fields)
      for (const [locale, value] of Object.entries(read(field)))
        contents[locale] = { ...contents[locale], [field.slug]: value };
    return contents;
  }

  private findEmptyLocale(field: LocalizedField): string | undefined {
    const result = !field.options.required || field.checkRequired();
    if (result === true) return undefined;
    if (result === false) return this._locale;
    // An image field still contains removed languages, whose empty image nobody could fill in.
    return this._locales.includes(result) ? result : this._locales.find(locale => !field.contents[locale]);
  }

  /** Adds the languages of newer contents. Without a tab they would be deleted by the next save. */
  private adoptLocales(locales: string[]) {
    const isSame = [...locales].sort().join() === [...this._locales].sort().join();
    if (isSame || !locales.length || this.options.disableMultiLang === true) return;
    this._locales = locales;
    if (!locales.includes(this._locale))
      this.switchLanguage(we.i18n.getPreferredContentLocale(locales) ?? locales[0], true);
    this.renderLanguageSwitcher();
    this.onBlockStateChange();
  }

  private renderLanguageSwitcher() {
    this._languageSwitcher?.widget.remove();
    this._languageSwitcher = undefined;
    const hasNoChoice =
      this._locales.length === 1 && this._locales.join() === we.i18n.getBranchLocales().join();
    const isShown = this.options.disableMultiLang !== true && !hasNoChoice;
    this.form.classList.toggle('with-translation-switcher', isShown);
    if (!isShown) return;
    this._languageSwitcher = new TranslationSwitcher({
      locales: this._locales,
      selectedLocale: this._locale,
      allowCopy: true,
      mode: 'tabbar',
      onAdd: this.addLanguage,
      onSwitch: this.switchLanguage,
      onRemove: this.removeLanguage,
      onAutoTranslate: this.addAutoTranslation,
    });
    this.form.prepend(this._languageSwitcher.widget);
  }

  private renderFields(layout: FieldLayout, parent: HTMLElement) {
    for (const entry of layout) {
      if (typeof entry === 'string') {
        const field = this.getField(entry);
        field?.render(
          domUtil.createEl('div', 'editor-field-wrapper', null, { 'data-item-slug': entry }, parent),
        );
      } else {
        const row = domUtil.createEl(
          'div',
          'editor-field-row',
          null,
          { 'data-item-count': entry.length },
          parent,
        );
        this.renderFields(entry, row);
      }
    }
  }
}

declare global {
  interface TrovaneEditor {
    Form?: typeof Form;
  }
}
export default zura.deploy('trovane.editor.Form', () => Form);
