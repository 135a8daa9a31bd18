/** The notification centre: the bell's counter, and the inbox with mouse, keyboard and touch. */
import type { Page } from 'playwright-core';
import { afterEach, expect, test } from 'vitest';
import accountFile from '../demo/accounts.json';
import { personId } from '../demo/data/people';
import { postId } from '../demo/data/posts';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { startAs } from './support/editor';

/**
 * Checks the bell's counter and the inbox against one shared demo app. Notifications come about in
 * two ways: postAs acts as a colleague through the API while a page is open, or entries are pushed
 * into the backend's state before the page starts. probe then makes the open page ask for updates,
 * and the tests poll the badge and the rows. Requests are made to fail through the demo's control
 * to see how the inbox recovers.
 */
const app = appForFile();
// Runs after failed tests too, so no open page of one test goes on talking to the shared backend
// during the next.
afterEach(() => Promise.all(app.browser.contexts().map(context => context.close())));

const poll = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 });
/**
 * Placeholder rows carry the loading class and would otherwise be counted as entries.
 */
const rows = (page: Page) => page.locator('.notifications__entry:not(.loading)');
const badge = (page: Page) => page.locator('.notifications__unseen-count');
/**
 * Asks for updates now, so that a test does not depend on when the page would do so by itself.
 */
const probe = (page: Page) => page.evaluate(() => we.notificationsMgr?.refreshUpdates());

/**
 * Acts as another person without a browser: it creates a session first and sends the request with
 * that session's id. A refused request fails the test here, not later as a missing notification.
 */
async function postAs(identifier: string, path: string, body = {}) {
  const post = (path: string, body: object, headers = {}) =>
    fetch(app.demo.apiURL + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...headers },
      body: JSON.stringify(body),
    });
  const session = await (
    await post('/api/sessions', { identifier, secret: accountFile.everybodyElse })
  ).json();
  expect((await post(path, body, { 'Trovane-Session': session.sessionID })).ok).toBe(true);
}

test('a comment, a like and a mention are counted on the bell, and added to the open list on request', async () => {
  const post = app.demo.backend.state.posts.get(postId('company', 1))!;
  // The post is changed in the backend before the page opens. The signed-in person becomes its
  // author, so reactions to it are addressed to them.
  Object.assign(post, { authorID: personId('Ada Brandt'), commentingEnabled: true, likingEnabled: true });
  const page = await startAs(app, desktop, 'ada.brandt');
  await poll(() => badge(page).getAttribute('data-count')).toBe('3');
  await page.getByRole('button', { name: 'Notifications', exact: true }).click();
  // Opening the inbox marks its entries as seen, which removes the badge. The next count therefore
  // starts from zero.
  await badge(page).waitFor({ state: 'detached' });
  await rows(page).first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // The third request is a comment that also mentions the author. It has to arrive as one mention,
  // so three requests give a count of 3 and not 4.
  const mention = `<mention-block user-id="${post.authorID}">@Ada Brandt</mention-block>`;
  await postAs('greta.holm', `/api/articles/${post.id}/comments`, { text: 'Well done' });
  await postAs('greta.holm', `/api/posts/${post.id}/likes`);
  await postAs('greta.holm', `/api/articles/${post.id}/comments`, { text: `Ask ${mention}` });
  await probe(page);
  await poll(() => badge(page).getAttribute('data-count')).toBe('3');
  // New entries are counted but stay out of the open list until the reader asks for them, so rows
  // do not move under the pointer.
  expect(await rows(page).getByText('Greta Holm mentioned you').count()).toBe(0);
  await page.getByRole('button', { name: 'New Notifications' }).click();
  // The newest entry comes first, so the order is the reverse of the requests above.
  await poll(async () => (await page.locator('.entry-caption').allTextContents()).slice(0, 3)).toEqual([
    'Greta Holm mentioned you',
    'Greta Holm likes your post',
    'Greta Holm commented on your post',
  ]);

  // The second row is the like. The first row is left unread for the click on its link further
  // down.
  const toggle = rows(page).nth(1).getByRole('switch');
  await badge(page).waitFor({ state: 'detached' });
  // The failure is used up by the first click, so the second click on the same switch goes
  // through.
  app.demo.control({ failures: [{ path: '/receipts', status: 500, times: 1 }] });
  await toggle.click();
  await page.getByText('Failed to mark notification as read.').waitFor();
  await toggle.click();
  await poll(() => toggle.isChecked()).toBe(false);

  await rows(page).first().getByRole('link').click();
  await page.waitForURL(`**/content/news/article/${post.id}`);
  // The space matters: without it the pattern would also match "unread".
  await poll(() => rows(page).first().getAttribute('class')).toMatch(/ read/);
  await page.getByRole('region', { name: 'Notifications' }).waitFor({ state: 'detached' });

  // The post is open already, so only its comments are loaded.
  await page.locator('.comment', { hasText: 'Well done' }).waitFor();
  await postAs('greta.holm', `/api/articles/${post.id}/comments`, { text: 'One more thing' });
  await probe(page);
  await page.getByRole('button', { name: 'Notifications', exact: true }).click();
  await rows(page).getByRole('link', { name: 'One more thing' }).click();
  await page.locator('.comment', { hasText: 'One more thing' }).waitFor();
});

