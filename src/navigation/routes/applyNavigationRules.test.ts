// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { authMgr } from '~/foundation/server/session/authMgr';
import { cacheMgr } from '~/foundation/state/cache/cacheMgr';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import '~/ui/util/common';
import type { NavigationData, Page } from '../page';

/**
 * Builds a fake module with one export, an object whose id equals the export's name. The tests can
 * then tell pages apart by id alone.
 */
const page = (name: string) => ({ [name]: { id: name } });
/**
 * The same for modules whose export is a class, because the rules call new on it before they show
 * the page.
 */
const pageClass = (id: string) => ({
  [id]: class {
    /**
     * The initializer reads the function's parameter, not the field, so each instance carries the
     * name of its export.
     */
    id = id;
  },
});
/**
 * Vitest moves vi.mock calls above the imports, so objects that a factory refers to directly are
 * created in vi.hoisted, which runs just as early.
 */
const groups = vi.hoisted(() => ({ id: 'groupManager', widget: null, show: vi.fn() }));
const errorPage = vi.hoisted(() => ({ show: vi.fn() }));

vi.mock('~/signin/loadSignIn', () => ({ loadSignIn: async () => ({ id: 'signin' }) }));
vi.mock('~/signin/legal/LegalPage', () => page('legalPage'));
vi.mock('~/signin/lock/LockPage', () => page('lockPage'));
vi.mock('~/signin/welcome/welcome', () => page('welcome'));
vi.mock('~/start/errors/ErrorPage', () => ({ ErrorPage: errorPage }));
vi.mock('~/user/download/DownloadPage', () => page('downloadPage'));
vi.mock('~/user/settings/SettingsPage', () => page('SettingsPage'));
vi.mock('~/user/profile/ProfilePage', () => page('ProfilePage'));
vi.mock('~/user/directory/NetworkPage', () => pageClass('NetworkPage'));
vi.mock('~/news/groups/GroupManager', () => ({ groupManager: groups }));
vi.mock('~/news/posts/UserList', () => pageClass('UserList'));
vi.mock('~/news/posts/PostPage', () => page('postPage'));
vi.mock('~/news/posts/LegacyPostPage', () => page('legacyPostPage'));
vi.mock('~/news/channels/LegacyArchivePage', () => page('legacyArchivePage'));
vi.mock('~/news/feed/LegacyFeedPage', () => pageClass('LegacyFeedPage'));
vi.mock('~/content/pages/StaticPage', () => pageClass('StaticPage'));
vi.mock('~/content/plugins/PluginPage', () => pageClass('PluginPage'));
vi.mock('~/chat/ChatPage', () => pageClass('ChatPage'));
vi.mock('~/chat/conversation/Conversation', () => pageClass('Conversation'));
vi.mock('../routed/RoutedPage', () => pageClass('RoutedPage'));
// load gives a registry without a chat, so the chat rules go on to the app's own chat. get must
// return something truthy: otherwise the rules would call NavigationMgr.isPageShown, which the
// stub in beforeEach does not have.
vi.mock('./MicroFrontendRegistry', () => ({
  MicroFrontendRegistry: { load: async () => ({}), get: () => ({}) },
}));

const user = { id: 'u', profile: {} } as never;
/**
 * Has 24 letters and digits, the form that the content rules accept as a menu item of a routed
 * page. Short ids such as 5 do not match.
 */
const id = '0123456789abcdef01234567';
const goTo = vi.fn();
const load = vi.fn<(page?: Page, data?: NavigationData, url?: string) => unknown>();
const stored = () => LocalStore.getItem('after-signin-url');

/** Imports the rules again, because they remember whether a page has been shown. */
async function open(path: string, data?: NavigationData) {
  // Calls within one test share the module, so from the second call on, the navigation may no
  // longer count as the first one.
  const { applyNavigationRules } = await import('./applyNavigationRules');
  await applyNavigationRules(path, load, data);
}

