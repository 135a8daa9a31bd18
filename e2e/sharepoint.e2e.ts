/** The app in a frame of a SharePoint page, and the messages between them. */
import type { Frame, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { appForFile } from './support/appForFile';
import { signIn } from './support/signIn';

const app = appForFile({ isolate: true });

/**
 * Host and app exchange JSON strings, so both directions convert. The script assigns undeclared
 * names, which makes them properties of the window that evaluate can reach later. The relative
 * address puts the frame on the host page's own origin.
 */
const hostPage = `<iframe src="/?embedMode=sharepoint" style="width: 900px; height: 600px"></iframe>
  <script>
    received = [];
    addEventListener('message', ({ data }) => received.push(JSON.parse(data)));
    tell = message => frames[0].postMessage(JSON.stringify(message), '*');
  </script>`;

/**
 * Describes the globals that the script of hostPage creates. Both have to be kept in step by hand,
 * as the casts below are not checked.
 */
interface HostWindow {
  received: { command: string; url: string }[];
  tell(message: object): void;
}

/** Opens a host page, and returns the frame with the app. */
async function embed(page: Page): Promise<Frame> {
  // The host page exists only as this answer, but under the app's own address. The frame thus
  // shares its storage with a page on which somebody has signed in before.
  await page.route('**/site.html', route => route.fulfill({ contentType: 'text/html', body: hostPage }));
  await page.goto(new URL('/site.html', app.demo.url).href);
  // The first frame of a page is its main frame, so the second is the iframe.
  return page.frames()[1];
}
/**
 * Takes the latest message of a command, as the app may send several. The result is undefined
 * until one has arrived, which makes it suitable for polling.
 */
const received = (page: Page, command: string) =>
  page.evaluate(
    name => (window as unknown as HostWindow).received.findLast(message => message.command === name)?.url,
    command,
  );
const tell = (page: Page, message: object) =>
  page.evaluate(told => (window as unknown as HostWindow).tell(told), message);

test('the host opens links in a dialog, and the app stays embedded after the host has signed the user out', async () => {
  const page = await app.open();
  await signIn(page);
  const frame = await embed(page);
  // The app registers with the host once it runs in the frame, so this also tells that messages
  // and navigation can be tested.
  await expect.poll(() => received(page, 'register'), { timeout: 15_000 }).toBeDefined();
  // Kept to show that a link for the dialog leaves the frame itself where it was.
  const address = frame.url();
  await frame.evaluate(() => NavigationMgr.goTo('/bookmarks'));
  await expect
    .poll(() => received(page, 'openDialog'))
    .toBe(new URL('/bookmarks?embedMode=sharepoint-dialog', app.demo.url).href);
  expect(frame.url()).toBe(address);

  await tell(page, { command: 'tn_logout', url: '/bookmarks' });
  await frame.locator('html.loggedout.embed-env-sharepoint').waitFor();
  // The address sent along with the logout is stored, so that the next sign-in can lead there.
  expect(await frame.evaluate(() => we.storageMgr.getItem('after-signin-url'))).toBe('/bookmarks');
});

/** Opens a page of another site, and returns its frame with the app. */
async function embedElsewhere(): Promise<{ page: Page; frame: Frame }> {
  app.demo.control({ flags: '+start_embedded_sso_flow_in_popup' });
  const page = await app.open('/about');
  // This host is not among the README's, so its policy would keep the app out of the frame.
  await page.context().route(/[?&]embedMode=/, async route => {
    const response = await route.fetch();
    const { 'content-security-policy': _policy, ...headers } = response.headers();
    await route.fulfill({ response, headers });
  });
  // The grant covers the context, while the allow attribute below passes the permission on to the
  // frame, whose origin differs from the host's.
  await page.context().grantPermissions(['local-network-access']);
  // Both names reach the same server, but for the browser they are different sites. The
  // replacement needs "localhost" in the demo's address; otherwise host and frame would share a
  // site.
  const elsewhere = app.demo.url.replace('localhost', '127.0.0.1');
  const html = `<iframe src="${app.demo.url}/?embedMode=sharepoint" allow="local-network-access"
    style="width: 900px; height: 600px"></iframe>`;
  await page.route('**/site.html', route => route.fulfill({ contentType: 'text/html', body: html }));
  await page.goto(`${elsewhere}/site.html`);
  return { page, frame: page.frames()[1] };
}

async function openSignOn({ page, frame }: { page: Page; frame: Frame }): Promise<Page> {
  // Listens before the click, as the popup could otherwise open before anybody waits for it.
  const opening = page.waitForEvent('popup');
  await frame.getByText('Sign in with K-VOR account').click();
  return opening;
}

test('in a frame of another site a popup signs the user in, also after it was closed and after a failure', async () => {
  app.demo.control({ publicArea: true });
  const site = await embedElsewhere();
  const { frame } = site;
  // Closing the popup makes the frame load again. The wait starts beforehand so that this
  // navigation is not missed, and the next attempt begins only in the fresh document.
  const restart = frame.waitForNavigation();
  await (await openSignOn(site)).close();
  await restart;
  const popup = await openSignOn(site);
  // Cancelling at the provider is the failure of this test. The popup stays open after it and
  // offers the sign-in again.
  await popup.getByText('Cancel').click();
  await popup.getByText('Sign in with K-VOR account').click();
  await popup.getByText('Ada Brandt').click();
  await frame.locator('html.loggedin.embed-env-sharepoint').waitFor({ state: 'attached' });
  expect(popup.isClosed()).toBe(true);

  // Navigating has removed the mode from the address, but a reload needs it.
  await expect.poll(() => frame.url()).not.toContain('embedMode');
  // The timer lets evaluate return before the reload destroys the context in which it runs.
  await frame.evaluate(() => setTimeout(we.reload, 0));
  await expect.poll(() => frame.url()).toContain('embedMode=sharepoint');
  await frame.locator('html.loggedin.embed-env-sharepoint').waitFor({ state: 'attached' });
});

test('if the provider cuts the connection to the popup, the next attempt signs the frame in', async () => {
  const site = await embedElsewhere();
  // Set on the context because the popup does not exist yet, and a route of the page would not
  // cover it.
  await site.page.context().route('**/auth/openid/**', async route => {
    // Without following redirects, each answer reaches the browser as it is. Otherwise the final
    // page would be delivered under the first address, and the steps between would never get the
    // header.
    const response = await route.fetch({ maxRedirects: 0 });
    // This policy separates the popup from its opener, so it can no longer report its result to
    // the frame.
    const headers = { ...response.headers(), 'cross-origin-opener-policy': 'same-origin' };
    await route.fulfill({ response, headers });
  });
  const restart = site.frame.waitForNavigation();
  const popup = await openSignOn(site);
  await popup.getByText('Ada Brandt').click();
  // The sign-on itself succeeds, but in the popup. The frame only restarts, and is signed in with
  // the next attempt.
  await popup.locator('html.loggedin').waitFor({ state: 'attached' });
  await restart;
  await openSignOn(site);
  await site.frame.locator('html.loggedin').waitFor({ state: 'attached' });
});
