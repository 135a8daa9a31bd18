/** Typing inside widgets, and cropping a hero image. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { hero, section } from '../demo/data/widgetPages/layoutMarkup';
import { widget } from '../demo/data/widgetPages/markup';
import { findAccessibilityViolations } from './support/accessibility';
import { startApp, type TestApp } from './support/app';
import { editorOf, richText, save } from './support/editor';
import {
  confirmSettings,
  editPageWith,
  openFromMenu,
  openSettings,
  placed,
  pressMenuButton,
  selectWidget,
  storedHTML,
  storedPage,
  toolbarButton,
} from './support/widgets';

/**
 * Each test puts markup into the demo page, opens it in the editor, and works in it with real
 * clicks and keys. The result is read from the HTML that the backend holds after a save, or from
 * the editor itself where the caret or the selection matters. One app serves all tests of the
 * file, so they share the stored page, and each one overwrites its English content at the start.
 */
let app: TestApp;
beforeAll(async () => {
  app = await startApp();
});
afterAll(() => app.close());

test('a typed heading survives a new crop; a text that was only visited stays empty', async () => {
  const page = await editPageWith(app, hero('harbour', '', ''));
  const description = richText(page).locator('[data-description]');
  // The description is only entered and left again. Its placeholder must come back, and the stored
  // element must have no content, not even an empty paragraph.
  await description.click();
  await richText(page).locator('[data-heading]').click();
  await page.keyboard.type('Welcome');
  expect(await description.evaluate(text => getComputedStyle(text, '::before').content)).toContain(
    'Click here',
  );

  const dialog = await openSettings(page, placed(page));
  const slider = dialog.getByRole('slider', { name: 'Mobile zone' });
  await slider.hover();
  await page.mouse.down();
  // The pointer is dragged to the corner of the window, far beyond the end of the slider, so the
  // value stops at its minimum. The stored mobile zone of 0 is checked below.
  await page.mouse.move(0, 0);
  await page.mouse.up();
  await dialog.getByRole('button', { name: 'Crop image' }).click();
  const cropper = page.getByRole('dialog', { name: 'Crop image' });
  await cropper.getByRole('group').waitFor();
  // End moves the slider as far as it goes, which makes the crop width that is checked below
  // independent of pixel positions.
  await cropper.getByRole('slider', { disabled: false }).press('End');
  expect(await findAccessibilityViolations(page, '.modal-overlay')).toEqual([]);
  await cropper.getByRole('button', { name: 'OK' }).click();
  await cropper.waitFor({ state: 'detached' });
  await confirmSettings(page);
  await save(page);

  expect(storedHTML(app)).toContain(
    '<div data-heading=""><p>Welcome</p></div><div data-description=""></div>',
  );
  expect(storedHTML(app)).toContain('data-widget-conf-mobile-zone="0"');
  expect(storedHTML(app)).toContain('data-widget-conf-crop-width="533"');
});

test('what is typed in the widgets of a section survives its dialog and the card toggle', async () => {
  const panel = '<div data-panel=""><div data-panel-title="">A</div></div>';
  const columns = [
    widget('StaticContent', { conf: { design: 2 } }) + widget('StaticContent', {}, '<p>Old</p>'),
    widget('Portfolio', {}, panel),
  ];
  const page = await editPageWith(app, section('50-50', columns));
  // Maps the place to click to the text typed there. The second one already contains "Old", so a
  // caret at its end gives "Oldolder".
  const texts = {
    '.design-2 > [contenteditable="true"]': 'current',
    '.mceEditable p': 'older',
    '[data-panel-description]': 'panel',
  };
  for (const [selector, text] of Object.entries(texts)) {
    await richText(page).locator(selector).click();
    await page.keyboard.type(text);
  }
  const dialog = await openSettings(page, placed(page, '.section-wrapper'));
  await dialog.getByLabel('Section title').fill('Ours');
  await confirmSettings(page);
  // The new title in the page shows that the section has taken over the settings, before the next
  // widget is changed.
  await richText(page).getByRole('heading', { name: 'Ours' }).first().waitFor();
  await pressMenuButton(placed(page, '.portfolio-wrapper'), 'toggle-card');
  await save(page);

  // The order matters: the title of the section, both texts of the first column, then the card
  // flag and the panel of the second column. The s flag lets the dots run across line breaks.
  expect(storedHTML(app)).toMatch(/title="Ours".*current.*Oldolder.*on-card="true".*panel<\/p>/s);
});

