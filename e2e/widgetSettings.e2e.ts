/** Adds each widget and block in the editor, configures and saves it, and checks what readers and editors then see. */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId } from '../demo/ids';
import { phone } from './support/app';
import { appForFile } from './support/appForFile';
import {
  closeButton,
  editorOf,
  openPostInEditor,
  pressEditorLink,
  richText,
  save,
  startAs,
} from './support/editor';
import {
  editPageWith,
  openFromMenu,
  openSettings,
  PAGE_MENU_ID,
  placed,
  settingsDialog,
  storedHTML,
  toolbarButton,
} from './support/widgets';

/**
 * Runs the demo app in a browser and works through a table with one row per widget or block. A row
 * says how to open its dialog, what to set there, and what to expect in the stored markup and on a
 * phone. The last test takes each row through the same cycle: insert after the text "Before",
 * configure, save, look as a reader, reopen, compare. Two smaller tests check that the menu offers
 * nothing without a row, and that a failed search can be repeated. `app` is shared by the tests,
 * and some helpers read or overwrite its backend state directly.
 */
const app = appForFile();

/**
 * One run of the last test. `entry` is also the title of that test and the name that the menu test
 * looks for. Callbacks that are left out fall back to the add-widget menu and to the settings of
 * the first placed widget.
 */
interface Row {
  /** The entry of the add-widget menu. Not used if there is `open`. */
  entry: string;
  /** Opens the dialog for a new widget. */
  open?(page: Page): Promise<Locator>;
  /** Opens the dialog for an existing widget, if the widget's menu does not. */
  reopen?(page: Page): Promise<Locator>;
  /**
   * If absent, the test assumes true: it fills in the field "Title" and expects readers to see
   * that heading.
   */
  hasTitle?: false;
  /** Whether the stored markup has the attributes with which the editor prevents typing in it. */
  isStoredLocked?: true;
  /** Only available in articles, not on pages. */
  isInArticle?: true;
  /** Values of text fields by label. The dialog must show them again when it is reopened. The title is always added. */
  texts?: Record<string, string>;
  /** Changes other settings in the dialog, before the texts are filled in. */
  configure?(dialog: Locator, page: Page): Promise<unknown>;
  /** A part of the expected stored markup. */
  stored: string;
  /** A selector for an element that readers must see on a phone. */
  shown: string;
  /** A text that the dialog must show when it is reopened. */
  reopened?: string;
}

/**
 * Options are searched in the whole page, so it does not matter whether the list is rendered
 * inside the dialog. Names match by substring, hence `first()`: several matches would make the
 * click fail.
 */
const choose = async (dialog: Locator, label: string, option: string) => {
  await dialog.getByRole('combobox', { name: label }).fill(option);
  await dialog.page().getByRole('option', { name: option }).first().click();
};

/** New lists start with three items. */
async function keepOneItem(dialog: Locator) {
  // Goes from the end, so that removing one item cannot change the number of the other one still
  // to be removed.
  for (const position of [3, 2])
    await dialog.getByRole('button', { name: `Remove item ${position}` }).click();
}

/**
 * A screenshot is a real PNG of some size, so no image file has to be kept for the tests. The
 * Gallery row relies on the name `photo.png`.
 */
const takePhoto = async (dialog: Locator) => ({
  name: 'photo.png',
  mimeType: 'image/png',
  buffer: await dialog.page().screenshot(),
});

async function uploadImage(dialog: Locator) {
  await dialog.locator('input[type="file"]').setInputFiles(await takePhoto(dialog));
  // The crop button is the sign that the dialog has taken the image. Confirming earlier could save
  // the widget without it.
  await dialog.getByRole('button', { name: 'Crop image' }).waitFor();
}

/** For elements that are added and edited with the same toolbar button. */
function fromToolbar(button: string, dialog: string, selector: string): Partial<Row> {
  const open = async (page: Page) => {
    await toolbarButton(page, button).click();
    return page.locator(dialog);
  };
  // Clicking the element first selects it, so the same toolbar button then edits it instead of
  // adding another.
  const reopen = async (page: Page) => {
    await richText(page).locator(selector).first().click();
    return open(page);
  };
  return { open, reopen, hasTitle: false, isStoredLocked: true };
}

async function openAdvanced(dialog: Locator) {
  // `expanded: false` matches only a collapsed section. If it were open already, the click would
  // time out instead of silently closing it.
  await dialog.getByRole('button', { name: 'Advanced', expanded: false }).click();
}

