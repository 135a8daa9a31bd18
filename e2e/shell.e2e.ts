/** The menu: the sidebar of desktops, the drawer and the bottom bar of phones, and their use with the keyboard. */
import type { Locator, Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { menuId } from '../demo/data/installations';
import { postId } from '../demo/data/posts';
import type { MenuItem } from '../src/foundation/server/records';
import { nativeBridgeScript } from './fakes/nativeBridge';
import { findAccessibilityViolations } from './support/accessibility';
import { phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { signIn } from './support/signIn';

const app = appForFile();

const iPhone = {
  ...phone,
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Mobile/15E148 Safari/604.1',
};

const pageId = (page: Page) => page.evaluate(() => NavigationMgr.page?.id);
/**
 * The text matches in part and regardless of case, so one name can find several entries. Callers
 * that need exactly one must narrow the result, as the test with "People" does with last().
 */
const item = (page: Page, name: string) => page.locator('#sidebar .item', { hasText: name });

/**
 * Sends raw touch events through the DevTools protocol, because Playwright's touchscreen only
 * offers a tap. This needs a Chromium browser.
 */
async function getHand(page: Page) {
  const session = await page.context().newCDPSession(page);
  // The end of a touch is sent without points, since no finger is left on the screen; hence the
  // rest parameter.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints });
  return {
    async swipe(from: number, to: number, y = 400) {
      await touch('touchStart', { x: from, y });
      // Ten equal steps look like a moving finger and not like a jump: from 30 to 300 the moves
      // are 27 pixels each, at 57, 84 and so on up to 300.
      for (let step = 1; step <= 10; step++)
        await touch('touchMove', { x: from + ((to - from) * step) / 10, y });
      // Not a flick, after which the browser would only use the next tap to stop scrolling.
      await page.waitForTimeout(150);
      await touch('touchEnd');
    },
    async pressLong(target: Locator) {
      // Presses a little inside the corner of the target. A target without a box counts as lying
      // at 0, 0, so the press would land at 60, 20 instead of failing.
      const { x = 0, y = 0 } = (await target.boundingBox()) ?? {};
      await touch('touchStart', { x: x + 60, y: y + 20 });
      await page.waitForTimeout(700);
      await touch('touchEnd');
    },
  };
}

test.each([
  ['Android', phone, 1],
  ['an iPhone', iPhone, -1],
])('on %s the pages slide aside for the menu, by hand and by button', async (_name, device, direction) => {
  const page = await app.open('/', device);
  await signIn(page);
  const button = page.locator('.page button[aria-label^="Navigation"]');
  await button.waitFor();
  await page.locator('.drawer-overlay').waitFor({ state: 'attached' });
  // Compares position and state together: restsAt(-320) expects the wrapper at -320 and an open
  // sidebar, restsAt(0) a closed one. Asking repeatedly lets the sliding come to its end.
  const restsAt = (left: number) =>
    becomes(
      () =>
        page.evaluate(() => [
          document.getElementById('wrapper')?.getBoundingClientRect().left,
          !!document.querySelector('#sidebar.open'),
        ]),
      [left, left !== 0],
    );
  // Mirrors a distance in a window 390 pixels wide, as the menu of iPhones is on the right.
  // edge(30) is 30 on Android and 360 on an iPhone, so the same swipe runs the other way there.
  const edge = (distance: number) => (direction > 0 ? distance : 390 - distance);
  const hand = await getHand(page);

  await hand.swipe(edge(30), edge(300));
  await restsAt(320 * direction);
  await hand.swipe(edge(375), edge(100));
  await restsAt(0);
  await button.tap();
  await restsAt(320 * direction);
  // The page that has moved aside must not widen the layout beyond the screen.
  expect(await page.evaluate(() => innerWidth)).toBe(390);
  for (const part of ['#sidebar', '#toolbar'])
    expect(await findAccessibilityViolations(page, part)).toEqual([]);
  // The menu covers 320 of 390 pixels, so this tap hits the strip of the page that is still
  // visible: at 375 on Android, at 15 on an iPhone.
  await page.touchscreen.tap(edge(375), 400);
  await restsAt(0);

  await button.tap();
  await item(page, 'People').last().tap();
  await restsAt(0);
  expect(await pageId(page)).toBe('network');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await becomes(() => page.locator('.toolbar-item.selected').allInnerTexts(), ['People']);
});

test.each([
  ['Android', phone],
  ['an iPhone', iPhone],
])('on %s "About" is the home page with the menu if the public area has no other', async (_name, device) => {
  // Registered before the first change, so that the reset also runs if a later step fails. This
  // file does not ask for isolation, and its other tests expect the usual menu.
  onTestFinished(() => app.demo.control({ reset: true }));
  app.demo.control({ publicArea: true });
  // Changes the demo's menu directly, before the app is opened and asks for it.
  for (const entry of app.demo.backend.state.menu) entry.isHome = undefined;
  const page = await app.open(`/content/news/article/${postId('company', 0)}`, device);
  // The current page is "about" although the article of the link is shown as well. Its Back button
  // then removes only the article.
  await becomes(() => pageId(page), 'about');
  await page.locator('.page.post button[aria-label^="Back"]').tap();
  await page.locator('.page.post').waitFor({ state: 'detached' });
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  await page.locator('.page.about button[aria-label^="Navigation"]').tap();
  await page.locator('#sidebar.open').waitFor();
});

/** Opens the app in the phone shell, which returns a photo when the user picks one. */
async function openInShell(platform: 'android' | 'ios') {
  const page = await app.open('/', {
    ...(platform === 'ios' ? iPhone : phone),
    before: async context => void (await context.addInitScript(nativeBridgeScript({ platform }))),
  });
  await signIn(page);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  // A screenshot is a handy source of a real PNG. Measured in CSS pixels, it does not grow with
  // the pixel density of the device.
  const photo = (await page.screenshot({ scale: 'css' })).toString('base64');
  await page.evaluate(content => {
    // The photo lives in the current document only. A reload would run the init script again
    // without it, so the tests move on with NavigationMgr.goTo.
    fakeShell.file = { name: 'a.png', type: 'image/png', content };
  }, photo);
  return page;
}

test("Android's back button closes the menu", async () => {
  const page = await openInShell('android');
  await page.locator('.page button[aria-label^="Navigation"]').tap();
  const isOpen = () => page.locator('#sidebar.open').count();
  await becomes(isOpen, 1);
  await page.evaluate(() => fakeShell.pressBack());
  await becomes(isOpen, 0);
  // A back button that finds something to close must not leave the app as well.
  expect(await page.evaluate(() => fakeShell.hasLeft)).toBeFalsy();
});

test("Android's back button closes only what is on top", async () => {
  const page = await openInShell('android');
  const goTo = (path: string) => page.evaluate(target => NavigationMgr.goTo(target), path);
  const press = () => page.evaluate(() => fakeShell.pressBack());
  const library = page.getByRole('button', { name: 'Photo Library' });
  await goTo(`/content/news/article/${postId('company', 0)}/comments`);
  const camera = page.locator('.page.post .comment-form:not(.preview) .image-upload-input');
  await camera.tap();
  await library.waitFor();
  // The first press closes just the picker. The article has to remain below it, as its camera
  // button is tapped again right afterwards.
  await press();
  await library.waitFor({ state: 'detached' });
  await camera.tap();
  await library.tap();
  await page.locator('.page.post .image-upload-preview img').waitFor();

  await goTo(`/content/network/${menuId('people')}`);
  const steps = page.locator('section[role="dialog"]');
  await page.getByRole('button', { name: 'Filter' }).first().tap();
  await steps.getByRole('button', { name: 'Location' }).tap();
  // Two steps of the filter are open. The presses find 2, 1 and 0 of them: the first two close a
  // step each, and the third, with none left, opens the menu.
  for (const left of [2, 1, 0]) {
    await becomes(() => steps.count(), left);
    await press();
  }
  await becomes(() => page.locator('#sidebar.open').count(), 1);
});

test('in the iOS app a picture is picked above the menu that asks for it', async () => {
  const page = await openInShell('ios');
  await page.evaluate(() => NavigationMgr.goTo('/profile'));
  await page.locator('.user-pic-wrapper').tap();
  await page.getByText('Upload a new profile picture').tap();
  // A tap waits until its target receives the touch, so this line fails if the menu covers the
  // picker.
  await page.getByRole('button', { name: 'Photo Library' }).tap();
  await page.locator('.growl.success').waitFor();
});

test('a finger in the focused field moves the caret, not the page', async () => {
  const page = await app.open('/', iPhone);
  await signIn(page);
  await page.evaluate(() => NavigationMgr.goTo('/profile'));
  const field = page.locator('.page.profile input, .page.profile textarea').first();
  // During a transition the field is still moving, and the position measured next would be wrong
  // for the drag.
  await page.waitForFunction(
    () => !NavigationMgr.isTransitioning && NavigationMgr.getPage()?.id === 'profile',
  );
  const { y = 0, height = 0 } = (await field.boundingBox()) ?? {};
  const hand = await getHand(page);
  // Runs along the middle of the field, so the whole gesture starts on it. The same drag is used
  // with and without focus.
  const drag = () => hand.swipe(80, 350, y + height / 2);
  await field.focus();
  await drag();
  await page.waitForTimeout(500);
  expect(await page.evaluate(() => NavigationMgr.getPage()?.id)).toBe('profile');
  await field.blur();
  await drag();
  // The counter-check: without focus the same drag leads back to the feed, so the gesture was able
  // to navigate all along.
  await becomes(() => page.evaluate(() => NavigationMgr.getPage()?.id), 'feed');
});

test('a long press shows the channels of a folder without opening it', async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  // In the demo's menu, the folder is on a lower level.
  await page.context().route('**/api/menu?*', async route => {
    const response = await route.fetch();
    const root: MenuItem = await response.json();
    const items = root.children?.data ?? [];
    const folder = items
      .flatMap(({ children }) => children?.data ?? [])
      .find(child => child.sidebarChannelList === 'active');
    // Adds a copy to the top level and leaves the original where it is. The copy loses its parent,
    // so that it agrees with its new level.
    if (folder) items.push({ ...folder, level: 1, parentID: undefined, parent: undefined });
    await route.fulfill({ response, json: root });
  });
  // The menu was loaded before the route existed, so only a reload brings the changed one.
  await page.reload();
  await page.locator('.page button[aria-label^="Navigation"]').tap();
  await page.locator('#sidebar.open').waitFor();
  const channels = page.locator('.visible-when-selected .item').filter({ visible: true });
  // The channels must be hidden at first, or the count after the long press would show no effect.
  expect(await channels.count()).toBe(0);
  const hand = await getHand(page);
  await hand.pressLong(item(page, 'Around the sites'));
  await becomes(() => channels.count(), 4);
  // Showing the channels must not navigate; the ordinary tap that follows does.
  expect(await pageId(page)).toBe('feed');
  await item(page, 'Around the sites').tap();
  await becomes(() => page.locator('#sidebar .selected').innerText(), 'Around the sites');
});

test('the menu and its new entries can be reached with the keyboard', async () => {
  const page = await app.open('/');
  await signIn(page);
  const chat = item(page, 'Chat');
  await chat.waitFor();
  // Waits for the quick navigation, as Tab would reach something else before it exists.
  await page.locator('.keyboard-quick-nav--item').first().waitFor({ state: 'attached' });
  expect(await chat.locator('.unread-count').count()).toBe(1);

  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  await page.keyboard.press('Tab');
  expect(await focused()).toBe('Content');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  // The focus is on the third stop now. Enter on it moves the focus into the menu, to "News",
  // instead of opening a page.
  await page.keyboard.press('Enter');
  expect(await focused()).toBe('News');
  // Has no limit of its own: if "Chat" cannot be reached by Tab, the test ends with its timeout.
  while ((await focused()) !== 'Chat') await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await becomes(() => pageId(page), 'chat');
  await becomes(() => chat.getAttribute('aria-current'), 'page');
  await becomes(() => chat.locator('.unread-count').count(), 0);
});
