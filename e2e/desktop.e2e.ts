/** The desktop's header and the menu below it, with mouse and keyboard. */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { menuId } from '../demo/data/installations';
import { findAccessibilityViolations } from './support/accessibility';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { holdBack } from './support/holdBack';
import { signIn } from './support/signIn';

const app = appForFile({ isolate: true });

/**
 * Removes the count in front of the title: both "(3) Canteen - K-VOR" and "(99+) Canteen - K-VOR"
 * become "Canteen - K-VOR".
 */
const getTitle = async (page: Page) => (await page.title()).replace(/^\(\d+\+?\) /, '');
const getPath = (page: Page) => page.evaluate(() => location.pathname);
const isFocused = (locator: Locator) => locator.evaluate(element => element === document.activeElement);

test('the header opens the search, quick links, notifications and the user menu', async () => {
  const page = await app.open('/', { viewport: { width: 768, height: 700 } });
  const views: string[] = [];
  // Listens from before the sign-in and looks into the body of each request, as the address alone
  // does not tell what is reported.
  page.on('request', request => {
    if (request.postData()?.includes('view notification center')) views.push(request.url());
  });
  await signIn(page, 'mira.okafor');
  const bar = page.getByRole('banner');
  const user = bar.getByRole('button', { name: 'Menu dropdown' });
  const bell = bar.getByRole('button', { name: 'Notifications' });
  // evaluateAll does not wait for anything, so the parts that come late have to be there before
  // they are measured.
  await Promise.all([user, bell, bar.locator('.quick-links')].map(part => part.waitFor()));
  // Lists the left and right edge of each part in document order, between the edges of the window,
  // 0 and 768.
  const edges = await bar
    .locator('.search-place, .quick-links, .notification-bell, .user-menu-btn')
    .evaluateAll(parts => parts.map(part => part.getBoundingClientRect()))
    .then(boxes => [0, ...boxes.flatMap(({ left, right }) => [left, right]), 768]);
  // The list is in order only if no part overlaps the next or sticks out of the window. With 0,
  // 10, 200, 190, 240, 768 the second part would begin 10 pixels before the first one ends.
  // Without the comparison function, toSorted would order the numbers as text.
  expect(edges).toEqual(edges.toSorted((a, b) => a - b));

  await bar.getByRole('link', { name: 'Canteen' }).click();
  await becomes(() => getTitle(page), 'Canteen - K-VOR');
  await bar.getByRole('searchbox').fill('two & three');
  await page.keyboard.press('Enter');
  // The ampersand and the spaces have to be encoded, so that the words stay one part of the path.
  await becomes(() => getPath(page), '/search/two%20%26%20three');
  // When the page is loaded, it receives the focus, which would close an open list.
  await page.waitForFunction(() => document.getElementById('content')?.contains(document.activeElement));

  const notifications = page.getByRole('region', { name: 'Notifications' });
  // Opens the list twice, because each opening has to be reported, not just the first. The total
  // of 2 below also rules out double reports.
  for (const _ of [1, 2]) {
    await bell.press('Enter');
    await notifications.getByRole('switch').first().click();
    await bell.press('Escape');
    await becomes(() => notifications.count(), 0);
  }
  await becomes(async () => views.length, 2);
  await bell.click();
  await notifications.waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // Clicks outside a list close it. This one also opens the other list.
  await user.click();
  await becomes(() => notifications.count(), 0);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // After Escape the focus has to be back on the button, as the Space key that follows goes to
  // whatever is focused.
  await page.keyboard.press('Escape');
  await becomes(() => isFocused(user), true);
  await page.keyboard.press('Space');
  await page.keyboard.press('Tab');
  await page.keyboard.press('ArrowDown');
  await becomes(() => isFocused(page.getByRole('menuitem', { name: 'Bookmarks' })), true);
  await page.keyboard.press('Enter');
  await becomes(() => getPath(page), '/bookmarks');
  // Checked without waiting: once the path has changed, the menu has to be closed already.
  expect(await page.getByRole('menuitem').count()).toBe(0);

  await user.click();
  await page.getByRole('menuitem', { name: 'Sign out' }).click();
  await page.waitForFunction(() => document.documentElement.matches('.loggedout'));
});

