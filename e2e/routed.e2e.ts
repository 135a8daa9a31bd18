/** The routed screens in their shared host page. It replaces the previous page on desktops, and covers it on phones. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId, menuId } from '../demo/data/installations';
import { postId } from '../demo/data/posts';
import { newId } from '../demo/ids';
import { nativeBridgeScript } from './fakes/nativeBridge';
import { findAccessibilityViolations } from './support/accessibility';
import { phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes, settles } from './support/becomes';
import { signIn } from './support/signIn';

/**
 * The tests share this app and its demo data, but each opens a page and signs in for itself.
 */
const app = appForFile({ flags: '+quellish_client_pages_rework' });

/**
 * Navigates within the running app, without loading the document again, so that whatever the app
 * holds in memory is kept.
 */
const goTo = (page: Page, path: string) => page.evaluate(target => NavigationMgr.goTo(target), path);
/**
 * Several pages can be in the document at once, for instance an overlay above the page it covers.
 * The last title belongs to the one opened most recently.
 */
const title = (page: Page) => page.locator('.header-title').last();
const showsTitle = (page: Page, text: string) => title(page).filter({ hasText: text }).waitFor();

test('a desktop shows feed, post and page, and a page that failed to load can be retried', async () => {
  const page = await app.open('/');
  await signIn(page, 'jonas.weber');
  await page.locator('.page.new-feed.feed').waitFor();
  // Remembered so that going back can be checked against the exact path, not just against the look
  // of the feed.
  const feedPath = new URL(page.url()).pathname;
  const post = page.locator('.news-feed-post-headline a').first();
  const headline = (await post.textContent()) ?? '';

  await post.click();
  await showsTitle(page, `Article: ${headline}`);
  await page.getByRole('button', { name: 'Statistics' }).waitFor();
  expect(await page.title()).toContain(headline);
  await page.goBack();
  await page.locator('.page.new-feed.feed').waitFor();
  expect(new URL(page.url()).pathname).toBe(feedPath);

  // Fails exactly one request. The page shows its error with a "Reload" button, and the request
  // that this button sends succeeds.
  app.demo.control({ failures: [{ path: '/api/installations', status: 500, times: 1 }] });
  await page.locator('#sidebar').getByRole('link', { name: 'Working here' }).click();
  await page.getByRole('button', { name: 'Reload' }).click();
  await page.locator('.page.staticPage .rich-text').waitFor();
  await showsTitle(page, 'Working here');
  await page.getByRole('button', { name: 'Edit' }).waitFor();

  // The second path names an article that does not exist. It must still lead to a titled page,
  // which is checked for accessibility like the other.
  for (const [path, text] of [
    ['/about/app', 'App information'],
    ['/content/news/nowhere', 'Error'],
  ]) {
    await goTo(page, path);
    await showsTitle(page, text);
    expect(await findAccessibilityViolations(page)).toEqual([]);
  }
});

test('on a phone the pages about the app open as overlays, each only once', async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  // Immediately, while the menu is still loading.
  await goTo(page, '/about/app');
  const overlays = page.locator('.page.overlay.after-show-overlay');
  await overlays.waitFor();
  // Five taps on the version bring out the details in brackets, which the pattern below requires.
  for (let taps = 0; taps < 5; taps++) await page.locator('.app-version').click();
  expect(await page.locator('.app-version').textContent()).toMatch(/^Version4\.7\.\d+ \(.+; Backend .+\)$/);

  const link = page.getByRole('link', { name: 'Acknowledgement' });
  await link.click();
  await overlays.nth(1).waitFor();
  // Asks for the page that the link has just opened. The overlay must be reused, so the count
  // below is 2 and not 3.
  await goTo(page, '/about/dependencies');
  const licence = page.getByRole('button', { name: 'dompurify' });
  await licence.click();
  await page.getByText('Apache License').waitFor();
  expect(await overlays.count()).toBe(2);

  await page.locator('.header-button-back').last().click();
  await link.waitFor();
  // Back closes the top overlay only. The count is polled because the element may stay a moment
  // after the page below is usable.
  await expect.poll(() => overlays.count()).toBe(1);
});

test('an external path shows an error, and a button to the home page', async () => {
  const page = await app.open('/');
  await signIn(page);
  await goTo(page, '/external/handbook');
  await showsTitle(page, 'Not in the app');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.getByRole('button', { name: 'Go to the home page' }).click();
  await page.locator('.page.new-feed.feed').waitFor();
});

