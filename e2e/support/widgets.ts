/** Adds and edits widgets in the editor. */
import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import { installationId, menuId } from '../../demo/ids';
import type { TestApp } from './app';
import { editorOf, openPageInEditor, richText, startAs } from './editor';

/** The demo page that the tests edit. */
const SLUG = 'working-here';
export const PAGE_MENU_ID = menuId(SLUG);

export const storedPage = (app: TestApp) => app.demo.backend.state.installations.get(installationId(SLUG));

function getPageContent(app: TestApp) {
  const content = storedPage(app)?.contents?.en_US;
  if (!content) throw new Error('The demo page is missing.');
  return content;
}

/** The page's English content in the backend. */
export const storedHTML = (app: TestApp) => getPageContent(app).content ?? '';

/** Opens a page with this content in the editor. */
export async function editPageWith(app: TestApp, html: string, options?: BrowserContextOptions) {
  getPageContent(app).content = html;
  const page = await startAs(app, options);
  await openPageInEditor(page, PAGE_MENU_ID);
  return page;
}

export const toolbarButton = (page: Page, name: string) =>
  editorOf(page).locator('.tox-toolbar').getByRole('button', { name, exact: true });

/** The open settings dialog of a widget or block. */
export const settingsDialog = (page: Page) =>
  page.locator('.modal-overlay > [role="dialog"]', { has: page.locator('form') });

/** Chooses an entry of the add-widget menu, and returns its dialog. */
export async function openFromMenu(page: Page, entry: string): Promise<Locator> {
  await toolbarButton(page, 'Add widget').click();
  await page
    .getByRole('dialog', { name: 'Add Widget' })
    .getByRole('button', { name: entry, exact: true })
    .click();
  await settingsDialog(page).waitFor();
  return settingsDialog(page);
}

export async function confirmSettings(page: Page) {
  await settingsDialog(page).getByRole('button', { name: 'OK', exact: true }).click();
  await settingsDialog(page).waitFor({ state: 'detached' });
}

/** Finds widgets, and blocks that do not belong to a widget. Excludes the editor's hidden copy of the selection. */
export const placed = (page: Page, selector = '[data-react-src], .connected.mceNonEditable') =>
  richText(page).locator(`:is(${selector}):not(.mce-offscreen-selection *)`);

const menuButtons = {
  edit: '[data-operation-type="edit"], .context-action-edit',
  'toggle-card': '[data-operation-type="toggle-card"], .context-action-toggle-card',
  delete: '[data-operation-type="delete"], .context-action-delete',
};

/** Selects a widget or block with a click on its edge. */
export const selectWidget = (widget: Locator) => widget.click({ position: { x: 3, y: 3 } });

/** Selects a widget or block, and presses a button of its menu. */
export async function pressMenuButton(widget: Locator, operation: keyof typeof menuButtons) {
  await selectWidget(widget);
  await widget.locator(menuButtons[operation]).last().click();
}

export async function openSettings(page: Page, widget: Locator): Promise<Locator> {
  await pressMenuButton(widget, 'edit');
  await settingsDialog(page).waitFor();
  return settingsDialog(page);
}
