/** The start page and the pages of the plants: columns, links, the navigation tree and the slideshow. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { files, profile } from '../demo/data/widgetPages/blocks';
import { section } from '../demo/data/widgetPages/layoutMarkup';
import { widget } from '../demo/data/widgetPages/markup';
import { menuId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { signIn } from './support/signIn';
import { storedPage } from './support/widgets';

const app = appForFile({ flags: '+accessibility' });

const textOf = (page: Page, slug: string) =>
  page.locator(`.staticPage.plugin-${menuId(slug)} .rich-text`).first();

/**
 * Navigates inside the running app, without loading it again. The wait for the first widget must
 * come before the count: on a page that is not rendered yet, the number of `data-widget-src`
 * elements is zero as well.
 */
async function goTo(page: Page, slug: string) {
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${menuId(slug)}`);
  const text = textOf(page, slug);
  await text.locator('.content-widget').first().waitFor();
  await becomes(() => text.locator('[data-widget-src]').count(), 0);
}

/**
 * Signs in at the root address and goes to the page from there. The navigation waits until
 * `NavigationMgr` reports its sidebar. A test that changes stored content has to do so before this
 * call.
 */
async function openPage(slug: string, options: BrowserContextOptions = desktop) {
  const page = await app.open('/', options);
  await signIn(page);
  await page.waitForFunction(() => NavigationMgr.hasSidebar);
  await goTo(page, slug);
  return page;
}

/** Returns the number of columns in the first row of the page's first section. */
const countSideBySide = (page: Page) =>
  page
    .locator('.ui-commons__section__wrapper')
    .first()
    .evaluate(({ children }) => {
      // Columns in one row have the same top edge, and wrapped ones lie lower. With four columns
      // in two rows, two tops equal the first, so the result is 2. In a single column only the
      // first equals itself, which gives 1.
      const tops = [...children].map(column => column.getBoundingClientRect().top);
      return tops.filter(top => top === tops[0]).length;
    });

const readCounter = (page: Page) => page.locator('.swiper-counter').textContent();

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('the start page greets the reader and its tiles lead into the app: %s', async (_, device) => {
  const page = await openPage('start', device);
  await page.getByRole('heading', { name: 'Good to see you, Ada' }).waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // Next to the label, because the whole tile is a link.
  await page.locator('.type-tiles li', { hasText: 'Canteen' }).click({ position: { x: 12, y: 12 } });
  await textOf(page, 'canteen-week').waitFor();
});

test('four columns become two, then one', async () => {
  const page = await openPage('plant-nord');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // One page is resized from wide to narrow, so the columns must follow the window without a
  // reload.
  for (const [width, count] of [
    [1440, 4],
    [1200, 2],
    [880, 1],
  ]) {
    await page.setViewportSize({ width, height: 900 });
    await becomes(() => countSideBySide(page), count);
  }
});

test('quarter columns show whole names', async () => {
  // The stored content is replaced before the page is opened, so its first rendering already has
  // the four quarter columns.
  const contents = storedPage(app)!.contents!;
  contents.en_US!.content = section('25-25-25-25', [
    widget('FileList', { onCard: true }, files(['Plan', 'Timetable', 'All buses', 5])),
    widget('Infobox', {}, '<h1>Information</h1>'),
    profile('Mira Okafor'),
    widget('Navigation', { onCard: true, conf: { 'root-id': menuId('sites'), 'show-icons': true } }),
  ]);
  const page = await openPage('working-here');
  for (const name of ['Timetable', 'Information', 'Mira Okafor', 'Plant Nord']) {
    const text = textOf(page, 'working-here').getByText(name, { exact: true });
    const isWhole = () =>
      text.evaluate(element => {
        // A name is whole if it is neither wrapped nor cut off. Wrapped text has more than one
        // rectangle, and text that is cut off is wider than its element. Either check alone would
        // miss the other case.
        const range = document.createRange();
        range.selectNodeContents(element);
        return range.getClientRects().length === 1 && element.scrollWidth <= element.clientWidth;
      });
    await becomes(isWhole, true);
  }
});

test('the tree opens a folder by keyboard and leads to its page', async () => {
  const page = await openPage('plant-south');
  // Pressing a key on a locator focuses it first. The focus must stay on the button after the
  // folder has opened, because the next Tab has to reach the entry inside it.
  await textOf(page, 'plant-south').getByRole('button', { name: 'Plant Nord' }).press('Enter');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await textOf(page, 'hangar-two').waitFor();
});

test('the slideshow loops by arrow, key and drag; only a click opens the viewer', async () => {
  // With reduced motion the slideshow does not advance by itself, so the counter changes only
  // through the input below.
  const page = await openPage('plant-nord', { ...desktop, reducedMotion: 'reduce' });
  // Going back from the first of three pictures must lead to the last one, hence "3/3".
  await page.getByRole('button', { name: 'Previous image' }).click();
  await becomes(() => readCounter(page), '3/3');

  // The other end of the loop: from the third picture the arrow key leads to the first, and the
  // focus has to move along with it.
  await page.getByRole('img', { name: 'Our neighbours' }).press('ArrowRight');
  await becomes(() => page.locator(':focus').getAttribute('title'), 'The harbour gate');

  await page.locator('.carousel').hover();
  const box = (await page.locator('.carousel').boundingBox())!;
  await page.mouse.down();
  // The drag starts in the middle, where hovering has put the pointer, and ends 60 pixels left of
  // the carousel. The steps produce moves in between, as a real drag does. It leads from the first
  // picture to the second.
  await page.mouse.move(box.x - 60, box.y + 100, { steps: 8 });
  await page.mouse.up();
  await becomes(() => readCounter(page), '2/3');
  expect(await page.locator('.pswp').count()).toBe(0);

  await page.getByRole('img', { name: 'Calibration flight' }).click();
  await becomes(() => page.locator('.pswp').count(), 1);
});

test.each([
  ['no-preference', true],
  ['reduce', false],
] as const)('with the motion preference "%s" the slideshow advances: %s', async (reducedMotion, advances) => {
  const page = await openPage('plant-nord', { ...desktop, reducedMotion });
  const container = await page.waitForSelector('.carousel .swiper-initialized');
  // Reads the state from the swiper object on the element, and counts a container without one as
  // not running.
  const isRunning = () =>
    container.evaluate(
      element => !!(element as { swiper?: { autoplay: { running: boolean } } }).swiper?.autoplay.running,
    );
  await becomes(isRunning, advances);
  // From here on, each reason to pause is followed by its end. With reduced motion the state has
  // to be false throughout, also after a pause has ended.
  await container.hover();
  await becomes(isRunning, false);
  await page.getByRole('button', { name: 'Next image' }).click();
  // The mouse click has put the focus on the button, but that must not hold the slideshow once the
  // pointer has left. Focus moved with the keyboard, as by Shift+Tab below, does stop it.
  await page.mouse.move(0, 0);
  await becomes(isRunning, advances);
  await page.keyboard.press('Shift+Tab');
  await becomes(isRunning, false);
  await page
    .locator('.page .rich-text')
    .first()
    .click({ position: { x: 1, y: 1 } });
  await becomes(isRunning, advances);
  // The handle still reaches the old container after the page has changed, so a slideshow that
  // went on running unseen would be noticed.
  await goTo(page, 'plant-south');
  await becomes(isRunning, false);
});
