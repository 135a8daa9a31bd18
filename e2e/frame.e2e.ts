/** The position of a page's title and buttons: above its column or in the header on desktops, centred on iPhones. */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId, menuId } from '../demo/data/installations';
import { present } from '../demo/present';
import type { Page as AppPage } from '../src/navigation/page';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { headerTitle } from './support/header';
import { signIn } from './support/signIn';

/**
 * Measures in the browser where titles, messages and buttons are, and compares their boxes with
 * each other or with the height of the bar. Pages are prepared in the state of the demo's backend
 * before the app loads them, and flags choose between the older and the routed pages. Navigation
 * goes through the app's own `NavigationMgr`, so the tests wait for elements or for the end of a
 * transition before they measure.
 */
const app = appForFile({ isolate: true });

const LONG_TITLE = 'Everything about eating and drinking at both plants';
const BAR_HEIGHT = 56;

const boxOf = async (locator: Locator) => present(await locator.boundingBox());
/**
 * Content that is cut off has a larger scroll size than client size. The height may exceed it by
 * two pixels: 58 in 56 is still whole, 59 is not.
 */
const isWhole = (locator: Locator) =>
  locator.evaluate(el => el.scrollWidth <= el.clientWidth && el.scrollHeight <= el.clientHeight + 2);

/** Gives a content page a long title and returns its path. */
function preparePage(slug: string, wideMode: boolean) {
  const { menu, installations } = app.demo.backend.state;
  const item = present(menu.find(({ id }) => id === menuId(slug)));
  const installation = present(installations.get(installationId(slug)));
  // Both objects carry a configuration, so both get the same title and width. They are changed in
  // place, and `localization` is replaced as a whole.
  for (const { config } of [item, installation])
    Object.assign(config, { wideMode, localization: { en_US: { title: LONG_TITLE } } });
  return `/content/page/${item.id}`;
}

async function openPage(page: Page, path: string, slug: string) {
  await page.evaluate(target => NavigationMgr.goTo(target), path);
  const sheet = page.locator(`.staticPage.plugin-${menuId(slug)} .fullscreen-preview-wrapper`);
  await sheet.locator('.rich-text').waitFor();
  return sheet;
}

test.each([
  ['older pages', '-intranet_mega_menu', 768],
  [
    'routed pages below the mega menu',
    '+quellish_client_pages_rework,+intranet_mega_menu,+accessibility_header',
    1440,
  ],
])('%s show a long title whole, above the column or in the bar', async (_, flags, width) => {
  app.demo.control({ flags });
  const [narrowPath, widePath] = [preparePage('canteen-week', false), preparePage('working-here', true)];
  const page = await app.open('/', { viewport: { width, height: 800 } });
  await signIn(page, 'mira.okafor');
  await page.locator('.quick-links').waitFor();
  const title = page.getByRole('heading', { name: LONG_TITLE });

  await openPage(page, widePath, 'working-here');
  // The title counts as being in the bar if it starts in its upper half, above 28 pixels.
  await expect.poll(async () => (await boxOf(title)).y).toBeLessThan(BAR_HEIGHT / 2);
  expect(await isWhole(title)).toBe(true);
  const inBar = await boxOf(title);
  expect(inBar.x + inBar.width).toBeLessThanOrEqual((await boxOf(page.locator('.search-place'))).x);

  const sheet = await boxOf(await openPage(page, narrowPath, 'canteen-week'));
  const above = await boxOf(title);
  expect(await isWhole(title)).toBe(true);
  expect(above.x).toBe(sheet.x);
  // With the mega menu there are two bars above the column, so the title must start below 112
  // pixels instead of 56.
  expect(above.y).toBeGreaterThan(flags.includes('+intranet_mega_menu') ? 2 * BAR_HEIGHT : BAR_HEIGHT);
  expect(above.y + above.height).toBeLessThan(sheet.y);
  expect(await findAccessibilityViolations(page)).toEqual([]);

  await page.getByRole('link', { name: 'Homepage' }).press('Enter');
  await page.getByRole('heading', { name: 'News', level: 1, exact: true }).waitFor();
});

