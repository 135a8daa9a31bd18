/** Signing in and out with several tabs, links from mails, restored pages, and other people on the same computer. */
import type { BrowserContext, BrowserContextOptions, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import accountFile from '../demo/accounts.json';
import { postId } from '../demo/data/posts';
import { menuId } from '../demo/ids';
import { nativeBridgeScript } from './fakes/nativeBridge';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { chatPath, groupID } from './support/chat';
import { signIn } from './support/signIn';

const app = appForFile({ isolate: true });
const [{ userName, password }] = accountFile.accounts;
/**
 * A path without the host, so it can be appended to app.demo.url and also compared with what
 * path() returns.
 */
const canteen = `/content/page/${menuId('canteen-week')}`;

/** Fills in the sign-in page, as people do. */
async function enter(page: Page, name = userName) {
  // A user name without an entry of its own in accounts.json gets the shared password, so callers
  // can pass a name alone.
  const account = accountFile.accounts.find(entry => entry.userName === name);
  await page.fill('[name=identifier]', name);
  await page.fill('[name=secret]', account?.password ?? accountFile.everybodyElse);
  await page.keyboard.press('Enter');
  // The order of the conditions matters: a bare NavigationMgr throws a ReferenceError as long as
  // the global does not exist, so its presence is tested before its page is read.
  await page.waitForFunction(
    () =>
      document.documentElement.matches('.loggedin') && 'NavigationMgr' in globalThis && !!NavigationMgr.page,
  );
}
/**
 * The void drops the promise of the logout, so evaluate returns at once and cannot fail if the
 * document is replaced meanwhile. Callers therefore wait with seesSignIn before they go on.
 */
const signOut = (page: Page) => page.evaluate(() => void we.api.logout('test'));
const seesSignIn = (page: Page) => page.locator('.loggedout [name=identifier]').waitFor();
/**
 * Cuts the host off by its length without checking it, so the page must be on the app's address.
 * Query and anchor stay: a page at the canteen with a search gives "/content/page/…?search=soup".
 */
const path = (page: Page) => page.url().slice(app.demo.url.length);

test.each<[string, BrowserContextOptions]>([
  ['desktop', desktop],
  ['phone', phone],
])('a link opens after the sign-in on a %s, with its query and anchor', async (_name, device) => {
  const page = await app.open(`${canteen}?search=soup#friday`, device);
  await enter(page);
  const opened = () =>
    page.evaluate(() => {
      // The page can still be missing while the app starts. The empty object then gives undefined
      // instead of an error, and the comparison simply does not match yet.
      const { menuItemID } = NavigationMgr.page ?? {};
      // On phones the address does not show the page, and on desktops not the anchor.
      const { search, hash } = we.mobile
        ? Object(NavigationMgr)._currentData
        : { ...history.state?.data, search: location.search };
      // The two sources may differ in the leading question mark: "?search=soup" and "search=soup"
      // both end up as "search=soup".
      return [menuItemID, search.replace('?', ''), hash];
    });
  await becomes(opened, [menuId('canteen-week'), 'search=soup', '#friday']);
});

test('a link with a segment that ends in "admin" opens the app', async () => {
  const page = await app.open(`${canteen}/useradmin/answers`);
  await enter(page);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  await page.waitForTimeout(1500);
  // The clock of performance.now() starts anew with each document. After a wait of 1500 ms it can
  // only be above 1500 if the page has not been loaded again during the wait, so this detects a
  // reload loop.
  expect(await page.evaluate(() => performance.now())).toBeGreaterThan(1500);
});

test('two tabs each open their own link', async () => {
  const page = await app.open(canteen);
  const other = await page.context().newPage();
  // Both tabs must have reached the sign-in with their own link before anybody signs in. They
  // share the storage of one context, so a single remembered address would be overwritten by the
  // second tab.
  await seesSignIn(page);
  await other.goto(`${app.demo.url}/settings/notifications`);
  await seesSignIn(other);
  await enter(page);
  await becomes(() => path(page), canteen);
  // The session now exists in the shared context, so this tab needs no sign-in of its own and must
  // still find its own link.
  await other.reload();
  await becomes(() => path(other), '/settings/notifications');
});

test('a link that was left at the sign-in does not replace a later one', async () => {
  const page = await app.open('/settings/notifications');
  await seesSignIn(page);
  const other = await page.context().newPage();
  // The second tab opens the plain address and signs in there, which leaves the link of the first
  // tab unused.
  await other.goto(app.demo.url);
  await enter(other);
  await page.goto(app.demo.url + canteen);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  // The address is right immediately after goto. Only a pause shows whether the older link takes
  // over afterwards, which a polling check would miss by succeeding too early.
  await page.waitForTimeout(500);
  expect(path(page)).toBe(canteen);
});

test('neither a session nor a password stays in the address', async () => {
  const page = await app.open('/');
  await signIn(page);
  const id = await page.evaluate(() => we.authMgr.getSessionID());
  await page.goto(`${app.demo.url}${canteen}?search=soup&sessionID=${id}`);
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  // Only the session is cut from the query; the search that belongs to the page has to survive.
  expect(path(page)).toBe(`${canteen}?search=soup`);
  await page.goto(`${app.demo.url}${canteen}?action=signin&identifier=${userName}&password=${password}`);
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  expect(page.url()).not.toContain(password);
});

test('signing out clears other tabs and restored pages, and the next person starts at home', async () => {
  const page = await app.open('/');
  await signIn(page);
  const tab = await page.context().newPage();
  const conversation = chatPath(groupID('Running group'));
  // Both tabs show messages before the sign-out, so that there is private content to clear in the
  // active tab and in the one behind it.
  for (const each of [page, tab]) {
    await each.goto(app.demo.url + conversation);
    await each.locator('.conversation .post').first().waitFor();
  }
  const restored = await page.context().newPage();
  await restored.goto(app.demo.url + conversation);
  await restored.locator('.conversation .post').first().waitFor();
  // Leaves the app for another address, so that the conversation lies one step back in this tab's
  // history while the others sign out.
  await restored.goto(`${app.demo.mediaURL}/`);

  await signOut(page);
  await Promise.all([seesSignIn(page), seesSignIn(tab)]);
  await enter(page, 'jonas.weber');
  // A page from the browser's back/forward cache is shown without loading again, so the test waits
  // for the commit and not for a load event.
  await restored.goBack({ waitUntil: 'commit' });
  // Waits for a page of the new session first. Without it, a count of zero could merely mean that
  // the tab is still empty.
  await restored.locator('.page.feed, .page.staticPage').first().waitFor();
  expect(await restored.locator('.conversation').count()).toBe(0);
  const home = await page.evaluate(() => we.getHomeLink());
  await becomes(() => path(page), home);
});

test('on an iPhone, Back restores no page of somebody who has signed out', async () => {
  const userAgent =
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Mobile/15E148 Safari/604.1';
  const page = await app.open('/', { ...phone, userAgent });
  await signIn(page);
  // Posts must have been visible once, or their absence at the end would prove nothing.
  await page.locator('.feed-post').first().waitFor();
  await signOut(page);
  await seesSignIn(page);
  await page.goBack({ waitUntil: 'commit' });
  // The check is for something that must not appear, so the restored page gets time to show it.
  await page.waitForTimeout(500);
  expect(await page.locator('.feed-post').count()).toBe(0);
});

test('Back to a sign-in page from before the sign-in opens the app', async () => {
  const page = await app.open('/');
  await seesSignIn(page);
  await page.goto(`${app.demo.mediaURL}/`);
  await page.goto(app.demo.url);
  await enter(page);
  // The history holds the first sign-in page, the media address and the app's address. Two steps
  // back from the third entry is the first, which relies on the sign-in adding no entry.
  await page.evaluate(() => history.go(-2));
  await page.locator('.loggedin .page.feed').waitFor();
  expect(await page.locator('[name=identifier]').count()).toBe(0);
});

test('a page restored by Back goes on in the session of a later sign-in, without asking for another', async () => {
  const page = await app.open('/');
  await signIn(page);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  await page.goto(`${app.demo.mediaURL}/`);
  // The session ends while the page is away in the history, so the page cannot notice it and comes
  // back with an ID that the backend no longer accepts.
  app.demo.control({ endSessions: true });
  const tab = await page.context().newPage();
  await tab.goto(app.demo.url);
  await enter(tab);
  const getSession = (of: Page) => of.evaluate(() => we.authMgr.getSessionID());
  const session = await getSession(tab);
  await page.goBack({ waitUntil: 'commit' });
  // The session of the second tab has to be taken over by the restored page, although nobody types
  // anything there.
  await becomes(() => getSession(page), session);
  // The restored page has still sent some requests in its former session.
  await page.waitForTimeout(1000);
  expect(await page.locator('.dialog').count()).toBe(0);
});

const shell = {
  ...phone,
  // An init script runs before the scripts of a document, so the app finds the bridge from its
  // start. The void only adapts the result to a hook that returns nothing.
  before: async (context: BrowserContext) => void (await context.addInitScript(nativeBridgeScript())),
};

test.each<[string, BrowserContextOptions, boolean]>([
  ['on a phone', phone, false],
  ['beside a public area', phone, true],
  ['in the phone app', shell, true],
])(
  '%s an ended session is announced once, and the tapped page opens after the sign-in',
  async (_name, device, publicArea) => {
    app.demo.control({ publicArea });
    const page = await app.open('/', device);
    await signIn(page);
    await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
    app.demo.control({ endSessions: true });
    // Navigating after the end of the session makes the app meet the refusal while it already has
    // a new target, which is the page expected after the sign-in.
    await page.evaluate(id => NavigationMgr.goTo(`/content/network/${id}`), menuId('people'));
    await page.locator('.dialog.open').waitFor();
    // Gives a second announcement time to show up beside the dialog, since the next line expects
    // none.
    await page.waitForTimeout(500);
    expect(await page.locator('.growl').count()).toBe(0);
    await page.locator('.dialog.open .ok-button').tap();
    await enter(page);
    await page.locator('.page.network').waitFor();
  },
);

test.each([
  ['a conversation', () => chatPath(groupID('Running group')), '.page.conversation'],
  ['an article', () => `/content/news/article/${postId('company', 0)}`, '.page.post'],
])('on a phone %s of a link opens again after the session has ended', async (_name, getPath, opened) => {
  const page = await app.open('/', phone);
  await signIn(page);
  await page.goto(app.demo.url + getPath());
  await page.locator(opened).waitFor();
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  app.demo.control({ endSessions: true });
  // A request without any navigation meets the ended session here, so the page to return to is the
  // one that came from the link.
  await page.evaluate(() => void we.api.discover());
  await page.locator('.dialog.open .ok-button').tap();
  await enter(page);
  await page.locator(opened).waitFor();
});

test.each([
  ["the app's own sign-in page", { onboarding: false, flags: '+preview_signin_rework' } as const],
  ['session cookies', { flags: '+session_cookie' }],
])(
  'with %s a new password opens its own account, also if somebody else has signed in meanwhile',
  async (_name, settings) => {
    app.demo.control(settings);
    const page = await app.open('/');
    const tab = await page.context().newPage();
    await tab.goto(app.demo.url);
    // This tab has to stand at the sign-in already, because it is used in the middle of the other
    // tab's recovery.
    await seesSignIn(tab);
    const email = `${userName}@kvor.example`;
    // The app's own page expects that the code has been mailed already.
    await page.evaluate(address => we.api.recover(address, ''), email);
    await page.getByText('Forgot password?').click();
    for (const [name, value] of [
      ['identifier', email],
      ['recoveryCode', accountFile.mailedCode],
    ]) {
      // The selector asks for an enabled field, so fill waits for the step that offers it: the
      // code is typed only once its field can be edited.
      await page.fill(`[name=${name}]:enabled`, value);
      await page.keyboard.press('Enter');
    }
    const newPassword = page.locator('[autocomplete=new-password]');
    await newPassword.waitFor();
    // The code has been accepted but the password is not saved yet. A second person now signs in
    // within the same context, and the first tab must not continue in that session.
    await enter(tab, 'jonas.weber');
    await newPassword.fill('quiet-harbour-1');
    await page.keyboard.press('Enter');
    await page.locator('.loggedin .page.feed').waitFor();
    expect(await page.evaluate(() => we.authMgr.getUserName())).toBe(userName);
  },
);

test('Back leads the next person neither during nor after the sign-in to the pages of the former one', async () => {
  const page = await app.open('/');
  await signIn(page);
  // Read while the first person is signed in, and compared later for the second, so the test
  // relies on both having the same home page.
  const home = await page.evaluate(() => we.getHomeLink());
  const pageIs = (id: string) => becomes(() => page.evaluate(() => NavigationMgr.getPage()?.id), id);
  for (const [target, id] of [
    [canteen, 'staticPage'],
    ['/settings/notifications', 'settings-notifications'],
  ]) {
    await page.evaluate(url => NavigationMgr.goTo(url), target);
    // Waits for each page before the next goTo, so that both become entries of the history to
    // which Back could return.
    await pageIs(id);
  }
  await signOut(page);
  await seesSignIn(page);
  // First try: Back while the sign-in form is open. The second one follows after the sign-in, and
  // both must end at home.
  await page.goBack({ waitUntil: 'commit' });
  await page.waitForTimeout(500);
  await enter(page, 'jonas.weber');
  await becomes(() => path(page), home);
  await page.goBack({ waitUntil: 'commit' });
  await page.waitForTimeout(500);
  await becomes(() => path(page), home);
});

test('new terms are only declined by the button', async () => {
  const page = await app.open('/');
  await signIn(page);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  app.demo.control({ legalConfirmation: true });
  const terms = page.locator('.terms-confirmation.open');
  await page.evaluate(() => void we.api.getAchievements());
  await terms.waitFor();
  // Navigating, Escape and Back are three ways that might dismiss a dialog. The terms have to
  // outlast them, because dismissing them would count as declining.
  await page.evaluate(() => NavigationMgr.goTo('/settings/page'));
  await page.locator('.page.settings').waitFor();
  await page.keyboard.press('Escape');
  await page.evaluate(() => history.back());
  await page.waitForTimeout(1000);
  // Fails the first saving only, since the route removes itself after one use. The first click
  // must therefore show an error and keep the dialog, and the second one succeeds.
  await page.route('**/me/config', route => route.abort(), { times: 1 });
  await terms.locator('.ok-button').click();
  await page.locator('.growl.error').waitFor();
  await terms.locator('.ok-button').click();
  await terms.waitFor({ state: 'detached' });
  expect(await page.evaluate(() => we.authMgr.getUserName())).toBe(userName);
});
