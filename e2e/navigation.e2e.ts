/** Navigation: URLs, Back and Forward on desktops, and overlays and the swipe that closes them on phones. */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { personId } from '../demo/data/people';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { chatPath, directID, goTo, openChat, receive, row } from './support/chat';
import { signIn } from './support/signIn';

/**
 * Checks that the address, the title and the page shown stay in step with the browser history. The
 * tests about Back take a reference first, with `where` for pages or a rounded position for
 * scrolling, then move away, return and wait with `becomes` until the reference is met again.
 * Overlays are built by `openOverlay` and measured by `overlay`, which the motion and swipe tests
 * share. Where a late movement could follow a first match, a fixed pause comes before the
 * comparison.
 */
const app = appForFile();

/**
 * Takes over the settings of `phone`; the user agent stands after the spread and therefore wins.
 */
const iPhone = {
  ...phone,
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Mobile/15E148 Safari/604.1',
};

/**
 * Reads path, title and page id in one call, so that the three belong to the same moment. A
 * leading counter is cut off, so that its changes do not matter: "(3) Settings" and "(99+)
 * Settings" both become "Settings".
 */
const where = (page: Page) =>
  page.evaluate(() => [
    location.pathname,
    document.title.replace(/^\(\d+\+?\) /, ''),
    NavigationMgr.page?.id,
  ]);

