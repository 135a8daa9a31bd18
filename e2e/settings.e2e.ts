/** The personal settings, the support entries, recommending and downloading the app. */
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import accountFile from '../demo/accounts.json';
import { personId } from '../demo/data/people';
import { nativeBridgeScript } from './fakes/nativeBridge';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { startAs } from './support/editor';
import { signIn } from './support/signIn';

/**
 * One app serves all tests here. They drive it through Playwright pages, and seed or check its
 * server side through app.demo.
 */
const app = appForFile({ isolate: true });
// The app entries are assigned anew before each test. The support test reads them back: the
// Android version 1.3 and the app.apk link must turn up in its install link.
beforeEach(() => {
  app.demo.backend.state.branch.apps = {
    sections: [
      { type: 'customerPublicStore', links: [{ platform: 'ios', link: 'https://apps.kvor.example/ios' }] },
      {
        type: 'directDownloadPage',
        links: (['ios', 'android'] as const).map(platform => ({ platform, link: `/download/${platform}` })),
      },
    ],
    recommendedVersion: { ios: '1.2', android: '1.3' },
    downloadLink: {
      ios: 'https://apps.kvor.example/app.plist',
      android: 'https://apps.kvor.example/app.apk',
    },
  };
});

/**
 * Retries the assertion for up to ten seconds. The reader may return a plain value from the
 * backend state or a promise such as isChecked().
 */
const poll = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 });
/**
 * Looks the person up in the backend state at each call, so a poll sees changes made meanwhile.
 * The result may be undefined, which callers handle with ?. or !.
 */
const person = (name: string) => app.demo.backend.state.people.get(personId(name));
/**
 * Because of times: 1 the failure is used up by one save and the next goes through. Call it right
 * before the action that should fail.
 */
const failNextSave = () => app.demo.control({ failures: [{ path: '/me/config', status: 500, times: 1 }] });
const isStill = (page: Page) => page.waitForFunction(() => !NavigationMgr.isTransitioning);

/**
 * Clicks through nested settings pages, looking for each link on the page that the previous one
 * opened. Waiting for the link comes first: a check for a running transition could otherwise pass
 * before the transition has begun.
 */
async function follow(page: Page, ...names: string[]) {
  for (const name of names) {
    const link = page.locator('.settings-page').getByRole('link', { name });
    await link.waitFor();
    await isStill(page);
    await link.click();
  }
}

/**
 * Navigates inside the running app instead of loading a new document. Without names it returns
 * without waiting for the settings page to appear.
 */
async function openSettings(options: typeof phone, userName: string, ...names: string[]) {
  const page = await startAs(app, options, userName);
  await page.evaluate(() => NavigationMgr.goTo('/settings'));
  await follow(page, ...names);
  return page;
}

/**
 * Returns a live array that grows as requests are sent, whatever their outcome. Requests sent
 * before the call are missing, so start watching before the action under test.
 */
function watchPosts(page: Page, path: string) {
  const bodies: unknown[] = [];
  page.on('request', request => {
    if (request.method() === 'POST' && request.url().includes(path)) bodies.push(request.postDataJSON());
  });
  return bodies;
}

test('a contrast theme shows which switches are on', async () => {
  const page = await startAs(app, { ...desktop, forcedColors: 'active' });
  await page.evaluate(() => NavigationMgr.goTo('/settings/notifications'));
  // Reads the first switch in the given state, so the page needs at least one that is on and one
  // that is off.
  const getColor = (isOn: boolean) =>
    page
      .locator(`[role="switch"][aria-checked="${isOn}"] > div`)
      .first()
      .evaluate(handle => getComputedStyle(handle).backgroundColor);
  const ground = await page.evaluate(() => getComputedStyle(document.body).backgroundColor);
  // Three different colours give a set of three. If the off switch had the colour of the page, the
  // set would shrink to two.
  expect(new Set([ground, await getColor(true), await getColor(false)]).size).toBe(3);

  await page.getByRole('button', { name: 'Launchpad' }).click();
  const getOutline = (name: string) =>
    page.getByText(name, { exact: true }).evaluate(label => getComputedStyle(label).outlineStyle);
  expect([await getOutline('Most Used'), await getOutline('A to Z')]).toEqual(['solid', 'none']);
});

