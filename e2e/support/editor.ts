/** Opens the editor, and uses its form and fields. */
import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import { installationId } from '../../demo/data/installations';
import { desktop, type TestApp } from './app';
import { signIn } from './signIn';

/** Opens the app, signs the user in, and waits until the start is complete. The default user may edit everything. */
export async function startAs(
  app: TestApp,
  options: BrowserContextOptions = desktop,
  userName = 'jonas.weber',
) {
  const page = await app.open('/', options);
  await signIn(page, userName);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  return page;
}

/** The editor is a dialog on a desktop, and an overlay on a phone. */
export const editorOf = (page: Page) => page.locator('.editor-dialog, .page.editor');
export const saveButton = (page: Page) =>
  editorOf(page).locator('> .dialog-inner > .dialog-buttons > .ok-button, .header-button-editor-save');
export const closeButton = (page: Page) =>
  editorOf(page).locator('> .dialog-inner > .dialog-buttons > .cancel-button, .header-button-editor-close');
export const textInput = (page: Page, slug: string) =>
  editorOf(page).locator(`.editor-field-${slug} .editor-field-input`);
export const richText = (page: Page): Locator =>
  editorOf(page).frameLocator('[data-item-slug="content"] iframe').locator('body');

/** Waits until the form is complete, and is not blocked by a starting rich-text editor or an upload. */
export async function waitForForm(page: Page) {
  await editorOf(page).locator('.form.editor .translation-switch:not(.disabled)').waitFor();
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
}

/** Creates a post in a channel: "company" has articles, "moments" has pictures, and "shift" has updates. */
export async function openNewPost(page: Page, channel = 'company') {
  await page.evaluate(
    id => NavigationMgr.goTo(`/content/news/archive/${id}/posts/0`),
    installationId(channel),
  );
  await page.locator(`.page.archive-${installationId(channel)}`).waitFor();
  await pressEditorLink(page);
}

export async function openPostInEditor(page: Page, id: string, kind = 'article') {
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/${kind}/${id}`);
  await page.locator(`.page.post .feed-post[data-post-id="${id}"]`).waitFor();
  await pressEditorLink(page);
}

export async function openPageInEditor(page: Page, menuItemID: string) {
  await page.evaluate(id => NavigationMgr.goTo(`/content/page/${id}`), menuItemID);
  await page.locator('.page.staticPage .rich-text').waitFor();
  await pressEditorLink(page);
}

/** Presses "Edit" or "New post" in the header of the topmost page. */
export async function pressEditorLink(page: Page) {
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
  await page.locator('.header-button-admin-link:visible, .header-button-create-post:visible').last().click();
  await waitForForm(page);
}

/** Saves, confirms that readers are notified if the app asks, and waits until the editor has closed. */
export async function save(page: Page) {
  await saveButton(page).click();
  const confirmation = page.getByRole('alertdialog', { name: 'Notify readers?' });
  await confirmation.or(page.locator('.growl.success')).first().waitFor();
  if (await confirmation.isVisible()) await confirmation.getByRole('button', { name: 'Continue' }).click();
  await editorOf(page).waitFor({ state: 'detached' });
}

/** Uses a screenshot as the file. */
export async function pickHeaderImage(page: Page) {
  const file = { name: 'header.png', mimeType: 'image/png', buffer: await page.screenshot({ scale: 'css' }) };
  const chooser = page.waitForEvent('filechooser');
  await editorOf(page).locator('.editor-field-image .file-upload > .input').click();
  await (await chooser).setFiles(file);
}

export async function uploadHeaderImage(page: Page) {
  await pickHeaderImage(page);
  await editorOf(page).locator('.editor-field-image img[src*="/media/"]').first().waitFor();
  await waitForForm(page);
}

/** Adds the first language that the dialog offers. */
export async function addLanguage(page: Page, switches: string[] = []) {
  await editorOf(page).getByRole('button', { name: 'Add...' }).click();
  const dialog = page.getByRole('dialog', { name: 'Add language' });
  for (const name of switches) await dialog.getByRole('switch', { name }).click();
  await dialog.getByRole('button', { name: 'OK' }).click();
  await dialog.waitFor({ state: 'detached' });
}
