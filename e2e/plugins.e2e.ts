/** A third-party plugin on its own page, inside a content page, and in a tab of the phone shell. */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId, menuId } from '../demo/ids';
import { nativeBridgeScript } from './fakes/nativeBridge';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { startAs } from './support/editor';

/**
 * Follows a plugin in its three places: framed on its own page, framed within content, and in a
 * tab opened by a fake phone shell. The tests act on both sides of the frame, clicking in the
 * plugin and checking what the surrounding app does with its messages. For the phone, inShell
 * installs a fake native bridge, whose record of calls and tabs is read back through fakeShell.
 * Each test assigns page first, because the helpers goTo, pluginFrame and choosePhoto work on that
 * variable.
 */
const app = appForFile({ isolate: true });
let page: Page;

const PLUGIN = `/content/faults/${menuId('faults-nord')}`;
const poll = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 });
const goTo = (path: string) => page.evaluate(path => NavigationMgr.goTo(path), path);
/**
 * The frame is looked up at each use, so the result stays valid after the plugin has been
 * reloaded.
 */
const pluginFrame = () => page.frameLocator('.page.plugin iframe');
/**
 * An init script runs before the scripts of the page, so the app finds the native bridge as it
 * starts and takes itself to be in the shell.
 */
const inShell = (platform: 'ios' | 'android') => ({
  ...phone,
  before: async (context: BrowserContext) =>
    void (await context.addInitScript(nativeBridgeScript({ platform }))),
});
/**
 * A screenshot of 8 by 8 pixels serves as a real PNG, so no image file is needed. The fake shell
 * hands it out when a photo is picked. Returning one property keeps evaluate from having to
 * serialise the whole fake.
 */
const choosePhoto = async () => {
  const content = (await page.screenshot({ clip: { x: 0, y: 0, width: 8, height: 8 } })).toString('base64');
  await page.evaluate(
    content => Object.assign(fakeShell, { file: { name: 'a.png', type: 'image/png', content } }).log,
    content,
  );
};

test('the page shows the plugin with its deep link, responds to its messages, and links to the back office', async () => {
  page = await startAs(app);
  // The sandbox must depend on the installation's plugin, not on the plugin in the path.
  await goTo(`/content/other/${installationId('faults-nord')}/i/gate/2?from=qr`);
  await pluginFrame().getByText('Browser · English').waitFor();
  const frame = page.locator('.page.plugin.plugin-faults iframe');
  // What follows "/i" in the address, including the query, is passed on to the plugin.
  expect(await frame.getAttribute('src')).toMatch(/\/gate\/2\?from=qr$/);
  expect(await frame.getAttribute('sandbox')).toContain('allow-scripts');
  // The frame has to end exactly at the lower edge of the window, with neither a gap nor an
  // overflow.
  expect(await frame.evaluate(element => innerHeight - element.getBoundingClientRect().bottom)).toBe(0);
  expect(await findAccessibilityViolations(page)).toEqual([]);

  await page.getByText('Manage reports').click();
  await page.frameLocator('.edit-plugin iframe').getByText('Open reports').waitFor();
  await page.getByRole('button', { name: 'Close' }).click();

  // The history of a tab is shared with its frames, so the length also grows when the plugin
  // changes its own address.
  const countEntries = () => page.evaluate(() => history.length);
  await pluginFrame()
    .locator('body')
    .evaluate(() => void Object.assign(location, { hash: 'step-2' }));
  // Counted after the plugin's own step, so any difference later comes from the refresh.
  const entries = await countEntries();
  // Typed text is not stored anywhere, so an empty field is the proof that the plugin was really
  // loaded anew.
  await pluginFrame().getByRole('textbox').fill('Lost by the reload');
  await page.evaluate(() => NavigationMgr.refreshAllPages());
  await poll(() => pluginFrame().getByRole('textbox').inputValue()).toBe('');
  await pluginFrame().getByText('Browser · English').waitFor();
  // A reload that added an entry would make the reader press Back once more to leave the page.
  expect(await countEntries()).toBe(entries);
  await pluginFrame().getByRole('button', { name: 'Emergency numbers' }).click();
  await page.waitForURL(`**/content/page/${menuId('phone-book')}`);
});

