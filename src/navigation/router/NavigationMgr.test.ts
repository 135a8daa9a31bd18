// @vitest-environment jsdom

import { expect, test, vi } from 'vitest';
import { markup } from '~/foundation/app/markup';
import type { RouteRules } from './Router';
import { becomes, settled, startNavigation as start } from './testNavigation';

// Vitest hoists this call above the imports, so the router gets a `lazyParts` object whose only
// loader is `clientSidebar`, and that one resolves to undefined. A test that reaches another
// loader has to add it here.
vi.mock('./lazyParts', () => ({ lazyParts: { clientSidebar: async () => undefined } }));

/**
 * Counts direct children of the wrapper only. A page that its successor failed to remove would
 * make this 2.
 */
const shown = () => document.querySelectorAll('#wrapper > .page').length;

test('on a desktop each navigation adds a history entry, and Back returns to the previous page', async () => {
  const { navigationMgr, routed } = await start('/missing');
  const where = () => [navigationMgr.page?.id, location.pathname + location.search, we.currentURL, shown()];
  // No route exists for `/missing`, so the first navigation ends on the home page and the address
  // is rewritten to match.
  expect([...where(), document.title]).toEqual(['home', '/home', 'home', 1, 'home - app.title']);

  const queries: string[] = [];
  navigationMgr.on('queryupdate', query => queries.push(query));
  const { length } = history;
  // The hash is merged into the data that the route receives, next to `postOptions`, while the
  // query stays in the address only.
  navigationMgr.goTo('/news?tag=a#end', { postOptions: {} });
  await becomes(where, ['news', '/news?tag=a', 'news', 1]);
  expect(routed.at(-1)).toEqual(['news', { postOptions: {}, hash: '#end' }]);
  expect(history.length).toBe(length + 1);

  // A new query on the same path must not route again: `routed` keeps its length, and listeners
  // get the query instead. The path also works without its leading slash.
  const count = routed.length;
  navigationMgr.goTo('news?tag=b');
  await settled();
  // Only for the page that stays.
  expect([queries, routed.length]).toEqual([['?tag=b'], count]);
  // Two steps, because the query change added an entry of its own: `/news?tag=b`, `/news?tag=a`,
  // then `/home`. Moving to another page emits no `queryupdate`, which the final check of
  // `queries` confirms.
  history.go(-2);
  await becomes(where, ['home', '/home', 'home', 1]);

  // The address loses the `openlink` prefix, and the next navigation to `/shared` still counts as
  // the same page, so it only emits its query.
  navigationMgr.goTo('/openlink/shared');
  await becomes(() => location.pathname, '/shared');
  navigationMgr.goTo('/shared?tag=c');
  await settled();
  expect(queries).toEqual(['?tag=b', '?tag=c']);
});

test('Back closes the topmost dialog, and closing a dialog removes its history entry', async () => {
  const { navigationMgr, Dialog, routed } = await start('/home');
  const open = (options = {}, onCancel?: () => unknown) =>
    new Dialog(
      { type: 'confirm', content: markup`Sure?`, noAnimations: true, ...options },
      undefined,
      onCancel,
    );
  const where = () => [location.pathname, Object.keys(we._dialogs ?? {}).length];
  const first = open();
  open({ type: 'alert' });
  // Each open dialog appends a segment made from its type. The address is already written when the
  // constructor returns, so nothing is awaited here.
  expect(where()).toEqual(['/home/confirm-dialog/alert-dialog', 2]);
  history.back();
  await becomes(where, ['/home/confirm-dialog', 1]);
  // This dialog is closed by code and not by Back, yet its segment has to leave the address too.
  first.cancel();
  await becomes(where, ['/home', 0]);

  // Two dialogs of the same type have equal segments, so this checks that both are removed and not
  // just one.
  open();
  open();
  navigationMgr.hideAllDialogs();
  await becomes(where, ['/home', 0]);

  // Back also closes a required step: if it is still required, the server asks for it again.
  open({ preventHide: true });
  history.back();
  await becomes(where, ['/home', 0]);

  const kept = open({ autoHide: false }, () => undefined);
  history.back();
  // The expected state also holds before Back has been processed, so `becomes` alone would pass at
  // once. Waiting first proves that the dialog survived and its address was restored.
  await settled();
  await becomes(where, ['/home/confirm-dialog', 1]);
  kept.hide();
  // A callback that navigates immediately keeps its page.
  navigationMgr.goTo('/news');
  await becomes(() => [...where(), navigationMgr.page?.id], ['/news', 0, 'news']);
  // A single step leads from `/news` to `/home`, so the closed dialog has left no entry between
  // them.
  history.back();
  await becomes(() => [...where(), navigationMgr.page?.id], ['/home', 0, 'home']);
  // Opening and closing dialogs changes the address but never routes the page below again.
  expect(routed.map(([path]) => path)).toEqual(['home', 'news', 'home']);
});

