/** Personal parts of the news: bookmarks, followed channels, groups, and the posts of a journey. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { afterEach, describe, expect, test } from 'vitest';
import { JOURNEY } from '../demo/data/journey';
import { groupId, personId } from '../demo/data/people';
import { postId } from '../demo/data/posts';
import { installationId, menuId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile, openForTests } from './support/appForFile';
import { becomes } from './support/becomes';
import { backButton, openChannelSettings } from './support/header';
import { signIn } from './support/signIn';

/**
 * Runs the reader's personal news features twice, on a desktop and on a phone, with a different
 * person each time. Every test drives the page and then compares it with the backend's state, so
 * that a change shown on screen is also known to be stored. Most steps begin with failOnce, which
 * makes one request fail to show that the page offers a retry or undoes the change. The helpers
 * inside the describe block work on the shared variable page, which openForTests fills.
 */
const app = appForFile();
// A failure that was never triggered would otherwise hit a request of the next test.
afterEach(() => app.demo.control({ failures: [] }));

/**
 * Looked up on each call, so a test sees the state as it is at that moment.
 */
const state = () => app.demo.backend.state;
/**
 * Only the first matching request fails, so a retry goes through without further setup.
 */
const failOnce = (path: string, method = 'GET') =>
  app.demo.control({ failures: [{ path, method, status: 500, times: 1 }] });

