/**
 * The control to switch, add and remove the languages of content. It only knows the locales; the contents belong to its
 * owner, which is notified through callbacks.
 */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { AddLanguageDialog } from './AddLanguageDialog';
import type { AddLanguageValues } from './AddLanguageDialogContent';
import { LanguageSelect } from './LanguageSelect';
import { LanguageTabs } from './LanguageTabs';
import { toLanguage } from './languageLabels';
import type { SwitcherView } from './SwitcherView';
import './translationSwitcher.css';

/** A field that the switcher controls directly, for owners without a form. */
interface SwitchedField {
  addLanguage(locale: string): void;
  removeLanguage(locale: string): void;
  switchLanguage(locale: string): void;
  saveTemporaryContent(): void;
  /** Can show a locale with errors through `switchLocale`. */
  validate(switchLocale: (locale: string) => void): boolean;
  getName(): string;
  /**
   * Keyed by locale, for example `{ de_DE: 'Hallo', en_US: 'Hello' }`.
   */
  getContent(): Record<string, unknown>;
}

interface TranslationSwitcherOptions {
  mode?: 'tabbar' | 'simple';
  /** Whether `onAdd` receives the language to copy. */
  allowCopy?: boolean;
  /**
   * Only an explicit false disables the switcher.
   */
  enabled?: boolean;
  locales?: string[];
  selectedLocale?: string;
  localizedFields?: SwitchedField[];
  /**
   * Also runs after a language was added or removed, and before the fields are switched.
   */
  onSwitch?: (locale: string, isAfterRemoval: boolean) => void;
  /**
   * The last two arguments are passed only with `allowCopy`. `sourceLocale` is then passed even if
   * `shouldCopy` is false, so it does not by itself ask for a copy.
   */
  onAdd?: (locale: string, shouldCopy?: boolean, sourceLocale?: string) => void;
  onRemove?: (locale: string) => void;
  /** Adds the locale itself, instead of `onAdd`. */
  onAutoTranslate?: (sourceLocale: string, targetLocale: string, signal: AbortSignal) => Promise<unknown>;
}

/**
 * Keeps the lists of used and remaining locales and moves a locale from one to the other. A user
 * action comes from the view, passes through a dialog if it adds or removes a language, and ends
 * in `show`, which redraws the view and informs the owner and the fields.
 */
export class TranslationSwitcher {
  readonly widget: HTMLElement;
  readonly allowAutoTranslate: boolean;
  readonly mode: 'tabbar' | 'simple';
  readonly allowCopy: boolean;
  /** The initial locales, sorted. */
  readonly locales: string[];
  readonly availableLocales = [...we.i18n.getBranchLocales()];
  enabled = true;
  /**
   * Replaced on each change, not modified in place, so an array obtained from `getLocales` does
   * not change later.
   */
  inUseLocales: string[];
  remainingLocales: string[];
  currentLocale: string;
  readonly localizedFields: SwitchedField[];
  private readonly view: SwitcherView;

  constructor(private readonly options: TranslationSwitcherOptions = {}) {
    this.mode = options.mode ?? 'simple';
    this.allowCopy = !!options.allowCopy;
    // Copied first, because `sort` would reorder the caller's array.
    this.locales = [...(options.locales ?? [])].sort();
    this.inUseLocales = [...this.locales];
    // With `de_DE`, `en_US` and `fr_FR` available and `fr_FR` and `de_DE` in use, `en_US` remains,
    // and `de_DE` is current unless the caller selected another.
    this.remainingLocales = this.availableLocales.filter(locale => !this.locales.includes(locale));
    this.currentLocale = options.selectedLocale ?? this.inUseLocales[0] ?? '';
    this.localizedFields = options.localizedFields ?? [];
    this.allowAutoTranslate =
      we.authMgr.getBranchConfig()?.internalTranslationEnabled === true &&
      FlagMgr.has(FeatureFlag.CONTENT_TRANSLATION) &&
      !!options.onAutoTranslate;

    // These are arrow functions in fields, so they keep their `this` when the view calls them as
    // members of another object.
    const actions = { switchTo: this._switchLocale, add: this.openAddDialog, remove: this.confirmRemoval };
    this.view = this.isTabbar() ? new LanguageTabs(actions) : new LanguageSelect(actions);
    this.view.update(this.inUseLocales, this.currentLocale);
    this.widget = this.view.widget;
    // Must follow the assignment of `widget`, whose class and attribute `disable` sets.
    if (options.enabled === false) this.disable();
  }

  isTabbar = () => this.mode === 'tabbar';
  getCurrentLocale = () => this.currentLocale;
  getCurrentLanguage = () => toLanguage(this.currentLocale);
  getLocales = () => this.inUseLocales;

  disable() {
    this.setEnabled(false);
  }

  enable() {
    this.setEnabled(true);
  }