test('a section follows the heading that was just typed, and its columns are filled one after the other', async () => {
  const page = await editPageWith(app, hero('harbour', '', ''));
  await richText(page).locator('[data-heading]').click();
  await page.keyboard.type('Welcome');
  await toolbarButton(page, 'Sections').click();
  await toolbarButton(page, 'Section 50-50').click();

  const columns = placed(page, '.ui-commons__section__column');
  await columns.first().click();
  await openFromMenu(page, 'Static content');
  await confirmSettings(page);
  await placed(page, '.static-content-widget').waitFor();
  // The right column is filled while the left one has only an empty widget, and the left text is
  // typed last. A caret that stays behind in the wrong column would change the order that is
  // expected below.
  await columns.last().click();
  await page.keyboard.type('Right');
  await toolbarButton(page, 'Horizontal line').click();
  await placed(page, '.static-content-widget').click();
  await page.keyboard.type('Left');
  await save(page);

  expect(storedHTML(app)).toMatch(
    /<p>Welcome<\/p><\/div><div data-description="">.*"Section".*"StaticContent".*Left.*<p>Right<\/p>\s*<hr/s,
  );
  await page.context().close();
});

test('Up and Down lead through a page that has only widgets', async () => {
  const buttons = ['One', 'Two', 'Three'].map(label => widget('Button', { conf: { href: '/' } }, label));
  const page = await editPageWith(app, buttons.join(''));
  await selectWidget(placed(page, '[data-react-src]:has-text("One")'));
  // The selection goes from One to Two, to Three, and back to Two.
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowUp']) await page.keyboard.press(key);
  expect(await placed(page, '[data-mce-selected]').allTextContents()).toEqual(['Two']);
  await page.context().close();
});

test('the caret keeps its position after dialogs, formats, an undo and a change of language', async () => {
  const panel =
    '<div data-panel=""><div data-title="">Title</div><div data-content=""><p>Panel</p></div></div>';
  const html = `<p>Text</p>${section('50-50', ['<p>Column</p>', ''])}${widget('Accordion', {}, panel)}`;
  const contents = storedPage(app)?.contents ?? {};
  // The German version gets the same markup, so that the original texts can be found again after
  // the change of language.
  contents.de_DE = { content: html };
  const page = await editPageWith(app, html);
  // Waits until the dialog is gone, so that the next letter cannot go to it. The name may be a
  // part of the title, as with "link".
  const cancel = async (name: string) => {
    await page.getByRole('dialog', { name }).getByRole('button', { name: 'Cancel' }).click();
    await page.getByRole('dialog', { name }).waitFor({ state: 'detached' });
  };
  for (const text of ['Text', 'Column', 'Panel']) {
    await richText(page).getByText(text, { exact: true }).click();
    await page.keyboard.press('End');
    await toolbarButton(page, 'Add widget').click();
    // The dialog is still closing when the letter is typed.
    await page.getByRole('dialog', { name: 'Add Widget' }).getByRole('button', { name: 'Cancel' }).click();
    await page.keyboard.type('a');
    await openFromMenu(page, 'Button');
    await cancel('Button');
    await page.keyboard.type('b');
    await toolbarButton(page, 'Add or edit link').click();
    await cancel('link');
    await page.keyboard.type('c');
    // The second press takes the heading format away again; the caret has to survive both changes.
    await toolbarButton(page, 'Heading 2').click();
    await toolbarButton(page, 'Heading 2').click();
    await page.keyboard.type('d');
    await richText(page).getByText(`${text}abcd`, { exact: true }).waitFor();
    // How many letters one undo takes back is left open: "Text!" and "Textabc!" both match below.
    // What counts is that the "!" follows directly.
    await page.keyboard.press('Control+z');
    await page.keyboard.type('!');
    await richText(page)
      .getByText(new RegExp(`^${text}\\w*!$`))
      .waitFor();
    await toolbarButton(page, 'Horizontal line').click();
    await page.keyboard.type(`after ${text}`);
    await openFromMenu(page, 'Infobox');
    await confirmSettings(page);
    await page.keyboard.type(`below ${text}`);
  }
  // Starts at the parent, so that the search finds the editable region around the paragraph. The
  // lines come in document order, which is also the order of the loop.
  const regions = await richText(page)
    .locator('p', { hasText: /^below/ })
    .evaluateAll(lines => lines.map(line => line.parentElement?.closest('[contenteditable]')?.textContent));
  for (const [index, text] of ['Text', 'Column', 'Panel'].entries())
    expect(regions[index]).toMatch(new RegExp(`${text}.*after ${text}.*below ${text}`, 's'));
  await editorOf(page).locator('.translation-switch').getByText('Deutsch').click();
  // In the English version an "!" has been typed behind this word, so the exact text can only come
  // from the German one.
  await richText(page).getByText('Text', { exact: true }).waitFor();
  await richText(page).getByText('Column', { exact: true }).click();
  await page.keyboard.type('!');
  await richText(page).getByText('Column!', { exact: true }).waitFor();
  await page.context().close();
});
