// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import type { MenuItem } from '~/foundation/server/records';

const shown = (id: string, toolbarPosition?: number, more: object = {}) =>
  ({
    id,
    nodeType: 'folder',
    config: { showInToolbar: true, toolbarPosition, localization: { en_US: { title: id } } },
    ...more,
  }) as object as MenuItem;

// The modules read the page and the device when they are loaded.
document.body.innerHTML = '<div id="wrapper"></div>';
Object.assign(we, { mobile: true, native: 'android' });
const listeners: ((event: object) => void)[] = [];
const on = (_name: string, listener: (event: object) => void) => {
  listeners.push(listener);
  return () => listeners.splice(listeners.indexOf(listener), 1);
};
Object.assign(globalThis, { NavigationMgr: { on } });
const navigate = (event: object) => {
  for (const listener of listeners) listener(event);
};
await import('~/foundation/server/api');
await import('~/foundation/state/i18n');
const { setRuntimeAdapter, getRuntimeAdapter } = await import('~/foundation/runtime/RuntimeAdapter');
const keyboard: Record<string, () => void> = {};
const addListener = (name: string, callback: () => void) => void (keyboard[name] = callback);
setRuntimeAdapter({ ...getRuntimeAdapter(), addListener });
const { FlagMgr } = await import('~/foundation/app/FlagMgr');
vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
vi.spyOn(we.authMgr, 'getUser').mockReturnValue({ id: 'u' } as never);
const { unreadManager } = await import('../unreadManager');
vi.spyOn(unreadManager, 'pollUnreads').mockReturnValue();
const { toolbar } = await import('./toolbar');
toolbar.init();

const setMenu = (...items: MenuItem[]) =>
  we.authMgr.overwriteMenu({ ...shown('root'), children: { total: items.length, data: items } });
const links = () => [...document.querySelectorAll<HTMLAnchorElement>('#toolbar a')];
const isShown = () => document.documentElement.classList.contains('with-toolbar');

test('shows the first five entries marked for the toolbar, by position', () => {
  const text = shown('text', 0);
  Object.assign(text.config, { showInToolbar: 'true' });
  setMenu(
    shown('3', 3),
    shown('1a', 1),
    shown('none'),
    shown('2', 2),
    shown('1b', 1),
    shown('5', 5),
    text,
    shown('4', 4),
  );
  expect(links().map(link => link.textContent)).toEqual(['none', '1a', '1b', '2', '3']);
  expect([isShown(), listeners.length]).toEqual([true, 5]);
  setMenu(text);
  expect([isShown(), listeners.length]).toEqual([false, 0]);
});

test('marks the entry of the current page, also while an overlay is open', () => {
  const markRead = vi.spyOn(unreadManager, 'markRead').mockReturnValue(true);
  const unreadMarker = { ref: 'r', number: 2, present: true };
  const channel = { id: 'c', pluginID: 'news', config: {}, contentType: 'updates', unreadMarker };
  setMenu(
    shown('folder', 1, { pluginID: 'news' }),
    shown('channel', 2, { nodeType: 'installation', pluginID: 'news', installation: channel }),
  );
  expect(links().map(link => link.getAttribute('href'))).toEqual([
    '/content/news/folder',
    '/content/news/channel/c/updates/0/page',
  ]);

  const selected = () => links().map(link => link.classList.contains('selected'));
  const widget = document.createElement('div');
  navigate({ page: { widget, menuItemID: 'folder' } });
  expect([selected(), markRead.mock.calls.length]).toEqual([[true, false], 0]);
  navigate({ page: { widget, channelID: 'c' } });
  expect([selected(), markRead.mock.calls]).toEqual([[false, true], [['r']]]);
  const overlay = Object.assign(document.createElement('div'), { className: 'overlay' });
  navigate({ page: { widget: overlay, menuItemID: 'folder' } });
  expect(selected()).toEqual([false, true]);
});

test("is hidden while the phone's keyboard is open", () => {
  setMenu(shown('one'));
  keyboard.keyboardWillShow();
  expect(isShown()).toBe(false);
  toolbar.disableRendering();
  keyboard.keyboardWillHide();
  expect(isShown()).toBe(false);
  toolbar.enableRendering();
  keyboard.keyboardWillHide();
  expect(isShown()).toBe(true);
});