  /**
   * Ignores requests while disabled. `add` and `remove` call `show` directly, so a change that is
   * already under way still completes.
   */
  _switchLocale = (locale?: string, isAfterRemoval = false) => {
    if (locale && this.enabled) this.show(locale, isAfterRemoval);
  };

  saveTemporaryContents() {
    for (const field of this.localizedFields) field.saveTemporaryContent();
  }

  validateContents(): boolean {
    // Stops at the first invalid field, so a later one cannot switch to a different locale.
    // Without fields the result is true.
    return this.localizedFields.every(field => field.validate(this._switchLocale));
  }

  /** Keyed by locale, then by field name. */
  getLocalizedFieldContents() {
    const contents: Record<string, Record<string, unknown>> = {};
    // Turns the nesting around: a field `title` with `{ de: 'A', en: 'B' }` and a field `text`
    // with `{ de: 'C' }` give `{ de: { title: 'A', text: 'C' }, en: { title: 'B' } }`.
    for (const field of this.localizedFields)
      for (const [locale, value] of Object.entries(field.getContent()))
        contents[locale] = { ...contents[locale], [field.getName()]: value };
    return contents;
  }

  private setEnabled(enabled: boolean) {
    this.enabled = enabled;
    this.widget.classList.toggle('disabled', !enabled);
    this.widget.setAttribute('aria-disabled', String(!enabled));
  }

  /**
   * The locale and the view are updated first, so `onSwitch` and the fields already find the new
   * language in `getCurrentLocale`.
   */
  private show(locale: string, isAfterRemoval: boolean) {
    this.currentLocale = locale;
    this.view.update(this.inUseLocales, locale);
    this.options.onSwitch?.(locale, isAfterRemoval);
    for (const field of this.localizedFields) field.switchLanguage(locale);
  }

  private openAddDialog = () => {
    if (!this.enabled) return;
    new AddLanguageDialog({
      allowAutoTranslate: this.allowAutoTranslate,
      availableLanguages: this.remainingLocales.map(toLanguage),
      usedLanguages: this.inUseLocales.map(toLanguage),
      onAddLanguage: (values, signal) => this.add(values, signal),
    }).show();
  };

  /**
   * The result tells the dialog whether to close. On false, the lists and fields are unchanged and
   * the dialog, if still open, allows another attempt.
   */
  private async add(
    { languageToAdd: locale, copyContent, copySourceLang, autoTranslate }: AddLanguageValues,
    signal: AbortSignal,
  ) {
    const { onAdd, onAutoTranslate } = this.options;
    if (this.allowAutoTranslate && autoTranslate) {
      try {
        await onAutoTranslate?.(copySourceLang, locale, signal);
      } catch (error) {
        // Once the dialog is closed, a rejection is no longer of interest to the user, so it is
        // not reported.
        if (!signal.aborted) defaultOnError(error as ApiError);
        return false;
      }
      // The translation may still resolve after the dialog was closed; the language must not
      // appear then.
      if (signal.aborted) return false;
    } else if (this.allowCopy) onAdd?.(locale, copyContent, copySourceLang || undefined);
    else onAdd?.(locale);

    this.remainingLocales = this.remainingLocales.filter(remaining => remaining !== locale);
    this.inUseLocales = [...this.inUseLocales, locale].sort();
    // Each field gets the locale before `show` asks it to switch there.
    for (const field of this.localizedFields) field.addLanguage(locale);
    this.show(locale, false);
    return true;
  }

  private confirmRemoval = (locale: string) => {
    if (!this.enabled) return;
    // Falls back to `name` if the language has no localized name.
    const { name, localizedName = name } = toLanguage(locale);
    new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get('TranslationSwitcher.remove.headline'),
        content: we.i18n.getMarkup('TranslationSwitcher.remove.description', localizedName),
        okButtonText: we.i18n.get('TranslationSwitcher.remove.okay'),
        okButtonClass: 'negative',
        cancelButtonText: we.i18n.get('TranslationSwitcher.remove.cancel'),
        nativeUI: false,
      },
      () => this.remove(locale),
    );
  };

  private remove(locale: string) {
    this.inUseLocales = this.inUseLocales.filter(used => used !== locale);
    // A locale that the branch does not offer is not put back, so it cannot be added again from
    // the dialog. One that is put back comes last in the list.
    if (this.availableLocales.includes(locale)) this.remainingLocales.push(locale);
    this.options.onRemove?.(locale);
    for (const field of this.localizedFields) field.removeLanguage(locale);
    // The first language left is shown, whichever was open before: removing `en_US` from `de_DE`,
    // `en_US` and `fr_FR` leads to `de_DE`.
    this.show(this.inUseLocales[0], true);
    // The focused button was removed with its tab.
    this.widget.querySelector<HTMLElement>('.active > .label')?.focus();
  }
}
