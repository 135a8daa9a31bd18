/** The translation switcher as tabs: one per language, and a button to add another. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { createFlag, getFlagCode, markUnoffered, toLanguage } from './languageLabels';
import type { SwitcherActions, SwitcherView } from './SwitcherView';

/**
 * Keeps one tab element per language and matches them to the list on `update` instead of
 * rebuilding the bar. Clicks and trigger keys only call the owner's actions; the tabs change when
 * the owner calls `update` in response. The map from locale to element records which tabs exist.
 */
const { createEl } = domUtil;

function createIconButton(className: string, glyph: string, label: string) {
  return createTextEl('button', `${className} we-icon`, glyph, {
    type: 'button',
    title: label,
    'aria-label': label,
  });
}

export class LanguageTabs implements SwitcherView {
  readonly widget = createEl('div', 'translation-switch tabbar', null, {
    'data-snap-ignore': App.isMobile || null,
  });
  private readonly addButton = createIconButton(
    'add-language add',
    IconChar.add,
    we.i18n.get('TranslationSwitcher.add'),
  );
  private readonly tabs = new Map<string, HTMLElement>();

  constructor(private readonly actions: SwitcherActions) {
    this.addButton.addEventListener('click', () => actions.add());
    this.widget.append(this.addButton);
  }

  update(locales: string[], current: string) {
    // Only missing tabs are created, so the others keep their element and with it the keyboard
    // focus.
    for (const locale of locales) if (!this.tabs.has(locale)) this.addTab(locale);
    for (const [locale, tab] of this.tabs) {
      tab.classList.toggle('active', locale === current);
      tab.querySelector('.label')?.setAttribute('aria-pressed', String(locale === current));
      if (locales.includes(locale)) continue;
      tab.remove();
      // Deleting the current entry of a Map during iteration does not skip the ones after it.
      this.tabs.delete(locale);
    }
    // Two languages leave the tabs expanded; the third sets the class.
    this.widget.classList.toggle('collapsed-tabs', locales.length > 2);
    this.widget.classList.toggle('last-language', locales.length === 1);
  }

  private addTab(locale: string) {
    const tab = createEl('div', 'tab', null, { 'data-key': locale });
    const name = markUnoffered(toLanguage(locale).name, locale);
    // For `en_US` the short key is `en`: characters 3 to 5 give `US`, which is lowercased and then
    // mapped.
    const attributes = { 'data-short-key': getFlagCode(locale), role: 'button', tabindex: 0, title: name };
    const label = createEl('span', 'label', null, attributes, tab);
    label.append(createFlag(locale), createTextEl('span', 'title', name));
    const removeButton = createIconButton(
      'remove-language remove',
      IconChar.cancel,
      we.i18n.get('TranslationSwitcher.remove'),
    );
    tab.append(removeButton);

    // One listener serves the whole tab, because clicks on the label bubble up to it. The remove
    // button contains only text, so a click on it has the button itself as target.
    tab.addEventListener('click', ({ target }) =>
      target === removeButton ? this.actions.remove(locale) : this.actions.switchTo(locale),
    );
    // The label is a span with a button role, for which the browser does not turn keys into
    // clicks. The remove button lies outside the label, so its key events do not arrive here.
    label.addEventListener('keydown', event => {
      if (!Accessibility.isTriggerEvent(event)) return;
      event.preventDefault();
      this.actions.switchTo(locale);
    });
    this.addButton.before(tab);
    this.tabs.set(locale, tab);
  }
}
