// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { type ApiError, api } from '~/foundation/server/api';
import type { Installation, MenuItem } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import pluginUtil from '../plugins/util';
import { StaticPage } from './StaticPage';

/**
 * Exercises the content page on a simulated phone, with a fake `NavigationMgr` and spied API
 * calls. `open` decides what the cached menu knows and shows the page; `answer` decides when and
 * how the following load ends. `shown` and `growls` record what the user would see. `beforeEach`
 * resets this shared state, so each test starts with an unanswered request.
 */
const shown = vi.hoisted(() => [] as string[]);
/**
 * Hoisted code runs before the static imports, so the global already exists when the imported
 * modules are evaluated.
 */
const navigation = vi.hoisted(() => {
  const navigation = {
    goTo: vi.fn(),
    showPage: () => shown.push('page'),
    showOverlay: () => shown.push('overlay'),
    hasSearchOverlay: () => false,
    isMainPage: () => false,
    getPage: () => null,
    getPageTitles: () => ({ title: 'Rules', headerTitle: 'Rules' }),
    removeURLParameter: vi.fn(),
    showPageIdentifierToDocRootEl: vi.fn(),
    togglePageSpecificStates: vi.fn(),
    updatePageHeader: vi.fn(),
    updateTitle: vi.fn(),
    on: vi.fn(),
  };
  Object.assign(globalThis, { NavigationMgr: navigation });
  return navigation;
});
const growls = vi.hoisted(() => [] as unknown[]);
// Records the growls instead of rendering them, so that tests can compare the error objects
// themselves.
vi.mock('~/ui/widgets/growl/Growl', () => ({
  Growl: class {
    constructor(message: unknown) {
      growls.push(message);
    }
  },
}));
/**
 * The given fields override the defaults. `makeItem({})` has no `contents`, just like an entry of
 * the cached menu, so the page has to load its text.
 */
const makeItem = (installation: object, more: object = {}) =>
  ({
    id: 'm1',
    installationID: 'i1',
    installation: {
      id: 'i1',
      pluginID: 'page',
      rights: [],
      config: { localization: { en_US: { title: 'Rules' } } },
      ...installation,
    },
    ...more,
  }) as unknown as MenuItem;
const text = (content: string) => ({ contents: { en_US: { content } } });

/**
 * The spy reads this variable at each call, so a test can assign a new Deferred to prepare the
 * next load.
 */
let answer: Deferred<MenuItem, ApiError>;

beforeEach(() => {
  vi.restoreAllMocks();
  // Emptied in place, because the mocks hold on to these very arrays.
  shown.length = 0;
  growls.length = 0;
  answer = new Deferred();
  Object.assign(we, { mobile: true, platform: 'android', native: false, getHomeLink: () => '/home' });
  vi.spyOn(api, 'getMenuItem').mockImplementation(() => answer.promise());
});

/**
 * Without an item the cached menu does not know the page, which then opens as an overlay and loads
 * everything.
 */
const open = (item?: MenuItem, data: object = {}) => {
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(item);
  const page = new StaticPage();
  page.show({ menuItemID: 'm1', pageType: 'page', ...data });
  return page;
};
/**
 * `waitFor` ends as soon as its callback does not throw, even with undefined. Callers therefore
 * wrap it in a second `waitFor` that repeats the comparison.
 */
const read = (page: StaticPage) => vi.waitFor(() => page.scroller?.querySelector('.rich-text')?.textContent);

