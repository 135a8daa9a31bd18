/** Every widget and block of the add-widget menu: inserted, configured, saved, read, and opened again. */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startApp, type TestApp } from './support/app';
import { closeButton, editorOf, pressEditorLink, richText, save } from './support/editor';
import {
  confirmSettings,
  editPageWith,
  openFromMenu,
  openSettings,
  placed,
  storedHTML,
} from './support/widgets';

let app: TestApp;
beforeAll(async () => {
  app = await startApp();
});
afterAll(() => app.close());

interface Row {
  /** The entry of the menu. */
  entry: string;
  /** Text fields by their label: filled in, and expected again when the dialog is reopened. The title is added. */
  texts?: Record<string, string>;
  /** Whatever else the dialog needs; runs before the texts are filled in. */
  configure?(dialog: Locator, page: Page): Promise<unknown>;
  /** A part of the stored markup. */
  stored: string;
  /** What readers see: a selector inside the page's text. */
  shown: string;
  /** A text that the reopened dialog shows. */
  reopened?: string;
}

const choose = async (dialog: Locator, label: string, option: string) => {
  await dialog.getByRole('combobox', { name: label }).fill(option);
  await dialog.page().getByRole('option', { name: option }).first().click();
};

/** Of the three that a new list starts with. */
async function keepOneItem(dialog: Locator) {
  for (const position of [3, 2])
    await dialog.getByRole('button', { name: `Remove item ${position}` }).click();
}

async function uploadImage(dialog: Locator) {
  const file = { name: 'photo.png', mimeType: 'image/png', buffer: await dialog.page().screenshot() };
  await dialog.locator('input[type="file"]').setInputFiles(file);
  await dialog.getByRole('button', { name: 'Crop image' }).waitFor();
}

