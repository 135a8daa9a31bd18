/** Writing, publishing, editing, translating, unpublishing and deleting posts and pages, on phones and desktops. */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, describe, expect, onTestFinished, test } from 'vitest';
import { installationId, menuId } from '../demo/data/installations';
import { postId } from '../demo/data/posts';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import {
  addLanguage,
  editorOf,
  openNewPost,
  openPageInEditor,
  openPostInEditor,
  pressEditorLink,
  richText,
  save,
  saveButton,
  startAs,
  textInput,
  uploadHeaderImage,
} from './support/editor';
import { holdBack } from './support/holdBack';

/**
 * Tests that switch a flag switch it back, and existing posts are picked by different indexes.
 * Only post 5 of "nord" is used twice, and both tests set its contents first.
 */
const app = appForFile({ flags: '+content_translation' });

const state = () => app.demo.backend.state;
/**
 * A Map keeps the order of insertion, so the last post is the one added most recently. Call this
 * right after a save, before anything else creates a post.
 */
const newestPost = () => [...state().posts.values()].at(-1)!;
const confirm = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name }).click();

/**
 * Appends to the rich text. The click gives the focus but puts the caret wherever it lands, so
 * Control+End moves it behind the existing text. Callers begin with a space where words must not
 * run together.
 */
async function write(page: Page, text: string) {
  await richText(page).click();
  await page.keyboard.press('Control+End');
  await page.keyboard.type(text);
}

/**
 * Expects an open editor with its advanced settings still closed. The editor disappears once the
 * action is done, so the backend can be checked after this returns.
 */
async function pressPostOption(page: Page, name: RegExp, answer: string) {
  await editorOf(page).getByRole('button', { name: 'Advanced settings' }).click();
  await editorOf(page).getByRole('button', { name }).click();
  await confirm(page, answer);
  await editorOf(page).waitFor({ state: 'detached' });
}

test('on a phone a post that was opened from its channel is saved, and the channel stays beneath it', async () => {
  const page = await startAs(app, phone);
  await page.evaluate(
    id => NavigationMgr.goTo(`/content/news/archive/${id}/posts/0`),
    installationId('nord'),
  );
  // Opening the post has to wait until the channel has finished its own transition, since the
  // order of the overlays is what gets checked.
  await page.locator('.page.archive.after-show-overlay').waitFor();
  await openPostInEditor(page, postId('nord', 2));
  await save(page);
  const shown = await page.evaluate(() => NavigationMgr.getAllOverlays().map(({ id }) => id));
  // The order runs from bottom to top. The editor must be gone, and the channel must not have been
  // replaced.
  expect(shown).toEqual(['archive', 'post']);
  await page.context().close();
});

test('the routed page of a deleted post is left, and its channel no longer lists the post', async () => {
  app.demo.control({ flags: '+quellish_client_pages_rework' });
  // Runs after a failed test as well, so that the flag does not leak into the tests below.
  onTestFinished(() => void app.demo.control({ flags: '-quellish_client_pages_rework' }));
  const page = await startAs(app);
  // Limited to the page of this channel, because cards with the same attribute may also exist in
  // other places.
  const cards = page.locator(`.page.archive-${installationId('nord')} [data-post-id]`);
  await page.evaluate(
    id => NavigationMgr.goTo(`/content/news/archive/${id}/posts/0`),
    installationId('nord'),
  );
  // Both ways of taking a post away, each with its own post. "as const" keeps the entries as
  // tuples, so that index, name and answer have their own types.
  for (const [index, name, answer] of [
    [3, /^Delete/, 'Move to trash'],
    [4, /^Unpublish/, 'Unpublish'],
  ] as const) {
    const id = postId('nord', index);
    // The channel has to list its posts before one is removed. Otherwise its first load would come
    // afterwards and lack the post in any case.
    await cards.first().waitFor();
    await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
    await page.locator(`.page.post-${id}`).waitFor();
    await pressEditorLink(page);
    await pressPostOption(page, name, answer);
    await page.evaluate(
      id => NavigationMgr.goTo(`/content/news/archive/${id}/posts/0`),
      installationId('nord'),
    );
    // An empty list would pass the check below as well, so at least one card must be there.
    await cards.first().waitFor();
    const shown = await cards.evaluateAll(all => all.map(card => card.getAttribute('data-post-id')));
    expect(shown).not.toContain(id);
  }
  await page.context().close();
});