beforeEach(() => {
  // The next import evaluates the rules anew, with isFirstNavigation true and hasLoadedPage false.
  vi.resetModules();
  vi.restoreAllMocks();
  load.mockReset();
  goTo.mockReset();
  localStorage.clear();
  Object.assign(we, {
    mobile: false,
    platform: 'web',
    native: false,
    getHomeLink: () => '/content/news/home',
  });
  // A failed start writes its error into this global object, where resetting modules does not
  // reach it. If it stayed, nearly every path of the next test would end at the error page.
  Object.assign(we, { isPublic: false, _haltLoadErrorOrUpdate: undefined });
  Object.assign(globalThis, { NavigationMgr: { goTo, getPage: () => null } });
  vi.spyOn(ActivityTracker, 'trackPageView').mockReturnValue();
  vi.spyOn(authMgr, 'getUser').mockReturnValue(user);
  vi.spyOn(authMgr, 'getUserId').mockReturnValue('u');
});

// The last column lists what a rule adds to the given data; undefined means that the data arrives
// unchanged. Among the cases, get/IOS keeps the spelling of the URL, and a channel without an
// offset gets the number 3, while an offset from the URL stays a string.
test.each<[path: string, pageID: string, address: string, parameters: NavigationData | undefined]>([
  ['legal/terms', 'legalPage', '/legal/terms', { documentSlug: 'terms' }],
  ['get/IOS', 'downloadPage', '/download/IOS', { platform: 'IOS' }],
  ['get/other', 'downloadPage', '/download', { platform: '' }],
  ['external/docs', 'RoutedPage', '/external', undefined],
  ['about/anything', 'SettingsPage', '/about', {}],
  [
    'content/news/article/5/comments/create',
    'legacyPostPage',
    '/content/news/article/5',
    { postID: '5', postType: 'article', scrollToComments: true, focusComments: true, commentID: 'create' },
  ],
  ['openlink/content/news/post/5', 'legacyPostPage', '/content/news/post/5', { postID: '5', postType: null }],
  ['content/news/post/5/overlay', 'legacyPostPage', '/content/news/post/5', { postID: '5', postType: null }],
  [
    'content/news/channel/5',
    'legacyArchivePage',
    '/content/news/channel/5/posts/3',
    { installationID: '5', type: null, offset: 3, asPage: false },
  ],
  [
    'content/news/archive/5/updates/0/page',
    'legacyArchivePage',
    '/content/news/archive/5/updates/0/page',
    { installationID: '5', type: 'updates', offset: '0', asPage: true },
  ],
  ['content/news/post', 'LegacyFeedPage', '/content/news/post', { menuItemID: 'post' }],
  ['content/page/5/i', 'StaticPage', '/content/page/5/i', { installationID: '5', pageType: 'page' }],
  ['content/network/5', 'NetworkPage', '/content/network/5', { menuItemID: '5' }],
  ['content/chat/5/c', 'ChatPage', '/content/chat/5/c', { menuItemID: '5', conversationID: 'c' }],
  [
    'content/shop/5/i/a/b',
    'PluginPage',
    '/content/shop/5/i',
    { installationID: '5', pluginID: 'shop', deepLink: 'a/b?x=1' },
  ],
  ['profile', 'ProfilePage', '/profile/u', { userID: 'u', asPage: false }],
  ['settings/page', 'SettingsPage', '/settings', { asPage: true }],
])('%s opens %s', async (path, pageID, address, parameters) => {
  // On desktops the plugin rule takes the query from the address bar, not from the data. That is
  // why the plugin case expects a/b?x=1 although the data says s.
  history.replaceState(null, '', '/?x=1');
  await open(path, { search: 's' });
  const [[shown, data, url]] = load.mock.calls;
  // toEqual ignores keys whose value is undefined, so the posts' referrer, undefined here because
  // no page is on screen, is not listed in the table.
  expect([shown?.id, url, data]).toEqual([pageID, address, { search: 's', ...parameters }]);
});

