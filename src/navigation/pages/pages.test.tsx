// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { api } from '~/foundation/server/api';
import type { Installation, MenuItem } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { unreadManager } from '../menus/unreadManager';
import { ComponentPage } from './ComponentPage';
import { getLaunchpadApps } from './launchpad/launchpadApps';
import { MenuFolderPage } from './MenuFolderPage';
import { MenuItemPage } from './MenuItemPage';
import { View, type ViewPage } from './View';

/**
 * Records in sequence how pages were opened, so a test can tell a page from an overlay and notice
 * a second opening.
 */
const shown: string[] = [];
/**
 * Stands in for the global `NavigationMgr`. Opening is only recorded, and titles are taken from
 * the `en_US` texts, which the items below provide.
 */
const navigation = {
  show: vi.fn(),
  showPage: () => shown.push('page'),
  showOverlay: () => shown.push('overlay'),
  hideOverlay: vi.fn(),
  goTo: vi.fn(),
  updatePageHeader: vi.fn(),
  updateTitle: vi.fn(),
  isMainPage: () => false,
  hasSearchOverlay: () => false,
  getPageTitles: (_page: unknown, texts: MenuItem['config']['localization']) => ({
    title: texts.en_US?.title,
    headerTitle: texts.en_US?.title,
  }),
  showPageIdentifierToDocRootEl: vi.fn(),
  togglePageSpecificStates: vi.fn(),
};

// Each test starts as an iOS phone. Spies are restored first, because doing it last would also
// remove the new one that keeps `pollUnreads` from running. `shown` is emptied in place, since the
// stub keeps pushing to the same array.
beforeEach(() => {
  vi.restoreAllMocks();
  shown.length = 0;
  Object.assign(we, { mobile: true, platform: 'ios', getHomeLink: () => '/home' });
  Object.assign(globalThis, { NavigationMgr: navigation });
  vi.spyOn(unreadManager, 'pollUnreads').mockReturnValue();
});

/**
 * The title equals the id, so link texts identify the items. `more` is spread last and can replace
 * any default, as with `item('f', { parent: { id: 'p' } })` for a nested folder.
 */
const item = (id: string, more: object = {}) =>
  ({
    id,
    nodeType: 'folder',
    level: 1,
    config: { localization: { en_US: { title: id } } },
    ...more,
  }) as MenuItem;

test('a view gets default methods, and can be cleared without removing its element', () => {
  const show = () => 'own';
  const page = View.extend({ id: 'old', show }) as unknown as ViewPage;
  expect(page.show).toBe(show);
  document.body.append(page.getWidget());
  page._renderHeader();
  page.scroller?.append('text');
  // With `true` only the content goes: the element stays in the document and the scroller is
  // empty. The call without an argument then removes the element and clears the fields.
  page.dispose(true);
  expect([page.widget?.isConnected, page.scroller?.childNodes.length]).toEqual([true, 0]);
  page.dispose();
  expect([page.widget, page.header, document.querySelector('.old')]).toEqual([null, null, null]);
});

test('a component page renders its current state each time it is shown', () => {
  let text = 'first';
  class Screen extends ComponentPage {
    override isOverlay = true;
    /**
     * Reads the outer variable when called, so the second `show` has something new to render.
     */
    render = () => text;
  }
  const page = new Screen('own-class', true);
  page.show();
  text = 'second';
  page.show();
  // Comparing the whole markup also proves that the second text replaced the first instead of
  // following it. The class `slide-right` comes from the iOS platform set before each test.
  expect(page.getWidget().outerHTML).toBe('<div class="own-class slide-right">second</div>');
  page._onClose();
  expect(navigation.hideOverlay).toHaveBeenCalledWith(page, undefined);
});

const installation = {
  id: 'i',
  config: { localization: { en_US: { title: 'People' } } },
} as unknown as Installation;
/**
 * The smallest page with distinct texts for success and failure, so the content alone tells which
 * of the two was rendered.
 */
class People extends MenuItemPage {
  override id = 'people';
  render = () => 'colleagues';
  override renderError = () => 'failed';
}

