/** The bundles that are loaded before the first post, those that are loaded after it, and the bundles of pages. */
import { readdirSync, readFileSync } from 'node:fs';
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { menuId } from '../demo/ids';
import type { Channel, EntityList } from '../src/foundation/server/records';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { settles } from './support/becomes';
import { goTo } from './support/chat';
import { holdBack } from './support/holdBack';
import { signIn } from './support/signIn';

const app = appForFile({ isolate: true });

const posts = /\/api\/menu\/\w+\/(dashboard|posts)\?/;
/**
 * The lookahead lets `jsx-runtime` files through, for example `react/jsx-runtime.js`. They may be
 * loaded early, the rest of these packages may not.
 */
const components = /\/node_modules\/(react|react-dom|styled-components)\/(?!.*jsx-runtime)/;
const libraries = /\/node_modules\/(@tanstack|react-redux|hugerte)\//;
const otherScreens = /\/src\/(editor|chat|search)\/|\/src\/content\/(widgets\/|blocks\/blockKit)/;
/**
 * Covers widget folders, except those whose name begins with `carousel`, and the views of blocks:
 * `blocks/text/TextView` matches, `blocks/text/text` does not.
 */
const widgetCode =
  /\/src\/(content\/(widgets\/(?!carousel)\w+\/|blocks\/(blockKit|\w+\/\w+View))|news\/slider\/)/;
const lateParts = ['#sidebar .sidebar-search input', '#sidebar .notification-bell'];

/** Returns the source files of a bundle, from its source map. */
function sourcesOf(url: string): string[] {
  // Reads the map from the build folder: /static/js/a.js becomes `.cache/e2e/static/js/a.js.map`.
  // `pathname` drops the host and a query. A bundle without a map makes the test fail.
  const map = `${process.env.DIST_DIR ?? '.cache/e2e'}${new URL(url).pathname}.map`;
  return JSON.parse(readFileSync(map, 'utf8')).sources;
}

const firstPost = (page: Page) => page.locator('.feed-post h3').first();

/** Starts the app with a signed-in user and delayed posts, and returns the code that is loaded before the posts. */
async function startWithoutPosts(device: BrowserContextOptions) {
  const page = await app.open('/', device);
  // This first visit stores the session. The app is then left, so that `scripts` begins with the
  // second start.
  await signIn(page);
  await firstPost(page).waitFor();
  await page.goto('about:blank');

  const scripts: string[] = [];
  page.on('request', request => {
    if (request.url().includes('/static/js/')) scripts.push(request.url());
  });
  // Has to be in place before the app is opened, or the posts could arrive first.
  const sendPosts = await holdBack(page, posts);
  await page.goto(app.demo.url);
  // Wait for the last step of the start.
  await page.locator('html.with-notification-bell').waitFor();
  // Goes through `scripts` again at every call, so the same function serves before and after
  // `sendPosts`.
  const loaded = (pattern: RegExp) => scripts.flatMap(sourcesOf).filter(source => pattern.test(source));
  return { page, loaded, sendPosts };
}

test('a phone loads no React, editor, chat, search, block view or widget before the first post', async () => {
  const { page, loaded, sendPosts } = await startWithoutPosts(phone);
  await page.locator('header.page-header').waitFor();
  await page.locator('#toolbar a').first().waitFor();
  // Comparing lists instead of counts makes a failure name the source files that were loaded too
  // early.
  expect([components, libraries, otherScreens].flatMap(loaded)).toEqual([]);

  sendPosts();
  await firstPost(page).waitFor();
  for (const part of lateParts) await page.locator(part).waitFor({ state: 'attached' });
  // The counter-check: if the pattern matched nothing at all, the empty list above would prove
  // nothing.
  expect(loaded(components)).not.toEqual([]);
});

test('a phone paints a screenful of cards first; the others follow below, and nothing moves', async () => {
  const { page, sendPosts } = await startWithoutPosts(phone);
  // Not awaited yet, as the loop must already be watching in the page when the posts arrive. It
  // returns the boxes of the cards in the first frame that has any.
  const firstFrame = page.evaluate(async () => {
    const getCards = () => [...document.querySelectorAll('.feed-post')];
    while (!getCards().length) await new Promise(requestAnimationFrame);
    // Wait until the other callbacks of this frame and its layout are complete.
    await new Promise(resolve => new ResizeObserver(resolve).observe(document.body));
    return getCards().map(card => card.getBoundingClientRect().toJSON());
  });
  // This round trip through the page ensures that the loop above is running before the posts are
  // sent.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  const response = page.waitForResponse(/\/dashboard\?limit/);
  sendPosts();
  const boxes = await firstFrame;
  const { data }: EntityList<Channel> = await (await response).json();
  const total = data.flatMap(channel => channel.articles?.data ?? []).length;
  expect(boxes.length).toBeLessThan(total);
  // The last card of the first frame ends below the screen's lower edge, so no gap is visible
  // although cards are still missing.
  expect(boxes.at(-1).bottom).toBeGreaterThan(phone.viewport?.height as number);

  const cards = page.locator('.feed-post');
  await expect.poll(() => cards.count()).toBe(total);
  const later = await cards.evaluateAll(all => all.map(card => card.getBoundingClientRect().toJSON()));
  // The first cards must have the same coordinates as before, so the later ones were added below
  // without pushing them.
  expect(later.slice(0, boxes.length)).toEqual(boxes);
});

