// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import type { MenuItem } from '~/foundation/server/records';

const channel = (id: string, more: object = {}) => ({
  id,
  pluginID: 'news',
  config: { localization: { en_US: { title: id } } },
  ...more,
});
const entry = (id: string, more: object = {}) =>
  ({
    id,
    level: 1,
    nodeType: 'folder',
    config: { localization: { en_US: { title: id } } },
    ...more,
  }) as MenuItem;
const installation = (id: string, pluginID: string, more: object = {}) =>
  entry(id, {
    nodeType: 'installation',
    pluginID,
    installation: { ...channel(`${id}-i`), pluginID, ...more },
  });
const news = (id: string, sidebarChannelList: string, channels?: object[]) =>
  entry(id, {
    restrictedPluginID: 'news',
    sidebarChannelList,
    children: { total: 1, data: channels?.map(held => entry('child', { installation: held })) },
  });

const logo = (name: string) => ({ icon: { url: `https://media.test/${name}.png` } });

const menu = [
  news('always', 'always', [channel('c1')]),
  news('active', 'active', [channel('c2')]),
  news('never', 'never', [channel('c3')]),
  entry('folder'),
  entry('second', { config: { logo: logo('light'), logoDark: logo('dark'), localization: {} } }),
  installation('page', 'page'),
  installation('unread', 'page', { unreadMarker: { ref: 'r', number: 2, present: true } }),
  installation('chat', 'chat'),
  entry('bookmarks', { nodeType: 'internal-page' }),
];

// The modules read the page and the device when they load.
document.body.innerHTML = '<div id="wrapper"></div>';
Object.assign(we, { touch: true, mobile: false });
const onNavigate = vi.fn<(event: object) => void>();
const on = (_name: string, listener: typeof onNavigate) => onNavigate.mockImplementation(listener);
Object.assign(globalThis, { NavigationMgr: { on } });
await import('~/foundation/server/api');
await import('~/foundation/state/i18n');
await import('~/foundation/state/cache/cacheMgr');
await import('~/ui/util/common');
const { unreadManager } = await import('../../menus/unreadManager');
vi.spyOn(unreadManager, 'pollUnreads').mockReturnValue();
const markRead = vi.spyOn(unreadManager, 'markRead').mockReturnValue(true);
const getNewsfeed = vi.fn();
we.api.getMenuItemNewsfeed = getNewsfeed;
const { clientSidebar } = await import('./ClientSidebar');
await clientSidebar.init(false);

beforeEach(() => {
  we.cacheMgr.cleanCache('channelLists');
  we.authMgr.overwriteMenu(entry('root', { children: { total: menu.length, data: menu } }));
});

const marked = (className: string) =>
  [...document.querySelectorAll<HTMLElement>(`#sidebar .${className}`)].map(
    ({ dataset }) => dataset.menuItemId,
  );
const pageOf = (members: object) => ({ widget: document.createElement('div'), ...members });

test.each<[object, string[], string[]]>([
  [{ id: 'menuPage', menuItemID: 'second' }, ['second'], []],
  [{ id: 'feed', menuItemID: 'always' }, ['always'], []],
  [{ id: 'archive', channelID: 'c1' }, ['c1'], []],
  [{ id: 'archive', channelID: 'c2' }, ['c2'], ['active']],
  [{ id: 'staticPage', menuItemID: 'page' }, ['page'], []],
  [{ id: 'chat', installationID: 'chat-i' }, ['chat'], []],
  [{ id: 'bookmarks' }, ['bookmarks'], []],
  [{ id: 'other' }, ['folder'], []],
  [{ id: 'staticPage', menuItemID: 'elsewhere' }, ['folder'], []],
])('marks the menu entry of the page %o', (members, selected, open) => {
  onNavigate({ page: pageOf({ id: 'archive', channelID: 'c2' }) });
  onNavigate({ page: pageOf(members), targetURL: '/content/menu/folder' });
  expect([marked('selected'), marked('channel-selected')]).toEqual([selected, open]);

  const overlay = pageOf({ id: 'feed', menuItemID: 'always' });
  overlay.widget.className = 'overlay';
  onNavigate({ page: overlay });
  expect(marked('selected')).toEqual(selected);
});

test('marks an entry as read after its page was open for three seconds', () => {
  vi.useFakeTimers();
  const page = pageOf({ id: 'staticPage', menuItemID: 'unread' });
  onNavigate({ page });
  vi.advanceTimersByTime(2900);
  expect(markRead).not.toHaveBeenCalled();
  vi.advanceTimersByTime(200);
  expect(markRead).toHaveBeenCalledExactlyOnceWith('r');

  // What a colleague publishes while the page is open stays unread until the page is opened again.
  Object.assign(NavigationMgr, { page });
  we.authMgr.overwriteMenu(entry('root', { children: { total: menu.length, data: menu } }));
  vi.advanceTimersByTime(3100);
  expect(markRead).toHaveBeenCalledOnce();
  onNavigate({ page });
  vi.advanceTimersByTime(3100);
  expect(markRead).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

test('the menu on a phone shows the dark logo', () => {
  Object.assign(we, { mobile: true });
  we.authMgr.overwriteMenu(entry('root', { children: { total: 1, data: menu.slice(4, 5) } }));
  Object.assign(we, { mobile: false });
  expect(document.querySelector<HTMLImageElement>('.menu-item-logo')?.src).toContain('dark.png');
});

test('registers the helpers for menu entries', () => {
  expect(we.ui.nav?.util?.renderItem).toBeTypeOf('function');
});

const titles = () =>
  [...document.querySelectorAll('.channel-list')].map(list =>
    [...list.children].map(item => item.textContent),
  );

test('shows the channels of news folders according to their setting', () => {
  expect(titles()).toEqual([['c1'], ['c2']]);
  expect(document.querySelectorAll('.visible-when-selected')).toHaveLength(1);
});

test('the menu never provides the cached record of a channel, because its records may lack the settings', () => {
  expect(titles()).toEqual([['c1'], ['c2']]);
  expect(we.cacheMgr.getChannel('c1')).toBeNull();
});

test.each([
  [
    'channels with posts',
    { data: [channel('a', { articles: { total: 1 } }), channel('b', { articles: { total: 0 } })] },
    [['a']],
    [['a']],
  ],
  ['nothing', { data: [] }, [], [['known']]],
  ['a failure', undefined, [], [['known']]],
])('loads channels that are not part of the menu: %s', (_case, answer, expected, withKnown) => {
  for (const known of [undefined, [channel('known')]]) {
    const call = new Deferred<object, object>();
    getNewsfeed.mockReturnValue(call.promise());
    if (known) we.cacheMgr.saveChannelList('later', known);
    we.authMgr.overwriteMenu(entry('root', { children: { total: 1, data: [news('later', 'always')] } }));
    expect(titles()).toEqual(known ? [['known']] : [['']]);
    if (answer) call.resolve(answer);
    else call.reject({ type: 'req-abort-bad-connection' });
    expect(titles()).toEqual(known ? withKnown : expected);
    we.cacheMgr.cleanCache('channelLists');
  }
});