test('a long inbox renders few rows, pages on by keyboard and runs no script', async () => {
  const userID = personId('Jonas Weber');
  for (let n = 0; n < 3000; n++) {
    // Each entry is one second older than the one before, which makes Entry 0 the newest and puts
    // it at the top.
    const at = new Date(Date.now() - n * 1000).toISOString();
    // The text arrives escaped and must be shown as literal tags. The link has a scheme that must
    // not end up in the page.
    const content = { text: { en_US: `&lt;b&gt;Entry ${n}&lt;/b&gt;` }, link: 'javascript:alert(1)' };
    app.demo.backend.state.notifications.push({
      id: `many${n}`,
      userID,
      createdAt: at,
      updatedAt: at,
      content,
    });
  }
  const page = await startAs(app, desktop, 'jonas.weber');
  // Counts above nine are cut to "9+", even with 3000 entries waiting.
  await poll(() => badge(page).getAttribute('data-count')).toBe('9+');
  await page.getByRole('button', { name: 'Notifications', exact: true }).click();
  const first = page.locator('a.notification-center-entry', { hasText: '<b>Entry 0</b>' });
  expect(await first.getAttribute('href')).toBeNull();

  // Reads the position in the whole list, starting at 1, from the row around the focused link. The
  // index in the document would be of no use, as only a part of the rows is rendered.
  const focusedRow = () => page.evaluate(() => Number(document.activeElement?.parentElement?.ariaPosInSet));
  await first.press('ArrowDown');
  expect(await focusedRow()).toBe(2);
  // Each key press goes to the end of what is loaded so far and brings in more, so it is repeated
  // until the position has passed 90.
  await poll(() => page.keyboard.press('Control+End').then(focusedRow)).toBeGreaterThan(90);
  // Focus is beyond position 90 while fewer than 35 rows exist, so rows out of view have been
  // removed.
  expect(await rows(page).count()).toBeLessThan(35);
  await page.keyboard.press('Control+Home');
  await poll(focusedRow).toBe(1);
  await page.keyboard.press(' ');
  await poll(() => rows(page).first().getAttribute('class')).toMatch(/ read/);
});

test('on a phone the inbox recovers from a failed load, and a long swipe marks a row as read', async () => {
  // Without a number of times, the failure lasts until it is cleared below, so an automatic second
  // attempt could not hide the error.
  app.demo.control({ failures: [{ path: '/notifications/inbox', method: 'GET', status: 500 }] });
  const page = await startAs(app, phone, 'mira.okafor');
  await page.getByRole('button', { name: /^Navigation/ }).tap();
  await page.locator('.notification-bell').tap();
  const retry = page
    .locator('.page.notifications.after-show-overlay')
    .getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  app.demo.control({ failures: [] });
  await retry.dispatchEvent('click');
  const row = rows(page).first();
  await row.waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // Playwright's tap cannot drag, so the touches are sent through the Chrome DevTools Protocol,
  // which ties this test to Chromium.
  const session = await page.context().newCDPSession(page);
  // Starts at x 30 and moves in three steps: 140 goes through 72, 114 and 170, and 160 through 78,
  // 126 and 190. The fixed height of 100 has to lie on the first row.
  async function swipe(distance: number) {
    const touch = (type: 'touchStart' | 'touchMove', x: number) =>
      session.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: 100 }] });
    await touch('touchStart', 30);
    for (const share of [0.3, 0.6, 1]) await touch('touchMove', 30 + distance * share);
    // The protocol expects an empty list of points when the last finger is lifted.
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
  const receipts: string[] = [];
  page.on('request', request => {
    if (request.method() === 'POST' && /inbox\/\w+\/receipts/.test(request.url()))
      receipts.push(request.url());
  });
  await swipe(140);
  await swipe(160);
  await poll(() => row.getAttribute('class')).toMatch(/ read/);
  // Two swipes but one receipt, so the two lengths cannot both have marked the row.
  expect(receipts).toHaveLength(1);

  await row.tap();
  await poll(() => page.evaluate(() => NavigationMgr.getCurrentURL())).toContain('content/news/');
});
