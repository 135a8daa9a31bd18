/** Single sign-on in Teams, with the real client SDK and a fake host. */
import type { BrowserContext, Page } from 'playwright-core';
import { afterEach, beforeAll, expect, test } from 'vitest';
import { installTeamsHost, toSecureURL } from './fakes/teamsHost';
import { phone } from './support/app';
import { appForFile } from './support/appForFile';

/**
 * The tests open the app in contexts where the script that holds the Teams SDK cannot be loaded,
 * and check what the user sees then. loseSDK sets up the block and hands back the function that
 * lifts it, so that one test can fail first and succeed later on the same page. The hooks register
 * the secure origin before the first test and close the contexts after each one.
 */
const app = appForFile();
beforeAll(() => {
  app.demo.control({ appOrigins: [toSecureURL(app.demo.url)] });
});
afterEach(async () => {
  for (const context of app.browser.contexts()) {
    await context.unrouteAll({ behavior: 'ignoreErrors' });
    await context.close();
  }
});

const signOn = (page: Page) => page.getByText('Sign in with K-VOR account').click();

/** Blocks the SDK's bundle until the returned function is called. */
async function loseSDK(context: BrowserContext) {
  const scripts = /\/async\/.*\.js/;
  await context.route(scripts, async route => {
    // The page may ask over https, but the request is repeated over http; an address that has http
    // already is left as it is.
    const response = await route.fetch({
      url: route
        .request()
        .url()
        .replace(/^https:/, 'http:'),
    });
    // The bundle is recognised by a text inside it, because the pattern can match other scripts
    // too, and these must be passed on.
    const isSDK = (await response.text()).includes('framelessPostMessage');
    await (isSDK ? route.abort() : route.fulfill({ response }));
  });
  return () => context.unroute(scripts);
}

test('a missing SDK shows an error, and the second attempt signs in with the popup of the host', async () => {
  let restoreSDK: (() => Promise<void>) | undefined;
  const page = await app.open(`${toSecureURL(app.demo.url)}/?openSSOFlowInTeamsPopup=true`, {
    ...phone,
    before: async context => {
      await installTeamsHost(context, app.demo.url);
      await context.grantPermissions(['local-network-access']).catch(() => undefined);
      restoreSDK = await loseSDK(context);
    },
  });
  await signOn(page);
  await page.locator('.growl.error').waitFor();
  await restoreSDK?.();

  // The wait starts before the click, otherwise a popup that opens quickly would be missed.
  const opening = page.context().waitForEvent('page');
  await signOn(page);
  await (await opening).getByText('Ada Brandt').click();
  await page.locator('html.loggedin').waitFor({ state: 'attached' });
  expect(await page.evaluate(() => we.authMgr.getUserName())).toBe('ada.brandt');
  // The next sign-on needs the popup, too.
  expect(await page.evaluate(() => we.urlParameters.openSSOFlowInTeamsPopup)).toBe('true');
});

test.each([
  ['leads nowhere but to the backend', '?startSSOFlowInTeamsPopup&SSOUrl=https://elsewhere.example/'],
  ['says so when the SDK is lost', '?SSOFlowInTeamsPopup=true&sessionID=1'],
])('the popup %s', async (_name, query) => {
  const page = await app.open(`/${query}`, { before: async context => void (await loseSDK(context)) });
  await page.getByText('The app could not start').waitFor();
  expect(new URL(page.url()).origin).toBe(app.demo.url);
});