// `textContent` joins everything without separators: "People" is the installation's title, "m"
// belongs to the menu item and "colleagues" comes from `render`.
test.each([
  ['its menu item', { menuItemID: 'm' }, true, 'Peoplemcolleagues'],
  ['the menu item of an installation', { installationID: 'i' }, true, 'Peoplemcolleagues'],
  ['a failure', { menuItemID: 'm' }, false, 'failed'],
])('a page shows %s after loading', async (_what, data, succeeds, text) => {
  // The comma in `<T,>` keeps the type parameter from being parsed as a JSX tag. The promise is
  // already settled when the page receives it.
  const answer = <T,>(value: T) => (succeeds ? new Deferred<T>().resolve(value) : new Deferred<T>().reject());
  const loaded = item('m', { installation });
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(undefined);
  vi.spyOn(api, 'getMenuItem').mockImplementation(() => answer(loaded).promise() as never);
  vi.spyOn(api, 'getInstallationMenuItems').mockImplementation(
    () => answer({ total: 1, data: [loaded] }).promise() as never,
  );
  const page = new People();
  page.show(data);
  // The page opens exactly once, in the failing case as well, where it then shows the error.
  expect(shown).toEqual(['page']);
  await vi.waitFor(() => expect(page.getWidget().textContent).toContain(text));
  page.dispose();
  expect(page.widget).toBeNull();
});

test('a page that loads twice at once shows the result of the second load', async () => {
  const first = new Deferred<MenuItem>();
  const getItem = vi.spyOn(api, 'getMenuItem').mockReturnValue(first.promise() as never);
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(undefined);
  // Imitates an aborted request by rejecting the first load with the type for an abort by the
  // user. The page must not take this for a failure.
  vi.spyOn(api, 'abortCall').mockImplementation(call => {
    if (call) first.reject({ type: 'req-abort-by-user' });
    return null;
  });
  const page = new People();
  page.show({ menuItemID: 'm' });
  const second = new Deferred<MenuItem>();
  // Has to be in place before the second `show`, which would otherwise receive the first promise
  // again.
  getItem.mockReturnValue(second.promise() as never);
  page.show({ menuItemID: 'm' });
  // A timeout runs after the pending promise callbacks, so an error wrongly rendered for the
  // aborted load would be visible by now.
  await new Promise(resolve => setTimeout(resolve));
  expect(page.getWidget().textContent).not.toContain('failed');
  second.resolve(item('m', { installation }));
  await vi.waitFor(() => expect(page.getWidget().textContent).toContain('colleagues'));
  page.dispose();
});

test('closing a page aborts the request for its installation', () => {
  // Never settles, so the request is still running when the page is disposed of.
  const call = new Deferred().promise();
  vi.spyOn(api, 'getInstallationMenuItems').mockReturnValue(call as never);
  const abort = vi.spyOn(api, 'abortCall');
  const page = new People();
  page.show({ installationID: 'i' });
  page.dispose();
  // `toBe` compares identity: the last abort must concern the very promise that the page was
  // given.
  expect(abort.mock.lastCall?.[0]).toBe(call);
});

// On phones a top-level folder opens as a page, a nested or unknown one as an overlay. On the web
// even a nested folder is a page, unless `forceOverlay` is set. Overlays slide in from the right
// on iOS and from the bottom elsewhere.
test.each([
  ['top level', item('f', { children: { data: [] } }), 'ios', {}, 'page', ''],
  ['nested', item('f', { parent: { id: 'p' } }), 'ios', {}, 'overlay', 'slide-right'],
  ['unknown', undefined, 'android', {}, 'overlay', 'slide-bottom'],
  ['nested', item('f', { parent: { id: 'p' } }), 'web', {}, 'page', ''],
  ['top level', item('f'), 'web', { forceOverlay: true }, 'overlay', 'slide-bottom'],
])(
  'a %s folder %# opens as page or overlay, depending on the device',
  (_name, folder, platform, data, kind, transition) => {
    Object.assign(we, { platform, mobile: platform !== 'web' });
    vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(folder);
    // Neither request is ever answered, so the choice can rest only on what `authMgr` already
    // knows about the folder.
    vi.spyOn(api, 'getMenuItem').mockReturnValue(new Deferred().promise() as never);
    vi.spyOn(api, 'getMenuItemChildren').mockReturnValue(new Deferred().promise() as never);
    const page = new MenuFolderPage();
    page.show({ menuItemID: 'f', ...data });
    // Without a transition class the match is null and becomes the empty string that the table
    // expects for pages.
    expect([shown, /slide-\w+/.exec(page.getWidget().className)?.[0] ?? '']).toEqual([[kind], transition]);
    page.dispose();
  },
);

