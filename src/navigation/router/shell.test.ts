// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import type { Page } from '../page';
import { becomes, settled, startNavigation } from './testNavigation';

/**
 * Vitest moves vi.mock above the imports, so the object its factory returns must be hoisted too.
 * Tests fill it to decide which parts can load.
 */
const lazyParts = vi.hoisted(() => ({}) as Record<string, unknown>);
vi.mock('./lazyParts', () => ({ lazyParts }));
const getMenuItem = vi.hoisted(() => vi.fn());
vi.mock('~/foundation/server/rest/MenuApi', () => ({
  MenuApi: class {
    getMenuItem = getMenuItem;
  },
}));

beforeEach(() => {
  // Emptied in place, because the mocked module holds this same object; a new one would not reach
  // the code under test.
  for (const name of Object.keys(lazyParts)) delete lazyParts[name];
  lazyParts.clientSidebar = async () => undefined;
  getMenuItem.mockReset();
});

test('on a phone a new page closes all overlays, and only the topmost is animated', async () => {
  const { navigationMgr, pageOf } = await startNavigation('/home', { mobile: true });
  const closed = vi.fn();
  navigationMgr.on('onOverlayClosed', closed);
  const overlays = ['one', 'two', 'three'].map(pageOf);
  for (const page of overlays) {
    page.isOverlay = true;
    navigationMgr.goTo(`/${page.id}`);
    await settled();
  }
  const [, , topmost] = overlays;
  // Only this overlay gets a transition class. The two beneath have none, so they close at once,
  // while this one waits for its transition to end.
  topmost.widget?.classList.add('slide-bottom');
  expect(navigationMgr.history.map(({ id }) => id)).toEqual(['home', 'one', 'two', 'three']);
  expect([...document.querySelectorAll('#content')]).toEqual([topmost.widget]);
  expect(overlays.map(({ widget }) => widget?.getAttribute('role'))).toEqual(['dialog', 'dialog', 'dialog']);
  expect(document.documentElement.dataset.currentPageType).toBe('three');

  navigationMgr.goTo('/news');
  await settled();
  expect([closed.mock.calls.length, navigationMgr.isTransitioning?.page.id]).toEqual([2, 'three']);
  // Overlays requested during a transition are shown afterwards, one after the other.
  const ids = () => navigationMgr.history.map(({ id }) => id);
  const further = ['four', 'five'].map(pageOf);
  for (const page of further) {
    page.isOverlay = true;
    page.getWidget?.().classList.add('slide-bottom');
    navigationMgr.goTo(`/${page.id}`);
  }
  // jsdom runs no transitions, so the test sends the event itself. Overlay four waits for it, and
  // five waits for the end of four's own transition.
  topmost.widget?.dispatchEvent(new Event('transitionend'));
  await becomes(ids, ['news', 'four']);
  further[0].widget?.dispatchEvent(new Event('transitionend'));
  await becomes(ids, ['news', 'four', 'five']);
  expect([closed.mock.calls.length, navigationMgr.page?.id]).toEqual([3, 'news']);
});

test('a page that opens below an overlay does not become the main content', async () => {
  const { navigationMgr, pageOf } = await startNavigation('/home', { mobile: true });
  // Object.assign also copies undefined, so this takes away the close handler that pageOf
  // provides.
  const lock = Object.assign(pageOf('lock'), { isOverlay: true, _onClose: undefined });
  navigationMgr.goTo('/lock');
  await settled();
  // This navigation started before the lock page was shown.
  await navigationMgr.showPage(pageOf('news'));
  expect(navigationMgr.page?.id).toBe('news');
  // The page beneath has changed, but the overlay on top keeps the content id.
  expect(document.querySelector('#content')).toBe(lock.widget);
});

test('an overlay can be shown again while open, or after its element was removed', async () => {
  const { navigationMgr, pageOf } = await startNavigation('/home', { mobile: true });
  const post = pageOf('post');
  navigationMgr.showOverlay(post);
  const { widget } = post;
  navigationMgr.showOverlay(post);
  expect(widget?.isConnected).toBe(true);

  const page = pageOf('profile');
  navigationMgr.showOverlay(page);
  // This removes the element and sets page.widget to null, so showing the page again needs a new
  // element from getWidget. The history must still list the page once.
  page.dispose?.();
  navigationMgr.showOverlay(page);
  expect(page.widget?.isConnected).toBe(true);
  expect(navigationMgr.history.map(({ id }) => id)).toEqual(['home', 'post', 'profile']);
});

test('shows an error if the side menu cannot be loaded', async () => {
  const { navigationMgr } = await startNavigation('/home', { mobile: true });
  const { getGrowl } = await import('~/foundation/app/growlStore');
  const show = vi.spyOn(getGrowl(), 'show').mockReturnValue(undefined as never);
  // Rejects as a failed import would. openSidebar has to handle this itself: if it rejected too,
  // the await below would fail the test.
  lazyParts.navigation = () => Promise.reject(new Error('Loading chunk 1 failed.'));
  await navigationMgr.openSidebar();
  expect(show).toHaveBeenCalledWith({ type: 'req-abort-bad-connection' });
});

const inMenu = (level: number): Partial<Page> => ({ menuItemID: 'm', menuItemData: { level } });

