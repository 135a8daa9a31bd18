// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';

// The module creates its sidebar while it loads and inserts it before the wrapper. The page and
// the global `NavigationMgr` must therefore exist first, which is why the import below is dynamic.
document.body.innerHTML = '<div id="wrapper"></div>';
const goTo = vi.fn();
/**
 * Replaced by the listener that the sidebar registers, so the test can send navigation events
 * itself.
 */
let navigate = (_event: object) => {};
const on = (_name: string, listener: typeof navigate) => {
  navigate = listener;
};
Object.assign(globalThis, { NavigationMgr: { goTo, on, page: { id: 'users-groups' } } });
const { adminSidebar } = await import('./adminSidebar');

test('the sidebar shows the entries of a page, and marks the current one', () => {
  const content = document.createElement('ul');
  content.innerHTML = ['theme', 'users-groups', 'plugin-news']
    .map(id => `<li data-page-id="${id}"><a href="/admin/${id}">${id}</a></li>`)
    .join('');
  adminSidebar.show(undefined, content);
  const selected = () => document.querySelector('#sidebar .selected')?.textContent;
  expect([selected(), document.documentElement.className]).toEqual(['users-groups', 'with-sidebar']);
  // The order matters: "plugin-news" has an entry of its own but leaves the selection of the step
  // before, while an unknown page clears it.
  for (const [id, expected] of [
    ['styling', 'theme'],
    ['plugin-news', 'theme'],
    ['unknown', undefined],
  ]) {
    navigate({ page: { id } });
    expect(selected()).toBe(expected);
  }
  content.querySelector('a')?.click();
  expect(goTo).toHaveBeenCalledWith('/admin/theme');
  adminSidebar.hide();
  expect([document.getElementById('sidebar')?.childNodes.length, document.documentElement.className]).toEqual(
    [0, ''],
  );
});