const toggle = (dialog: Locator, name: string) => dialog.getByRole('switch', { name, exact: true }).click();

/**
 * `stored` is compared as a literal substring, so attributes listed together must be adjacent and
 * in that order. `shown` is resolved inside the reader's rich text. Values with `&` or `<` check
 * that special characters survive the way through the markup, because readers must see them
 * unchanged.
 */
const rows: Row[] = [
  {
    entry: 'Infobox',
    // "Warning" becomes `warning` in the stored type and in the attribute of the reader's block.
    // The blank line in the text starts a new paragraph, so the first `p` is exactly "Salt &
    // grit".
    configure: dialog => dialog.getByRole('radio', { name: 'Warning' }).check(),
    texts: { 'Infobox title': 'Ice & snow', 'Infobox text': 'Salt & grit\n\nWalk slowly' },
    stored: 'data-widget-conf-type="warning"',
    shown: 'infobox-block[type="warning"] p:text-is("Salt & grit")',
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
      // Must be registered before the file is set, or a fast response would be missed.
      const uploaded = dialog.page().waitForResponse(response => response.request().method() === 'POST');
      await dialog.locator('input[type="file"]').setInputFiles(file);
      await (await uploaded).finished();
      // Waiting for a progress bar to go is also satisfied if it has not appeared yet, so this is
      // only reliable after the upload's response.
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
    async configure(dialog) {
      await choose(dialog, 'Source', 'Around the sites');
      await openAdvanced(dialog);
      await dialog.getByRole('combobox', { name: 'Effect' }).selectOption('fade');
      // A click flips a switch. The expected `show-dots="false"` therefore depends on the dots
      // being on in a new widget.
      for (const name of ['Show dots', 'Show teaser']) await toggle(dialog, name);
    },
    texts: { 'Number of posts': '2' },
    stored: 'data-widget-conf-limit="2"',
    shown: 'news-slider-block[effect="fade"][show-dots="false"] .slide-post',
    reopened: 'Around the sites',
  },
  {
    entry: 'News feed',
    async configure(dialog) {
      await dialog.getByRole('radio', { name: 'Channel', exact: true }).check();
      await choose(dialog, 'Source', 'Company news');
      // Chosen here because `configure` runs before the texts, and "Number of posts" belongs to
      // this option.
      await dialog.getByRole('radio', { name: 'Limit number of posts' }).check();
      await openAdvanced(dialog);
      await toggle(dialog, 'Link to news source');
      await dialog.getByRole('radio', { name: 'Standard' }).check();
    },
    texts: { 'Number of posts': '2', 'Skip posts': '1', 'Link text': 'News & more' },
    stored: 'data-widget-conf-post-highlighting="first"',
    shown: '.news-feed-widget:has(.feed-post) > a:text-is("News & more")',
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
      // Home moves a slider to its minimum, so the stored zone is 0, and the reader's image gets
      // the position `0% 50%`.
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
      // Comes before the upload: `setInputFiles` fails if its locator matches several inputs, as
      // it could with three items.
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
    texts: { 'Link title': 'R&D <north>', Link: 'mailto:help@kvor.example' },
    stored: 'data-widget-conf-type="list"',
    shown: '.widget-on-card > .type-list a[href="mailto:help@kvor.example"]:text-is("R&D <north>")',
  },
  {
    entry: 'Link tiles',
    async configure(dialog, page) {
      await keepOneItem(dialog);
      await dialog.getByRole('combobox', { name: 'Icon' }).press('ArrowDown');
      // Which icon this is does not matter. Readers must only see some icon right before the link.
      await page.getByRole('option').nth(3).click();
    },
    texts: { 'Link title': 'Canteen', Link: 'https://kvor.example/menu' },
    stored: 'data-widget-conf-secondary-column-mode="true"',
    shown: '.type-tiles .icon + a[href="https://kvor.example/menu"]',
  },
  {
    entry: 'Group subscription',
    // Takes whichever group comes first, so `stored` checks only that there is a group ID. "Count
    // <me>" begins both labels, so `shown` matches whether or not the reader is a member.
    async configure(dialog, page) {
      await dialog.getByRole('combobox').click();
      await page.getByRole('option').first().click();
    },
    texts: { 'Join Group Label': 'Count <me> in', 'Leave Group Label': 'Count <me> out' },
    stored: 'group-id="',
    shown: 'group-subscription-block button:has-text("Count <me>")',
  },
  {
    entry: 'Plugin',
    async configure(dialog, page) {
      await dialog.getByRole('combobox', { name: 'Plugin' }).press('ArrowDown');
      await page.getByRole('option', { name: 'Fault reports' }).click();
      // The label of this field contains the name of the plugin, so the plugin must be chosen
      // first. The stored markup is checked for the desktop height of 640, the reader's frame for
      // the 520 of a phone.
      await choose(dialog, 'Select a Fault reports', 'Faults at Plant South');
      await toggle(dialog, 'Enable Scrolling');
    },
    texts: { 'Height on Desktop': '640', 'Height on Mobile': '520' },
    stored: 'data-widget-conf-height="640"',
    shown: 'plugin-block iframe[title="Faults at Plant South"][style*="520px"][scrolling="no"]',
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
  {
    entry: 'Section',
    async open(page) {
      await toolbarButton(page, 'Sections').click();
      await toolbarButton(page, 'Section 66-33').click();
      // The section is inserted without a dialog. Text goes into its last editable part before the
      // settings are opened, because the keyboard types wherever the focus is.
      await placed(page).locator('[contenteditable="true"]').last().click();
      await page.keyboard.type('Aside');
      return openSettings(page, placed(page).first());
    },
    hasTitle: false,
    texts: { 'Section title': 'Side by side' },
    stored: '66-33',
    shown: '.section-wrapper:has-text("Side by side") :text("Aside")',
  },
  {
    entry: 'Animation',
    isInArticle: true,
    hasTitle: false,
    // Readers get the animation as a direct child of the body, outside the text in which `shown`
    // is resolved. Its XPath therefore climbs to the body first.
    async configure(dialog, page) {
      await dialog.getByRole('combobox').press('ArrowDown');
      await page.getByRole('option', { name: 'Snow' }).click();
    },
    async reopen(page) {
      await richText(page).locator('.animation-editor').first().dblclick();
      return settingsDialog(page);
    },
    stored: '<animation-block type="snow"',
    shown: 'xpath=/ancestor::body/*[@class="animation-wrapper"]',
    reopened: 'Snow',
  },
  {
    entry: 'Gallery',
    ...fromToolbar('Add or edit image gallery', '.dialog.add-gallery', '.picture-gallery'),
    async configure(dialog) {
      await dialog.getByRole('radio', { name: 'Slideshow' }).check();
      // The wait must start before the click that opens the file chooser, or the event could be
      // missed.
      const chooser = dialog.page().waitForEvent('filechooser');
      await dialog.locator('.dropzone').click();
      await (await chooser).setFiles(await takePhoto(dialog));
      await dialog.getByRole('button', { name: 'Edit title: photo.png' }).waitFor();
    },
    stored: 'data-type="slideshow"',
    shown: '.picture-gallery-widget .picture-gallery-figure',
    reopened: 'photo.png',
  },
  {
    entry: 'Video',
    ...fromToolbar('Add or edit video', '.dialog.video-dialog', '.video'),
    async configure(dialog) {
      await dialog.locator('.choose-external').click();
      await dialog.locator('.input-group.file input').fill('https://kvor.example/flight.mp4');
    },
    stored: 'data-url="https://kvor.example/flight.mp4"',
    shown: '.video .play',
  },
];

const field = (dialog: Locator, label: string) =>
  dialog.getByLabel(label, { exact: true }).and(dialog.locator('input, textarea')).first();

/** Returns the state of all visible controls. */
const readControls = (dialog: Locator) =>
  dialog
    .locator('input:not([type="file"]), textarea, select')
    .filter({ visible: true })
    .evaluateAll((controls: HTMLInputElement[]) =>
      controls.map(({ type, checked, value }) => (['checkbox', 'radio'].includes(type) ? checked : value)),
    );

async function confirm(dialog: Locator) {
  await dialog.locator('button[type="submit"], .ok-button').click();
  // A dialog that rejects its values stays open, so the test fails here and not at a later step.
  await dialog.waitFor({ state: 'detached' });
}

/**
 * Marks the place for the cursor, and identifies the right text on the reader's side.
 */
const BEFORE = '<p>Before</p>';

async function editHost(isArticle?: boolean) {
  if (!isArticle) {
    const page = await editPageWith(app, BEFORE);
    return { page, path: `/content/page/${PAGE_MENU_ID}`, getHTML: () => storedHTML(app) };
  }
  const post = [...app.demo.backend.state.posts.values()].find(
    ({ channelID, published }) => channelID === installationId('company') && published,
  )!;
  // Changed before the app starts, so that the editor already loads this content.
  post.contents.en_US!.content = BEFORE;
  const page = await startAs(app);
  await openPostInEditor(page, post.id);
  // Looks the post up again at each call, so the result is right even if saving replaces the
  // object.
  const getHTML = () => app.demo.backend.state.posts.get(post.id)?.contents.en_US?.content;
  return { page, path: `/content/news/article/${post.id}`, getHTML };
}

test('each entry of the add-widget menu has a row', async () => {
  for (const isArticle of [false, true]) {
    const { page } = await editHost(isArticle);
    await toolbarButton(page, 'Add widget').click();
    const menu = page.getByRole('dialog', { name: 'Add Widget' });
    await menu.waitFor();
    const names = (await menu.ariaSnapshot()).match(/(?<=button ")[^"]+/g);
    // Only menu buttons without a row are reported, so rows that are opened in another way do no
    // harm. "Cancel" is the one button that is not an entry.
    expect(names?.filter(name => !rows.some(({ entry }) => entry === name))).toEqual(['Cancel']);
    await page.context().close();
  }
});

test('a search that failed says so, and can be repeated', async () => {
  const page = await editPageWith(app, BEFORE);
  for (const [entry, option] of [
    ['User profile', 'Ada Brandt'],
    ['Group subscription', 'First aiders'],
    ['Plugin', 'Fault reports'],
  ]) {
    // Blocked only once the page has loaded, so that just the dialog's requests fail.
    await page.route('**/api/**', route => route.abort());
    const dialog = await openFromMenu(page, entry);
    await dialog.getByRole('combobox').press('ArrowDown');
    const retry = dialog.getByRole('option', { name: 'Try again' });
    await retry.waitFor();
    // The block must be lifted before the retry, or that would fail too.
    await page.unrouteAll();
    await retry.click();
    await dialog.getByRole('option', { name: option }).click();
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    await dialog.waitFor({ state: 'detached' });
  }
  await page.context().close();
});

test.each(rows)('$entry', async ({ entry, configure, stored, shown, reopened, hasTitle = true, ...row }) => {
  const { page, path, getHTML } = await editHost(row.isInArticle);
  await richText(page).getByText('Before').click();
  await page.keyboard.press('End');

  const dialog = await (row.open?.(page) ?? openFromMenu(page, entry));
  await configure?.(dialog, page);
  const texts = { ...(hasTitle && { Title: 'Good to know' }), ...row.texts };
  for (const [label, text] of Object.entries(texts)) await field(dialog, label).fill(text);
  // Taken before confirming, as the state that the reopened dialog must show again.
  const controls = await readControls(dialog);
  await confirm(dialog);
  // Matches the different forms in which the editor shows new elements. Saving waits until one is
  // there.
  await placed(page, '[data-react-src], .mceNonEditable, animation-block').first().waitFor();
  await save(page);

  const html = getHTML();
  expect(html).toContain(stored);
  // These are traces of the editor itself, which must not reach the stored content.
  expect(html).not.toMatch(/data-react|data-mce|data-in-range|overlay-menu|stored-markup/);
  if (!row.isStoredLocked) expect(html).not.toMatch(/mceNonEditable|contenteditable/);
  const reader = await startAs(app, phone, 'ada.brandt');
  await reader.evaluate(path => NavigationMgr.goTo(path), path);
  const text = reader.locator('.rich-text', { hasText: 'Before' }).first();
  await text.locator(shown).first().waitFor();
  if (hasTitle) await text.getByRole('heading', { name: 'Good to know' }).waitFor();
  await reader.context().close();

  await pressEditorLink(page);
  await (row.reopen?.(page) ?? openSettings(page, placed(page).first()));
  // A locator is resolved anew at each use, so the one from the first opening also finds the
  // reopened dialog.
  await dialog.waitFor();
  const collapsed = dialog.getByRole('button', { name: /Advanced|Layout:/, expanded: false });
  // `readControls` skips hidden controls, so a section that was open when `controls` was read must
  // be expanded again for the lists to be equal.
  if (await collapsed.count()) await collapsed.click();
  // Polls because values may still be loading when the dialog appears.
  await expect.poll(() => readControls(dialog)).toEqual(controls);
  if (reopened) await dialog.getByText(reopened).first().waitFor();
  // OK without changes is not an edit, so the editor must close without asking.
  await confirm(dialog);
  await closeButton(page).click();
  await editorOf(page).waitFor({ state: 'detached' });
  await page.context().close();
});
