/** Finding and opening one of the company's apps. */
import { expect, test } from 'vitest';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { signIn } from './support/signIn';

const app = appForFile({ isolate: true });

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('on a %s the apps are sorted and searched, and one opens in a new tab', async (name, device) => {
  const page = await app.open('/', device);
  // The route belongs to the context and not to the page, because the app opens in a new tab,
  // which a route of the page would not cover.
  await page.context().route('https://pay.kvor.example/', route => route.fulfill({ body: 'Payslips' }));
  await signIn(page);
  if (name === 'desktop') await page.getByRole('button', { name: 'Launchpad' }).click();
  else await page.evaluate(() => NavigationMgr.goTo('/launchpad'));
  const titles = page.locator('.launchpad-apps .app-title');
  expect(await titles.first().innerText()).toBe('Planning board');
  expect(await findAccessibilityViolations(page)).toEqual([]);

  await page.getByRole('radio', { name: 'A to Z' }).check();
  expect(await titles.first().innerText()).toBe('Bikes & cars');
  // The leading space and the capitals are deliberate: " PAY" must still find "Payslips", and
  // nothing else.
  await page.getByRole('searchbox', { name: 'Search your app' }).fill(' PAY');
  expect(await titles.allInnerTexts()).toEqual(['Payslips']);

  // The wait starts before the click, otherwise the new tab could open before anybody listens.
  const opening = page.context().waitForEvent('page');
  // A click needs exactly one match, which holds because the search has left one title.
  await titles.click();
  await (await opening).waitForURL('https://pay.kvor.example/');

  // The phone went to the launchpad by its path. Only the desktop opened it with a button, so only
  // there Escape must close it.
  if (name !== 'desktop') return;
  // Safari does not focus a clicked button.
  await page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await page.keyboard.press('Escape');
  await becomes(() => titles.count(), 0);
});