test('the URL of a dialog that is no longer open leads to the page below', async () => {
  const { navigationMgr, routed } = await start('/home/select-dialog/?a=1');
  // Both the dialog's segment and the trailing slash are dropped, while the query is kept.
  expect([location.pathname + location.search, navigationMgr.page?.id]).toEqual(['/home?a=1', 'home']);
  expect(routed).toHaveLength(1);
});

test('asks before leaving a page with unsaved changes', async () => {
  const { navigationMgr, pageOf } = await start('/home');
  const where = () => [navigationMgr.page?.id, location.pathname];
  // Waits for the question to appear, clicks the button with the given class, and lets the answer
  // take effect before the caller checks the result.
  const answer = async (button: string) => {
    const find = () => document.querySelector<HTMLElement>(`.dialog.open .${button}`);
    await becomes(() => !!find(), true);
    find()?.click();
    await settled();
  };
  navigationMgr.goTo('/editor');
  await becomes(where, ['editor', '/editor']);
  // Keeps returning true, so the question comes back on every attempt to leave, whatever was
  // answered before.
  const hasChanged = vi.fn(() => true);
  pageOf('editor').hasChanged = hasChanged;

  navigationMgr.goTo('/news');
  await answer('cancel-button');
  await becomes(where, ['editor', '/editor']);
  // With Back the browser has already changed the address when the question appears, so cancelling
  // has to restore `/editor` and not merely stay on the page.
  history.back();
  await answer('cancel-button');
  await becomes(where, ['editor', '/editor']);
  navigationMgr.goTo('/news');
  await answer('ok-button');
  await becomes(where, ['news', '/news']);

  navigationMgr.goTo('/editor');
  await becomes(where, ['editor', '/editor']);
  // Forgets the earlier calls but keeps the implementation, so the page still reports changes and
  // only the option can prevent the question.
  hasChanged.mockClear();
  navigationMgr.goTo('/news', { ignoreHasChanged: true });
  await becomes(where, ['news', '/news']);
  expect(hasChanged).not.toHaveBeenCalled();
});

test('a page that failed to load can be opened again, and adds no history entry', async () => {
  const { navigationMgr, routed } = await start('/home');
  const { length } = history;
  navigationMgr.goTo('/lost');
  await becomes(() => routed.length, 2);
  // The failed page must not count as the current one, otherwise this second request would be
  // ignored as a repeat.
  navigationMgr.goTo('/lost');
  await becomes(() => routed.map(([path]) => path), ['home', 'lost', 'lost']);
  navigationMgr.goTo('/news');
  await becomes(() => navigationMgr.page?.id, 'news');
  // Three navigations, but only `/news` adds to the length; both attempts at `/lost` leave it
  // unchanged.
  expect(history.length).toBe(length + 1);

  // Nor does a page that has nothing to show.
  navigationMgr.goTo('/empty');
  await becomes(() => navigationMgr.page?.id, 'home');
  expect([location.pathname, history.length]).toEqual(['/home', length + 2]);
});

test('the control panel keeps its URL prefix', async () => {
  const session = { isClient: () => false, isControlPanel: () => true, isPrivilegedArea: () => true };
  const { navigationMgr, routed } = await start('/control/missing', { session });
  expect(location.pathname).toBe('/control/home');
  // One path lacks the prefix and one has it. Both must end below `/control/`, while the route
  // itself receives the path without the prefix.
  for (const path of ['/news?a=1', '/control/users']) {
    navigationMgr.goTo(path);
    await settled();
  }
  expect([location.pathname, routed.at(-1)?.[0]]).toEqual(['/control/users', 'users']);
  history.back();
  await becomes(
    () => [location.href, navigationMgr.page?.id],
    [`${location.origin}/control/news?a=1`, 'news'],
  );
});

