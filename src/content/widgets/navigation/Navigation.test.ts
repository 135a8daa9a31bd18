// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import type { MenuItem } from '~/foundation/server/records';
import { MenuManager } from '~/navigation/menus/MenuManager';
import { buildMenuItem, setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';

/** A chain of folders: "a" holds "aa", which holds "aaa", and so on. */
const folder = (id: string, data?: MenuItem[]) =>
  buildMenuItem({
    id,
    nodeType: 'folder',
    config: { localization: { en_US: { title: id } } },
    children: { total: 1, data } as MenuItem['children'],
  });
/**
 * Spying on the API below the manager keeps the real manager in use, so the recorded calls show
 * which folders were really requested.
 */
const getItem = vi.spyOn(MenuManager.menuApi, 'getMenuItem');

// The menu cache is shared by the tests. Without clearing it, items loaded by one test would
// change the requests that the next one counts.
beforeEach(() => {
  setUpApp().navigation.getPage.mockReturnValue({ menuItemID: 'aa' } as ReturnType<
    typeof NavigationMgr.getPage
  >);
  MenuManager.cache.clear();
  // Every id has one child named with a further "a", so the chain never ends. "broken" itself
  // loads, but its only child fails, which makes the second level fail rather than the first.
  getItem.mockReset().mockImplementation(async id => {
    if (id === 'broken') return folder(id, [folder('gone')]);
    if (id === 'gone') throw new Error('Not found');
    return folder(id, [folder(`${id}a`)]);
  });
});

const tree = (rootId: string, expandable = 'true') =>
  widgetMarkup('Navigation', {
    'conf-root-id': rootId,
    'conf-show-icons': 'false',
    'conf-expandable-folders': expandable,
    'conf-highlight-current-page': 'true',
  });
/**
 * Closed folders keep their rows in the DOM inside an inert element, so only rows outside of one
 * count as visible.
 */
const getRows = (root: Element) =>
  [...root.querySelectorAll<HTMLElement>('.navigation-row')].filter(row => !row.closest('[inert]'));
const showsRows = (root: Element, count: number) =>
  vi.waitFor(() => expect(getRows(root)).toHaveLength(count));

test.each([
  ['a folder', tree('a')],
  ['a deleted folder', tree('gone')],
  ['a folder whose children fail to load', tree('broken')],
])('stored markup survives the editor: %s', (_, stored) => expectRoundTrip(stored));

test('opening a folder loads the next levels, and closing it also closes its subfolders', async () => {
  const root = await renderContent(tree('a'));
  await showsRows(root, 1);
  // Two levels are loaded at first: the children of "a" are shown, and those of "aa" wait in its
  // closed folder.
  expect(getItem.mock.calls.flat()).toEqual(['a', 'aa']);

  // Opening "aa" loads two levels below "aaa". That gives four rows in the DOM, "aa" to "aaaaa",
  // although only the first two are visible.
  getRows(root)[0].click();
  await vi.waitFor(() => expect(root.querySelectorAll('.navigation-row')).toHaveLength(4));
  expect(getItem.mock.calls.flat()).toEqual(['a', 'aa', 'aaa', 'aaaa']);
  getRows(root)[1].click();
  await showsRows(root, 3);

  // "aaa" was open when its parent closed. If it had stayed open, reopening "aa" would show three
  // rows instead of two.
  getRows(root)[0].click();
  await showsRows(root, 1);
  getRows(root)[0].click();
  await showsRows(root, 2);
});

test('a folder is a link if folders cannot be expanded, and only the current page is highlighted', async () => {
  const root = await renderContent(tree('a', 'false'));
  await showsRows(root, 1);
  const marked = [...root.querySelectorAll('a.current')];
  expect(marked.map(link => link.getAttribute('href'))).toEqual(['/content/menu/aa']);
});

test('a divider leaves no empty row, and the folder below it opens', async () => {
  const divider = buildMenuItem({ id: 'divider', nodeType: 'divider', config: { localization: {} } });
  // The divider is at index 0 and "b" at index 1. The request for "bbb" is made only if the path
  // of the clicked row still counts the hidden divider; index 0 would lead to the divider and load
  // nothing.
  getItem.mockImplementation(async id =>
    folder(id, id === 'a' ? [divider, folder('b')] : [folder(`${id}b`)]),
  );
  const root = await renderContent(tree('a'));
  await showsRows(root, 1);
  getRows(root)[0].click();
  await showsRows(root, 2);
  await vi.waitFor(() => expect(getItem).toHaveBeenCalledWith('bbb'));
});

// One id fails at the first level and the other at the second. Both reject the whole load, so no
// partial tree is shown.
test.each(['gone', 'broken'])('hides the spinner after a failure: %s', async id => {
  const root = await renderContent(tree(id));
  await vi.waitFor(() => expect(root.querySelector('.navigation-widget .loader')).toBeNull());
  expect(getRows(root)).toEqual([]);
});