test('neither a late page nor the end of the session interrupts whoever is typing', async () => {
  const page = await app.open('/');
  await signIn(page, 'mira.okafor');
  const field = page.getByRole('banner').getByRole('searchbox');
  await field.waitFor();
  // Has to come before the click on Chat, so that the code of that page is held back while the
  // field is being clicked.
  const sendBundles = await holdBack(page, /static\/js\/async/);
  await page.getByRole('link', { name: 'Chat' }).first().click();
  await field.click();
  const text = 'crane summer party in the harbour';
  // Not awaited here, so that the rest happens during the typing. 33 characters with 100 ms
  // between them take a little over three seconds, in which the chat page appears and the session
  // ends.
  const typing = page.keyboard.type(text, { delay: 100 });
  sendBundles();
  await page.locator('.inbox').waitFor();
  app.demo.control({ endSessions: true });
  // The app only notices the end of the session when it sends a request. `void` drops the promise,
  // so evaluate does not wait for an answer that may fail.
  await page.evaluate(() => void we.api.discover());
  await typing;
  // A page or dialog that took the focus in between would have swallowed some of the characters.
  expect(await field.inputValue()).toBe(text);

  const offer = page.getByRole('alertdialog', { name: 'You are no longer signed in' });
  await offer.waitFor();
  // These keys go to whatever holds the focus, not to a chosen element. Afterwards it has to be
  // the search field again.
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  await becomes(() => isFocused(field), true);
});

