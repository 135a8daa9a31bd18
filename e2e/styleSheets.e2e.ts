/** The styles of a page must not depend on the pages that were opened before. */
import { expect, test } from 'vitest';
import { phone } from './support/app';
import { appForFile } from './support/appForFile';
import { signIn } from './support/signIn';

const app = appForFile();

test('style sheets are inserted once and in a fixed order, whichever is loaded first', async () => {
  const page = await app.open();
  await signIn(page);
  await page.locator('.feed-post.first h3 a').first().click();
  const title = page.locator('.page.post .feed-post > h3');
  expect(await title.evaluate(element => getComputedStyle(element).fontSize)).toBe('30px');

  // The styles of the legal pages are loaded after those of the news, but must be inserted before them.
  await page.evaluate(() => void NavigationMgr.goTo('/legal/privacy'));
  await page.locator('link[rel=stylesheet][href*="-signin."]').waitFor({ state: 'attached' });
  const files = await page
    .locator('link[rel=stylesheet][href*="/async/"]')
    .evaluateAll(links => links.map(link => (link as HTMLLinkElement).href));
  expect(files).toEqual([...new Set(files)].sort());
});

test("the desktop bar's rules leave the phone's menu alone", async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  const list = page.locator('#menu > .menu-list').first();
  expect(await list.evaluate(element => getComputedStyle(element).display)).not.toBe('none');
});