test('Back and Forward lead through pages, dialogs and pictures', async () => {
  const page = await app.open('/');
  await signIn(page);
  // The path of the home page is checked only for its beginning, so the full value is recorded for
  // the later comparisons.
  const home = await where(page);
  expect(home[0]).toMatch(/^\/content\//);
  expect(home[1]).toBe('K-VOR');

  await page.evaluate(() => NavigationMgr.goTo('/about'));
  const about = ['/about', 'Settings - K-VOR', 'settings'];
  await becomes(() => where(page), about);
  await page.goBack();
  await becomes(() => where(page), home);
  await page.goForward();
  await becomes(() => where(page), about);

  await page.evaluate(() => NavigationMgr.confirmChangeDiscard());
  await page.locator('.dialog.open').waitFor();
  // The dialog has its own history entry: one step back closes it and must leave the page below
  // untouched.
  await page.goBack();
  await becomes(() => page.locator('.dialog.open').count(), 0);
  await becomes(() => where(page), about);

  const picture = { src: '/img/shared/icon-192x192.png', w: 192, h: 192, title: '' };
  // `void` drops the return value, so that `evaluate` does not wait for a promise that the gallery
  // may give back.
  await page.evaluate(image => void trovane.bridge.openGallery([image], 0), picture);
  await becomes(() => where(page).then(([path]) => path), '/about/photo-view');
  await page.goBack();
  await becomes(() => page.evaluate(() => !!globalThis.pswp), false);
  await becomes(() => where(page), about);

  // After a reload, the dialog is closed, and its history entry opens the page below.
  await page.evaluate(() => NavigationMgr.confirmChangeDiscard());
  await page.locator('.dialog.open').waitFor();
  await page.reload();
  // The end of the reload does not mean that the app is ready, so this waits until it has set its
  // page.
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  await becomes(() => where(page), about);
  await page.goBack();
  await becomes(() => where(page), home);
});

test('a dialog that opens while the browser goes back from the previous one stays open, with one history entry', async () => {
  const page = await app.open('/');
  await signIn(page);
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  const about = ['/about', 'Settings - K-VOR', 'settings'];
  await becomes(() => where(page), about);
  await page.evaluate(() => NavigationMgr.confirmChangeDiscard());
  await page.locator('.dialog.open').waitFor();

  await page.evaluate(async () => {
    const back = history.back.bind(history);
    // As in Firefox: going back is delayed, and skips an entry that has been added in the meantime.
    history.back = () => {
      // Acts for one call only: the real function is put back first, so that later steps back work
      // normally.
      history.back = back;
      const { length } = history;
      NavigationMgr.confirmChangeDiscard();
      // If the second dialog has added an entry, `length` is one less than the new length and the
      // result is `go(-2)`, past both dialogs; without a new entry it is `go(-1)`.
      setTimeout(() => history.go(length - history.length - 1), 100);
    };
    Object.values(we._dialogs ?? {})[0].hide();
    await new Promise(resolve => addEventListener('popstate', resolve));
  });
  const read = () => page.evaluate(() => [location.pathname, Object.keys(we._dialogs ?? {}).length]);
  expect(await read()).toEqual(['/about/confirm-dialog', 1]);
  // A single step has to reach the page without a dialog, which would fail with a second leftover
  // entry.
  await page.goBack();
  await becomes(read, ['/about', 0]);
});

/** Opens a page above the current one, which records its events. */
const openOverlay = (page: Page, transition: string) =>
  page.evaluate(transition => {
    // Uses the transition as a class name; an empty one leaves the overlay without a transition
    // class.
    const widget = document.createElement('div');
    widget.className = `page sample ${transition}`;
    widget.innerHTML = '<div class="page-content scrolling"><p>Sample</p></div>';
    NavigationMgr.showOverlay({
      id: 'sample',
      widget,
      content: widget.firstElementChild,
      // A method rather than an arrow function, because `this` has to be the overlay that is to be
      // hidden.
      _onClose(_event: unknown, options: object) {
        NavigationMgr.hideOverlay(this, options);
      },
      dispose: () => widget.remove(),
    } as Parameters<typeof NavigationMgr.showOverlay>[0]);
  }, transition);

const overlay = (page: Page) =>
  page.evaluate(() => {
    // Once `dispose` has removed the element, the box is undefined and so is `place`, as in
    // `closed`.
    const box = document.querySelector('.page.sample')?.getBoundingClientRect();
    return { place: box && [box.left, box.top, box.width], isMoving: !!NavigationMgr.isTransitioning };
  });
/**
 * Fills the phone's width of 390 pixels from the top left corner. Requiring `isMoving` to be false
 * keeps a match from counting before the transition has ended.
 */
const open = { place: [0, 0, 390], isMoving: false };
const closed = { place: undefined, isMoving: false };

test.each(['no-preference', 'reduce'] as const)(
  'with motion "%s" overlays of every kind open and close',
  async reducedMotion => {
    const page = await app.open('/', { ...phone, reducedMotion });
    await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
    for (const transition of ['slide-bottom', 'slide-right', 'scale', '']) {
      await openOverlay(page, transition);
      await becomes(() => overlay(page), open);
      await page.evaluate(() => NavigationMgr.hideTopMostOverlay());
      await becomes(() => overlay(page), closed);
    }
  },
);

test('a swipe to the right closes an overlay, a short pull does not', async () => {
  const page = await app.open('/', iPhone);
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  // Raw touch points go through the DevTools protocol, which ties this test to Chromium.
  const session = await page.context().newCDPSession(page);
  // Without `x` the list of touch points is empty, as `touchEnd` demands.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: 400 }] });
  const pull = async (distance: number) => {
    await touch('touchStart', 30);
    // Moves in steps of 10: `pull(120)` goes from 30 to 150, and `pull(260)` to 290 of the 390
    // pixels.
    for (let way = 10; way <= distance; way += 10) await touch('touchMove', 30 + way);
    // Pauses before lifting the finger, so that it is not a flick.
    await page.waitForTimeout(150);
    await touch('touchEnd');
  };
  await openOverlay(page, 'slide-right');
  await becomes(() => overlay(page), open);
  await pull(120);
  await becomes(() => overlay(page), open);
  await pull(260);
  await becomes(() => overlay(page), closed);
});

test('a click with a modifier key opens a link in a new tab, and the page stays', async () => {
  const page = await app.open('/');
  await signIn(page);
  const expectNewTab = async (path: string, selector: string, press: (link: Locator) => Promise<void>) => {
    await page.evaluate(path => NavigationMgr.goTo(path), path);
    const link = page.locator(selector).first();
    await link.waitFor();
    const address = page.url();
    // Listens before the link is pressed, so that a quickly opened tab is not missed.
    const tab = page.context().waitForEvent('page');
    await press(link);
    await (await tab).close();
    // The app would navigate after a short delay.
    await page.waitForTimeout(100);
    expect(page.url()).toBe(address);
  };
  // Returns a function of the shape that `press` expects, so clicks and key presses can be passed
  // alike.
  const click = (modifier: 'ControlOrMeta' | 'Shift') => (link: Locator) =>
    link.click({ modifiers: [modifier] });
  const home = await page.evaluate(() => we.getHomeLink());
  await expectNewTab(home, '.feed-post .headline-link', click('ControlOrMeta'));
  await expectNewTab(home, '.feed-post .headline-link', link => link.press('ControlOrMeta+Enter'));
  await expectNewTab(home, 'a.item[href^="/content/chat"]:visible', click('Shift'));
  await expectNewTab(
    '/search/hangar',
    '.search-result-item .search-entry-description-title a',
    click('ControlOrMeta'),
  );
});

test('Back and Forward return to the place in a post, also after a person was opened there or in a dialog', async () => {
  const page = await app.open('/');
  await signIn(page);
  await page.locator('.feed-post .headline-link').first().click();
  const commenter = page.locator('.page.post .comment a[href^="/profile"]').last();
  await commenter.scrollIntoViewIfNeeded();
  // Counts in tens of pixels, so that small shifts in layout rarely matter: 347 and 352 both give
  // 35.
  const top = () => commenter.evaluate(link => Math.round(link.getBoundingClientRect().top / 10));
  const former = await top();
  // Proves that the page is scrolled; otherwise a return to the very top would pass as well.
  expect(await page.evaluate(() => scrollY)).toBeGreaterThan(500);
  await commenter.click();
  await page.locator('.page.profile').waitFor();
  await page.goBack();
  await becomes(top, former);

  const likes = page.locator('.page.post a[href$="/likes"]:visible').first();
  await likes.scrollIntoViewIfNeeded();
  const later = await top();
  await likes.click();
  await page.locator('.dialog a.user-list-item').first().click();
  await page.locator('.page.profile').waitFor();
  await page.goBack();
  await becomes(top, later);

  // One step must lead from the post to the feed, so the dialog of likes may leave no entry
  // between them.
  await page.goBack();
  await page.locator('.page.feed').waitFor();
  await page.goForward();
  await becomes(top, later);
});

test('Back returns to the place in the feed, also if the feed was opened again in between', async () => {
  const page = await app.open('/');
  await signIn(page);
  const headline = page.locator('.feed-post .headline-link').nth(4);
  await headline.scrollIntoViewIfNeeded();
  const top = () => headline.evaluate(link => Math.round(link.getBoundingClientRect().top / 10));
  const former = await top();
  expect(await page.evaluate(() => scrollY)).toBeGreaterThan(500);
  await headline.click();
  await page.locator('.page.post').waitFor();
  // The history is now feed, post, feed; the two steps back below end at the first feed with its
  // own position.
  await page.getByRole('link', { name: 'Homepage' }).click();
  await page.locator('.page.feed').waitFor();
  await page.goBack();
  await page.locator('.page.post').waitFor();
  await page.goBack();
  await page.locator('.page.feed').waitFor();
  await becomes(top, former);
});

test('Back from a colleague returns to the place in the profile before', async () => {
  app.demo.control({ flags: '+quellish_news_feed,+quellish_client_pages_rework' });
  const page = await app.open('/');
  await signIn(page);
  await page.evaluate(() => NavigationMgr.goTo('/profile'));
  const author = page.locator(`.page.profile a[href="/profile/${personId('Johanna Reuter')}"]`).first();
  await author.scrollIntoViewIfNeeded();
  const top = () => author.evaluate(link => Math.round(link.getBoundingClientRect().top / 10));
  const former = await top();
  expect(await page.evaluate(() => scrollY)).toBeGreaterThan(500);
  const title = await page.title();
  await author.click();
  // Both pages match `.page.profile`, so the title is what tells them apart.
  await page.waitForFunction(former => document.title !== former, title);
  await page.goBack();
  await page.waitForFunction(former => document.title === former, title);
  // Gives late scrolling time to happen, because `becomes` would accept an early match.
  await page.waitForTimeout(300);
  await becomes(top, former);
});

test.each([
  ['phone', phone],
  ['desktop', desktop],
])('the menu shows the newest conversations of an open chat, on a %s', async (name, device) => {
  const page = await openChat(app, device);
  await row(page, 'Leyla Demir').waitFor();
  const open = async (text: string) => {
    receive(app, directID('Leyla Demir'), 'Leyla Demir', text);
    await goTo(page, chatPath());
    // The second text is not part of the first, so waiting for it cannot be satisfied by the older
    // message.
    await row(page, 'Leyla Demir').getByText(text).waitFor({ timeout: 3000 });
  };
  await open(`To a ${name}`);
  await page.getByRole('button', { name: 'Inbox' }).click();
  await page.getByText('Archive', { exact: true }).click();
  await row(page, 'Summer party').waitFor();
  // On a desktop, the archive opens its first conversation.
  if (device === desktop) await page.waitForURL(`**${chatPath(directID('David Cohen'))}`);
  await open(`Once more to a ${name}`);
  expect(await row(page, 'Summer party').count()).toBe(0);
});

test('a step back within the chat leaves its list as it is', async () => {
  const page = await openChat(app, desktop, { path: chatPath(directID('Leyla Demir')) });
  await row(page, 'Leyla Demir').waitFor();
  await goTo(page, chatPath());
  await page.waitForURL(`**${chatPath()}`);
  await row(page, 'Jonas Weber').click();
  await page.waitForURL(`**${chatPath(directID('Jonas Weber'))}`);
  await page.getByRole('button', { name: 'Inbox' }).click();
  await page.getByText('Archive', { exact: true }).click();
  await row(page, 'Summer party').waitFor();
  // The archive first has to leave the former conversation, or the step back would start from the
  // wrong entry.
  await page.waitForURL(url => !url.pathname.endsWith(directID('Jonas Weber')));
  await page.goBack();
  await page.waitForURL(`**${chatPath()}`);
  await page.waitForTimeout(300);
  // Still the archive, although the address is that of the chat itself.
  expect(await row(page, 'Summer party').count()).toBe(1);
});

test.each(['-', '+'])('Back on a phone focuses the card or row that was opened (%squellish)', async sign => {
  // With "-" the value is "+accessibility,-quellish_news_feed,-quellish_client_pages_rework", so
  // both runs keep the accessibility switch on.
  app.demo.control({ flags: `+accessibility,${sign}quellish_news_feed,${sign}quellish_client_pages_rework` });
  const page = await openChat(app, phone);
  const comesBackTo = async (entry: Locator) => {
    await entry.tap();
    // Back may be pressed only once the opened page is in the history and has stopped moving.
    await page.waitForFunction(() => NavigationMgr.history.length > 1 && !NavigationMgr.isTransitioning);
    await page.locator('.show-overlay').getByRole('button', { name: /^Back/ }).click();
    // `contains` is also true for the element itself, so focus on the entry or on a link inside it
    // passes.
    await becomes(() => entry.evaluate(element => element.contains(document.activeElement)), true);
  };
  await comesBackTo(row(page, 'Hangar 2'));
  await goTo(page, '/');
  await comesBackTo(page.locator('.page [data-post-id]').nth(1));
  await goTo(page, '/notifications');
  await comesBackTo(page.locator('.notification-center-entry').first());
});