test('the focus is neither covered by the bar or its lists, nor lost behind a dialog', async () => {
  const page = await app.open('/');
  await signIn(page, 'mira.okafor');
  const user = page.getByRole('button', { name: 'Menu dropdown' });
  const bell = page.getByRole('button', { name: 'Notifications' });
  for (const [button, list] of [
    [page.getByRole('button', { name: 'Launchpad' }), page.getByRole('region', { name: 'Launchpad' })],
    [bell, page.getByRole('region', { name: 'Notifications' })],
    [user, page.getByRole('menu')],
  ]) {
    await button.press('Enter');
    await list.waitFor();
    // Shift+Tab leads backwards out of the open list, which then has to close instead of staying
    // above the element that is now focused.
    await page.keyboard.press('Shift+Tab');
    await becomes(() => list.count(), 0);
  }

  await user.press('Enter');
  await page.getByRole('menuitem', { name: 'Manage channels' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).press('Enter');
  // The menu item that opened the dialog is gone together with its menu, so the focus has to
  // return to the button of the menu instead.
  await becomes(() => isFocused(user), true);

  const topOfFocused = await page
    .locator('.feed-post h3 a')
    .first()
    .evaluate(link => {
      // Moves the link to one pixel below the window's top edge, where the bar covers it: a link
      // at 640 is scrolled by 639. Focusing it then has to scroll it out from under the bar.
      scrollBy(0, link.getBoundingClientRect().top - 1);
      link.focus();
      return link.getBoundingClientRect().top;
    });
  expect(topOfFocused).toBeGreaterThan(56);
});

test("the page's own button stays where it is when the quick links come late", async () => {
  const page = await app.open('/');
  await signIn(page);
  const quickLinks = page.locator('.quick-links');
  // Shows that this user does have quick links, before the reload makes them late.
  await quickLinks.waitFor();
  app.demo.control({ delays: { '/api/menu/quicklinks': 3000 } });
  await page.reload();
  const button = page.getByRole('banner').getByRole('button', { name: 'New post' });
  await page.locator('.user-menu-btn').waitFor();
  await button.waitFor();
  const place = await button.boundingBox();
  // Ensures that the place was measured before the quick links came. Otherwise both measurements
  // would be taken in the same state, and agree in any case.
  expect(await quickLinks.count()).toBe(0);
  await quickLinks.waitFor();
  expect(await button.boundingBox()).toEqual(place);
});

/** Adds a description to a folder, and more entries than fit into the menu. */
function fillMenu() {
  // This is the demo server's own state, so the changes show only in an app that loads its menu
  // afterwards.
  const { menu } = app.demo.backend.state;
  const find = (slug: string) => menu.find(({ id }) => id === menuId(slug)) as (typeof menu)[number];
  Object.assign(find('sites').config.localization.en_US ?? {}, { description: 'Where we work.' });
  for (let number = 1; number <= 12; number += 1) {
    const config = { localization: { en_US: { title: `More ${number}` } } };
    // Copies an existing entry, so that it has all the fields the app expects. Id and config are
    // replaced: the ids have to differ, and a shared config would give all of them the same title.
    menu.push({ ...find('canteen-week'), id: `more-${number}`, config });
  }
  app.demo.control({ flags: '+intranet_mega_menu' });
}

/**
 * Fills the menu before opening the app, as the order matters: a menu that is already loaded would
 * lack the new entries.
 */
async function openMenuBar() {
  fillMenu();
  const page = await app.open('/about');
  await signIn(page);
  const bar = page.locator('#mega-menu');
  // The names have to match exactly, because "More 1" would otherwise also find "More 10" to "More
  // 12".
  return { page, bar, link: (name: string) => bar.getByRole('link', { name, exact: true }) };
}

/**
 * Gives the middle in window coordinates, as the mouse needs them: a box at x 100 with a width of
 * 40 gives 120. An element without a box counts as lying at 0, 0.
 */
async function centerOf(locator: Locator) {
  const { x = 0, y = 0, width = 0, height = 0 } = (await locator.boundingBox()) ?? {};
  return [x + width / 2, y + height / 2] as const;
}

test('folders of the menu bar open on hover, but not when the pointer only crosses them', async () => {
  const { page, bar, link } = await openMenuBar();
  await link('Sites and teams').hover();
  await bar.getByText('Where we work.').waitFor();
  await link('Around the sites').hover();
  const flyout = bar.locator('.entry-flyout');
  const lastChannel = flyout.getByRole('link').last();
  await lastChannel.waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // The pointer crosses the next folder on its way. It only opens if the pointer stays there.
  const [target, next] = [await centerOf(lastChannel), await centerOf(link('Plant Nord'))];
  // Keeps the text of the open folder, to tell later whether another one has taken its place.
  const channels = await flyout.textContent();
  // The many small steps make the pointer really pass over what lies between. A single jump would
  // touch only the target.
  await page.mouse.move(...target, { steps: 30 });
  expect(await flyout.textContent()).toBe(channels);
  // Now the pointer ends on the next folder and stays there, so its entries have to replace the
  // others. The click below waits for them.
  await page.mouse.move(...next, { steps: 5 });
  await flyout.getByRole('link', { name: 'Hangar 2' }).click();
  await becomes(() => getTitle(page), 'Hangar 2 - K-VOR');
  expect(await flyout.count()).toBe(0);
});

test('a folder with more entries than its drop-down holds leads to all of them', async () => {
  const { page, link } = await openMenuBar();
  // In a window this low, the drop-down cannot hold all entries of the folder, so it has to offer
  // the link to the rest.
  await page.setViewportSize({ width: 1440, height: 400 });
  await link('Guides').hover();
  await link('Show all').click();
  await becomes(() => getTitle(page), 'Guides - K-VOR');
});

test('all entries of the menu bar can be reached, also with the keyboard', async () => {
  const { page, bar, link } = await openMenuBar();
  // From the header, the Tab key reaches the bar before the page.
  const isBeforePage = await bar.evaluate(
    nav => !!(nav.compareDocumentPosition(document.querySelector('#wrapper .page')!) & 4),
  );
  // The bit 4 of compareDocumentPosition says that the page comes after the bar in the document,
  // which is the order the Tab key follows.
  expect(isBeforePage).toBe(true);
  // An entry counts as in view if its middle lies inside the bar, leaving out the last 40 pixels.
  // In a bar from 0 to 1440, that is between 0 and 1400. Entries outside still exist and have a
  // box, so looking for them is not enough.
  const isInView = async (name: string) => {
    const [[x], box] = [await centerOf(link(name)), await bar.boundingBox()];
    return !!box && x > box.x && x < box.x + box.width - 40;
  };
  await becomes(() => isInView('More 12'), false);
  await link('Previous entries').click();
  await becomes(() => isInView('More 12'), true);
  await link('More 12').click();
  // The selected entry contains its title twice, so its whole text is the doubled name.
  await becomes(() => bar.locator('.selected').textContent(), 'More 12More 12');
  await link('Next entries').click();
  await becomes(() => isInView('Useful links'), true);
  // The first step only reaches the previous link.
  for (const _ of [1, 2]) await page.keyboard.press('Shift+Tab');
  // Focusing an entry with the keyboard has to scroll it into view, without the buttons for
  // previous and next entries.
  await becomes(() => isInView('More 12'), true);

  const apps = bar.getByRole('button', { name: 'Useful links' });
  await apps.press('Enter');
  await link('Travel portal').waitFor();
  await page.keyboard.press('Tab');
  await becomes(() => isFocused(link('Travel portal')), true);
  await page.keyboard.press('Escape');
  // Escape closes the list in which the focus was, so the focus has to go back to the button and
  // not get lost.
  await becomes(() => isFocused(apps), true);
  expect(await link('Travel portal').count()).toBe(0);
});

test('beside a narrow chat the side menu shows icons, and opens under the pointer', async () => {
  const page = await app.open('/', { viewport: { width: 768, height: 700 } });
  await signIn(page);
  const menu = page.locator('#sidebar');
  const getWidth = () => menu.evaluate(({ clientWidth }) => clientWidth);
  // The full width is measured before the chat makes the menu narrow, and is what hovering has to
  // restore in the end.
  const width = await getWidth();
  await menu.getByRole('link', { name: 'Chat' }).click();
  await becomes(getWidth, 55);
  // The point is near the link's left edge, so it lies within the strip of 55 pixels that is left
  // of the menu.
  await menu.getByRole('link', { name: 'People', exact: true }).hover({ position: { x: 10, y: 10 } });
  await becomes(getWidth, width);
});

test('at 400 % zoom the side menu shows icons, and the whole user menu is in the window', async () => {
  // Zooming to 400 % leaves a quarter of the width for the layout: a window of 1440 pixels then
  // has 360.
  const page = await app.open('/', { viewport: { width: 360, height: 400 } });
  await signIn(page);
  await becomes(() => page.locator('#sidebar').evaluate(({ clientWidth }) => clientWidth), 55);
  await page.locator('#header button:has(img), #header [aria-haspopup]').last().click();
  const { x = 0, width = 0 } = (await page.getByRole('menu').boundingBox()) ?? {};
  // Checks both edges, as a menu aligned to its button could stick out on either side. With x at
  // 120, it may be up to 240 wide.
  expect([x >= 0, x + width <= 360]).toEqual([true, true]);
  // If anything is wider than the window, the document's scrollWidth exceeds innerWidth and the
  // page could be scrolled sideways.
  const fits = () => page.evaluate(() => document.documentElement.scrollWidth <= innerWidth);
  expect(await fits()).toBe(true);

  // The title shares the bar with the tools.
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${menuId('start')}`);
  // The bar is only as full as it gets once the title is there, so the tools are measured after
  // that.
  await page.locator('#header .header-title', { hasText: 'Start' }).waitFor();
  const menuEdge = await page
    .locator('.user-menu-btn')
    .evaluate(button => button.getBoundingClientRect().right);
  expect(menuEdge).toBeLessThanOrEqual(360);
  await page.evaluate(() => NavigationMgr.goTo('/search/hangar'));
  await page.locator('.search-result-item').first().waitFor();
  expect(await fits()).toBe(true);
});

test('long breadcrumbs are collapsed, and can be expanded', async () => {
  const page = await app.open('/gallery.html?section=trails');
  const [whole, short] = [page.getByTestId('trail').first(), page.getByTestId('trail').last()];
  const isInView = (name: string) =>
    short.getByRole('link', { name }).evaluate(link => {
      // Compares the link with the scrolling frame around it, since a link that is scrolled out is
      // still in the document. One pixel of tolerance allows for rounding: in a frame from 0 to
      // 300, a link ending at 300.6 is in view.
      const frame = link.closest('.breadcrumb-scroll-container')?.getBoundingClientRect();
      const { left, right } = link.getBoundingClientRect();
      return !!frame && left >= frame.left - 1 && right <= frame.right + 1;
    });
  const titles = ['Sites & teams', 'Plant Nord', 'Hangar 2', 'Tools and machines', 'Cranes'];
  // allTextContents reads what is there without waiting, so the first link has to be awaited.
  await whole.getByRole('link').first().waitFor();
  expect(await whole.getByRole('link').allTextContents()).toEqual(titles);
  expect(await whole.getByRole('button').count()).toBe(0);
  // Only the first and the last step remain of a collapsed trail, with a button in place of the
  // three between them.
  expect(await short.getByRole('link').allTextContents()).toEqual(['Sites & teams', 'Cranes']);
  expect(await findAccessibilityViolations(page)).toEqual([]);

  await short.getByRole('button').press('Enter');
  expect(await short.getByRole('link').allTextContents()).toEqual(titles);
  // Expanded, the trail is wider than its frame. It has to start at its beginning, which leaves
  // the last step outside until the trail is moved to its end.
  expect([await isInView('Sites & teams'), await isInView('Cranes')]).toEqual([true, false]);
  await short.getByText('⇥').click();
  expect([await isInView('Sites & teams'), await isInView('Cranes')]).toEqual([false, true]);
});