test('the side menu waits neither for the posts nor for React, and its entries stay in place', async () => {
  const { page } = await startWithoutPosts(phone);
  // The posts are held back too, since `sendPosts` is not called. The menu has to open without
  // either.
  const sendBundles = await holdBack(page, /\/static\/js\/async\//);
  await page.getByRole('button', { name: 'Navigation' }).click();
  const entry = page.locator('#sidebar.open .plugin-list > a').first();
  const top = (await entry.boundingBox())?.y;

  sendBundles();
  for (const part of lateParts) await page.locator(part).waitFor();
  expect((await entry.boundingBox())?.y).toBe(top);
});

test('a tap on the search field before its code has arrived opens the search', async () => {
  const { page } = await startWithoutPosts(phone);
  const sendBundles = await holdBack(page, /\/static\/js\/async\//);
  await page.getByRole('button', { name: 'Navigation' }).tap();
  // `:empty` makes sure that the tap hits the bare placeholder, before its code has filled it.
  await page.locator('#sidebar.open .sidebar-search:empty').tap();
  sendBundles();
  await page.locator('#app-search-input:focus').waitFor();
});

test('search field and bell are loaded again when the side menu opens, if their code was missing', async () => {
  const { page, sendPosts } = await startWithoutPosts(phone);
  await page.route('**/static/js/async/**', route => route.abort());
  sendPosts();
  // The hidden field shows that loading has failed. Only then are the bundles let through, so that
  // opening the menu has to load them again.
  await page.locator('.sidebar-search[hidden]').waitFor({ state: 'attached' });

  await page.unroute('**/static/js/async/**');
  await page.getByRole('button', { name: 'Navigation' }).click();
  for (const part of lateParts) await page.locator(part).waitFor();
});

test.each([
  ['a desktop', desktop, '-'],
  ['a phone with "accessibility_header"', phone, '+'],
])('%s has the component header before the posts', async (_who, device, sign) => {
  // The desktop gets the flag switched off and must show this header all the same, while the phone
  // needs it switched on.
  app.demo.control({ flags: `${sign}accessibility_header` });
  const { page, loaded } = await startWithoutPosts(device);
  expect(await page.locator('.page-header-wrapper .header-logo').count()).toBe(1);
  expect(await page.locator('header.page-header').count()).toBe(0);
  expect(loaded(libraries)).toEqual([]);

  // The header's code must be requested without waiting for the start bundle.
  await page.route('**/async/start.*', () => {});
  const request = page.waitForRequest('**/async/components.*');
  // With the start bundle pending, the page might not finish loading. `commit` returns as soon as
  // the navigation has begun to be received.
  await page.reload({ waitUntil: 'commit' });
  await request;
});

test('a page asks for the code of all its widgets at once, nested ones and their views included', async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  await firstPost(page).waitFor();
  const text = new RegExp(`/api/menu/${menuId('start')}`);
  const sendText = await holdBack(page, text);
  await Promise.all([page.waitForRequest(text), goTo(page, `/content/page/${menuId('start')}`)]);

  // Held back only now, after the page's own code has led to the request for the text. What
  // follows is requested because of the text.
  const sendBundles = await holdBack(page, /\/static\/js\/async\//);
  const firstBundle = page.waitForRequest(/\/static\/js\/async\//);
  const requests: string[] = [];
  page.on('request', request => requests.push(request.url()));
  sendText();
  await firstBundle;
  // With all bundles held back, the count settles at what was requested in one go. If it is 6 and
  // 9 requests are made in the end, the last 3 are checked below: they depended on a bundle and
  // must not hold widget code.
  const atOnce = await settles(() => requests.length);
  sendBundles();
  await page.locator('.news-slider-slide h2').first().waitFor();
  const sources = requests
    .slice(atOnce)
    .filter(url => url.includes('/static/js/'))
    .flatMap(sourcesOf);
  expect(sources.filter(source => widgetCode.test(source))).toEqual([]);
});

test('no bundle holds the path of the folder in which it was built', () => {
  const folder = `${process.env.DIST_DIR ?? '.cache/e2e'}/static/js`;
  const bundles = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(file =>
    file.endsWith('.js'),
  );
  // Without bundles the check below would pass for an empty folder.
  expect(bundles.length).toBeGreaterThan(0);
  expect(bundles.filter(file => readFileSync(`${folder}/${file}`, 'utf8').includes(process.cwd()))).toEqual(
    [],
  );
});