describe.each([
  ['desktop', desktop],
  ['phone', phone],
])('on a %s', (device, options) => {
  let jonas: Page;
  // Each test gets its own session on the device of the group.
  beforeEach(async () => {
    jonas = await startAs(app, options);
  });
  // Closes every context, which includes the sessions for Ada that some tests open themselves.
  afterEach(() => Promise.all(app.browser.contexts().map(context => context.close())));

  test('an article is published with a notification, read, translated and unpublished', async () => {
    // The ampersand and the quotes must reach the reader unchanged, and the device keeps the
    // titles of the two runs apart.
    const title = `R&D opens the "${device}" road`;
    await openNewPost(jonas);
    // Saving without a title has to mark the field and keep the editor open, as the next lines go
    // on filling it.
    await saveButton(jonas).click();
    expect(await textInput(jonas, 'title').getAttribute('aria-invalid')).toBe('true');
    await textInput(jonas, 'title').fill(title);
    await textInput(jonas, 'teaser').fill('Shuttle buses from Monday.');
    await uploadHeaderImage(jonas);
    await write(jonas, 'Every ten minutes.');
    await editorOf(jonas).getByRole('button', { name: 'Advanced settings' }).click();
    // Turns comments off, which the stored post shows as commentingEnabled: false.
    await jonas.getByRole('switch', { name: /allows comments/ }).click();
    expect(await findAccessibilityViolations(jonas, '.editor-dialog, .page.editor')).toEqual([]);
    await save(jonas);

    // The test holds on to this object and reads it again after later saves, so it relies on the
    // backend changing the post in place.
    const post = newestPost();
    expect(post).toMatchObject({ notificationChannels: ['push'], commentingEnabled: false });
    await jonas.locator(`[data-post-id="${post.id}"]`).first().waitFor();
    // Ada follows the link of the latest notification, which proves that it leads to the new post.
    const link = state().notifications.at(-1)!.content.link!;
    const ada = await startAs(app, options, 'ada.brandt');
    await ada.evaluate(path => NavigationMgr.goTo(path), link);
    const read = ada.locator(`.page.post [data-post-id="${post.id}"]`);
    await read.getByText('Every ten minutes.').waitFor();
    expect(await read.textContent()).toContain(title);
    expect(post.contents.en_US.image?.wide?.url).toBeTruthy();

    // A copy is needed because the post is changed in place. A mere reference would compare the
    // English contents with themselves.
    const english = structuredClone(post.contents.en_US);
    await openPostInEditor(jonas, post.id);
    await addLanguage(jonas, ['Copy Existing Contents']);
    await textInput(jonas, 'title').fill('Die neue Straße');
    // The German text starts as a copy of the English one, so the typed words follow it in the
    // same paragraph.
    await write(jonas, ' Alle zehn Minuten.');
    await save(jonas);
    // Compares everything, so an edit in German that touched the English contents would fail here.
    expect(post.contents).toEqual({
      en_US: english,
      de_DE: {
        ...english,
        title: 'Die neue Straße',
        content: '<p>Every ten minutes. Alle zehn Minuten.</p>',
      },
    });

    await openPostInEditor(jonas, post.id);
    // With German removed the editor is back on English, and the next words go into that text.
    await editorOf(jonas).locator('.tab[data-key="de_DE"] .remove-language').click();
    await confirm(jonas, 'Remove it');
    await write(jonas, ' For free.');
    await save(jonas);
    expect(Object.keys(post.contents)).toEqual(['en_US']);
    await jonas.locator('.page.post').getByText('For free.').waitFor();

    await openPostInEditor(jonas, post.id);
    await pressPostOption(jonas, /^Unpublish/, 'Unpublish');
    expect(post.published).toBeUndefined();
    // Hidden pages may keep a card of the post, so only visible ones count. The wait ends when
    // none of them is left.
    await jonas.locator(`[data-post-id="${post.id}"]:visible`).first().waitFor({ state: 'detached' });
  });

  test('an update is published and deleted', async () => {
    await openNewPost(jonas, 'shift');
    await write(jonas, 'The first beacon has left.');
    await save(jonas);
    const post = newestPost();
    // No title was entered: it comes from the text. Blanks around it do not matter here.
    expect(post.contents.en_US.title?.trim()).toBe('The first beacon has left.');

    await openPostInEditor(jonas, post.id, 'update');
    await pressPostOption(jonas, /^Delete/, 'Move to trash');
    expect(state().posts.has(post.id)).toBe(false);
    await jonas.locator(`[data-post-id="${post.id}"]:visible`).first().waitFor({ state: 'detached' });
  });

  test('a contributor posts a picture, without settings, and deletes it', async () => {
    const ada = await startAs(app, options, 'ada.brandt');
    await openNewPost(ada, 'moments');
    // Without advanced settings the delete button sits in the editor itself, which is why
    // pressPostOption cannot be used for this role.
    expect(await editorOf(ada).locator('.advanced-settings').count()).toBe(0);
    await textInput(ada, 'title').fill('Sunrise over hangar 2');
    await uploadHeaderImage(ada);
    await save(ada);
    const post = newestPost();
    expect(post.contents.en_US).toMatchObject({ title: 'Sunrise over hangar 2', image: expect.anything() });
    // The default of the channel.
    expect(post.notificationChannels).toEqual(['push']);

    await openPostInEditor(ada, post.id, 'picture');
    await editorOf(ada).getByRole('button', { name: 'Delete post' }).click();
    await confirm(ada, 'Delete');
    await editorOf(ada).waitFor({ state: 'detached' });
    expect(state().posts.has(post.id)).toBe(false);
  });

  test('a content page shows its edit at once, and opens with it again', async () => {
    const text = `Changed on a ${device}.`;
    await openPageInEditor(jonas, menuId('phone-book'));
    await write(jonas, text);
    await save(jonas);
    // Nothing is reloaded between saving and this check, so the page must take over the edit by
    // itself.
    await jonas.locator('.page.staticPage').getByText(text).waitFor();
    expect(state().installations.get(installationId('phone-book'))).toMatchObject({ published: true });
    // Opens the editor a second time, which must start from the saved text and not from the one
    // loaded first.
    await pressEditorLink(jonas);
    expect(await richText(jonas).textContent()).toContain(text);
  });
});

