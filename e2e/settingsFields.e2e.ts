/** The parts that all settings dialogs share: the group restriction, the selects, and the form for a block's schema. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { groupId } from '../demo/data/people';
import { block, widget } from '../demo/data/widgetPages/markup';
import { findAccessibilityViolations } from './support/accessibility';
import { appForFile } from './support/appForFile';
import { editorOf, save, startAs } from './support/editor';
import {
  confirmSettings,
  editPageWith,
  openFromMenu,
  openSettings,
  placed,
  settingsDialog,
  storedHTML,
} from './support/widgets';

/**
 * Both flags apply to the whole file: the first test places an outside block, the last one opens
 * the schema preview.
 */
const app = appForFile({ flags: '+third_party_widgets,+dev_widget_editor_preview', isolate: true });
/**
 * The helpers below read this variable when they are called, so each test must assign it before
 * using them.
 */
let page: Page;

const dialog = () => settingsDialog(page);
/**
 * Matches enabled options only. The "No groups found." entry is looked up without this helper.
 */
const option = (name: string | RegExp) => dialog().getByRole('option', { name, disabled: false });
const expectAccessible = async () =>
  expect(await findAccessibilityViolations(page, '.modal-overlay')).toEqual([]);

test('a group restriction outlasts failed requests, in a widget, a block and an outside block', async () => {
  // The joined IDs are the exact attribute value that has to come back unchanged after saving,
  // order included.
  const ids = [groupId('running'), groupId('editors')].join();
  const text = '<h1>Note</h1><p>Text</p>';
  page = await editPageWith(
    app,
    widget('Infobox', { attributes: { 'data-widget-visible-onlyif-groups': ids } }, text) +
      block('infobox-block', { 'group-visibility-onlyif': ids }, text) +
      block('valley-departures', { stop: 'Plant Nord', 'group-visibility-onlyif': ids }),
  );
  // No times limit is set, because the request has to fail in all three dialogs of the loop.
  app.demo.control({ failures: [{ path: '/api/groups', status: 503 }] });
  for (const selector of [
    '[data-react-src]',
    'infobox-block[group-visibility-onlyif]',
    'valley-departures',
  ]) {
    await openSettings(page, placed(page, selector).last());
    // The names cannot be loaded, so the selected group is shown by its ID.
    await dialog().getByText(groupId('running')).waitFor();
    await dialog().getByLabel('Search for groups...').click();
    await option('Loading failed. Try again').waitFor();
    // This closes the list of options while the dialog stays open for the title.
    await page.keyboard.press('Escape');
    await dialog().getByRole('textbox', { name: 'Title', exact: true }).fill('Renamed');
    await confirmSettings(page);
  }
  await save(page);
  expect(storedHTML(app).match(/title="Renamed"/g)).toHaveLength(3);
  // Splitting gives one part more than there are matches, so four parts mean that all three
  // restrictions were kept.
  expect(storedHTML(app).split(`="${ids}"`)).toHaveLength(4);
});

test('a select retries, pages and closes by keyboard without submitting its dialog', async () => {
  page = await editPageWith(app, '<p>Text</p>');
  await page.route('**/api/groups/managed?*', async route => {
    const response = await route.fetch();
    const query = new URL(route.request().url()).searchParams;
    // Failed responses pass through unchanged, or the failures set by failOnce would be hidden.
    // Searches also keep the backend's own answer.
    if (!response.ok() || query.get('query')) return route.fulfill({ response });
    const offset = Number(query.get('offset'));
    // Offset 0 yields Team 0 to Team 9 and offset 10 yields Team 10 to Team 19. The total of 20
    // makes that the last page.
    const data = Array.from({ length: 10 }, (_, at) => ({
      id: `${offset + at}`,
      lastName: `Team ${offset + at}`,
    }));
    return route.fulfill({ response, json: { data, offset, total: 20 } });
  });
  await openFromMenu(page, 'Link tiles');
  const failOnce = () => app.demo.control({ failures: [{ path: '/groups/managed', status: 503, times: 1 }] });
  // Set before the select appears, so that its first request is the one that fails.
  failOnce();
  await dialog().getByLabel('For selected groups').check();
  const search = dialog().getByLabel('Search for groups...');
  await search.click();
  await option(/Try again/).waitFor();
  await expectAccessible();
  await page.keyboard.press('Enter');
  await option('Team 9').waitFor();

  failOnce();
  // Moving to the last loaded option requests the second page, which fails once. This time the
  // retry is clicked, after the keyboard was used for the first.
  await page.keyboard.press('End');
  await option(/Try again/).click();
  await option('Team 19').waitFor({ state: 'attached' });
  // Exactly twenty options show that the retry entry is gone and that no team was added twice.
  expect(await dialog().getByRole('option').count()).toBe(20);

  await search.fill('zzz');
  await dialog().getByRole('option', { name: 'No groups found.' }).waitFor();
  await expectAccessible();
  // With no group to choose, Enter must not submit the dialog, and Escape must close just the
  // list. A submitted form would show its errors as alerts, hence the check for none.
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  await dialog().getByRole('listbox').waitFor({ state: 'detached' });
  expect(await dialog().getByRole('alert').allTextContents()).toEqual([]);

  await dialog().locator('li [role="combobox"]').first().focus();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Discard' }).click();
  await dialog().waitFor({ state: 'detached' });
});