test('after a plugin has changed its address below a dialog, a reload shows the page', async () => {
  page = await startAs(app);
  await goTo(PLUGIN);
  await pluginFrame().getByText('Browser · English').waitFor();
  await page.evaluate(() => NavigationMgr.confirmChangeDiscard());
  await page.waitForURL('**/confirm-dialog');
  // Two steps are needed: the closing dialog takes one back, and the frame is then still one step
  // beyond the dialog's entry.
  for (const hash of ['step-1', 'step-2'])
    await pluginFrame()
      .locator('body')
      .evaluate((_, hash) => void Object.assign(location, { hash }), hash);
  await page.locator('.dialog.open .cancel-button').click();
  // The step back of the closing dialog only moves the frame.
  await poll(() =>
    pluginFrame()
      .locator('body')
      .evaluate(() => location.hash),
  ).toBe('#step-1');
  // The address may still be that of the dialog, which does not exist after a reload, so the app
  // has to get back to the plugin's page.
  await page.reload();
  await pluginFrame().getByText('Browser · English').waitFor();
  expect(new URL(page.url()).pathname).toBe(PLUGIN);
});

test('plugins in content get responses, also after another was removed; embedded pages do not', async () => {
  page = await startAs(app, desktop, 'ada.brandt');
  await goTo(`/content/page/${menuId('workshop')}`);
  const [nord, south] = ['Nord', 'South'].map(plant => page.frameLocator(`iframe[title$="${plant}"]`));
  // Both greetings depend on an answer from the app, so each frame is being served before one of
  // them is removed.
  for (const frame of [nord, south]) await frame.getByText('Browser · English').waitFor();
  expect(await findAccessibilityViolations(page, '.rich-text')).toEqual([]);

  // evaluate on a locator demands a single match, so exactly one plugin wrapper is taken out. The
  // other plugin must keep its connection.
  await page.locator('.plugin-wrapper').evaluate(widget => widget.remove());
  const stranger = page.frameLocator('embedded-block iframe').locator('main');
  // The embedded page deletes its main element on any message, which makes an unwanted answer
  // visible later. It then sends a well-formed call to open a link.
  await stranger.evaluate(main => {
    addEventListener('message', () => main.remove());
    parent.postMessage(['INVOCATION', 1, 'openLink', ['/settings']], '*');
  });
  // This message is sent after the stranger's, so waiting for its answer gives the app time to
  // deal with both. The last then() drops the event, which could not be passed back usefully.
  await south.locator('main').evaluate(() => {
    parent.postMessage(['HELLO', 'last', []], '*');
    return new Promise(resolve => addEventListener('message', resolve)).then(() => {});
  });
  expect(await stranger.count()).toBe(1);
  // The address has not changed, so the stranger's call to open the settings had no effect.
  expect(page.url()).toContain(menuId('workshop'));
});

test('the search bar on a page opens the results of another site', async () => {
  page = await startAs(app, phone, 'ada.brandt');
  // Listens on the whole context, because the results may open in a new page, and starts before
  // the tap so that the request is not missed.
  const results = page.context().waitForEvent('request', request => request.url().includes('parts.kvor'));
  // The other site is answered by the test itself, so nothing depends on the network.
  await page.context().route('https://parts.kvor.example/**', route => route.fulfill({ body: 'Results' }));
  await goTo(`/content/page/${menuId('workshop')}`);
  await page.getByPlaceholder('Part number or name').fill('seal & ring');
  await page.getByRole('button', { name: 'Search', exact: true }).tap();
  // The words are form-encoded: a space becomes "+" and "&" becomes "%26", otherwise the ampersand
  // would cut the query short.
  expect((await results).url()).toBe('https://parts.kvor.example/search?q=seal+%26+ring');
});

test('a failed load says so and the next visit works; a link leads only to safe targets', async () => {
  const travel = app.demo.backend.state.installations.get(installationId('travel'))!;
  const byInstallation = (kind: string, slug: string) => goTo(`/content/${kind}/${installationId(slug)}/i`);
  page = await startAs(app, desktop, 'ada.brandt');
  // One request for the menu fails. The second visit to the same plugin must ask again instead of
  // keeping the failed result.
  app.demo.control({ failures: [{ path: '/menuItems', status: 500, times: 1 }] });
  await byInstallation('faults', 'faults-nord');
  await page.locator('.page.plugin .blank-slate').waitFor();

  await byInstallation('link', 'travel');
  const hint = page.getByRole('link', { name: 'Tap here to open Travel portal.' });
  expect(await hint.getAttribute('href')).toBe(travel.targetURL);
  await byInstallation('faults', 'faults-nord');
  await pluginFrame().getByText('Browser · English').waitFor();
  // This person does not get the link to the back office, unlike the default account in the first
  // test.
  expect(await page.getByText('Manage reports').count()).toBe(0);

  // The stored target is replaced by a script address. The page has to show its empty state and
  // must not offer the link.
  travel.targetURL = 'javascript:alert(1)';
  await byInstallation('link', 'travel');
  await page.locator('.page.plugin-link .blank-slate').waitFor();
});