test('a language is added by machine translation of what has just been typed, also after a failure', async () => {
  const page = await startAs(app);
  await openNewPost(page);
  // The title is not saved before the translation, so it has to be taken from the editor.
  await textInput(page, 'title').fill('Good morning');
  await editorOf(page).getByRole('button', { name: 'Add...' }).click();
  const dialog = page.getByRole('dialog', { name: 'Add language' });
  await dialog.getByRole('switch', { name: 'Copy Existing Contents' }).click();
  // Uses the keyboard where the switch above is clicked, so both ways are covered.
  await dialog.getByRole('switch', { name: 'Automatically Translate Contents' }).press('Space');
  expect(await findAccessibilityViolations(page, '.add-language-dialog')).toEqual([]);
  // Fails once. The dialog has to stay open with its switches as they are, because "OK" is simply
  // pressed again further down.
  app.demo.control({ failures: [{ path: '/api/translations', status: 503, times: 1 }] });
  await dialog.getByRole('button', { name: 'OK' }).click();
  await page.locator('.growl.error').waitFor();
  expect(await editorOf(page).locator('.tab').count()).toBe(1);

  // Listens before the click, and accepts only a successful answer, so the failed one cannot be
  // mistaken for it.
  const response = page.waitForResponse(answer => answer.url().includes('/api/translations') && answer.ok());
  await dialog.getByRole('button', { name: 'OK' }).click();
  const { contents } = await (await response).json();
  await dialog.waitFor({ state: 'detached' });
  // Compared with the answer itself, so the test needs no fixed wording of the translation.
  expect(await textInput(page, 'title').inputValue()).toBe(contents.title);

  await editorOf(page).getByRole('button', { name: 'Add...' }).click();
  // English and the language just added are all there is, so nothing is left to choose and "OK"
  // has to be disabled.
  await dialog.getByText('No additional languages are available.').waitFor();
  expect(await dialog.getByRole('button', { name: 'OK' }).isDisabled()).toBe(true);
  await page.close();
});