test('a folder loads its entries, and reloads them when the unread count changes', () => {
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(item('f'));
  const getChildren = vi.spyOn(api, 'getMenuItemChildren');
  getChildren.mockReturnValue(
    new Deferred<object>().resolve({ data: [item('one'), item('two')] }).promise() as never,
  );
  const getFolder = vi.spyOn(api, 'getMenuItem');
  const page = new MenuFolderPage();
  page.show({ menuItemID: 'f' });
  const links = () => [...page.getWidget().querySelectorAll('.ma-list > a')].map(link => link.textContent);
  // Checked without waiting, which works because a settled `Deferred` calls its handlers at once.
  // The later steps rely on this, too.
  expect(links()).toEqual(['one', 'two']);

  // An event without an old value must not cause a reload.
  unreadManager.emit('hasUnreadsChanged', { newValue: '1' });
  expect(getFolder).not.toHaveBeenCalled();
  const reload = new Deferred<MenuItem>();
  getFolder.mockReturnValue(reload.promise() as never);
  // Here an old value is present, and the folder reloads although the count is the same. Until the
  // answer arrives, the former entries stay.
  unreadManager.emit('hasUnreadsChanged', { oldValue: '1', newValue: '1' });
  expect(links()).toEqual(['one', 'two']);
  reload.resolve(item('f', { children: { data: [item('three')] } }));
  expect(links()).toEqual(['three']);

  // A folder that comes back without entries is shown as a failure, with a message in place of the
  // list.
  getFolder.mockReturnValue(
    new Deferred<object>().resolve(item('f', { children: { data: [] } })).promise() as never,
  );
  page.refresh();
  const failures = () => [...page.getWidget().querySelectorAll('.blank-slate > p')].map(el => el.textContent);
  expect(failures()).toEqual(['menuPage.error']);
  // A rejected request after that must leave one message, not add a second.
  getFolder.mockReturnValue(new Deferred<object>().reject({}).promise() as never);
  unreadManager.emit('hasUnreadsChanged', { oldValue: '1', newValue: '2' });
  expect(failures()).toEqual(['menuPage.error']);

  getFolder.mockReturnValue(
    new Deferred<object>().resolve(item('f', { children: { data: [item('four')] } })).promise() as never,
  );
  // The button in the failure message loads again, and success replaces the message with the list.
  page.getWidget().querySelector<HTMLElement>('.blank-slate button')?.click();
  expect([links(), failures()]).toEqual([['four'], []]);
  page.dispose();
});

test('the launchpad leaves out apps without a safe URL, and is empty after a failure', async () => {
  const send = vi.spyOn(getRuntimeAdapter(), 'fetch');
  // The id repeats the link, so the three apps differ in both.
  const app = (link: string) => ({ id: link, title: 'App', link });
  // Of the three links only the first keeps an address. The script URL and the empty link end up
  // with an empty `href`, which `loadLaunchpadApps` filters out.
  send.mockResolvedValueOnce(
    Response.json({ total: 3, data: [app('https://x.test/'), app('javascript:alert(1)'), app('')] }),
  );
  expect((await getLaunchpadApps()).map(({ href }) => href)).toEqual(['https://x.test/']);
  // The server error rejects the request, and `getLaunchpadApps` turns that into an empty list
  // instead of passing it on.
  send.mockResolvedValueOnce(new Response('', { status: 500 }));
  expect(await getLaunchpadApps()).toEqual([]);
});
