// @vitest-environment jsdom
import { renderToStaticMarkup } from 'react-dom/server';
import { beforeEach, expect, test, vi } from 'vitest';
import '~/foundation/server/api';
import type { MenuItem as ServerItem } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { Menu } from './Menu';
import type { MenuEntry } from './MenuEntry';
import { MenuItem } from './MenuItem';
import { getPersonalEntries, getProfileEntry } from './menuEntries';
import { getMenuItemLinkProps, getUnreadBadge } from './menuItemUtil';
import { onMenuClick } from './onMenuClick';
import { renderItem } from './renderItem';
import { unreadManager } from './unreadManager';

vi.spyOn(unreadManager, 'pollUnreads').mockReturnValue();
const goTo = vi.fn();
Object.assign(globalThis, { NavigationMgr: { goTo } });
const localization = { en_US: { title: 'Title' } };
const marker = { ref: 'r', number: 3, present: true, links: { delete: { href: '' } } };

const installation = (pluginID: string, more: object = {}): MenuEntry =>
  ({
    id: '7',
    nodeType: 'installation',
    pluginID,
    installationID: '12',
    config: { localization },
    installation: { id: '12', pluginID, config: {}, ...more },
  }) as unknown as MenuEntry;
const folder = (more: object = {}) =>
  ({ id: '7', nodeType: 'folder', config: { localization }, ...more }) as MenuEntry;

beforeEach(() => {
  Object.assign(we, { mobile: false, platform: 'web', native: false, compact: false, touch: false });
  vi.restoreAllMocks();
  vi.spyOn(unreadManager, 'pollUnreads').mockReturnValue();
  goTo.mockClear();
});

test.each([
  [folder(), '/content/menu/7', 'menu-7', ''],
  [folder({ restrictedPluginID: 'news' }), '/content/news/7', 'news-7', ''],
  [installation('chat'), '/content/chat/7', 'item-7', ''],
  [installation('news'), '/content/news/channel/12/posts/0', 'item-7', ''],
  [installation('news', { contentType: 'updates' }), '/content/news/channel/12/updates/0', 'item-7', ''],
  [installation('link', { targetURL: '/content/page/9' }), '/content/page/9', 'item-7', 'link-internal'],
  [
    installation('link', { targetURL: 'https://x.test/A?b=%20"' }),
    'https://x.test/A?b=%20%22',
    'item-7',
    'link-external',
  ],
  [installation('link', { targetURL: ' java\nscript:alert(1)' }), '', 'item-7', 'link-external'],
  [{ id: 'bookmarks', nodeType: 'internal-page' } as MenuEntry, '/bookmarks', 'bookmarks', ''],
])('both kinds of menus create the same link: %#', (entry, href, pageID, kind) => {
  const link = renderItem(entry);
  const { attrs, type } = getMenuItemLinkProps(MenuItem.fromResponseItem(entry as ServerItem));
  expect([link.getAttribute('href'), link.dataset.pageId]).toEqual([href, pageID]);
  expect([attrs.href, attrs['data-page-id']]).toEqual([href, pageID]);
  expect([link.className, type.join(' ')]).toEqual([`item ${kind}`.trim(), kind]);
  const isOutside = kind === 'link-external';
  expect([link.getAttribute('target'), attrs.target ?? null]).toEqual(
    Array(2).fill(isOutside ? '_blank' : null),
  );
});

test('an internal page that the app does not know has the title of its entry', () => {
  we.i18n.set('menu.bookmarks', 'Bookmarks');
  const titles = ['bookmarks', 'old-page'].map(
    id => renderItem({ id, nodeType: 'internal-page', config: { localization } }).textContent,
  );
  expect(titles).toEqual(['Bookmarks', 'Title']);
});

test.each([
  [{}, '3', '3 unread conversations'],
  [{ hasMore: true }, '3+', '3 unread conversations'],
  [{ label: 'many', hasMore: true }, 'many', '3 unread conversations'],
  [{ number: 1 }, '1', '1 unread conversation'],
  [{ number: 0 }, undefined, ''],
  [{ ref: undefined }, undefined, ''],
  [{ present: false }, undefined, ''],
])('an entry shows its unread count: %o', (change, label, text) => {
  const key = 'widget.chat.conversation.unread-conversation';
  we.i18n.set(`${key}.singular`, '{0} unread conversation');
  we.i18n.set(`${key}.plural`, '{0} unread conversations');
  const entry = folder({ level: 1, unreadMarker: { ...marker, ...change } });
  const link = renderItem(entry);
  expect(link.querySelector('.unread-count')?.getAttribute('label')).toBe(label);
  expect(link.getAttribute('aria-label')).toBe(`Title ${text}`.trim());

  const item = MenuItem.fromResponseItem(entry as ServerItem);
  const badge = getUnreadBadge(item, item.title, getMenuItemLinkProps(item));
  expect(badge && renderToStaticMarkup(badge)).toBe(
    label &&
      `<span class="unread-count" data-ref="r" data-value="${{ ...marker, ...change }.number}" label="${label}"></span>`,
  );
});

test('a click on an entry marks it as read and opens its page', () => {
  const markRead = vi.spyOn(unreadManager, 'markRead').mockReturnValue(true);
  const menu = document.createElement('div');
  menu.addEventListener('click', onMenuClick);
  const link = renderItem(folder({ unreadMarker: marker }), { parent: menu });
  const click = new MouseEvent('click', { bubbles: true, cancelable: true });
  link.firstElementChild?.dispatchEvent(click);
  expect([click.defaultPrevented, markRead.mock.calls, goTo.mock.calls]).toEqual([
    true,
    [['r']],
    [['/content/menu/7']],
  ]);
  expect(link.querySelector('.marked')).not.toBeNull();
});

test('a failed sign-out removes the spinner from the link', async () => {
  const { Deferred } = await import('~/foundation/app/Deferred');
  const call = new Deferred<null, never>();
  vi.spyOn(we.api, 'logout').mockReturnValue(call.promise() as never);
  const link = renderItem({ id: 'logout', title: 'Sign out' });
  const click = new MouseEvent('click', { cancelable: true });
  link.addEventListener('click', onMenuClick);
  link.dispatchEvent(click);
  expect([click.defaultPrevented, link.children.length, goTo.mock.calls.length]).toEqual([true, 1, 0]);
  call.reject();
  expect(link.children).toHaveLength(0);
});

test('leaves out a personal entry on small iPhones', () => {
  vi.spyOn(authMgr, 'hasFlag').mockImplementation(flag => flag === 'preview_channel_subscriptions');
  vi.spyOn(authMgr, 'hasGroups').mockReturnValue(true);
  vi.spyOn(authMgr, 'getUserId').mockReturnValue('u');
  const links = () => [getProfileEntry(), ...getPersonalEntries()].map(entry => entry?.link);

  expect(links()).toEqual([
    '/profile/u',
    '/bookmarks',
    '/settings/groups',
    '/settings/channels',
    '/settings',
  ]);
  Object.assign(we, { mobile: true, platform: 'ios', compact: true });
  expect(links()).toEqual([undefined, '/bookmarks', '/settings/groups', '/settings']);
});

test('a menu that was closed is visible to screen readers after it opens again', () => {
  Object.assign(we, { mobile: true, platform: 'android' });
  const menu = new Menu();
  menu.init();
  menu.close();
  menu.open();
  expect(menu.widget?.getAttribute('aria-hidden')).toBe('false');
});