test('a stalled translation can be cancelled, and is not added when it arrives', async () => {
  const page = await startAs(app);
  await openNewPost(page);
  await textInput(page, 'title').fill('Good morning');
  const dialog = page.getByRole('dialog', { name: 'Add language' });
  // Holds back the translations of all three rounds together. Their answers arrive after the last
  // dialog has been cancelled.
  const release = await holdBack(page, '**/api/translations');
  for (const cancel of [
    () => dialog.getByRole('button', { name: 'Cancel' }).click(),
    () => page.keyboard.press('Escape'),
    () => page.goBack(),
  ]) {
    await editorOf(page).getByRole('button', { name: 'Add...' }).click();
    await dialog.getByRole('switch', { name: 'Copy Existing Contents' }).click();
    await dialog.getByRole('switch', { name: 'Automatically Translate Contents' }).click();
    // Cancelling makes sense only once the translation is on its way, so the request is awaited
    // before cancel() runs.
    const request = page.waitForRequest('**/api/translations');
    await dialog.getByRole('button', { name: 'OK' }).click();
    await request;
    await cancel();
    await dialog.waitFor({ state: 'detached' });
  }
  // Lets the three late answers in just before a language is added by hand, the moment at which
  // one of them could fill it or add a further tab.
  release();
  await addLanguage(page);
  // The language is empty, and can be used.
  expect(await textInput(page, 'title').inputValue()).toBe('');
  // The original language and the one added by hand. A late translation would raise the count.
  expect(await editorOf(page).locator('.tab').count()).toBe(2);
  await page.close();
});

test('once a post is being deleted, neither "Keep it" nor Escape or Back pretends to stop it', async () => {
  const id = postId('company', 5);
  const page = await startAs(app);
  await openPostInEditor(page, id);
  // Stalls requests for this post, so that the deletion stays under way while the test tries to
  // stop it.
  const release = await holdBack(page, new RegExp(`/api/posts/${id}`));
  await editorOf(page).getByRole('button', { name: 'Advanced settings' }).click();
  await editorOf(page)
    .getByRole('button', { name: /^Delete/ })
    .click();
  await confirm(page, 'Move to trash');
  const question = page.getByRole('alertdialog');
  expect(await question.getByRole('button', { name: 'Keep it' }).isDisabled()).toBe(true);
  await page.keyboard.press('Escape');
  // Twice at once, which must not close the editor beneath either.
  await page.evaluate(() => [history.back(), history.back()].length);
  // Closing would take a moment, so a check made at once would pass even if a dialog were about to
  // go.
  await page.waitForTimeout(600);
  // The two are the question and the editor beneath it.
  expect(await page.locator('.dialog.open').count()).toBe(2);
  release();
  await editorOf(page).waitFor({ state: 'detached' });
  expect(state().posts.has(id)).toBe(false);
  await page.close();
});

test('a language is copied from the chosen one', async () => {
  const { config } = state().branch;
  const { availableLocales } = config;
  // Assigns a new array instead of adding to the old one, which can then be put back untouched. It
  // happens before the sign-in, so that the client gets to know the third language.
  config.availableLocales = [...availableLocales, 'fr_FR'];
  onTestFinished(() => void Object.assign(config, { availableLocales }));
  const post = state().posts.get(postId('nord', 5))!;
  post.contents = { en_US: { title: 'Hello' }, de_DE: { title: 'Hallo' } };
  const page = await startAs(app);
  await openPostInEditor(page, post.id);
  await editorOf(page).getByRole('button', { name: 'Add...' }).click();
  const dialog = page.getByRole('dialog', { name: 'Add language' });
  await dialog.getByRole('switch', { name: 'Copy Existing Contents' }).click();
  // Chooses English and then German. The last choice has to win, so the copy must bring "Hallo"
  // and not "Hello".
  for (const name of ['English', 'German - Deutsch']) {
    await dialog.locator('.language-select').last().click();
    await dialog.getByRole('option', { name }).click();
  }
  await dialog.getByRole('button', { name: 'OK' }).click();
  await dialog.waitFor({ state: 'detached' });
  await save(page);
  expect(post.contents.fr_FR?.title).toBe('Hallo');
  await page.close();
});