// The third column is how the menu request fails; undefined means that the mock does not fail. Of
// the failures only the 404 leads home, because a 503 or a lost connection does not tell whether
// the entry still exists.
test.each<[string, Partial<Page>, 'gone' | 'down' | 'offline' | undefined, string]>([
  ['a removed top-level entry leads home', inMenu(1), undefined, 'home'],
  ['a removed nested entry leads home', inMenu(2), 'gone', 'home'],
  ['a nested entry stays open while offline', inMenu(2), 'offline', 'page'],
  ['a nested entry stays open while the backend is down', inMenu(2), 'down', 'page'],
  ['a nested entry that still exists stays open', inMenu(2), undefined, 'page'],
  ['a page outside the menu stays open', {}, undefined, 'page'],
])('after a menu change, %s', async (_case, members, failure, expected) => {
  const { navigationMgr, authMgr, pageOf } = await startNavigation('/page');
  Object.assign(pageOf('page'), members);
  // Imported after startNavigation, which resets the modules. Classes imported earlier would be
  // different objects, and instanceof checks against the new ones would fail.
  const { HttpError, NetworkError } = await import('~/foundation/server/rest/errors');
  const refuse = (status: number, body: string) =>
    getMenuItem.mockRejectedValue(new HttpError('GET', '/api/menu/m', status, body));
  if (failure === 'gone') refuse(404, '{"type":"NotFoundException"}');
  if (failure === 'down') refuse(503, '<h1>Unavailable</h1>');
  if (failure === 'offline') getMenuItem.mockRejectedValue(new NetworkError(failure));
  authMgr.emit('menuChanged', []);
  // The check runs 10 ms after the event. Without this wait of 60 ms, the cases that expect "page"
  // would pass before it has run.
  await settled();
  await becomes(() => navigationMgr.page?.id, expected);
});

test.each([
  ['signin', 'signin'],
  ['login', 'login'],
  ['feed', 'login'],
])('after signing out on the page "%s" the user sees "%s"', async (id, expected) => {
  const { navigationMgr, authMgr } = await startNavigation(`/${id}`, {
    session: { getUser: () => undefined },
  });
  authMgr.emit('menuChanged', []);
  await settled();
  await becomes(() => navigationMgr.page?.id, expected);
});

test("the home page is titled with the branch's name", async () => {
  // getHomeMenuItem reads this variable on each call, so assigning it later acts as a changed
  // menu.
  let home: object | undefined = { id: 'm', nodeType: 'installation' };
  const { navigationMgr, authMgr, pageOf } = await startNavigation('/home', {
    session: {
      getHomeMenuItem: () => home,
      getBranch: () => ({ name: 'Kvor', config: { displayName: 'K & <b>V</b>' } }),
    },
  });
  // The menuItemID matches the home entry, and staticPage is among the ids that can be a home
  // page, so isMainPage is true.
  const page = Object.assign(pageOf('staticPage'), { menuItemID: 'm' });
  const changes = vi.fn();
  navigationMgr.on('onMainPageChange', changes);
  navigationMgr.goTo('/staticPage');
  await becomes(() => navigationMgr.mainPage, page);
  // The title holds escaped brackets, which become visible text, while the real tags in the
  // display name are dropped.
  const titles = () => navigationMgr.getPageTitles(page, { en: { title: 'Caf&eacute; &lt;b&gt;' } });
  expect(titles()).toEqual({ title: 'K & V', headerTitle: 'Café <b>' });
  const { App } = await import('~/foundation/app/App');
  const onPhone = vi.spyOn(App, 'isMobile', 'get').mockReturnValue(true);
  expect(titles().headerTitle).toBe('K & V');
  onPhone.mockRestore();

  home = { id: 'other', nodeType: 'folder' };
  // The listener updates the main page and the titles synchronously, so the expectations below
  // need no wait.
  authMgr.emit('menuChanged', []);
  expect(changes).toHaveBeenCalledWith(null);
  expect(titles()).toEqual({ title: 'Café <b>', headerTitle: 'Café <b>' });
  expect(navigationMgr.getPageTitles(page, null, 'Lead <b>').title).toBe('Lead <b>');
  // The spread makes a copy, so the cached feed page keeps its members. The home entry is now the
  // folder "other", so feed counts as home with that id but not with "m".
  const isHome = (menuItemID: string) => navigationMgr.isMainPage({ ...pageOf('feed'), menuItemID });
  expect([isHome('m'), isHome('other')]).toEqual([false, true]);
});

test('a part of the shell that cannot be loaded does not affect the others', async () => {
  const { navigationMgr } = await startNavigation('/home');
  vi.spyOn(console, 'warn').mockReturnValue();
  const initializeNavigation = vi.fn();
  const initializeNotifications = vi.fn();
  Object.assign(lazyParts, {
    // The header is started first. Its rejection must be caught there, or the navigation and
    // notifications after it would not start.
    appHeader: async () => Promise.reject(new Error('Loading chunk 1 failed.')),
    navigation: async () => ({ initializeNavigation }),
    notifications: async () => ({ initializeNotifications }),
  });
  await navigationMgr.initMenuAndSidebar();
  expect([navigationMgr.hasSidebar, initializeNavigation.mock.calls[0][0].id]).toEqual([true, 'home']);
  expect(initializeNotifications).toHaveBeenCalled();
});