test('Tab goes through the bar, then the feed switch, then the buttons; a dialog moves nothing', async () => {
  const page = await app.open('/');
  await signIn(page, 'mira.okafor');
  const newPost = page.getByRole('button', { name: 'New post' });
  await newPost.waitFor();
  // The starting point: the next Tab must lead out of the bar to the feed switch.
  await page.locator('.user-menu-btn').focus();
  for (const name of ['Top News', 'Recent News', 'New post']) {
    await page.keyboard.press('Tab');
    // Also happens when the unread count changes.
    await page.evaluate(() => (NavigationMgr.page as AppPage).refreshHeader?.());
    expect(await page.locator(':focus').textContent()).toContain(name);
  }

  await page.locator('.feed-post').nth(3).waitFor();
  // Scrolled a little, because a dialog that fixes the body could otherwise not be seen to move
  // anything.
  await page.evaluate(() => scrollTo(0, 20));
  const parts = page.locator('.header-title, .header-logo');
  const getTops = () => parts.evaluateAll(all => all.map(el => el.getBoundingClientRect().top));
  const tops = await getTops();
  // The loop has left the focus on the button for a new post, so Enter opens its dialog.
  await page.keyboard.press('Enter');
  await page.locator('body[style*="fixed"]').waitFor({ state: 'attached' });
  expect(await getTops()).toEqual(tops);
});

test.each(['-accessibility_header', '+accessibility_header'])(
  "an iPhone centres a post's title, regardless of the back button (%s)",
  async flags => {
    app.demo.control({ flags });
    const userAgent =
      'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Mobile/15E148 Safari/604.1';
    const page = await app.open('/', { ...phone, userAgent });
    await signIn(page);
    await page.locator('.feed-post h3').first().click();
    const title = page.locator('.page.post :is(.title-span, .header-title)');
    const getOffCentre = async () => {
      const { x, width } = await boxOf(title);
      // The middle of the title is compared with 195, the middle of the screen. A title at 95 with
      // a width of 200 gives 0.
      return Math.abs(x + width / 2 - 195);
    };
    await expect.poll(getOffCentre, { timeout: 5000 }).toBeLessThan(2);
  },
);

test.each([
  ['menu', desktop],
  ['page', desktop],
  ['chat', desktop],
  ['page', phone],
])('a failed %s has a title, and the message does not cover its text', async (kind, device) => {
  const page = await app.open('/', device);
  await signIn(page);
  // Set after signing in, so that only the navigation below meets the failure.
  app.demo.control({ failures: [{ path: '/api/menu/some', status: 500 }] });
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/${kind}/some`);
  const message = await boxOf(page.locator('.growl'));
  await page.locator(headerTitle, { hasText: 'Error' }).waitFor();
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
  // The padding is added because the box may begin behind the message, while its text must not. A
  // box at 60 with a padding of 40 has its text at 100.
  const top = await page
    .locator('.page > .page-content .blank-slate')
    .last()
    .evaluate(el => el.getBoundingClientRect().top + Number.parseFloat(getComputedStyle(el).paddingTop));
  expect(top).toBeGreaterThan(message.y + message.height);
  expect(await findAccessibilityViolations(page)).toEqual([]);
});

test.each([
  ['inbox', `/content/chat/${menuId('chat')}`, '/conversations'],
  ['list of bookmarks', '/bookmarks', '/bookmarks'],
])('on a phone the message does not cover the text of a failed %s', async (_, path, request) => {
  const page = await app.open('/', phone);
  await signIn(page);
  app.demo.control({ failures: [{ path: request, status: 500 }] });
  await page.evaluate(target => NavigationMgr.goTo(target), path);
  const message = await boxOf(page.locator('.growl'));
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
  const text = await boxOf(page.locator('.blank-slate:visible > p'));
  expect(text.y).toBeGreaterThan(message.y + message.height);
  app.demo.control({ failures: [] });
});

test('a routed wide page has its frame before its content arrives', async () => {
  app.demo.control({ flags: '+quellish_client_pages_rework' });
  const path = preparePage('working-here', true);
  const page = await app.open('/');
  await signIn(page);
  // The handler neither answers nor continues, so these requests stay pending and the frame has to
  // appear without their content. It is added after signing in, which still loads normally.
  await page.route(/\/api\/(menu|installations)\/\w/, () => {});
  await page.evaluate(target => NavigationMgr.goTo(target), path);
  await page.locator('.staticPage').waitFor({ state: 'attached' });
  expect(await page.locator('html.wide-mode').count()).toBe(1);
});

test('a routed wide page stays wide when the chat before it has gone', async () => {
  app.demo.control({ flags: '+quellish_client_pages_rework' });
  const page = await app.open('/about');
  await signIn(page);
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/chat/${menuId('chat')}`);
  const chat = page.locator('.page.chat');
  await chat.waitFor();
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${menuId('newsroom')}`);
  // The chat is removed after the wide page has opened. Only then can the check below tell whether
  // its removal took the class `wide-mode` away.
  await chat.waitFor({ state: 'detached' });
  await page.locator('.staticPage .feed-post').first().waitFor();
  expect(await page.locator('html.wide-mode').count()).toBe(1);
});