test('after a change of the language, undo does not insert the text of the other one', async () => {
  const post = state().posts.get(postId('nord', 5))!;
  post.contents = { en_US: { title: 'Hello' }, de_DE: { title: 'Hallo' } };
  const page = await startAs(app);
  await openPostInEditor(page, post.id);
  const title = textInput(page, 'title');
  await editorOf(page).locator('.translation-switch').getByText('Deutsch').click();
  // Emptying the German title leaves a step that could be undone. The switch to English must drop
  // it, or undo would bring "Hallo" into the English field.
  await title.press('ControlOrMeta+a');
  await title.press('Delete');
  await editorOf(page).locator('.translation-switch').getByText('English').click();
  await title.press('ControlOrMeta+z');
  expect(await title.inputValue()).toBe('Hello');
  await page.close();
});

test('a post is saved only with a complete link for sharing', async () => {
  const page = await startAs(app);
  await openPostInEditor(page, postId('nord', 6));
  await editorOf(page).getByRole('button', { name: 'Advanced settings' }).click();
  const sharing = page.getByRole('switch', { name: /share this post/ });
  // A click toggles the switch, so it is pressed only if sharing is still off.
  if (!(await sharing.isChecked())) await sharing.click();
  const link = page.getByRole('textbox', { name: 'Other link' });
  await link.fill('www.example.com');
  await saveButton(page).click();
  await page.getByText('Please enter a complete link for sharing').first().waitFor();
  expect(await link.getAttribute('aria-invalid')).toBe('true');

  await link.fill('https://www.example.com');
  await save(page);
  const post = state().posts.get(postId('nord', 6));
  expect(post?.sharingURLs).toEqual({ default: 'https://www.example.com' });
  await page.close();
});

test('a machine translation that was only read never reaches the editor', async () => {
  const post = state().posts.get(postId('nord', 0))!;
  // The post exists in German alone, so a reader with another language is offered a translation.
  post.contents = { de_DE: { title: 'Nur auf Deutsch', content: '<p>Guten Morgen</p>' } };
  const page = await startAs(app);
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${post.id}`);
  await page.locator('.page.post').getByText('See translation').first().click();
  // The offer to go back to the original shows that the translation is on display. Opening the
  // editor earlier would prove nothing.
  await page
    .locator('.page.post')
    .getByText(/original/i)
    .first()
    .waitFor();
  await openPostInEditor(page, post.id);
  // One tab means that the translation was not taken for a language of the post, which a save
  // would then have stored.
  expect(await editorOf(page).locator('.tab .title').allTextContents()).toEqual(['Deutsch']);
  await page.close();
});

test('a save says if a colleague has unpublished the post meanwhile', async () => {
  const post = state().posts.get(postId('nord', 7))!;
  const page = await startAs(app);
  await openPostInEditor(page, post.id);
  await textInput(page, 'title').fill('Corrected');
  // Changes the backend directly while the editor is open, so the client still takes the post for
  // published until the save is answered.
  delete post.published;
  await saveButton(page).click();
  await page.locator('.growl.success').getByText('Saved, but no longer published').waitFor();
  expect(post.contents.en_US.title).toBe('Corrected');
  await page.close();
});

test('who presses "Save" and edits the source while the newest version loads does not lose it', async () => {
  app.demo.control({ flags: '+outdated_content_warning' });
  onTestFinished(() => void app.demo.control({ flags: '-outdated_content_warning' }));
  const post = state().posts.get(postId('nord', 8))!;
  const page = await startAs(app);
  await openPostInEditor(page, post.id);
  // The flag makes a save fetch the newest version first. Holding that request back opens the gap
  // in which the source is edited.
  const release = await holdBack(page, new RegExp(`/api/posts/${post.id}`));
  await saveButton(page).click();
  await editorOf(page).getByRole('button', { name: 'Source code' }).click();
  const source = page.getByRole('dialog', { name: 'Source code' });
  await source.getByRole('textbox').click();
  // Typed while the first save is still waiting. The text is in the source dialog, not yet in the
  // editor.
  await page.keyboard.type('Typed late');
  release();
  // An editor that has saved closes by then.
  await page.waitForTimeout(1000);
  // Hands the source over to the editor, which must still be there: the first save may not have
  // closed it. The second save then stores the text.
  await source.getByRole('button', { name: 'OK' }).click();
  await save(page);
  expect(post.contents.en_US.content).toContain('Typed late');
  await page.close();
});
