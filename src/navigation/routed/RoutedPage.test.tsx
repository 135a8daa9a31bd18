// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import type { MenuItem } from '~/foundation/server/records';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { cacheAll, flush } from '~/foundation/state/store/menu';
import { store } from '~/foundation/state/store/store';
import { type NavigationData, StopNavigationError } from '../page';
import { RoutedPage } from './RoutedPage';

/**
 * Runs RoutedPage against a stubbed global NavigationMgr and spied menu requests. Each test opens
 * pages through one helper that builds the page and awaits beforeShow, then checks the overlay
 * decision, the refusal to open twice, or what the route wrote to the widget. The menu store is
 * shared between tests and therefore flushed before each.
 */
const navigation = {
  show: vi.fn(),
  getPage: vi.fn((): object | null => null),
  hasSearchOverlay: vi.fn(() => false),
  isMainPage: () => false,
  updateTitle: vi.fn(),
};
const item = (parentID?: string) =>
  ({ id: 'item', nodeType: 'folder', parentID, config: { localization: {} } }) as unknown as MenuItem;

beforeEach(() => {
  vi.restoreAllMocks();
  Object.assign(we, { mobile: true, platform: 'android' });
  Object.assign(globalThis, { NavigationMgr: navigation });
  // This id is what an item's parentID is compared with: parent "branch" counts as top level,
  // parent "folder" leads to an overlay.
  vi.spyOn(authMgr, 'getBranch').mockReturnValue({ id: 'branch', name: 'K-VOR', config: {} } as never);
  // An item left in the store would make the expected single request below zero requests.
  store.dispatch(flush());
});

async function open(url: string, data: NavigationData = {}) {
  const page = new RoutedPage(url, data);
  // The overlay decision is made in here, so isOverlay is meaningful only after the await. The URL
  // is passed again because the check for an already opened page reads it from this argument.
  await page.beforeShow({ ...data, url });
  return page;
}

test.each<[what: string, isOverlay: boolean, data: NavigationData, parentID?: string]>([
  ['a forced overlay', true, { forceOverlay: true }],
  ['a top-level item', false, { menuItemID: 'item' }, 'branch'],
  ['an item without a parent', false, { menuItemID: 'item' }],
  ['an item of a folder', true, { menuItemID: 'item' }, 'folder'],
])('opens as an overlay on a phone: %s', async (_what, isOverlay, data, parentID) => {
  const load = vi.spyOn(MenuApi.prototype, 'getMenuItem').mockResolvedValue(item(parentID));
  expect((await open('/nowhere', data)).isOverlay).toBe(isOverlay);
  // Cached by now.
  expect((await open('/nowhere', data)).isOverlay).toBe(isOverlay);
  // The first opening loads and stores the item, the second finds it there, so two openings make
  // one request. Without a menuItemID nothing is requested.
  expect(load).toHaveBeenCalledTimes(data.menuItemID ? 1 : 0);
  // Off the phone the decision ends before forceOverlay or the parent is looked at.
  Object.assign(we, { mobile: false });
  expect((await open('/nowhere', data)).isOverlay).toBe(false);
});

test('opens above search results, and without its menu item if that cannot be loaded', async () => {
  navigation.hasSearchOverlay.mockReturnValueOnce(true);
  expect((await open('/nowhere')).isOverlay).toBe(true);
  // A rejected load skips the overlay decision altogether, so isOverlay keeps its initial value.
  vi.spyOn(MenuApi.prototype, 'getMenuItem').mockRejectedValue(new Error('lost'));
  expect((await open('/nowhere', { menuItemID: 'item' })).isOverlay).toBe(false);
});

test('does not open the page on top a second time', async () => {
  // A stack entry holds either one URL or an array of them, and a match anywhere in the array
  // counts.
  for (const url of ['/nowhere', ['/elsewhere', '/nowhere']]) {
    navigation.getPage.mockReturnValueOnce({ url });
    await expect(open('/nowhere')).rejects.toThrow(StopNavigationError);
  }
});

test('the route sets title and class, and keeps classes set by the navigation', async () => {
  // With the item stored beforehand, its parent "folder" makes the page an overlay without a
  // request, hence the slide-bottom class below.
  store.dispatch(cacheAll([item('folder')]));
  const page = await open('/nowhere', { menuItemID: 'item' });
  page.show();
  const widget = page.getWidget();
  expect([page.title, page.headerTitle, widget.className]).toEqual([
    'notfound.title',
    'notfound.title',
    'page slide-bottom notFound',
  ]);
  // These are added in reverse to show that kept classes come out in the order of the page's own
  // list.
  widget.classList.add('show-overlay', 'overlay');
  page.setClassName(['feed-post-page']);
  expect(widget.className).toBe('page overlay show-overlay slide-bottom feed-post-page');

  // Zero is a real value and is written as "0", while an empty string removes the attribute.
  page.setAttribute('data-space-id', 0);
  expect(widget.getAttribute('data-space-id')).toBe('0');
  page.setAttribute('data-space-id', '');
  expect(widget.hasAttribute('data-space-id')).toBe(false);

  page.dispose();
  // The widget is gone after dispose, so a late call from a route must return without effect.
  page.setClassName(['late']);
  expect([page.header, page.widget, page.refresh()]).toEqual([null, null, undefined]);
});