test('pulling a content page refreshes its news', async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  await goTo(page, `/content/page/${menuId('start')}`);
  await page.locator('.page.staticPage .rich-text .dynamic-widget-with-ptr').first().waitFor();
  // Lets the first requests for news finish. Otherwise one of them could satisfy the wait below,
  // without any pull.
  await page.waitForLoadState('networkidle');
  // Starts listening before the gesture, as the request could be sent before the finger is lifted.
  const posts = page.waitForRequest(request =>
    request.url().includes(`${installationId('company')}/articles`),
  );
  // Playwright can tap but has no call for dragging a finger, so the touches are sent through the
  // DevTools protocol, which needs a Chromium browser.
  const session = await page.context().newCDPSession(page);
  // Without `y` the list of touch points is empty, as the protocol demands for the end of a touch.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 200, y }] });
  await touch('touchStart', 200);
  // Moves from 220 to 500 in 15 steps of 20 pixels. Together with the start at 200 this is a pull
  // of 300 pixels.
  for (let y = 220; y <= 500; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
  await posts;
});

test('the field of a comment keeps its place when colleagues have commented meanwhile', async () => {
  const { comments } = app.demo.backend.state;
  const [first] = comments.values();
  const page = await app.open('/', phone);
  await signIn(page);
  await goTo(page, `/content/news/article/${first.postID}`);
  const field = page.locator('.post-comment-form textarea');
  await field.click();
  // Rounded, so that fractions of a pixel do not count as movement.
  const getTop = () => field.evaluate(node => Math.round(node.getBoundingClientRect().top));
  const top = await settles(getTop);
  const ids = [newId(), newId(), newId()];
  // Adds the comments straight to the state of the demo back end, behind the app's back. The id
  // doubles as the text, so a particular comment can be found on the page.
  for (const id of ids) comments.set(id, { ...first, id, text: id, created: new Date().toISOString() });
  // Stands for a return to the app, upon which it fetches the new comments. They add height around
  // the field, which must nevertheless stay where it was.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.locator('.comment', { hasText: ids[2] }).waitFor();
  expect(await settles(getTop)).toBe(top);
});

test('a begun reply is shown again after a reload', async () => {
  const [{ postID }] = app.demo.backend.state.comments.values();
  const page = await app.open('/', phone);
  await signIn(page);
  await goTo(page, `/content/news/article/${postID}`);
  await page.locator('.action-reply').first().click();
  const field = page.locator('.comment-replies > * > .comment-form:not(.preview) textarea');
  await field.click();
  await page.keyboard.type('Half a sentence');
  // Loads the whole document again, so the text cannot come from memory and must have been kept
  // elsewhere.
  await page.goto(`${app.demo.url}/content/news/article/${postID}`);
  await becomes(() => field.inputValue(), 'Half a sentence');
  // The reply is shown again but does not take the focus, which on a phone would open the keyboard
  // unasked.
  expect(await field.evaluate(node => node === document.activeElement)).toBe(false);
});

test('a tapped push shows the corrected text of a post that was read before', async () => {
  const post = app.demo.backend.state.posts.get(postId('company', 12));
  const path = `/content/news/article/${post?.id}`;
  const page = await app.open('/', {
    ...phone,
    // The script has to be in place before the app starts, and it provides the `fakeShell` used
    // below.
    before: async context => void (await context.addInitScript(nativeBridgeScript())),
  });
  await signIn(page);
  // Reads the article once and leaves it, so that the app has seen the old text before the
  // correction is made.
  await goTo(page, path);
  await page.locator('.news-detail-post').waitFor();
  await page.locator('.header-button-back').last().click();
  await page.locator('.news-detail-post').waitFor({ state: 'detached' });
  // Changes the object within the back end's state. The app is not told, and learns of it only
  // through the push.
  Object.assign(post ?? {}, { contents: { en_US: { title: 'Corrected', content: '<p>At 3 pm.</p>' } } });
  await page.evaluate(link => {
    // Otherwise the app ignores the push message, as always after a reload.
    we.storageMgr.setItem('time_of_last_reload', null);
    // The order is that of a tapped notification: the app comes to the foreground, then receives
    // the message with the link.
    fakeShell.resume();
    fakeShell.pushMessage({ notificationID: '1', link });
  }, path);
  await page.locator('.news-detail-post').getByText('At 3 pm.').waitFor();
});
