/** The app in a frame of a SharePoint page, and the messages between them. */
import type { Frame, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { appForFile } from './support/appForFile';
import { signIn } from './support/signIn';

const app = appForFile();

const hostPage = `<iframe src="/?embedMode=sharepoint" style="width: 900px; height: 600px"></iframe>
  <script>
    received = [];
    addEventListener('message', ({ data }) => received.push(JSON.parse(data)));
    tell = message => frames[0].postMessage(JSON.stringify(message), '*');
  </script>`;

interface HostWindow {
  received: { command: string; url: string }[];
  tell(message: object): void;
}

/** Opens a host page, and returns the frame with the app. */
async function embed(page: Page): Promise<Frame> {
  await page.route('**/site.html', route => route.fulfill({ contentType: 'text/html', body: hostPage }));
  await page.goto(new URL('/site.html', app.demo.url).href);
  return page.frames()[1];
}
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
  await expect.poll(() => received(page, 'register'), { timeout: 15_000 }).toBeDefined();
  const address = frame.url();
  await frame.evaluate(() => NavigationMgr.goTo('/bookmarks'));
  await expect
    .poll(() => received(page, 'openDialog'))
    .toBe(new URL('/bookmarks?embedMode=sharepoint-dialog', app.demo.url).href);
  expect(frame.url()).toBe(address);

  await tell(page, { command: 'tn_logout', url: '/bookmarks' });
  await frame.locator('html.loggedout.embed-env-sharepoint').waitFor();
  expect(await frame.evaluate(() => we.storageMgr.getItem('after-signin-url'))).toBe('/bookmarks');
});