// These paths get there in different ways. For content/chat/5/i/c the chat rules themselves go
// home, since a desktop does not show a conversation without its chat. A path of just "overlay"
// has no segments left once that one is removed.
test.each(['nowhere', 'content', 'content/chat/5/i/c', 'notifications', 'editor', 'login', 'overlay'])(
  '%s opens the home page on a desktop',
  async path => {
    await open(path);
    expect([load.mock.calls.length, goTo.mock.calls[0][0]]).toEqual([0, '/content/news/home']);
  },
);

test('a phone opens user lists and conversations as pages, and reuses a cached chat', async () => {
  Object.assign(we, { mobile: true, platform: 'ios' });
  await open('content/news/post/5/comments/6/likes/overlay');
  await open('content/chat/7/i/c');
  // With a cached chat 7, the conversation no longer counts as standing alone, so the third call
  // shows the cached page instead of a new Conversation.
  cacheMgr.saveView('chat', '7', { id: 'kept' });
  await open('content/chat/7/i/c');
  expect(load.mock.calls.map(([shown, , url]) => [shown?.id, url])).toEqual([
    ['UserList', '/content/news/post/5/comments/6/likes'],
    ['Conversation', '/content/chat/7/i/c'],
    ['kept', '/content/chat/7/i/c'],
  ]);
  // For likes of a comment, postID holds the comment's id, 6, and not that of post 5. The overlay
  // flag comes from the last segment of the path.
  expect(load.mock.calls[0][1]).toEqual({ forceOverlay: true, postID: '6', type: 'commentLikes' });
});

test('in the phone shell, any path opens the lock page while the app is locked, and a link to it alone does not', async () => {
  Object.assign(we, { mobile: true, platform: 'android', native: 'android', _appLocked: true });
  await open('profile');
  // Also leaves the flag off for the tests below, because beforeEach does not reset it.
  we._appLocked = false;
  await open('lock');
  expect(load.mock.calls.map(([shown]) => shown?.id)).toEqual(['lockPage']);
});

test('a plugin on a phone receives the query of its path', async () => {
  Object.assign(we, { mobile: true, platform: 'ios' });
  // The query is given without a question mark, and the rule adds one: a and x=1 become a?x=1.
  await open('content/shop/5/a', { search: 'x=1' });
  expect(load.mock.lastCall?.[1]).toMatchObject({ deepLink: 'a?x=1' });
});

test('feature flags choose between old and new screens', async () => {
  await import('./applyNavigationRules');
  // Must be imported after the modules were reset, to get the instance that the rules use. Flags
  // set on an instance from a static import would not reach them.
  const { FlagMgr } = await import('~/foundation/app/FlagMgr');
  FlagMgr.setDeployedFlags(['quellish_news_feed']);
  await open('content/news/post/5');
  // Collections stay on the old page even with the new feed switched on.
  await open('content/news/collection/5');
  FlagMgr.setDeployedFlags(['quellish_client_pages_rework']);
  await open(`content/page/${id}`);
  // An id of 5 is no menu item for the route, so the rule passes menuItemID as undefined, which
  // overrides the given "old".
  await open('content/page/5', { menuItemID: 'old' });
  // This option keeps a path away from the router, so the old page opens in spite of the flag.
  await open('content/page/5', { preventRouterNavigation: true });
  expect(load.mock.calls.map(([shown, data]) => [shown?.id, data?.menuItemID])).toEqual([
    ['postPage', undefined],
    ['legacyPostPage', undefined],
    ['RoutedPage', id],
    ['RoutedPage', undefined],
    ['StaticPage', '5'],
  ]);
});

