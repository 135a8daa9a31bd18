/** The settings dialogs of content blocks in the editor: fields, lists, uploads and the stored markup. */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { groupId } from '../demo/data/people';
import { installationId, menuId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { appForFile, openForTests } from './support/appForFile';
import {
  closeButton,
  editorOf,
  openNewPost,
  openPageInEditor,
  richText,
  save,
  startAs,
  textInput,
} from './support/editor';
import { editPageWith, openFromMenu, storedHTML } from './support/widgets';

const app = appForFile();
/**
 * Replaced before the tests and again by those that need other content or flags, so the helpers
 * below read it at the time of the call.
 */
let page: Page;
openForTests(app, async () => {
  page = await startAs(app);
});

/**
 * The helpers for fields and buttons search inside the dialog, so that names which also occur in
 * the editor behind it do not match.
 */
const dialog = () => page.locator('.modal-overlay [role="dialog"]');
const button = (name: string | RegExp) => dialog().getByRole('button', { name, exact: true });
const textbox = (name: string) => dialog().getByRole('textbox', { name, exact: true });
/**
 * Takes the first block of its kind directly under the text; blocks nested in other blocks are not
 * considered.
 */
const block = (tag: string) => richText(page).locator(`> ${tag}`).first();

/**
 * Waits for the OK button, so callers can use the fields of the dialog at once.
 */
async function openSettings(tag: string) {
  await block(tag).hover();
  await block(tag).locator('> .content-block-context-menu .context-action-edit').click();
  await button('OK').waitFor();
}

/**
 * Works only if the dialog accepts its values, because it waits for the dialog to go away. Where
 * an error is expected, click OK directly instead.
 */
async function confirm() {
  await button('OK').click();
  await dialog().waitFor({ state: 'detached' });
}

test('OK without a change leaves nothing to save', async () => {
  await openPageInEditor(page, menuId('clubs'));
  for (const name of ['infobox', 'accordion', 'file-list', 'button', 'group-subscription']) {
    await openSettings(`${name}-block`);
    expect(await findAccessibilityViolations(page, '.modal-overlay')).toEqual([]);
    await confirm();
  }
  // The close button alone has to make the editor go away. A dialog that had written back a
  // changed block would leave something to save, and the wait below would not succeed if the
  // editor asked about it.
  await closeButton(page).click();
  await editorOf(page).waitFor({ state: 'detached' });
});

// Works through four blocks in one editor session and saves once at the end, so the checks after
// `save` cover all of them together.
test('what is set in the dialogs is undone in one step, stored, and shown to readers', async () => {
  await openPageInEditor(page, menuId('clubs'));

  await openSettings('button-block');
  await textbox('Label').fill('');
  // Clicks OK without `confirm`, since the empty label has to keep the dialog open and show the
  // error.
  await button('OK').click();
  await dialog().getByText('"Label" is a required field').waitFor();
  // `:focus` in the selector requires that the failed check has moved the focus to the label. The
  // markup in the new label must stay harmless: if it ran, it would set `ran` on the window, which
  // is checked after saving.
  await dialog().locator('[name="label"]:focus').fill('Call us<img src=x onerror="top.ran=1">');
  await dialog().getByLabel('Target type').selectOption('phone');
  await textbox('Target').fill('123');
  await button(/^Background/).click();
  await textbox('Color code').fill('#112233');
  // Closes the color field's popup. The dialog itself has to stay open, since `confirm` still
  // needs its OK button.
  await page.keyboard.press('Escape');
  await confirm();
  await block('button-block').getByText('Call us').waitFor();
  // The label, target and color were changed in one dialog, so a single undo has to bring back the
  // old label. Redo then restores them for the checks after saving.
  await editorOf(page).getByRole('button', { name: 'Undo' }).click();
  await block('button-block').getByText('Next up: our anniversary').waitFor();
  await editorOf(page).getByRole('button', { name: 'Redo' }).click();

  await openSettings('group-subscription-block');
  await dialog().getByRole('combobox').fill('First');
  await dialog().getByRole('option', { name: 'First aiders' }).click();
  await dialog().getByLabel('For selected groups').check();
  await dialog().getByLabel('Search for groups...').fill('Run');
  // Asks for an option that is not disabled, so the click waits until the group can really be
  // chosen.
  await dialog()
    .getByRole('option', { name: /Running/, disabled: false })
    .click();
  await confirm();
  const subscription = block('group-subscription-block');
  expect(await subscription.getAttribute('group-id')).toBe(groupId('first-aid'));
  expect(await subscription.getAttribute('group-visibility-onlyif')).toBe(groupId('running'));

  await openSettings('accordion-block');
  await button('Add panel').click();
  // Field names count from 0 and button labels from 1, so the new third panel is `panels.2` here
  // and "item 3" below. `:focus` checks that adding a panel puts the cursor into its title.
  await dialog().locator('[name="panels.2.title"]:focus').fill('Chess & Go');
  await button('Move item 3').hover();
  await page.mouse.down();
  const { x, y } = (await button('Move item 1').boundingBox())!;
  // Moves in 20 steps, so the page gets a series of pointer events as in a real drag instead of
  // one jump.
  await page.mouse.move(x + 15, y + 15, { steps: 20 });
  // Waits until the list has been reordered under the pointer before letting go; an earlier
  // release could drop the panel in its old place.
  await dialog().locator('li:first-child [value="Chess & Go"]').first().waitFor({ state: 'attached' });
  await page.mouse.up();
  // After the drop, the first item must have left the dragging state and have its field renamed to
  // index 0. Removing an item before that could hit the wrong one.
  await dialog().locator('li:first-child:not([data-dnd-dragging]) [name="panels.0.title"]').waitFor();
  // The order is now the new panel, the old first and the old second. Removing item 3 drops the
  // old second, which leaves "Chess & Go" followed by "Running group", as checked below.
  await button('Remove item 3').click();
  await confirm();

  await openSettings('file-list-block');
  // Aborts one media request only, so the first upload fails and "Try again" gets through.
  await page.route('**/api/media**', route => route.abort(), { times: 1 });
  const file = { name: 'Fares.Final.PDF', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
  await dialog().locator('input[type="file"]').setInputFiles(file);
  await dialog().getByText('File upload failed').waitFor();
  await button('Try again').click();
  // The block already lists a file, so the uploaded one has the second description field.
  await textbox('Write a description').nth(1).fill('Valid from May');
  await confirm();

  await save(page);
  const content = page.locator('.page.staticPage .rich-text');
  const link = content.getByRole('link', { name: 'Call us' });
  expect(await link.getAttribute('href')).toBe('tel:123');
  // The browser reports the color in decimal: #112233 is 17, 34 and 51, as hexadecimal 11 is 1 ×
  // 16 + 1.
  expect(await link.evaluate(element => getComputedStyle(element).backgroundColor)).toBe('rgb(17, 34, 51)');
  expect(await page.evaluate(() => 'ran' in window)).toBe(false);
  // Polls for the titles in order, which checks the drag and the removal in the stored page.
  await expect
    .poll(() => content.locator('accordion-block [aria-expanded]').allTextContents())
    .toEqual([expect.stringContaining('Chess & Go'), expect.stringContaining('Running group')]);
  // Being attached is enough here, because the text sits in a panel that may be collapsed.
  await content.getByText('Tuesdays at 17:00').waitFor({ state: 'attached' });
  await content.getByRole('link', { name: /Fares.Final.PDF.*Valid from May/ }).waitFor();
});

// Edits a page holding just this one block, so the existing page is closed and a new one takes its
// place.
test("an infobox's text shows neither the editor's filler nor its marks on links", async () => {
  const link = '<a href="https://kvor.example/">More</a>';
  await page.close();
  page = await editPageWith(app, `<infobox-block><p>Tea &amp; cake</p><p></p><p>${link}</p></infobox-block>`);
  await openSettings('infobox-block');
  // Each paragraph becomes a line: the text, the empty paragraph and the link are joined by line
  // breaks, which gives two breaks in a row. The entity appears as a plain "&", and the link keeps
  // exactly the markup it was given.
  expect(await textbox('Infobox text').inputValue()).toBe(`Tea & cake\n\n${link}`);
});

test("a plugin block's dialog changes what was edited and keeps the rest", async () => {
  const id = installationId('faults-south');
  page = await editPageWith(
    app,
    `<plugin-block installation-id="${id}" height="300" on-card="true"></plugin-block>`,
  );
  await openSettings('plugin-block');
  // Only the mobile height is edited. The id, the normal height and `on-card` are not touched and
  // have to survive the rewrite of the block.
  await dialog().getByLabel('Height on Mobile').fill('200');
  await confirm();
  await save(page);
  // Each attribute is looked for separately, so their order does not matter. The space in front
  // makes sure that the whole attribute name matches and not just its end.
  for (const attribute of [
    `installation-id="${id}"`,
    'height="300"',
    'height-mobile="200"',
    'on-card="true"',
  ])
    expect(storedHTML(app)).toContain(` ${attribute}`);
});

test('the toolbar of an article adds an animation, and changes the selected one', async () => {
  app.demo.control({ flags: '-dynamic_page_widgets' });
  // Flags belong to the running app, which the tests in this file share, so the change is taken
  // back even if the test fails.
  onTestFinished(() => void app.demo.control({ flags: '+dynamic_page_widgets' }));
  // Signs in again after the flag has changed, so the editor starts with the new setting.
  page = await startAs(app);
  await openNewPost(page);
  await textInput(page, 'title').fill('We did it');
  await richText(page).click();
  await page.keyboard.type('Thanks!');
  const animate = editorOf(page).getByRole('button', { name: 'Animation' });
  await animate.click();
  await confirm();
  // Selecting the block changes what the toolbar button does: its next click opens the settings of
  // this animation.
  await block('animation-block').click();
  await animate.click();
  await dialog().getByRole('combobox').click();
  await dialog().getByRole('option', { name: 'Snow' }).click();
  await confirm();
  await save(page);
  // A map keeps the order of insertion, so the last value is the post that was just saved.
  const post = [...app.demo.backend.state.posts.values()].at(-1);
  // Compares the whole content, so a second animation block would fail the test. The one block has
  // to carry the type chosen in the second dialog.
  expect(post?.contents.en_US.content).toBe('<p>Thanks!</p><animation-block type="snow"></animation-block>');
});

test('texts that look like code are kept in the editor, in storage, and for readers', async () => {
  // In these attributes `--&gt;` stands for the text "-->", which would end an HTML comment.
  // Together with values that begin with "Data:", it checks that such texts are not mistaken for
  // markup or addresses.
  const file = '<li><a href="https://a.example/x.pdf" title="Changes 2.0 --&gt; 2.1">Fares</a></li>';
  const stored =
    `<group-subscription-block group-id="${groupId('running')}" join-label="Join now --&gt;" leave-label="Leave"></group-subscription-block>` +
    `<file-list-block widget-title="Data: our files"><ul>${file}</ul></file-list-block>`;
  app.demo.control({ flags: '+embedded_page_widget' });
  onTestFinished(() => void app.demo.control({ flags: '-embedded_page_widget' }));
  await page.close();
  // The stored markup goes through the editor once, so blocks that are not edited are also checked
  // for changes.
  page = await editPageWith(app, stored);
  await openSettings('group-subscription-block');
  // Typed with a plain ">", and expected in storage as `--&gt;`. The join label is left alone and
  // must keep its escaped form without being escaped twice.
  await textbox('Leave Group Label').fill('Data: leave --> now');
  await confirm();
  const dialogButton = await openFromMenu(page, 'Embedded page');
  await dialogButton.getByLabel('Target URL').fill('a.example');
  await dialogButton.getByLabel('Title', { exact: true }).fill('Data: the quay in figures');
  await confirm();
  await save(page);
  // Covers one edited label, one newly added title and three values that nobody touched.
  for (const text of [
    'join-label="Join now --&gt;"',
    'leave-label="Data: leave --&gt; now"',
    'widget-title="Data: our files"',
    'widget-title="Data: the quay in figures"',
    'title="Changes 2.0 --&gt; 2.1"',
  ])
    expect(storedHTML(app)).toContain(text);
  const content = page.locator('.page.staticPage .rich-text');
  // Readers see the decoded text, so the label ends in a plain "-->".
  await content.getByRole('button', { name: 'Join now -->' }).waitFor();
  await content.getByRole('link', { name: /Changes 2.0 --> 2.1/ }).waitFor();
});