// Each device has its own person, so the channels and groups changed in the first round do not
// affect the second.
describe.each<[string, BrowserContextOptions, string]>([
  ['desktop', desktop, 'Ada Brandt'],
  ['phone', phone, 'Greta Holm'],
])('on a %s', (_device, options, name) => {
  let page: Page;
  const me = () => state().people.get(personId(name))!;
  // The void drops the promise, so evaluate returns at once instead of waiting for a navigation
  // that may be meant to fail.
  const goTo = (path: string) => page.evaluate(target => void NavigationMgr.goTo(target), path);
  const box = (label: string) => page.getByRole('checkbox', { name: label });
  const titles = () => page.locator('.subscriptionManager .item > .title:visible').allInnerTexts();
  // On a phone the settings are a page with a back button, on a desktop a layer that Escape
  // closes. Waiting until they are gone keeps the next step from acting on them.
  const close = async () => {
    if (options.isMobile) await page.locator(`.subscriptionManager ${backButton}`).click();
    else await page.keyboard.press('Escape');
    await page.locator('.subscriptionManager').waitFor({ state: 'detached' });
  };

  openForTests(app, async () => {
    page = await app.open('/', options);
    await signIn(page, me().userName);
  });

  test('channels are searched and selected; a failed save is undone, a change just before closing is saved', async () => {
    if (options.isMobile) await goTo('/settings/channels');
    else await openChannelSettings(page);
    await page.locator('.subscriptionManager').getByRole('button', { name: 'News' }).click();
    // This channel cannot be given up by the reader, so its box is locked.
    expect(await box('Company news').isDisabled()).toBe(true);
    expect(await findAccessibilityViolations(page)).toEqual([]);

    failOnce('/subscriptions', 'PUT');
    await box('Plant Nord').click();
    await page.locator('.growl.error').waitFor();
    // The box was ticked before the click. It has to be ticked again after the refused save.
    await becomes(() => box('Plant Nord').isChecked(), true);

    await page.getByPlaceholder('Enter search term...').fill('mo');
    // The heading "News" stays although it does not match, because it groups the channel that
    // does.
    await becomes(titles, ['News', 'People and moments']);
    await box('People and moments').click();
    // Closes straight after the click without waiting for a request, so a change still waiting to
    // be saved must not be lost.
    await close();
    await becomes(() => me().channelIDs?.includes(installationId('moments')), false);
    // Plant Nord is still among the stored channels, so the refused change was not sent along with
    // the later one.
    expect(me().channelIDs).toEqual(expect.arrayContaining(['nord', 'south'].map(installationId)));
    await becomes(() => page.locator('.page.feed').getByText('Half past six').count(), 0);
  });

  test('groups are joined and searched; a session id in the URL is ignored', async () => {
    failOnce('/api/groups');
    // The address carries a foreign session id. The checks on the person's own groups below would
    // fail if the page adopted it.
    await goTo('/settings/groups?public=false&sessionID=other');
    await page.getByRole('button', { name: 'Reload' }).click();
    await becomes(titles, ['Apprentices', 'Running group', 'First aiders', 'Hangar choir', 'Parts&notes']);
    expect(await findAccessibilityViolations(page)).toEqual([]);

    failOnce('/api/groups', 'POST');
    // The wait is set up before the click so that a quick response is not missed. Without it the
    // next check could pass too early, as the box is also empty before the click.
    const refused = page.waitForResponse(response => response.status() === 500);
    await box('First aiders').click();
    await refused;
    await becomes(() => box('First aiders').isChecked(), false);

    const discovery = page.waitForRequest(/\/discover/);
    await box('Hangar choir').press('Space');
    // The page asks for suggestions again after joining, so by the time of this request the group
    // has been stored.
    await discovery;
    expect(me().groupIDs).toContain(groupId('choir'));
    await page.getByPlaceholder('Search for groups ...').fill('choir');
    await becomes(titles, ['Hangar choir']);
    expect(await box('Hangar choir').isChecked()).toBe(true);
    await close();
  });

  test('bookmarks load page by page, and a removed one is gone after Back', async () => {
    const ids = Array.from({ length: 28 }, (_, index) => postId('moments', index));
    // Replaces all bookmarks, so the counts of 28 and 27 are exact in both rounds.
    state().bookmarks = ids.map(postID => ({ id: postID, userID: me().id, postID }));
    failOnce('/api/bookmarks');
    await goTo('/bookmarks');
    await page.getByRole('button', { name: 'Reload' }).click();
    const entries = page.locator('.page.bookmarks .item');
    // Scrolling to the last entry loads the next portion, so it is repeated until all 28 are
    // there.
    await becomes(async () => {
      await entries.last().scrollIntoViewIfNeeded();
      return entries.count();
    }, 28);
    expect(await findAccessibilityViolations(page)).toEqual([]);

    const id = await entries.first().getAttribute('data-post-id');
    await entries.first().locator('.post-title').click();
    await page.locator('.page.post .actions .action-bookmark').click();
    await becomes(() => state().bookmarks.length, 27);
    // On a phone the open post is closed through its page object, on a desktop through the
    // browser's history.
    await page.evaluate(
      isPhone => (isPhone ? NavigationMgr.getPage()?._onClose?.() : history.back()),
      !!options.isMobile,
    );
    // The list must have dropped the removed entry, so another post is now first.
    await becomes(async () => (await entries.first().getAttribute('data-post-id')) !== id, true);
  });

  test('a journey post sends a receipt, its preview does not', async () => {
    // Collecting starts before the previews are opened, so a receipt sent by one of them would
    // show up in the comparison at the end.
    const receipts: string[] = [];
    page.on('request', request => {
      if (request.method() === 'POST' && request.url().includes('/receipts')) receipts.push(request.url());
    });
    failOnce('/api/journey');
    await goTo(`/content/journeys/posts/${JOURNEY[1].id}/preview`);
    await page.locator('.journey-post .blank-slate button').click();
    await page.getByRole('heading', { name: 'Week one' }).waitFor();
    await goTo(`/content/journeys/posts/${JOURNEY[2].id}/preview`);
    await page.getByRole('heading', { name: 'Month one' }).waitFor();

    await goTo(`/content/page/${menuId('first-day')}`);
    await page.getByRole('link', { name: 'Day one' }).click();
    await page.getByRole('heading', { name: 'Day one' }).waitFor();
    // The list must hold exactly one receipt, for the post opened from its link. That rules out
    // the two previews.
    await becomes(() => receipts, [expect.stringContaining(JOURNEY[0].id)]);
    expect(await findAccessibilityViolations(page)).toEqual([]);
  });
});
