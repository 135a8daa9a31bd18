/** The terms and the welcome pages, which are shown before the app. */
import { beforeEach, expect, test } from 'vitest';
import { type FakeShellOptions, nativeBridgeScript } from './fakes/nativeBridge';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { holdBack } from './support/holdBack';
import { signIn } from './support/signIn';

/**
 * One app serves all tests of this file, so settings made through app.demo.control would otherwise
 * outlive the test that made them.
 */
const app = appForFile();
// Runs before each test, so that a test sets only what differs from the demo's initial state.
beforeEach(() => app.demo.control({ reset: true }));

const user = 'ada.brandt';

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('new people leaf through the welcome pages once on a %s', async (_name, device) => {
  // Both the general switch and the user's own flag are set before signing in, because the app
  // decides at its start whether to show the welcome pages.
  app.demo.control({ tutorial: true, users: { [user]: { config: { tutorialActive: true } } } });
  const page = await app.open('/', device);
  await signIn(page, user);
  const button = page.locator('.welcome .ok-button');
  // Looks in the active slide alone, because Swiper keeps the other slides in the DOM too.
  const sees = (title: string) =>
    page.locator('.welcome .swiper-slide-active h1', { hasText: title }).waitFor();
  await sees('Welcome on board');
  expect(await findAccessibilityViolations(page, '.welcome')).toEqual([]);
  await button.click();
  await sees('Find your people');
  await page.keyboard.press('ArrowRight');
  await sees('Say something');
  // The first page follows the last.
  await page.keyboard.press('ArrowRight');
  await sees('Welcome on board');
  // The label depends on the slide: it is Continue again after the pages wrapped around, and Done
  // on the last one.
  await becomes(() => button.textContent(), 'Continue');
  await page.locator('.welcome .swiper-pagination-bullet').last().click();
  await sees('Say something');
  await becomes(() => button.textContent(), 'Done');
  // With the request for the config held back, the pages must close without waiting for its
  // answer. Both presses of the double click therefore happen before anything is stored.
  const release = await holdBack(page, '**/api/users/*/config');
  // The second press must not open a post beneath.
  await button.dblclick();
  await button.waitFor({ state: 'detached' });
  release();
  expect(await page.evaluate(() => NavigationMgr.getPage()?.id)).toBe('feed');
  // Polled, because the held request goes on only after the release.
  await becomes(() => page.evaluate(() => we.authMgr.getUserConfig('tutorialActive')), false);

  // A reload discards the page's memory, so the value read afterwards must come from what was
  // stored.
  await page.reload();
  // The check with "in" comes first, because reading an undeclared global throws while the app's
  // scripts are still loading.
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  expect(await page.evaluate(() => we.authMgr.getUserConfig('tutorialActive'))).toBe(false);
});

const openInShell = (options?: FakeShellOptions) =>
  app.open('/', {
    ...phone,
    // An init script runs before the page's own scripts, so the app finds the native bridge from
    // its first line on.
    async before(context) {
      await context.addInitScript(nativeBridgeScript(options));
    },
  });

test('people on a phone read the terms before they accept them, and Back returns to the question', async () => {
  const page = await openInShell();
  await signIn(page, user);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  // Opens another legal document first, so that in the first pass of the loop the terms lie above
  // it.
  await page.evaluate(() => NavigationMgr.goTo('/legal/privacy'));
  await page.locator('.page.legal.after-show-overlay').waitFor();
  app.demo.control({ legalConfirmation: true });
  // The void drops the promise, so evaluate returns at once instead of waiting for the call to
  // finish.
  await page.evaluate(() => void we.api.discover());
  // First from above a document that was open already.
  for (const _ of [1, 2]) {
    await page.locator('.terms-confirmation a', { hasText: 'Terms of use' }).tap();
    await page.locator('.page.legal.after-show-overlay', { hasText: 'Be kind' }).click();
    expect(await findAccessibilityViolations(page, '.page.legal')).toEqual([]);
    await page.evaluate(() => fakeShell.pressBack());
    // Passes only when no legal page is left, the privacy page from before included. The second
    // pass thus starts without a document beneath.
    await page.locator('.page.legal').waitFor({ state: 'detached' });
  }
  await page.locator('.terms-confirmation .ok-button').tap();
  await page.locator('.terms-confirmation').waitFor({ state: 'detached' });
  expect(await page.evaluate(() => we.authMgr.getUserName())).toBe(user);
});

test.each([
  ["a phone's browser", () => app.open('/', phone)],
  ['the phone app', () => openInShell()],
  ['a desktop', () => app.open('/')],
])('Back also returns from new terms before the first page (%s)', async (_name, open) => {
  // On a desktop, the terms otherwise open in another tab.
  app.demo.control({ flags: '+legal_doc_targeting_v2' });
  const page = await open();
  await signIn(page, user);
  // Set after signing in and followed by a reload, so that the question appears during the start,
  // before there is any page to go back to.
  app.demo.control({ legalConfirmation: true });
  await page.reload();
  // The document is either a page of its own or an opened element, depending on how the app was
  // started.
  const terms = page.locator('.page.legal.after-show-overlay, .legal-document.open');
  // The shell has its own Back button; a browser goes back in its history.
  const goBack = () =>
    page.evaluate(() => ('fakeShell' in globalThis ? fakeShell.pressBack() : history.back()));
  await page.locator('.terms-confirmation a', { hasText: 'Terms of use' }).first().click();
  await terms.waitFor();
  await goBack();
  await terms.waitFor({ state: 'detached' });
  await page.locator('.terms-confirmation .ok-button').click();
  // The app gets its first page only now, which shows that going back did not break off the start.
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
});

test("Android's back button closes a document above a step that the start requires", async () => {
  const page = await openInShell();
  await signIn(page, user);
  // After the reload, this user is stopped at the form for a new password, with no page of the app
  // behind it.
  app.demo.control({ users: { [user]: { mustSetPassword: true } } });
  await page.reload();
  await page.locator('.page.signin [name=secret]').waitFor();
  await page.getByText('Terms of use').tap();
  const terms = page.locator('.page.legal.after-show-overlay');
  await terms.waitFor();
  await page.evaluate(() => fakeShell.pressBack());
  await terms.waitFor({ state: 'detached' });
  // Back was used up by the document, so the shell must not have left the app.
  expect(await page.evaluate(() => fakeShell.hasLeft)).toBe(false);
});
