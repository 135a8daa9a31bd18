/** Signs a user in without the sign-in page. */
import type { Page } from 'playwright-core';
import accountFile from '../../demo/accounts.json';

export async function signIn(page: Page, userName = 'ada.brandt') {
  const password =
    accountFile.accounts.find(account => account.userName === userName)?.password ??
    accountFile.everybodyElse;
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  await page.evaluate(
    async ([name, secret]) => {
      const session = await we.api.signin(name, secret);
      // In a new task, because it reloads the page, which would interrupt `evaluate`.
      setTimeout(() => we.api.obtainSessionInfo(session), 0);
    },
    [userName, password],
  );
  await page.waitForFunction(
    () =>
      document.documentElement.classList.contains('loggedin') &&
      'NavigationMgr' in globalThis &&
      !!NavigationMgr.getPage(),
  );
}
