/** Setting for the language of the company's content. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { Language } from '~/foundation/state/i18n/languages';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { sanitize } from '~/ui/util/ui/html';
import { BaseSettingsPage } from './BaseSettingsPage';
import { createList } from './lists';
import '~/ui/widgets/inputs/inputGroup.css';

/**
 * Renders a select of languages and reloads the app once a new choice has been saved. The options
 * are sorted by name and then either limited to the branch's languages or split into two groups,
 * the branch's first. The id below ties the select to the label in the description, which is built
 * separately, so both must use it.
 */
const SELECT_ID = 'languageChooser';

/**
 * Either the whitelabel option or the flag is enough.
 */
const hideDisabledLanguages = () =>
  !!App.getWhitelabelOption('hideDisabledLanguages') || FlagMgr.has(FeatureFlag.HIDE_DISABLED_LANGUAGES);

function compareNames({ localizedName: one = '' }: Language, { localizedName: other = '' }: Language) {
  // Gives 1, -1 or 0: 'Danish' before 'German' is 0 - 1 = -1. Missing names count as empty and
  // come first.
  return Number(one > other) - Number(one < other);
}

function createOption({ key, name, localizedName = name, locale }: Language) {
  const isCurrent = locale === we.i18n.getLanguage().locale;
  // A language named 'Deutsch' and localized as 'German' reads 'Deutsch - German'; equal or
  // missing localized names show the name once. The last two arguments mark the current language
  // as both default and selected.
  return new Option(name === localizedName ? name : `${name} - ${localizedName}`, key, isCurrent, isCurrent);
}

function createGroup(label: string, languages: Language[]) {
  const group = domUtil.createEl('optgroup', null, null, { label });
  group.append(...languages.map(createOption));
  // An empty array for no languages keeps a heading without options out of the select.
  return languages.length ? [group] : [];
}

function createOptions(): HTMLElement[] {
  const languages = Object.values(we.i18n.getLanguages()).sort(compareNames);
  // Filtering keeps the order, so neither group needs sorting again.
  const offered = languages.filter(({ locale }) => we.i18n.getBranchLocales().includes(locale));
  if (hideDisabledLanguages()) return offered.map(createOption);
  const others = languages.filter(language => !offered.includes(language));
  return [
    ...createGroup(we.i18n.get('settings.language.branch'), offered),
    ...createGroup(we.i18n.get('settings.language.misc'), others),
  ];
}

class LanguageSettings extends BaseSettingsPage {
  protected render(scroller: HTMLElement) {
    // The constructor call below passes only 'settings' as class, so this one is set on the
    // scroller rather than on the widget.
    scroller.classList.add('user-settings');
    const list = createList('', we.i18n.get('settings.language'), [this.renderLanguageRow()]);
    list.append(this.renderDescriptionParagraph());
    scroller.append(list);
  }

  private renderLanguageRow() {
    const select = domUtil.createEl('select', null, null, { name: 'language', id: SELECT_ID });
    select.append(...createOptions());
    select.addEventListener('change', () => this._onChangeLanguage(select));

    const row = domUtil.createEl(
      'div',
      classNames('item language with-arrow', App.isTouchDevice && 'clickable'),
    );
    // On mobile the visible texts are hidden from screen readers; the label in the description
    // names the select.
    const hidden = App.isMobile ? { 'aria-hidden': true } : {};
    row.append(createTextEl('span', 'title', we.i18n.get('settings.language.change'), hidden));
    // Mobile shows the current language as text next to the select, while desktop wraps the select
    // in an input group.
    if (App.isMobile) row.append(createTextEl('span', 'details', we.i18n.getLanguage().name, hidden), select);
    else domUtil.createEl('div', 'input-group select', null, null, row).append(select);
    return row;
  }

  private renderDescriptionParagraph() {
    const warning = we.i18n.get(
      App.isMobile ? 'settings.language.reload-warning.mobile' : 'settings.language.reload-warning.desktop',
    );
    const description = domUtil.createEl('div', 'ma-list-descr');
    // Joined first, so that both texts pass through sanitize.
    const html = sanitize(we.i18n.get('settings.language.descr') + warning);
    domUtil.createEl('label', null, html, { for: SELECT_ID }, description);
    return description;
  }

  private _onChangeLanguage(select: HTMLSelectElement) {
    if (!select.value) return;
    // All loaded and cached content is in the previous language.
    we.i18n
      .updateLanguage(select.value)
      ?.done(() => we.reload())
      .fail(error => {
        defaultOnError(error);
        // The select already shows the refused choice, so it goes back to the language still in
        // use. Setting the value in code fires no change event, so this does not start another
        // update.
        select.value = we.i18n.getLanguage().key;
      });
  }
}

export const LanguageSettingsPage = new LanguageSettings(
  'settings-language',
  we.i18n.get('settings.language.title'),
  'settings',
);
