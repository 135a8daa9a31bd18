/** The app's start: normally, with failing requests, with parameters in the URL, and in the phone shell. */
import type { BrowserContext, BrowserContextOptions, Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import accountFile from '../demo/accounts.json';
import { SESSION_COOKIE } from '../demo/rules/session';
import { type FakeShellOptions, nativeBridgeScript } from './fakes/nativeBridge';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { createGate } from './support/holdBack';
import { signIn } from './support/signIn';

/**
 * The tests change the demo through `app.demo.control`, for example its flags or its sessions. The
 * reset before each test keeps such a change from reaching the next one.
 */
const app = appForFile();
beforeEach(() => app.demo.control({ reset: true }));

type Before = (context: BrowserContext) => Promise<unknown>;
/**
 * Hands `before` the browser context, so that routes and init scripts are in place for the first
 * request. It is spread in last and therefore wins over a `before` in `options`.
 */
const open = (before: Before, options: BrowserContextOptions = {}, path = '/') =>
  app.open(path, { ...options, before: async context => void (await before(context)) });

const sees = (page: Page, text: string) => page.getByText(text).first().waitFor();
/**
 * Returns a function instead of a promise, so that `becomes` can ask again until the value fits.
 * While there is no page, the result is undefined.
 */
const pageId = (page: Page) => () => page.evaluate(() => NavigationMgr.getPage()?.id);
/** Waits for the last step of the start. */
const isReady = (page: Page) => page.locator('.with-notification-bell').waitFor({ state: 'attached' });
/**
 * Counts at once, without waiting. The number only means something after a wait for what replaces
 * the spinner.
 */
const hasSpinner = (page: Page) => page.locator('.start-spinner').count();

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('the first start on a %s leads to the sign-in', async (_name, device) => {
  const page = await app.open('/', device);
  await sees(page, 'Forgot password?');
  expect(await hasSpinner(page)).toBe(0);
});

test('a browser that cannot parse the app opens the notice for outdated browsers', async () => {
  const page = await open(context =>
    context.addInitScript(() => {
      // Init scripts run ahead of the page's own scripts, so the app finds the broken constructor
      // from its first line on. Literals such as /a/ still work, because they don't look up the
      // global `RegExp`.
      globalThis.RegExp = (() => {
        throw new SyntaxError('Invalid regular expression: invalid group specifier name');
      }) as never;
    }),
  );
  await sees(page, 'Please update your browser');
});

test('a phone that waits for its start sees the spinner', async () => {
  // A handler that does nothing leaves the request pending, neither answered nor failed. This
  // holds the start at the point where the spinner shows.
  const page = await open(context => context.route('**/app.json', () => {}), phone);
  await page.locator('.start-spinner svg').waitFor();
  // `static` is the initial value of `position`. Any other value shows that a style for the
  // wrapper has been applied, and a picture taken earlier could show an unstyled page.
  await page.waitForFunction(
    () => getComputedStyle(document.querySelector('#wrapper')!).position !== 'static',
  );
  // An element can be in the document without being painted, so the test compares pixels. The
  // patches are 40 by 40: one from 175,402 to 215,442, where the spinner should be, and one higher
  // up at y 100. Equal images would mean that nothing is drawn in the middle.
  const patch = (y: number) => page.screenshot({ clip: { x: 175, y, width: 40, height: 40 } });
  const [middle, ground] = [await patch(402), await patch(100)];
  expect(middle.equals(ground)).toBe(false);
  await page.close();
});

/**
 * Matches a whole path segment, so /static/js/ passes and the app's own files still load when the
 * backend is cut off. Without a `g` flag, `test()` keeps no position between calls, which
 * `openAgain` relies on.
 */
const backend = /\/(api|auth|tracking)\//;

test.each([
  ['the backend', backend],
  ['any menu', /\/api\/menu/],
])('without %s a signed-in user sees an error and can retry', async (_name, failing) => {
  const page = await app.open('/');
  await signIn(page);
  // The failure begins after a sign-in that worked, so the reload starts with a session and meets
  // the 503 only then.
  await page.context().route(failing, route => route.fulfill({ status: 503 }));
  await page.reload();
  await sees(page, 'Not available right now');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // The route has to go before the click, or the retry would get the same 503 again.
  await page.context().unroute(failing);
  await page.locator('button', { hasText: 'Try again' }).click();
  await becomes(pageId(page), 'feed');
});

test('without the backend the sign-in says why nobody can sign in', async () => {
  // Aborting gives a network error without any status, unlike the 503 above, and the app words its
  // message accordingly.
  const page = await open(context => context.route(backend, route => route.abort()));
  await sees(page, 'There is no connection at the moment.');
  await sees(page, 'New account');
});

test('a bundle that loads at the last attempt is no error, and one that never loads shows a message', async () => {
  // The route handler reads this variable at every request, so an assignment changes what gets
  // through without a new route. At first only URLs with `retry-attempt=3` pass: the first request
  // and the earlier retries of each bundle are aborted.
  let lastAttempt = 'retry-attempt=3';
  const page = await open(context =>
    context.route('**/static/*/async/**', route =>
      route.request().url().includes(lastAttempt) ? route.continue() : route.abort(),
    ),
  );
  await sees(page, 'Forgot password?');

  lastAttempt = 'never';
  // Listening has to begin before the reload, since the message may be logged before the text
  // below is visible. The promise is awaited further down.
  const report = page.waitForEvent('console', message => message.text().includes('could not start'));
  await page.reload();
  await sees(page, 'Please check your internet connection');
  // The message names the last URL that was tried. Its query proves that the third retry took
  // place and that it went past the cache.
  expect((await report).text()).toMatch(
    /Loading chunk \w+ failed after 3 retries\.\n\(error: http:.+\?cache-bust=true&retry-attempt=3\)/,
  );
  expect([await hasSpinner(page), await findAccessibilityViolations(page)]).toEqual([0, []]);
  lastAttempt = '';
  await page.locator('button', { hasText: 'Try again' }).click();
  await sees(page, 'Forgot password?');
});

test.each([
  ['damaged', '{"appSlug":'],
  ['blank', ''],
])('a %s configuration shows an error', async (_name, body) => {
  // Without a status, `fulfill` answers with 200. The request thus succeeds, and only the content
  // is at fault.
  const page = await open(context => context.route('**/src/app.json', route => route.fulfill({ body })));
  await sees(page, 'Its settings cannot be read.');
});

test('an ended session leads to the sign-in, which says so', async () => {
  const page = await app.open('/');
  await signIn(page);
  // The browser still holds its session data when the demo ends the session, so the app learns of
  // it from the backend during the reload.
  app.demo.control({ endSessions: true });
  await page.reload();
  await sees(page, 'You are no longer signed in.');
  await sees(page, 'Forgot password?');
});

test('after a cancel the sign-in is offered again at the next action, not by requests in the background', async () => {
  const page = await app.open('/');
  await signIn(page);
  await isReady(page);
  app.demo.control({ endSessions: true });
  // `void` keeps `evaluate` from waiting for the refresh, which may stay pending while the dialog
  // is open.
  await page.evaluate(() => void we.authMgr.refreshMenu());
  await page.locator('.dialog.open .cancel-button').click();
  await page.locator('.dialog').waitFor({ state: 'detached' });
  // This refresh is awaited, because no dialog should hold it up. The extra frame gives a dialog
  // that opens by mistake the time to appear, so that a count of 0 is meaningful.
  await page.evaluate(() => we.authMgr.refreshMenu().then(() => new Promise(requestAnimationFrame)));
  expect(await page.locator('.dialog').count()).toBe(0);
  // The key press is the user's next action. The same refresh that stayed silent above may now
  // open the dialog.
  await page.keyboard.press('Enter');
  await page.evaluate(() => void we.authMgr.refreshMenu());
  await page.locator('.dialog.open').waitFor();
});

test('a session that does not fit into the storage shows an error', async () => {
  const page = await app.open('/');
  await sees(page, 'Forgot password?');
  await page.evaluate(async () => {
    // Reserves 600 characters while the rest is filled up. Removing them at the end leaves room
    // for small entries, but not for the session.
    localStorage.setItem('room', 'x'.repeat(600));
    let filler = '';
    // Fills the storage by halving: 8388608 characters first, then 4194304, down to 1. A size that
    // fits is kept, one that doesn't is skipped. With 5 characters free, 8 fails, 4 fits, 2 fails
    // and 1 fits, which makes exactly 5.
    for (let size = 2 ** 23; size >= 1; size /= 2) {
      try {
        localStorage.setItem('filler', filler + 'x'.repeat(size));
        // Comes after `setItem`, so that `filler` grows only by what was really stored. The other
        // way round, a failed size would stay in the string and make all later attempts fail.
        filler += 'x'.repeat(size);
      } catch {
        // The quota is exceeded: try again with half the size.
      }
    }
    localStorage.removeItem('room');
  });
  const [{ userName, password }] = accountFile.accounts;
  await page.fill('[name=identifier]', userName);
  await page.fill('[name=secret]', password);
  // The wait for `load` starts together with the key press, as the page is loaded anew and the
  // event could otherwise be missed.
  await Promise.all([page.waitForEvent('load'), page.keyboard.press('Enter')]);
  await sees(page, 'This browser does not let the app remember anything');
});

test('without storage the user sees a message, and the app starts', async () => {
  // Here even reading the property `localStorage` throws, not just writing to it. Code that merely
  // guards `setItem` would still fail.
  const content = `Object.defineProperty(globalThis, 'localStorage', { get() { throw new Error('denied'); } });`;
  const page = await open(context => context.addInitScript({ content }));
  await sees(page, 'This browser does not let the app remember anything');
  await sees(page, 'Forgot password?');
});

test('the page asked for before signing in opens afterwards, also that of the administration', async () => {
  const page = await app.open('/settings/notifications');
  await signIn(page, 'mira.okafor');
  await becomes(pageId(page), 'settings-notifications');
  // Stores the target by hand while the user is signed in. The next start has to follow it,
  // although it leads out of the app's own pages to /admin/.
  await page.evaluate(() => we.storageMgr.setItem('after-signin-url', '/admin/pages'));
  await page.goto(app.demo.url);
  await page.waitForURL('**/admin/**');
});

/**
 * Prepares another start: signs in, waits for the first start, and leaves the app. `requests` then records the paths of
 * GET requests to the API, without the session.
 */
async function openAgain(flags: string, { cookieOnly = false } = {}) {
  app.demo.control({ flags });
  const page = await app.open('/', phone);
  await signIn(page);
  // The first start stores the list of its requests, from which the next one can send them early.
  // Leaving before it is stored would make the second start an ordinary one.
  await page.waitForFunction(() => we.storageMgr.getItem('start-requests'));
  await isReady(page);
  if (cookieOnly) await moveSessionToCookie(page);
  // The listener is added only after the app has been left, so that late requests of the first
  // start are not recorded.
  await page.goto('about:blank');
  const requests: string[] = [];
  page.on('request', request => {
    // Cuts off everything up to /api/ or /auth/ and the session in the path:
    // `host/api/menu/ab/posts;wesessid=1-f?limit=5` becomes `menu/ab/posts?limit=5`. Paths are
    // then the same wherever the session travels. A tracking request keeps its front part.
    if (request.method() === 'GET' && backend.test(request.url()))
      requests.push(request.url().replace(/^.+?\/(api|auth)\/|;wesessid=[\w-]+/g, ''));
  });
  return { page, requests };
}

/**
 * Takes the ID out of the stored session and puts it into a cookie for the API's address, so that
 * the cookie alone carries it. It needs the running app and must be called before the page is
 * left.
 */
async function moveSessionToCookie(page: Page) {
  const value = await page.evaluate(() => {
    const { sessionID = '', ...rest } = we.authMgr.getSessionInfo() ?? {};
    we.storageMgr.setItem('sessionInfo', rest);
    return sessionID;
  });
  await page.context().addCookies([{ name: SESSION_COOKIE, value, url: app.demo.apiURL }]);
}

/**
 * Expects a path shortened by `openAgain`. `menu/ab/posts?limit=5` counts, while the same path
 * with `postLimit=0` does not, as it asks for no posts.
 */
const isFirstPage = (path: string) =>
  /^menu\/\w+\/(dashboard|posts)\?/.test(path) && !path.includes('postLimit=0');
const seesPost = (page: Page) => page.locator('.headline-text').first().waitFor();

test.each([
  ['header', '+session_header', false],
  ['path', '-session_header', false],
  ['cookie', '+session_cookie,-session_header', true],
])(
  'with the session in the %s, the posts are requested before the discovery responds, and only once',
  async (_name, flags, cookieOnly) => {
    const { page, requests } = await openAgain(flags, { cookieOnly });
    const { released: held, release } = createGate();
    // The discovery is not even sent on until the gate opens. For the cookie case its response
    // loses the session ID, which would otherwise give the page back what `moveSessionToCookie`
    // took away.
    await page.route('**/auth/discover*', async route => {
      await held;
      const response = await route.fetch();
      const { sessionID, ...withoutID } = await response.json();
      await route.fulfill({ response, json: cookieOnly ? withoutID : { ...withoutID, sessionID } });
    });
    await page.goto(app.demo.url);
    // The gate is still closed here, so a first page among the requests proves that it did not
    // wait for the discovery.
    await becomes(async () => requests.filter(isFirstPage).length, 1);
    release();
    await seesPost(page);
    // The menu is always refreshed after the start.
    const others = requests.filter(path => !path.startsWith('menu?'));
    // A set drops repeated paths. If a path was requested twice, early and again by the app, the
    // list is longer than the set and the test names it.
    expect(others).toEqual([...new Set(others)]);
  },
);

test('unused early responses are dropped after the first page, and the list of requests is deleted at sign-out', async () => {
  const { page, requests } = await openAgain('+session_header');
  // This address has the app's origin, and with it the app's storage, but runs no app that could
  // rewrite the list. `we` is missing here too, hence the raw key with the API's address in front.
  await page.goto(`${app.demo.url}/src/app.json`);
  await page.evaluate(key => {
    const note = JSON.parse(localStorage[key]);
    // Makes the next start request something early that its first page does not use.
    localStorage[key] = JSON.stringify({ ...note, home: ['/api/users/me'] });
  }, `${app.demo.apiURL}__start-requests`);
  await page.goto(app.demo.url);
  await seesPost(page);
  await isReady(page);
  await page.evaluate(async () => void (await we.api.call('users/me')));
  // One request is the early one, the other comes from the call above. If the unused response had
  // been kept, the call could have taken it, and there would be only one.
  expect(requests.filter(path => path === 'users/me')).toHaveLength(2);

  await page.evaluate(() => void we.api.logout('user'));
  await sees(page, 'Forgot password?');
  expect(await page.evaluate(() => Object.keys(localStorage).join())).not.toContain('start-requests');
});

test('texts and icon font are fetched once, and not again at the next start', async () => {
  const page = await app.open('/');
  // The performance entries belong to one document, so a second call sees only the second start.
  // `transferSize` is 0 for a file from the cache, which leaves the files that came over the
  // network.
  const transfers = async () => {
    await sees(page, 'Forgot password?');
    return page.evaluate(async () => {
      // A browser fetches a font only when something uses it, so the test asks for it explicitly.
      await document.fonts.load('16px we-icon');
      return (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
        .filter(({ name, transferSize }) => /ixa\.|-icons\./.test(name) && transferSize)
        .map(({ name }) => name);
    });
  };
  expect(await transfers()).toHaveLength(3);
  await page.goto(app.demo.url);
  expect(await transfers()).toEqual([]);
});

const openInShell = (options: FakeShellOptions) =>
  open(context => context.addInitScript(nativeBridgeScript(options)), phone);

test.each(['android', 'ios'] as const)('push messages and links open their page on %s', async platform => {
  const page = await openInShell({ platform });
  await signIn(page);
  await becomes(pageId(page), 'feed');
  await isReady(page);

  await page.evaluate(() => fakeShell.openLink('trovane://settings/language'));
  await becomes(pageId(page), 'settings-language');
  if (platform === 'android') {
    // The page's ID can change while the transition still runs, so the test waits for its end
    // before it goes back.
    await page.waitForFunction(() => !NavigationMgr.isTransitioning);
    await page.evaluate(() => fakeShell.pressBack());
    await becomes(pageId(page), 'feed');
  }
  await page.evaluate(() => {
    // Otherwise the app ignores the push message, as always after a reload.
    we.storageMgr.setItem('time_of_last_reload', null);
    fakeShell.resume();
    fakeShell.pushMessage({ notificationID: '1', link: '/settings/notifications' });
  });
  await becomes(pageId(page), 'settings-notifications');
});

test.each(['browser', 'shell'])(
  'a start that failed in a %s of a phone still leads to its target later',
  async place => {
    const page = await (place === 'shell' ? openInShell({ platform: 'android' }) : app.open('/', phone));
    await signIn(page);
    await isReady(page);
    await page.route(backend, route => route.abort());
    // In the browser the target is in the URL of the failed start. In the shell the start has no
    // target, which follows below with a tapped message.
    await page.goto(new URL(place === 'shell' ? '/' : '/settings/notifications', app.demo.url).href);
    await sees(page, 'No connection');
    await page.unroute(backend);
    await page.evaluate(() => {
      // Both signals tell the app that it is in front again. `fakeShell` exists only in the shell,
      // hence the `?.`.
      globalThis.fakeShell?.resume();
      document.dispatchEvent(new Event('visibilitychange'));
    });
    if (place === 'shell')
      await page.waitForFunction(() => {
        // Polled until the app has started, and any part of this chain may be missing before.
        // Returning true ends the polling, so the message is pushed once.
        if (!globalThis.we?.util?.native?.lastStart) return false;
        // The shell keeps the tapped message until the app listens.
        fakeShell.pushMessage({ notificationID: '1', link: '/settings/notifications' });
        return true;
      });
    await becomes(pageId(page), 'settings-notifications');
  },
);

test('an iPhone with a full storage starts without the redirect that makes it accept cookies', async () => {
  app.demo.control({ flags: '+session_cookie' });
  const page = await open(async context => {
    await context.addInitScript(nativeBridgeScript({ platform: 'ios' }));
    await context.addInitScript(() => {
      // On the prototype this affects `localStorage` and `sessionStorage` alike. Reading still
      // works, as in a storage that is full.
      Storage.prototype.setItem = () => {
        throw new DOMException('full', 'QuotaExceededError');
      };
    });
  }, phone);
  await page.locator('.page.login, .page.signin').first().waitFor();
});

test('a link into the app signs somebody in', async () => {
  const page = await openInShell({ platform: 'ios' });
  await page.locator('.page.login, .page.signin').first().waitFor();
  const password = accountFile.accounts.find(({ userName }) => userName === 'ada.brandt')?.password ?? '';
  // The function runs in the browser and cannot see the test's variables, so the query is passed
  // as an argument. `URLSearchParams` escapes characters in the password that would break the
  // link.
  await page.evaluate(
    query => fakeShell.openLink(`trovane://signin?${query}`),
    new URLSearchParams({ action: 'signin', identifier: 'ada.brandt', password }).toString(),
  );
  await page.locator('html.loggedin').waitFor({ state: 'attached' });
});

test('nothing leads past the lock of an unprotected phone until it has a screen lock', async () => {
  app.demo.control({ flags: '+check_native_passcode' });
  const page = await openInShell({ platform: 'android', hasPasscode: false });
  await signIn(page);
  await page.getByText('Set screen lock').tap();
  // Tries three ways past the lock: a link, a return to the app and the back button.
  await page.evaluate(() => {
    fakeShell.openLink('trovane://settings/language');
    fakeShell.resume();
    fakeShell.pressBack();
  });
  // Nothing is supposed to happen, so there is no event to wait for. The pause gives a wrong page
  // the time to open.
  await page.waitForTimeout(600);
  // The lock stays the only page, the back button leaves the app instead of the lock, and the last
  // call to the shell is still the one from the tap on the button.
  await becomes(
    () =>
      page.evaluate(() => [
        NavigationMgr.history.map(({ id }) => id),
        fakeShell.hasLeft,
        fakeShell.calls.at(-1)?.name,
      ]),
    [['lock'], true, 'tn_passcode.openSettings'],
  );

  // The init script covers documents loaded from now on, the assignment below the current one.
  // With only one of them, a reload or the present page would still report no screen lock.
  await page.context().addInitScript('fakeShell.hasPasscode = true');
  await page.evaluate(() => {
    fakeShell.hasPasscode = true;
    fakeShell.resume();
  });
  // `evaluate` rejects if the page is replaced while it runs. The `catch` turns this into a value
  // other than `feed`, so the polling goes on.
  await becomes(() => pageId(page)().catch(() => ''), 'feed');
});

test('a lock screen that opens on resume covers everything', async () => {
  app.demo.control({ flags: '+check_native_passcode' });
  const page = await openInShell({ platform: 'android' });
  await signIn(page);
  await isReady(page);
  await page.evaluate(() => {
    // The phone had its screen lock at the start and loses it while the app is away, so only the
    // check on resume can notice.
    fakeShell.hasPasscode = false;
    fakeShell.resume();
  });
  await sees(page, 'Set screen lock');
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
  const ids = await page.evaluate(async () => {
    fakeShell.openLink('trovane://about/app');
    // There is no event to wait for if a link is refused.
    await new Promise(resolve => setTimeout(resolve, 1000));
    return NavigationMgr.history.map(({ id }) => id);
  });
  // The lock lies on top of the feed, and the page of the link was not added.
  expect(ids).toEqual(['feed', 'lock']);
});

test("the branch's own scripts run after the first page, each once", async () => {
  const script = `${app.demo.apiURL}/custom.js`;
  // Lists the same script twice, so a count of one below shows that the repetition is dropped.
  Object.assign(app.demo.backend.state.branch.config, { customJS: [script, '', script] });
  // Each run appends another element, so the number of elements is the number of runs.
  const body = "document.body.append(Object.assign(document.createElement('i'), { className: 'custom' }))";
  const page = await open(context => context.route(script, route => route.fulfill({ body })));
  await signIn(page);
  await isReady(page);
  await becomes(() => page.locator('i.custom').count(), 1);
  expect(await page.locator('script[data-src="customJS"]').count()).toBe(1);
});
