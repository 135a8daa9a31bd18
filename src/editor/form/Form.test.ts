// @vitest-environment jsdom
import '~/start/legacyGlobals';
import { beforeEach, expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { buildBranch, setUpApp } from '~/testing';
import type { FormContents } from '../FormContents';
import { Form } from './Form';
import { TranslationSwitcher } from './translation/TranslationSwitcher';

const image = { original: { url: 'https://media.example/a.jpg', width: 1600, height: 900 } };
/**
 * A function, because the form keeps a reference to its contents and writes to them. A shared
 * object would carry changes from one test into the next.
 */
const stored = () =>
  ({ en_US: { title: 'Dawn', image }, de_DE: { title: 'Morgen', image } }) as unknown as FormContents;

/** A picture post has no rich text, which needs a real browser. */
const createForm = (contents = stored()) =>
  new Form({ contentType: 'picture_post', contents, parent: document.body });
const inputOf = (form: Form, slug: string) =>
  form.getForm().querySelector<HTMLInputElement>(`.editor-field-${slug} .editor-field-input`)!;
/**
 * The keys are the locales, in the order in which the tabs are displayed.
 */
const tabsOf = (form: Form) =>
  [...form.getForm().querySelectorAll<HTMLElement>('.tab')].map(tab => tab.dataset.key);

// The tests do not dispose of their forms, so the body is emptied here. `POST_FIELDS` adds the
// kicker and the image caption, which several expectations rely on.
beforeEach(() => {
  document.body.replaceChildren();
  const { config } = buildBranch();
  setUpApp({
    flags: [FeatureFlag.POST_FIELDS],
    branch: { config: { ...config, availableLocales: ['en_US', 'de_DE', 'fr_FR'] } },
  });
});

// Three cases in one change set: fr_FR was never stored, so it is left out; de_DE was stored, so
// it becomes null; en_US stays, with its two empty fields as null and without the unchanged title
// and image.
test('a removed language is deleted if it was stored, and no longer required', () => {
  const form = createForm();
  form.addLanguage('fr_FR', true, 'en_US');
  form.removeLanguage('fr_FR');
  form.removeLanguage('de_DE');
  expect(form.checkRequiredFields()).toBe(true);
  expect(form.getUpdatedContents()).toEqual({ en_US: { kicker: null, imageCaption: null }, de_DE: null });
});

test('the required check opens the language without a value', () => {
  const form = createForm();
  form.switchLanguage('de_DE');
  // Spaces alone must count as empty. The form then goes back to en_US, so the check has to find
  // the gap in a language that is not on display.
  inputOf(form, 'title').value = '  ';
  form.switchLanguage('en_US');
  expect(form.checkRequiredFields()).toBe(false);
  expect(form.getLocale()).toBe('de_DE');
  expect(document.activeElement).toBe(inputOf(form, 'title'));
});

// The typed kicker is in the input but not in the form's contents. It survives because the import
// sets just those fields whose slug is among the imported values.
test('an import only replaces fields for which it has a value', () => {
  const form = createForm();
  inputOf(form, 'kicker').value = 'Typed';
  form.updateContents({ title: 'Imported' });
  expect(form.getUpdatedContents().en_US).toMatchObject({ kicker: 'Typed', title: 'Imported' });
});

// de_DE must join the form's locales, as a stored locale outside that list is saved as null, which
// means deletion. The tabs are sorted, although the contents list en_US first.
test('a language added by newer contents gets a tab, and is kept when saving', () => {
  const form = createForm({ en_US: stored().en_US });
  form.refreshContents(stored());
  expect(tabsOf(form)).toEqual(['de_DE', 'en_US']);
  expect(form.hasChanged()).toBe(false);
  expect(form.getUpdatedContents().de_DE).not.toBeNull();
});

// Without the mode `tabbar` the switcher renders a select box. it_IT is not among the branch's
// languages, and its label is expected in parentheses.
test('the switcher can be a select box, and asks before it removes a language', () => {
  const [onSwitch, onRemove] = [vi.fn(), vi.fn()];
  const { widget } = new TranslationSwitcher({ locales: ['it_IT', 'de_DE'], onSwitch, onRemove });
  const select = widget.querySelector('select')!;
  const choose = (value: string) => {
    select.value = value;
    select.dispatchEvent(new Event('change'));
  };
  choose('it_IT');
  expect(select.selectedOptions[0].text).toMatch(/^\(.*Italiano\)$/);

  // Choosing the remove entry puts the selection back to it_IT and calls nothing until the dialog
  // is confirmed. Then de_DE is opened with `skipSave` set, since the language just left no longer
  // exists, and the entry is disabled because one language remains.
  choose('remove-locale');
  expect([select.value, onRemove.mock.calls]).toEqual(['it_IT', []]);
  document.querySelector<HTMLElement>('.dialog .ok-button')!.click();
  expect(onRemove).toHaveBeenCalledWith('it_IT');
  expect(onSwitch).toHaveBeenLastCalledWith('de_DE', true);
  expect(select.querySelector<HTMLOptionElement>('.remove')!.disabled).toBe(true);
});