const rows: Row[] = [
  {
    entry: 'Infobox',
    stored: 'data-widget-type="Infobox"',
    shown: 'infobox-block',
  },
  {
    entry: 'Accordion',
    configure: dialog => dialog.getByPlaceholder('Panel title').fill('Holidays'),
    stored: '<div data-title="">Holidays</div>',
    shown: 'accordion-block :text("Holidays")',
  },
  {
    entry: 'Button',
    texts: { Label: 'Book now', Target: 'https://travel.kvor.example/' },
    stored: 'data-widget-conf-href="https://travel.kvor.example/"',
    shown: 'a[href="https://travel.kvor.example/"]:has-text("Book now")',
  },
  {
    entry: 'File list',
    async configure(dialog) {
      const file = { name: 'rota.txt', mimeType: 'text/plain', buffer: Buffer.from('Monday') };
      const uploaded = dialog.page().waitForResponse(response => response.request().method() === 'POST');
      await dialog.locator('input[type="file"]').setInputFiles(file);
      await (await uploaded).finished();
      await dialog.getByRole('progressbar').waitFor({ state: 'detached' });
    },
    stored: 'data-widget-type="FileList"',
    shown: 'file-list-block :text("rota")',
  },
  {
    entry: 'User profile',
    configure: dialog => choose(dialog, 'User', 'Hannah Schreiber'),
    stored: 'data-widget-type="UserProfile"',
    shown: 'user-profile-block :text("Hannah Schreiber")',
    reopened: 'Hannah Schreiber',
  },
  {
    entry: 'News stage',
    configure: dialog => choose(dialog, 'Source', 'Around the sites'),
    texts: { 'Number of posts': '2' },
    stored: 'data-widget-conf-limit="2"',
    shown: 'news-slider-block .slide-post',
    reopened: 'Around the sites',
  },
  {
    entry: 'News feed',
    async configure(dialog) {
      await dialog.getByRole('radio', { name: 'Channel', exact: true }).check();
      await choose(dialog, 'Source', 'Company news');
    },
    stored: 'data-widget-conf-endless-scrolling="true"',
    shown: '.news-feed-widget .feed-post',
    reopened: 'Company news',
  },
  {
    entry: 'Create post',
    async configure(dialog) {
      await choose(dialog, 'Post to', 'Around the sites');
      await dialog.getByRole('radio', { name: 'Anchored on Page' }).check();
    },
    texts: { 'Prompt Text': 'Tell us' },
    stored: 'data-widget-conf-type="field"',
    shown: '.create-post-widget button:has-text("Tell us")',
    reopened: 'Around the sites',
  },
  {
    entry: 'Static content',
    async configure(dialog) {
      await dialog.getByRole('button', { name: 'No color' }).click();
      await dialog.getByLabel('Color code').fill('#fdf3dc');
      await dialog.getByLabel('Color code').press('Enter');
    },
    stored: 'data-widget-conf-background-color="#fdf3dc" data-widget-conf-design="2"',
    shown: '.widget-on-card > .static-content-widget[style*="background-color"]',
    reopened: '#fdf3dc',
  },
  {
    entry: 'Hero image',
    async configure(dialog) {
      await uploadImage(dialog);
      await dialog.getByRole('slider', { name: 'Mobile zone' }).press('Home');
    },
    stored: 'data-widget-conf-mobile-zone="0"',
    shown: '.hero-image-widget [style*="c_crop"][style*="0% 50%"]',
  },
  {
    entry: 'Navigation',
    configure: dialog => dialog.getByRole('switch', { name: 'Show icons' }).click(),
    stored: 'data-widget-conf-show-icons="false" data-widget-conf-expandable-folders="true"',
    shown: '.navigation-widget .navigation-row.current',
  },
  {
    entry: 'Portfolio',
    async configure(dialog) {
      await keepOneItem(dialog);
      await uploadImage(dialog);
    },
    texts: { 'Panel title': 'R&D <north>', Url: 'https://lab.kvor.example/' },
    stored: 'data-panel-link="https://lab.kvor.example/"',
    shown: '.portfolio-widget a:has(img[src*="c_crop"]):has-text("R&D <north>")',
  },
  {
    entry: 'Link list',
    configure: keepOneItem,
    texts: { 'Link title': 'Write to us', Link: 'mailto:help@kvor.example' },
    stored: 'data-widget-conf-type="list"',
    shown: '.widget-on-card > .type-list a[href="mailto:help@kvor.example"]',
  },
  {
    entry: 'Link tiles',
    async configure(dialog, page) {
      await keepOneItem(dialog);
      await dialog.getByRole('combobox', { name: 'Icon' }).press('ArrowDown');
      await page.getByRole('option').nth(3).click();
    },
    texts: { 'Link title': 'Canteen', Link: 'https://kvor.example/menu' },
    stored: 'data-widget-conf-secondary-column-mode="true"',
    shown: '.type-tiles .icon + a[href="https://kvor.example/menu"]',
  },
  {
    entry: 'Group subscription',
    async configure(dialog, page) {
      await dialog.getByRole('combobox').click();
      await page.getByRole('option').first().click();
    },
    stored: 'group-id="',
    shown: 'group-subscription-block button',
  },
  {
    entry: 'Plugin',
    async configure(dialog, page) {
      await dialog.getByRole('combobox', { name: 'Plugin' }).press('ArrowDown');
      await page.getByRole('option', { name: 'Fault reports' }).click();
      await choose(dialog, 'Select a Fault reports', 'Faults at Plant South');
    },
    texts: { 'Height on Desktop': '520' },
    stored: 'data-widget-conf-height="520"',
    shown: 'plugin-block iframe[title="Faults at Plant South"][style*="520px"]',
    reopened: 'Faults at Plant South',
  },
  {
    entry: 'Embedded page',
    texts: { 'Target URL': 'https://weather.kvor.example/', 'Height on Mobile': '250' },
    stored: 'height="600" height-mobile="250" enable-interaction="true" enable-scrolling="true"',
    shown: 'embedded-block iframe[src="https://weather.kvor.example/"]',
  },
  {
    entry: 'Shuttle departures',
    configure: dialog => choose(dialog, 'Stop', 'Harbour gate'),
    texts: { 'Number of departures': '2' },
    stored: 'stop="Harbour gate"',
    shown: 'valley-departures :text("From Harbour gate")',
    reopened: 'Harbour gate',
  },
];

const field = (dialog: Locator, label: string) =>
  dialog.getByLabel(label, { exact: true }).and(dialog.locator('input, textarea')).first();

test.each(rows)('$entry', async ({ entry, configure, stored, shown, reopened, ...row }) => {
  const texts = Object.entries({ Title: 'Good to know', ...row.texts });
  const page = await editPageWith(app, '<p>Before</p>');
  await richText(page).getByText('Before').click();
  await page.keyboard.press('End');

  const dialog = await openFromMenu(page, entry);
  await configure?.(dialog, page);
  for (const [label, text] of texts) await field(dialog, label).fill(text);
  await confirmSettings(page);
  await placed(page).first().waitFor();
  await save(page);

  const html = storedHTML(app);
  expect(html).toContain(stored);
  expect(html).not.toMatch(/data-react|data-mce|mceNonEditable|contenteditable|overlay-menu|stored-markup/);
  const text = page.locator('.page.staticPage .rich-text').first();
  await text.locator(shown).first().waitFor();
  await text.getByRole('heading', { name: 'Good to know' }).waitFor();

  await pressEditorLink(page);
  await openSettings(page, placed(page).first());
  for (const [label, value] of texts) expect(await field(dialog, label).inputValue()).toBe(value);
  if (reopened) await dialog.getByText(reopened).first().waitFor();
  // OK without a change is no edit, so the editor closes without asking.
  await confirmSettings(page);
  await closeButton(page).click();
  await editorOf(page).waitFor({ state: 'detached' });
  await page.close();
});
