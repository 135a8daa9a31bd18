// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { MenuItem as ServerItem } from '~/foundation/server/records';
import '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { MenuItem } from './MenuItem';
import { MenuManager } from './MenuManager';

/**
 * The total decides whether an entry counts as having children. With 0, prefetching skips the
 * folder.
 */
const folder = (id: string, total = 1) => ({ id, nodeType: 'folder', children: { total } }) as ServerItem;
const root = (etag: string, ...data: ServerItem[]) =>
  ({ id: 'root', etag, children: { total: data.length, data } }) as ServerItem;
const ids = (items?: MenuItem[]) => items?.map(({ id }) => id);

/**
 * The spies sit on the shared manager, whose cache and etag survive from test to test. Tests that
 * load a new menu therefore need an etag other than the last one.
 */
const getRoot = vi.spyOn(MenuManager.menuApi, 'getRootMenuItem');
const getItem = vi.spyOn(MenuManager.menuApi, 'getMenuItem');
const onChange = vi.fn();
// Reads the menu while the event is being sent, so the expectations also prove that the cache is
// filled before listeners run.
MenuManager.on('menuChanged', () => onChange(ids(MenuManager.getRootMenuItems())));

beforeEach(() => {
  // Clears the recorded calls but not the mocked answers, which stay until a test sets others.
  vi.clearAllMocks();
  FlagMgr.setDeployedFlags([]);
});

test('replaces the menu only if the backend has a newer version', async () => {
  getRoot.mockResolvedValue(root('1', folder('a')));
  expect(ids(await MenuManager.fetchRootMenuItems())).toEqual(['a']);
  getItem.mockResolvedValue(root('', folder('a1')));
  await MenuManager.fetchSubMenuItems('a');

  // The etag is still "1", so the folder's cached contents survive and no second event is sent.
  // Etag "2" below empties the whole cache, including the contents of folder "a".
  await MenuManager.fetchRootMenuItems();
  expect(ids(MenuManager.getSubMenuItems('a'))).toEqual(['a1']);
  expect(onChange.mock.calls).toEqual([[['a']]]);

  getRoot.mockResolvedValue(root('2', folder('b')));
  await MenuManager.fetchRootMenuItem();
  expect(MenuManager.getSubMenuItems('a')).toBeUndefined();
  expect(onChange).toHaveBeenLastCalledWith(['b']);
});

test('simultaneous calls for a folder share one request, and a failed one is repeated', async () => {
  // Only the first request fails. Both callers wait for the same promise, so both are rejected
  // after one request. The call is forgotten once it settles, which lets the third one send a new
  // request.
  getItem.mockRejectedValueOnce(new Error('offline')).mockResolvedValue(root('', folder('c1')));
  const answers = await Promise.allSettled([
    MenuManager.fetchSubMenuItems('c'),
    MenuManager.fetchSubMenuItems('c'),
  ]);
  expect(answers.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(getItem).toHaveBeenCalledTimes(1);
  expect(ids(await MenuManager.fetchSubMenuItems('c'))).toEqual(['c1']);
});

test('prefetches the contents of folders one level ahead', async () => {
  FlagMgr.setDeployedFlags(['menu_prefetch']);
  getItem.mockImplementation(async id => root('', folder(`${id}1`), folder(`${id}2`, 0)));
  getRoot.mockResolvedValue(root('3', folder('d'), folder('e', 0)));
  await MenuManager.fetchRootMenuItem();
  // Passing false reads the cache without prefetching. Otherwise this polling would itself request
  // "d1" and break the next expectation.
  await vi.waitFor(() => expect(MenuManager.getSubMenuItems('d', false)).toHaveLength(2));
  expect(getItem.mock.calls).toEqual([['d']]);
  // Reading "d" as an open folder requests the contents of its children: "d1" has some, while "d2"
  // has a total of 0 and is skipped.
  MenuManager.getSubMenuItems('d');
  expect(getItem.mock.calls).toEqual([['d'], ['d1']]);
});

test('uses a menu that the session has just loaded', async () => {
  // The session gets its menu through `we.api`, not through the spied method, so a call of
  // `getRoot` would mean that the menu was loaded twice.
  const answer = new Deferred<ServerItem>().resolve(root('4', folder('f')));
  Object.assign(we, { isPublic: true, api: { call: () => answer.promise() } });
  await we.authMgr.refreshMenu();
  expect(ids(await MenuManager.fetchRootMenuItems())).toEqual(['f']);
  expect(getRoot).not.toHaveBeenCalled();
});

test("an entry's own texts replace those of its installation, while icon and logo are inherited", () => {
  const logo = { icon: { url: 'logo.png' } };
  const item = (config: object) =>
    MenuItem.fromResponseItem({
      id: '1',
      nodeType: 'installation',
      config,
      installation: { config: { localization: { en_US: { title: 'Chat' } }, icon: 'x', logo } },
    } as unknown as ServerItem);
  // Texts are replaced as a whole, not merged by language or field: an empty `localization` gives
  // an empty title instead of "Chat". An entry that sets only an icon keeps the inherited title
  // and logo. The dark logo falls back to the light one here.
  const own = item({ localization: { en_US: { title: 'R&amp;D <b>talk</b>' } } });
  expect([own.title, own.icon]).toEqual(['R&D talk', 'x']);
  expect(item({ localization: {} }).title).toBe('');
  const withIcon = item({ icon: 'y' });
  expect([withIcon.title, withIcon.icon, withIcon.getLogo(true)]).toEqual(['Chat', 'y', logo]);
});
