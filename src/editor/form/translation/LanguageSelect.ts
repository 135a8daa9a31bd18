/** The translation switcher as a select box, whose last two options add and remove languages. */
import { domUtil } from '~/foundation/app/domUtil';
import { createFlag, getSelectLabel, markUnoffered, toLanguage } from './languageLabels';
import type { SwitcherActions, SwitcherView } from './SwitcherView';
import '~/ui/widgets/inputs/inputGroup.css';

/**
 * Offers the languages in use and the two commands in one native select box. A choice is passed to
 * the callbacks as a mere request, and the box returns to the current language at once. The owner
 * answers an accepted choice by calling `update`, which rebuilds the options and the flag.
 */
const { createEl } = domUtil;

const createOption = (className: string, text: string, value: string, disabled = false) =>
  Object.assign(new Option(text, value), { className, disabled });

export class LanguageSelect implements SwitcherView {
  readonly widget = createEl('div', 'translation-switch simple input-group select');
  private readonly content = createEl('div', 'content', null, null, this.widget);
  private readonly selectBox = createEl('select', 'language-chooser', null, null, this.widget);
  /**
   * The locale last passed to `update`, to which the box is reset and which the remove option
   * applies to.
   */
  private current = '';

  constructor(actions: SwitcherActions) {
    this.selectBox.addEventListener('change', () => {
      const { value } = this.selectBox;
      // Reset the select box, because the choice may be rejected or cancelled; `update` shows the new language.
      this.selectBox.value = this.current;
      // The separator is disabled and cannot be picked, so what remains after the two commands is
      // a locale.
      if (value === 'add-locale') actions.add();
      else if (value === 'remove-locale') actions.remove(this.current);
      else actions.switchTo(value);
    });
  }

  update(locales: string[], current: string) {
    this.current = current;
    // With a single locale, `locales.length < 2` disables the remove option.
    this.selectBox.replaceChildren(
      ...locales.map(locale =>
        createOption('locale', markUnoffered(getSelectLabel(toLanguage(locale)), locale), locale),
      ),
      createOption('separator', '\u2500'.repeat(10), 'separator', true),
      createOption('add', we.i18n.get('TranslationSwitcher.add'), 'add-locale'),
      createOption('remove', we.i18n.get('TranslationSwitcher.remove'), 'remove-locale', locales.length < 2),
    );
    // Replacing the options discards the selection, so it is set afterwards.
    this.selectBox.value = current;
    this.content.replaceChildren(createFlag(current));
  }
}