test('stores the requested page while signed out, for after the sign-in', async () => {
  vi.mocked(authMgr.getUser).mockReturnValue(undefined);
  // The empty path names no page, so there is nothing to remember.
  await open('');
  expect(stored()).toBeNull();
  // The path given to the rules has no query or hash. The stored URL has both, so they have to
  // come from the address bar.
  history.replaceState(null, '', '/content/news/post/5?search=a#b');
  await open('content/news/post/5');
  expect(load.mock.calls.map(([shown, , url]) => [shown?.id, url])).toEqual([
    ['signin', '/'],
    ['signin', '/'],
  ]);
  // The start page of the iOS shell.
  await open('src/index.html');
  expect(stored()).toBe('/content/news/post/5?search=a#b');
});

test('in the public area, a page for signed-in users opens after the sign-in', async () => {
  vi.mocked(authMgr.getUser).mockReturnValue(undefined);
  we.isPublic = true;
  history.replaceState(null, '', '/profile/7');
  // The gate lets visitors of the public area pass, and no rule shows them a profile. The fallback
  // then remembers the URL before it goes to the home page.
  await open('profile/7');
  expect([goTo.mock.lastCall?.[0], stored()]).toEqual(['/content/news/home', '/profile/7']);
});

test('visitors of the public area see content, users with a pending step only the sign-in', async () => {
  LocalStore.setItem('enforce-complete-profile', true);
  await open('profile');
  expect([load.mock.lastCall?.[0]?.id, LocalStore.getItem('login_view')]).toEqual([
    'signin',
    'complete_profile',
  ]);

  // While this entry is set, the gate stays closed whatever the session says, which would hide the
  // effect of the pending session tested next.
  LocalStore.setItem('enforce-complete-profile', null);
  vi.spyOn(authMgr, 'getSessionInfo').mockReturnValueOnce({ pending: true });
  // Forgets the sign-in shown above, so that it cannot satisfy the next expectation.
  load.mockReset();
  await open('profile');
  expect(load.mock.lastCall?.[0]?.id).toBe('signin');

  vi.mocked(authMgr.getUser).mockReturnValue(undefined);
  we.isPublic = true;
  // Without a user the chat rules are skipped, and the path is treated like that of any plugin.
  await open('content/chat/5');
  expect(load.mock.lastCall?.[0]?.id).toBe('PluginPage');
});

test('groups open above a page, which is the home page on a first visit', async () => {
  vi.spyOn(authMgr, 'hasGroups').mockReturnValue(true);
  // This mock is created once for the whole module, so calls from earlier tests are dropped here.
  groups.show.mockReset();
  await open('settings/groups', { search: '?type=open' });
  expect(load.mock.calls.map(([, , url]) => url)).toEqual(['/content/news/home']);
  expect(groups.show.mock.calls).toEqual([[{ filter: { type: 'open' } }]]);
});

test('a failed start shows the error page, but legal documents can be opened', async () => {
  we._haltLoadErrorOrUpdate = { type: 'req-abort-server-down' };
  await open('legal');
  await open('content/news/5');
  // The legal rule comes before the check for a failed start. The second id is undefined because
  // load is called without a page once the error page is up.
  expect(load.mock.calls.map(([shown]) => shown?.id)).toEqual(['legalPage', undefined]);
  expect(errorPage.show).toHaveBeenCalledWith({ type: 'req-abort-server-down' });
});

test('shows the error page only if the first page cannot be loaded', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const lost = new Error('Loading chunk 7 failed');
  // Just one call fails: the one with the profile page. The call without a page that follows the
  // error page succeeds.
  load.mockRejectedValueOnce(lost);
  await open('profile');
  expect(errorPage.show).toHaveBeenLastCalledWith({ type: 'req-abort-bad-connection' });
  expect(load.mock.lastCall).toEqual([]);

  // The failed start has set this value. Left in place, it would lead the next path to the error
  // page again.
  we._haltLoadErrorOrUpdate = undefined;
  await open('profile');
  load.mockRejectedValueOnce(lost);
  // A page has been loaded by now, so the error goes to the caller and the current page stays.
  await expect(open('profile')).rejects.toBe(lost);
});