test('Escape closes the colour picker before the dialog, wherever the focus is', async () => {
  page = await editPageWith(app, widget('HeroImage', {}, '<div data-heading="">North</div>'));
  await openSettings(page, placed(page).first());
  await dialog().locator('button[aria-expanded]').first().click();
  await page.locator('.react-colorful').waitFor();
  // Safari does not focus a clicked button.
  await page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await page.keyboard.press('Escape');
  await page.locator('.react-colorful').waitFor({ state: 'detached' });
  // The key press that closed the picker must not have reached the dialog as well.
  expect(await dialog().count()).toBe(1);
});

test('Back closes the settings dialog, and only the next time the editor', async () => {
  page = await editPageWith(app, '<p>Text</p>');
  await openFromMenu(page, 'Link tiles');
  await page.goBack();
  await dialog().waitFor({ state: 'detached' });
  expect(await editorOf(page).count()).toBe(1);
  await page.goBack();
  await editorOf(page).waitFor({ state: 'detached' });
});

test('Escape and Back ask before they discard typed settings, and a stalled upload can be cancelled', async () => {
  page = await editPageWith(app, '<p>Text</p>');
  const question = page.getByRole('alertdialog', { name: 'Discard changes?' });
  for (const entry of ['Hero image', 'Shuttle departures']) {
    await openFromMenu(page, entry);
    const field = dialog().getByRole('textbox').first();
    await field.fill('Typed');
    // Back is tried twice because the first attempt uses up a step in the history. The second
    // shows that the dialog can still intercept it after "Keep editing".
    for (const leave of [() => page.keyboard.press('Escape'), () => page.goBack(), () => page.goBack()]) {
      await leave();
      await question.getByRole('button', { name: 'Keep editing' }).click();
      await question.waitFor({ state: 'detached' });
      expect(await field.inputValue()).toBe('Typed');
    }
    await page.keyboard.press('Escape');
    await question.getByRole('button', { name: 'Discard' }).click();
    await dialog().waitFor({ state: 'detached' });
  }

  await openFromMenu(page, 'Hero image');
  // The handler never answers, so the upload stays pending until it is cancelled.
  await page.route('**/api/media**', () => {});
  // A screenshot supplies real PNG data without a separate image file.
  const file = { name: 'a.png', mimeType: 'image/png', buffer: await page.screenshot() };
  await dialog().locator('input[type="file"]').setInputFiles(file);
  await dialog().getByRole('button', { name: 'Cancel upload' }).click();
  await dialog().locator('input[type="file"]').waitFor({ state: 'attached' });
  // Nothing was typed and the upload is cancelled, so the dialog closes without asking.
  await page.keyboard.press('Escape');
  await dialog().waitFor({ state: 'detached' });
});

test('a development build offers the preview of a schema, which may be nested', async () => {
  page = await startAs(app);
  // An init script takes effect from the next document load, hence the reload after it.
  await page.addInitScript(() =>
    Object.defineProperty(globalThis, 'App', {
      configurable: true,
      // Intercepts the moment the page assigns App and fixes isDevEnvironment to true before other
      // code can read it from there. The accessor then gives way to a plain property, which works
      // only because it was declared configurable.
      set(value) {
        Object.defineProperty(value, 'isDevEnvironment', { value: true });
        Object.defineProperty(globalThis, 'App', { value });
      },
    }),
  );
  await page.reload();
  await page.getByRole('button', { name: 'Open Configuration Dialog' }).click();
  const stop = {
    type: 'object',
    required: ['city'],
    properties: { city: { type: 'string', title: 'City' } },
  };
  // The city is required inside a stop, but neither home nor mail is required here, so both may
  // stay empty when the dialog is confirmed.
  const properties = {
    home: stop,
    stops: { type: 'array', items: stop },
    mail: { type: 'string', format: 'email' },
  };
  await page
    .getByTestId('formSchema')
    .fill(JSON.stringify({ $ref: '#/$defs/all', $defs: { all: { properties } } }));
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await press('Update');
  // Limited to the stops group because home has a City field too. Once there are two items, a
  // single one must be picked, as last() does below.
  const cities = page
    .getByRole('group', { name: 'stops', exact: true })
    .getByRole('textbox', { name: 'City' });
  await press('Add item');
  await cities.fill('Kiel');
  await press('Add item');
  await press('OK');
  // The message names the field by its title "City", not by its key "city".
  await page.getByRole('alert').getByText("must have required property 'City'").waitFor();
  await expectAccessible();
  // The order changes from Kiel, empty to empty, Kiel. Removing item 1 then drops the empty stop,
  // and the rest is valid.
  await press('Move item 2 up');
  expect(await cities.last().inputValue()).toBe('Kiel');
  await press('Remove item 1');
  await confirmSettings(page);

  await page.keyboard.press('Control+Shift+T');
  await page.getByTestId('formSchema').waitFor();
});