test('in the Android shell a framed plugin picks a photo and shares; a link opens at once', async () => {
  page = await startAs(app, inShell('android'), 'ada.brandt');
  await choosePhoto();
  await goTo(PLUGIN);
  const frame = pluginFrame();
  await frame.getByRole('button', { name: 'Add a photo' }).tap();
  await page.getByText('Photo Library').tap();
  // In a frame the photo arrives as a blob address. In the iOS tab further down it is a data
  // address.
  await frame.locator('img[src^="blob:"]').waitFor();
  await frame.getByRole('textbox').fill('Gate 2 is stuck');
  await frame.getByRole('button', { name: 'Send report' }).tap();
  await frame.getByRole('button', { name: 'Share with your shift' }).tap();
  await poll(() => page.evaluate(() => JSON.stringify(fakeShell.calls))).toContain('2041: Gate 2 is stuck');

  // The list of tabs is compared as a whole, so the framed plugin before it must not have opened a
  // tab of its own.
  await goTo(`/content/link/${menuId('travel')}`);
  await poll(() => page.evaluate(() => fakeShell.tabs.map(tab => tab.options.url))).toEqual([
    'https://travel.kvor.example/',
  ]);
});

test('in the iOS shell the plugin runs in a tab, through its queue, until the tab closes', async () => {
  page = await startAs(app, inShell('ios'));
  await choosePhoto();
  await goTo(PLUGIN);
  await page.waitForFunction(() => fakeShell.tabs.length === 1);
  expect(await page.locator('.page.plugin').count()).toBe(0);

  // A second page is used as the shell's tab.
  const tab = await page.context().newPage();
  // Lets code in the app's page run a script in the second page. While that page navigates its
  // scripts fail, and the empty string stands for "no answer" then.
  await page.exposeFunction('runInTab', (script: string) => tab.evaluate(script).catch(() => ''));
  await tab.goto(await page.evaluate(() => fakeShell.tabs[0].options.url));
  const finishLoading = () => page.evaluate(() => fakeShell.tabs[0].finishLoading());
  // Connects the fake tab to the second page. This comes before finishLoading, so that what the
  // app runs in the tab after loading already reaches the plugin.
  await page.evaluate(
    () => Object.assign(fakeShell.tabs[0], { answer: Reflect.get(window, 'runInTab') }).title,
  );
  await finishLoading();
  await tab.getByText('iOS · English').waitFor();
  await tab.getByRole('button', { name: 'Add a photo' }).click();
  await page.getByText('Photo Library').tap();
  await tab.locator('img[src^="data:image/png"]').waitFor();

  // The last button of the tab switches between the plugin and its back office. Loading is
  // reported after the new heading is there, and the title is checked once the app has reacted to
  // that.
  const switchTo = async (heading: string, title: string) => {
    await page.evaluate(() => fakeShell.tabs[0].buttons.at(-1)?.tap());
    await tab.getByRole('heading', { name: heading }).waitFor();
    await finishLoading();
    expect(await page.evaluate(() => fakeShell.tabs[0].title)).toBe(title);
  };
  await switchTo('Open reports', 'Admin: Faults at Plant Nord');
  await switchTo('Report a fault', 'Faults at Plant Nord');

  await tab.getByRole('button', { name: 'Emergency numbers' }).click();
  await page.locator('.page.staticPage').waitFor();
  // Waits 200 ms before each reading. The left side is awaited before the right, so the two counts
  // are at least that far apart, and equal counts mean that the app has stopped running scripts in
  // the tab.
  const countScripts = () =>
    page.evaluate(() => new Promise(done => setTimeout(() => done(fakeShell.tabs[0].scripts.length), 200)));
  expect(await countScripts()).toBe(await countScripts());
});