test('notification switches are saved together, turn back on failure, and survive leaving at once', async () => {
  const ada = person('Ada Brandt')!;
  // The chat entry is left out on purpose of the comparison below: a missing entry counts as off,
  // so one click turns it on.
  ada.config.notificationSettings = { posts: { push: true }, comments: { push: true, email: true } };
  const page = await openSettings(phone, 'ada.brandt', 'Notifications');
  const posts = page.getByRole('switch', { name: 'Push notifications for featured posts' });
  await posts.waitFor();
  await isStill(page);
  expect(await findAccessibilityViolations(page)).toEqual([]);

  const saves = watchPosts(page, '/me/config');
  // All clicks happen in one synchronous callback, so no response can arrive between them.
  await page.evaluate(() => {
    for (const row of document.querySelectorAll<HTMLElement>('.settings-notifications .toggle-push'))
      row.click();
  });
  await page.getByText('Your notification settings have been saved.').waitFor();
  // Each push value is flipped: posts and comments go from true to false, chat from missing to
  // true. The email value of comments has to survive untouched. Exactly one request may carry all
  // this.
  const saved = { posts: { push: false }, comments: { push: false, email: true }, chat: { push: true } };
  expect(saves).toEqual([{ notificationSettings: saved }]);

  failNextSave();
  // The switch is off after the first save, so Enter tries to turn it on. After the failed save it
  // must be off again.
  await posts.press('Enter');
  await page.locator('.growl:not(.success)').waitFor();
  expect(await posts.isChecked()).toBe(false);

  // Clicking and closing in the same callback leaves no time for a response before the page goes.
  // The result is therefore read from the backend, not from the switch.
  await posts.evaluate((control: HTMLElement) => {
    control.click();
    NavigationMgr.history.at(-1)?._onClose?.(undefined, { skipTransition: true });
  });
  await poll(() => ada.config.notificationSettings?.posts?.push).toBe(true);
});

test('a page that is opened again shows what is still being saved, and a late failure is reported', async () => {
  const page = await openSettings(desktop, 'jonas.weber');
  // The path is passed as an argument because the callback runs in the browser and cannot see
  // variables of the test.
  const open = (name: string) => page.evaluate(path => NavigationMgr.goTo(path), `/settings/${name}`);
  const posts = page.getByRole('switch', { name: 'Push notifications for featured posts' });
  const tracking = page.getByRole('switch', { name: 'Allow the collection of data' });
  const leave = async () => {
    await open('language');
    await page.locator('.settings-language').waitFor();
  };
  // With two seconds of delay, the save is meant to be still pending when the page is opened
  // again, so the switch has to show the unsaved choice.
  app.demo.control({ delays: { '/me/config': 2000 } });
  for (const [name, control] of [
    ['notifications', posts],
    ['account', tracking],
  ] as const) {
    await open(name);
    // The starting state is read rather than assumed, so the loop works for a switch that begins
    // on or off.
    const wasOn = await control.isChecked();
    await control.click();
    await leave();
    await open(name);
    expect(await control.isChecked()).toBe(!wasOn);
  }
  await page.locator('.growl.success').waitFor();

  // The shorter delay still gives leave() time to replace the page before the failure arrives. The
  // error must then appear although the switch is gone.
  app.demo.control({ delays: { '/me/config': 500 } });
  failNextSave();
  await open('notifications');
  await posts.click();
  await leave();
  await page.locator('.growl.error').waitFor();
});

test('the account switches show what is saved, and deleting needs the exact words', async () => {
  const page = await openSettings(desktop, 'greta.holm', 'Account');
  const tracking = page.getByRole('switch', { name: 'Allow the collection of data' });
  const chat = page.getByRole('switch', { name: 'Chat enabled' });
  failNextSave();
  await tracking.click();
  await poll(() => tracking.isChecked()).toBe(true);
  await tracking.click();
  // The stored flag is the reverse of the switch: turning off the collection of data stores
  // preventTracking as true. The failed first click must leave the switch on, so the second one
  // turns it off.
  await poll(() => person('Greta Holm')?.config.preventTracking).toBe(true);

  await chat.click();
  await page.getByRole('button', { name: 'Disable' }).click();
  await page.getByText('Chat settings were successfully updated.').waitFor();
  // The confirmation dialog has to be gone before the switch beneath it is clicked again.
  await page.locator('.dialog').waitFor({ state: 'detached' });
  failNextSave();
  await chat.click();
  // Turning chat back on fails here, so the switch returns to off and the stored chatOptOut stays
  // true.
  await poll(() => chat.isChecked()).toBe(false);
  expect(person('Greta Holm')?.config.chatOptOut).toBe(true);

  await page.getByRole('button', { name: 'Delete account' }).click();
  await page.getByText('confirm with the "Delete" button').waitFor();
  const field = page.getByRole('textbox', { name: 'Delete account' });
  // Without the exact match, the name would also fit the "Delete account" button.
  const confirm = page.getByRole('button', { name: 'Delete', exact: true });
  // This differs from the required words in one capital letter. The account must remain, and the
  // button must stay usable for the second attempt.
  await field.fill('delete account');
  await confirm.click();
  expect(await confirm.isEnabled()).toBe(true);
  await field.fill('Delete account');
  await confirm.click();
  await page.locator('html:not(.loggedin)').waitFor({ state: 'attached' });
});

