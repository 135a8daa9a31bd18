/** Bundles that cannot be loaded. The app must show a message, and everything else must still work. */
import { expect, test } from 'vitest';
import { postId } from '../demo/data/posts';
import { seedId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { phone } from './support/app';
import { appForFile } from './support/appForFile';
import { signIn } from './support/signIn';

const app = appForFile();

const bundles = '**/static/js/async/**';
/**
 * Loose on purpose: the tests accept any message that mentions the connection, in capitals or not.
 */
const connectionMessage = /connection/i;

test('a desktop that cannot load its header says so, and starts at the second try', async () => {
  const page = await app.open('/');
  await signIn(page);
  // Set up after the sign-in, so the app has started once without trouble and only the reload
  // lacks the bundle.
  await page.route('**/async/components.*', route => route.abort());
  await page.reload();
  await page.locator('.page.error').getByText(connectionMessage).first().waitFor();
  // Waits for handlers that are still running, so none of them can interfere with the second try.
  await page.unrouteAll({ behavior: 'wait' });
  await page.getByRole('button', { name: /again|reload/i }).click();
  await page.locator('.page-header-wrapper .header-logo').waitFor();
  await page.context().close();
});

test('without the inbox the bar stays, and the inbox can be loaded again', async () => {
  const page = await app.open('/', {
    // The names of bundles do not tell their content, so the inbox's is found by one of its text keys.
    before: async context => {
      // Each bundle is fetched for real and then either aborted or handed on unchanged, so exactly
      // the ones with this key are lost. The route is in place before the app opens, because a
      // bundle may be requested at any time after that.
      await context.route(bundles, async route => {
        const response = await route.fetch();
        const isInbox = (await response.text()).includes('notifications.blank-slate.heading');
        return isInbox ? route.abort() : route.fulfill({ response });
      });
    },
  });
  await signIn(page);
  const bar = page.getByRole('banner');
  await bar.getByRole('button', { name: 'Notifications' }).click();
  const inbox = page.getByRole('region', { name: 'Notifications' });
  await inbox.getByText(connectionMessage).waitFor();
  await bar.getByRole('button', { name: 'Menu dropdown' }).waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // The route was added to the context, so it has to be removed there and not on the page.
  await page.context().unrouteAll({ behavior: 'wait' });
  await inbox.getByRole('button', { name: 'Try again' }).click();
  await inbox.getByText(connectionMessage).waitFor({ state: 'detached' });
  expect(await inbox.innerText()).not.toBe('');
  await page.context().close();
});

test.each(['+', '-'])('without the search bar a page stays readable (%spages rework)', async sign => {
  // Both variants of the pages start without the search bar, so that its bundle is not loaded with
  // the first page.
  app.demo.control({ flags: `${sign}quellish_client_pages_rework,-on_page_search` });
  const page = await app.open('/');
  await signIn(page);
  // Goes to a page within the app and returns the first element of its text, once that is visible.
  const openPage = async (slug: string) => {
    const id = seedId(`menu ${slug}`);
    await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${id}`);
    const text = page.locator(`.plugin-${id} .rich-text > *`).first();
    await text.waitFor();
    return text;
  };
  // Loads all bundles of the page except for that of the search bar.
  const firstText = await openPage('text-samples');
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  // Without this wait the second visit could find the text of the first one and pass too early.
  await firstText.waitFor({ state: 'detached' });
  await page.route(bundles, route => route.abort());
  // The flag comes after the route. The other bundles of the page are loaded by now, so the search
  // bar is the one that fails.
  await page.evaluate(() => FlagMgr.addUserFlag('on_page_search'));

  const text = await openPage('text-samples');
  await page.locator('.growl').getByText(connectionMessage).waitFor();
  expect(await text.isVisible()).toBe(true);
  await page.context().close();
});

test('a page whose widgets are lost says so, and has them once the connection is back', async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  await page.route(bundles, async route => {
    const response = await route.fetch();
    // The bundle is recognised by a name in its text, as the address does not tell what is inside.
    // All others are passed on.
    const hasWidgets = (await response.text()).includes('trovane.content.widgets.QuickLinks');
    return hasWidgets ? route.abort() : route.fulfill({ response });
  });
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${seedId('menu start')}`);
  await page.locator('.growl').getByText(connectionMessage).waitFor();
  await page.unrouteAll({ behavior: 'wait' });
  // The browser was never offline, so the event that reports a new connection is sent by hand. The
  // widgets must then come without a reload of the page.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await page.locator('.quick-links-widget').first().waitFor();
  await page.context().close();
});

test('on a phone an entry whose page cannot be loaded does not stay marked', async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  const people = page.locator('.toolbar-item', { hasText: 'People' });
  await people.waitFor();
  // Aborts bundles only after the bar is there, so the failure concerns the page behind the entry.
  await page.route(bundles, route => route.abort());
  // The same element, because the bar is rendered again when the menu has arrived.
  const entry = await people.evaluateHandle((link: HTMLElement) => {
    link.click();
    return link;
  });
  await page.locator('.growl').getByText(connectionMessage).waitFor();
  // The handle keeps pointing at the element that was clicked. A locator could find a newly
  // rendered entry, which never had the class.
  await page.waitForFunction(link => !link.classList.contains('opening'), entry, { timeout: 3000 });
  await page.context().close();
});