test('a page can stop its navigation, and a host page can prevent any', async () => {
  const { navigationMgr, pageOf, routed } = await start('/home');
  const { StopNavigationError } = await import('../page');
  const onNavigate = vi.fn();
  navigationMgr.on('onNavigate', onNavigate);
  const onEnd = vi.fn();
  navigationMgr.on('onNavigationEnd', onEnd);
  const stopped = pageOf('stopped');
  // Throwing this error ends the navigation quietly: the new page is disposed of, the old one
  // stays, and `onNavigationEnd` fires without `onNavigate`.
  stopped.beforeShow = () => {
    throw new StopNavigationError();
  };
  const dispose = vi.spyOn(stopped, 'dispose');
  navigationMgr.goTo('/stopped');
  await becomes(() => onEnd.mock.calls.length, 1);
  expect(dispose).toHaveBeenCalledOnce();
  expect([navigationMgr.page?.id, onNavigate.mock.calls.length]).toEqual(['home', 0]);

  // A veto comes before routing, so `news` never reaches `routed`, whereas `stopped` did. The hook
  // gets the absolute URL and the data, and `onNavigationEnd` fires here as well, for the second
  // time.
  navigationMgr.beforeNavigation = vi.fn(() => false);
  navigationMgr.goTo('/news');
  await settled();
  expect(navigationMgr.beforeNavigation).toHaveBeenCalledWith(`${location.origin}/news`, {});
  expect(onEnd).toHaveBeenCalledTimes(2);
  expect(routed.map(([path]) => path)).toEqual(['home', 'stopped']);
});

test.each(['beforeShow', 'show'] as const)(
  'a page whose %s fails is opened by the next click',
  async step => {
    const { navigationMgr, pageOf } = await start('/home');
    const { applyNavigationRules: rules } = navigationMgr;
    const onFailure = vi.fn();
    // Wraps the rules after the first page has loaded, so that the rejected route is counted here
    // and does not surface as an unhandled rejection.
    navigationMgr.applyNavigationRules = (...visit) => (rules as RouteRules)(...visit).catch(onFailure);
    const page = pageOf('news');
    const { [step]: original } = page;
    Object.assign(page, { [step]: () => Promise.reject(new Error('No connection')) });
    navigationMgr.goTo('/news');
    await becomes(() => onFailure.mock.calls.length, 1);
    // The failed navigation has to finish completely before the step is repaired, or the second
    // click could still meet the first attempt.
    await settled();
    Object.assign(page, { [step]: original });
    navigationMgr.goTo('/news');
    await becomes(() => navigationMgr.page?.id, 'news');
  },
);

test('on a phone a path is opened directly, without changing the address bar', async () => {
  const { navigationMgr, routed } = await start('/content/page/p?tag=a', { mobile: true });
  // With no address bar to read from, the query travels in the data. The document's title stays
  // unchanged too.
  expect(routed).toEqual([['content/page/p', { search: '?tag=a' }]]);
  expect([location.pathname + location.search, document.title]).toEqual(['/', 'app.title']);

  navigationMgr.goTo(`${location.origin}/news/?x=1#end`);
  // An absolute URL with a trailing slash is reduced to the plain path. Here `search` comes
  // without its question mark, unlike in the initial route above.
  expect(routed.at(-1)).toEqual(['news', { hash: '#end', search: 'x=1' }]);
  expect(location.pathname).toBe('/');
  const onQuery = vi.fn();
  navigationMgr.on('queryupdate', onQuery);
  navigationMgr.removeURLParameter('x');
  expect(onQuery).toHaveBeenCalledWith('');

  navigationMgr.goTo('/openlink/news');
  navigationMgr.goTo('/news?x=2');
  expect(onQuery).toHaveBeenLastCalledWith('?x=2');
});

// The columns are the first path, the second path, whether it is a phone, and the page that must
// remain at the end.
test.each([
  ['slow', 'news', false, 'news'],
  ['slow', 'news', true, 'news'],
  ['preparing', 'news', false, 'news'],
  // It only opens a dialog above the page.
  ['slow', 'welcome', true, 'slow'],
])(
  '"%s" followed by "%s" before it has loaded (phone: %s) shows "%s"',
  async (first, second, mobile, expected) => {
    const { navigationMgr, pageOf, slowCode, deliverSlow } = await start('/home', { mobile });
    // This page is held up in `beforeShow`, a later stage than loading its code, until
    // `deliverSlow` is called.
    pageOf('preparing').beforeShow = () => slowCode;
    navigationMgr.goTo(`/${first}`);
    await settled();
    navigationMgr.goTo(`/${second}`);
    await becomes(() => navigationMgr.page?.id, second);
    // The first page becomes ready only now, after the second is shown. It must not replace
    // `news`, but it does take its place under the dialog of `welcome`.
    deliverSlow();
    await settled();
    expect([navigationMgr.page?.id, location.pathname]).toEqual([expected, mobile ? '/' : `/${expected}`]);
  },
);