describe('content page', () => {
  it('loads text that is missing in the menu, and shows its translation', async () => {
    const page = open(makeItem({}));
    // Title and kind of display come from the cached item, before the request is answered.
    expect([shown, page.headerTitle]).toEqual([['page'], 'Rules']);
    expect(page.scroller?.querySelector('.spinner')).toBeTruthy();
    answer.resolve(makeItem(text('<p>Wear a helmet</p>')));
    await vi.waitFor(async () => expect(await read(page)).toBe('Wear a helmet'));
    expect(page.widget?.className).toBe('page staticPage plugin-i1 plugin-m1');
    expect(page.scroller?.querySelector('.spinner')).toBeNull();

    const translated = makeItem(text('<p>Helm auf</p>')).installation as Installation;
    const update = vi.spyOn(authMgr, 'updateInstallation').mockReturnValue();
    // The id matches the page's own, so the translation is rendered without a second `getMenuItem`
    // call.
    page.refresh(translated);
    await vi.waitFor(async () => expect(await read(page)).toBe('Helm auf'));
    expect(update).toHaveBeenCalledWith(translated);
    expect(api.getMenuItem).toHaveBeenCalledOnce();
    page.dispose();
  });

  it('loads a cached text again, because a colleague may have changed it', async () => {
    const latest = makeItem(text('<p>Wear a vest</p>')).installation as Installation;
    // Already resolved, with a text that differs from the cached one. The page must replace "Wear
    // a helmet" without any user action.
    vi.spyOn(api, 'getInstallation').mockReturnValue(new Deferred<Installation, ApiError>().resolve(latest));
    const page = open(makeItem(text('<p>Wear a helmet</p>')));
    await vi.waitFor(async () => expect(await read(page)).toBe('Wear a vest'));
    page.dispose();
  });

  it('shows an error after a failure, and can load the page again', async () => {
    const page = open();
    expect(shown).toEqual(['overlay']);
    const disable = vi.fn();
    // Stands in for the widget that the router sets. As no text has been rendered yet, setting it
    // must not disable pulling.
    page.pullToRefresh = { disable, afterLoad: vi.fn() } as never;
    answer.reject({ type: 'req-abort-server-down' } as ApiError);
    await vi.waitFor(() => expect(page.scroller?.querySelector('.blank-slate')).toBeTruthy());
    expect(growls).toEqual([{ type: 'req-abort-server-down' }]);
    // A pull tries again.
    expect(disable).not.toHaveBeenCalled();
    // Has to be replaced before the click, because the retry requests the item at once.
    answer = new Deferred<MenuItem, ApiError>().resolve(makeItem(text('here')));
    page.scroller?.querySelector<HTMLElement>('.blank-slate button')?.click();
    await vi.waitFor(async () => expect(await read(page)).toBe('here'));
    expect(page.scroller?.querySelector('.blank-slate')).toBeNull();
    await vi.waitFor(() => expect(disable).toHaveBeenCalled());

    // Disposes of the page in the middle of a load. The abort that follows must not add a growl,
    // so the count stays at the 1 from the earlier failure.
    answer = new Deferred();
    const refreshing = page.refresh();
    page.dispose();
    answer.reject({ type: 'req-abort-by-user' } as ApiError);
    await refreshing;
    expect(growls).toHaveLength(1);
  });

  // An https address reaches the frame unchanged, while a script address has to leave `src` empty.
  it.each([
    ['https://x.example/map', 'https://x.example/map'],
    ['javascript:alert(1)', ''],
  ])('shows an external page in a frame: %s', (targetURL, src) => {
    vi.spyOn(authMgr, 'getPlugin').mockReturnValue({ id: 'embed', sandboxed: true });
    const limit = vi.spyOn(pluginUtil, 'setSandboxParams').mockImplementation((tokens, frame) => {
      // Later they would spare the first document.
      expect([tokens.includes('allow-scripts'), frame.hasAttribute('src')]).toEqual([true, false]);
    });
    const page = open(makeItem({ pluginID: 'embed', targetURL }), { pageType: 'embed' });
    // Needs no waiting: an `embed` installation counts as complete without `contents`, so `show`
    // renders the frame synchronously.
    expect(page.iframe?.getAttribute('src')).toBe(src);
    expect(limit).toHaveBeenCalledOnce();
    expect([page.disablePullToRefresh, page.widget?.classList.contains('iframe')]).toEqual([true, true]);
    page.dispose();
  });

  it('shows no frame for an outside link', () => {
    // The page type asks for a frame, but the installation belongs to another plugin, so an error
    // must appear instead.
    const page = open(makeItem({ pluginID: 'link', targetURL: 'https://x.example' }), { pageType: 'embed' });
    expect([page.iframe, !!page.errorEl]).toEqual([null, true]);
    page.dispose();
  });

  it('redirects to the home page without an id', async () => {
    new StaticPage().show({});
    // The redirect runs in a short timeout, hence the wait.
    await vi.waitFor(() => expect(navigation.goTo).toHaveBeenCalledWith('/home'));
    expect(shown).toEqual([]);
  });
});