test('password and language are changed, and the user signs out', async () => {
  const page = await openSettings(desktop, 'leyla.demir', 'Account', 'Change password');
  // Names match as case-insensitive substrings by default, so "New password" would also find the
  // "Confirm new password" field.
  const next = page.getByLabel('New password', { exact: true });
  const confirmation = page.getByLabel('Confirm new password');
  await page.getByLabel('Current password').fill(accountFile.everybodyElse);
  await next.fill('a longer password');
  await confirmation.fill('A longer password');
  await confirmation.press('Enter');
  await page.getByText('Please enter two identical passwords').waitFor();
  await confirmation.fill('a longer password');
  // The password is changed, but the response is lost.
  await page.route('**/users/me/credentials', route => route.fetch().then(() => route.abort()), { times: 1 });
  await confirmation.press('Enter');
  await page.getByText('There is no connection').waitFor();
  // The fields are not filled in again, so this attempt repeats a change that the server has
  // already made. It must still end in the success message.
  await confirmation.press('Enter');
  const message = page.getByText('Your password has been successfully changed.');
  await message.waitFor();
  expect(await next.inputValue()).toBe('');
  // A second press belongs to the first.
  await confirmation.press('Enter');
  expect(await message.count()).toBe(1);

  await page.goto(`${app.demo.url}/settings/language`);
  const language = page.getByRole('combobox', { name: /preferred language/ });
  failNextSave();
  await language.selectOption('de');
  await poll(() => language.inputValue()).toBe('en');
  // Changing the language reloads the page. The wait for the load event starts before the
  // selection, since a quick reload could otherwise be missed.
  await Promise.all([page.waitForEvent('load'), language.selectOption('de')]);
  expect(person('Leyla Demir')?.config.locale).toBe('de_DE');
  await poll(() => language.inputValue()).toBe('de');

  await page.goto(`${app.demo.url}/settings`);
  // The legal links are awaited first so that the accessibility check covers them too.
  await page.locator('.legal-group a').first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.locator('.settings-page .action-logout').click();
  await page.locator('html:not(.loggedin)').waitFor({ state: 'attached' });
});

test('the support entries lead to the mail, the download and the recommendation', async () => {
  const page = await openSettings(desktop, 'jonas.weber', 'Support & Feedback');
  // The encoded body begins with two line breaks and ten hyphens. The pattern has no end anchor,
  // so the text after them is left open.
  expect(await page.getByRole('link', { name: 'Send feedback' }).getAttribute('href')).toMatch(
    /^mailto:support@trovane.example\?subject=Feedback%3A%20K-VOR&body=%0A%0A-{10}/,
  );
  await follow(page, 'Android (Download)');
  const install = page.getByRole('link', { name: 'Install on Android (Version 1.3)' });
  expect(await install.getAttribute('href')).toBe('https://apps.kvor.example/app.apk');
  expect(await page.locator('.titles h2').allTextContents()).toEqual(['K-VOR for Android (Download)']);
  await page.evaluate(() => NavigationMgr.goTo('/download'));
  expect(await page.locator('.ios a.button').getAttribute('href')).toBeNull();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  await page.evaluate(() => NavigationMgr.goTo('/about/recommend'));
  // Watching starts before the invalid attempt, so the final comparison also proves that the
  // rejected input was never posted.
  const sent = watchPosts(page, '/recommendations');
  const field = page.getByRole('textbox', { name: 'Recommend via email' });
  await field.fill('kim@kvor.example, sam');
  await field.press('Enter');
  await page.getByText('One of the given email addresses is invalid.').waitFor();
  await field.fill('kim@kvor.example, sam@kvor.example');
  await field.press('Enter');
  await page.getByText('2 recommendations have been').waitFor();
  // The input is split at the comma and not trimmed, so the second address keeps its leading
  // space.
  expect(sent).toEqual([{ emails: ['kim@kvor.example', ' sam@kvor.example'] }]);
});

test('the iOS app offers rating and recommends a contact by the work address', async () => {
  // The bridge script has to be installed before the first document loads, which is why the page
  // is opened with this hook and signed in separately.
  const before = (context: ReturnType<Page['context']>) =>
    context.addInitScript(nativeBridgeScript({ platform: 'ios' })).then(() => undefined);
  const page = await app.open('/', { ...phone, before });
  await signIn(page, 'mira.okafor');
  await page.evaluate(() => {
    // The home address comes first and has no type. Expecting the second one shows that the type
    // decides, not the position.
    fakeShell.contact = {
      emails: [{ value: 'kim@home.example' }, { value: 'kim@kvor.example', type: 'work' }],
    };
    NavigationMgr.goTo('/settings');
  });
  await follow(page, 'Support & Feedback');
  await poll(() => page.locator('.settings-feedback [data-platform]').allTextContents()).toEqual([
    'Rate us on the App Store',
  ]);
  await follow(page, 'Recommend the app');
  const sent = watchPosts(page, '/recommendations');
  await page.getByRole('button', { name: 'Phone contacts' }).click();
  // Choosing the contact sends the recommendation without a further click. The array is polled
  // because the request follows at some later moment.
  await poll(() => sent).toEqual([{ emails: ['kim@kvor.example'] }]);
});