test('a launchpad says that its bundle is lost, and loads again what is missing', async () => {
  const page = await app.open('/', phone);
  await signIn(page);
  await page.route(bundles, async route => {
    const response = await route.fetch();
    const isGrid = (await response.text()).includes('launchpad.sort.most-used');
    return isGrid ? route.abort() : route.fulfill({ response });
  });
  await page.evaluate(() => NavigationMgr.goTo('/launchpad'));
  await page.locator('.growl').getByText(connectionMessage).waitFor();
  await page.unrouteAll({ behavior: 'wait' });
  // The bundle can be loaded now, but the list of apps cannot. The reload therefore has to fail a
  // second time, for another reason.
  await page.route('**/api/**launchpad**', route => route.abort());
  // Listens before the click, because the request can fail right after it.
  const failure = page.waitForEvent('requestfailed');
  const reload = page.getByRole('button', { name: 'Reload' });
  await reload.click();
  await failure;
  // The button must be offered again after the second failure. Only then do the requests get
  // through, and the event alone has to bring the apps.
  await reload.waitFor();
  await page.unrouteAll({ behavior: 'wait' });
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await page.locator('.launchpad-apps a').first().waitFor();
  await page.context().close();
});

test('the launchpad in the bar says that its apps did not come, and asks for them again', async () => {
  const page = await app.open('/');
  await signIn(page);
  // Set before the launchpad is opened, so that its first request for the apps already fails.
  await page.route('**/api/**launchpad**', route => route.abort());
  await page.getByRole('button', { name: 'Launchpad' }).click();
  await page.locator('.launchpad-dropdown').getByRole('button', { name: 'Try again' }).waitFor();
  await page.unrouteAll({ behavior: 'wait' });
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await page.locator('.launchpad-apps a').first().waitFor();
  await page.context().close();
});

test('the player of a video service is loaded again when somebody presses "Play" again', async () => {
  app.demo.control({ flags: '+quellish_news_feed' });
  const id = postId('company', 1);
  const video = { url: 'https://vimeo.com/1', thumbnail: { url: '' }, width: 640, height: 360 };
  // The video is added to the stored post before the app opens, so the article has it from the
  // beginning.
  Object.assign(app.demo.backend.state.posts.get(id)!.contents.en_US!, { video });
  const page = await app.open('/');
  await signIn(page);
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${id}`);
  await page.route(/reactPlayer/, route => route.abort());
  // Keeps the test from reaching the video service. This route stays until the end, while the one
  // for the player is removed before the second try.
  await page.route('https://player.vimeo.com/**', route => route.abort());
  const play = page.locator('.news-detail-post-video').getByRole('button', { name: 'Play video' });
  await play.click();
  await page.getByText('The video cannot be played at the moment.').click();
  await page.unroute(/reactPlayer/);
  // The request is aborted, but it counts as soon as it is made: it shows that the player was
  // loaded this time and asked for the video.
  const request = page.waitForRequest('https://player.vimeo.com/**');
  await play.click();
  await request;
  await page.context().close();
});
