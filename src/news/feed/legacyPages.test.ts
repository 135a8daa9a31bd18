// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { type ApiError, api } from '~/foundation/server/api';
import type { Installation, MenuItem, Post } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import type { FeedType } from '~/foundation/server/session/user';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { LegacyArchivePage } from '../channels/LegacyArchivePage';
import { channel, post, setUp } from '../models/testNews';
import { LegacyFeedPage } from './LegacyFeedPage';

const goTo = vi.fn();
const navigation = {
  goTo,
  showPage: vi.fn(),
  updatePageHeader: vi.fn(),
  updateTitle: vi.fn(),
  isMainPage: () => false,
  hasSearchOverlay: () => false,
  getPageTitles: () => ({ title: 'Nord', headerTitle: 'Nord' }),
  showPageIdentifierToDocRootEl: vi.fn(),
};

/**
 * Both helpers return promises that are already settled. Several tests read the page right after
 * `show` or a click without awaiting anything, so they depend on the page handling such an answer
 * synchronously.
 */
const answer = <T>(value: T) => new Deferred<T, ApiError>().resolve(value as never).promise() as never;
const refuse = (type: string) => new Deferred<never, ApiError>().reject({ type }).promise() as never;
const page = (data: Post[], total = data.length) => answer({ data, total, limit: 10, offset: 0 });

beforeEach(() => {
  setUp();
  vi.useFakeTimers();
  // `goTo` is shared by all tests of the file. Without clearing it, a redirect to "/home" from one
  // test would satisfy the same expectation in another.
  goTo.mockClear();
  we.cacheMgr.cleanCache('channels');
  // The global `we` gets the same `api` object that the tests spy on, so a mocked request is seen
  // whether code calls it through `we` or through the import.
  Object.assign(we, { api, getHomeLink: () => '/home' });
  Object.assign(globalThis, { NavigationMgr: navigation });
  vi.spyOn(unreadManager, 'pollUnreads').mockReturnValue();
  vi.spyOn(authMgr, 'hasRight').mockReturnValue(false);
});
afterEach(() => vi.useRealTimers());

const item = (feedTypes?: FeedType[]) =>
  ({ id: 'm', feedTypes, config: { localization: {} } }) as unknown as MenuItem;

// Columns: the menu item's feed types, the user's preference and the type expected. A preference
// counts if the item offers it: "dashboard" loses against an item with just "posts". An item
// without feed types shows the dashboard even if the user prefers posts.
test.each<[FeedType[] | undefined, FeedType | undefined, FeedType]>([
  [undefined, 'posts', 'dashboard'],
  [['dashboard', 'posts'], undefined, 'dashboard'],
  [['dashboard', 'posts'], 'posts', 'posts'],
  [['posts'], 'dashboard', 'posts'],
])('a news page with the feed types %j and the preference %s shows %s', (feedTypes, preferred, expected) => {
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(item(feedTypes));
  vi.spyOn(authMgr, 'getFeedTypePreference').mockReturnValue(preferred);
  vi.spyOn(api, 'getMenuItem').mockReturnValue(answer(item(feedTypes)));
  const load = vi.spyOn(api, 'getMenuItemNewsfeed').mockImplementation(() => page([]));
  const feed = new LegacyFeedPage();
  feed.show({ menuItemID: 'm' });
  // Keeps the requests that have a limit, which are those for a list, and ignores other uses of
  // the same endpoint. Exactly one may remain, so the page must not load one type first and then
  // switch.
  const lists = load.mock.calls.filter(([, , params]) => params?.limit);
  expect(lists).toEqual([['m', expected, { limit: 15, offset: 0 }]]);
  // The initial scroll offset differs from 0 just for the items with a second feed type.
  expect([feed.feedType, feed.initialScrollOffset]).toEqual([expected, feedTypes?.[1] ? 71 : 0]);
});

test('offers to reload news after a failure', () => {
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(undefined as never);
  const getItem = vi.spyOn(api, 'getMenuItem').mockReturnValue(refuse('unknown-error'));
  const feed = new LegacyFeedPage();
  // Without a menu item ID there is nothing to load, so the page goes to the home link.
  feed.show();
  vi.advanceTimersByTime(10);
  expect(goTo).toHaveBeenCalledWith('/home');

  feed.show({ menuItemID: 'm' });
  const retry = feed.content?.querySelector<HTMLElement>('.blank-slate button');
  expect(retry?.textContent).toBe('feed.error.reload');
  // The answers change before the click, as the retry sends its request at once. This item has no
  // feed types and therefore shows a dashboard, whose records are channels that contain their
  // posts, not bare posts.
  getItem.mockReturnValue(answer(item()));
  vi.spyOn(api, 'getMenuItemNewsfeed').mockImplementation(() =>
    answer({ data: [channel({ articles: { data: [post('p')], total: 1, limit: 3, offset: 0 } })], total: 1 }),
  );
  retry?.click();
  expect(feed.content?.querySelectorAll('.feed-post').length).toBe(1);
  feed.dispose();
});

// Both requests are refused here, so repeating just the one for the menu item would leave the list
// without its post.
test('"Reload" requests the posts again when they failed together with the menu item', () => {
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(item(['posts']));
  const getItem = vi.spyOn(api, 'getMenuItem').mockReturnValue(refuse('unknown-error'));
  const getPosts = vi.spyOn(api, 'getMenuItemNewsfeed').mockReturnValue(refuse('unknown-error'));
  const feed = new LegacyFeedPage();
  feed.show({ menuItemID: 'm' });
  getItem.mockReturnValue(answer(item(['posts'])));
  getPosts.mockImplementation(() => page([post('p')]));
  feed.content?.querySelector<HTMLElement>('.blank-slate button')?.click();
  vi.advanceTimersByTime(100);
  expect(feed.content?.querySelectorAll('.feed-post').length).toBe(1);
  feed.dispose();
});

test('a refresh replaces a running reload, which may not contain the latest change', () => {
  vi.spyOn(authMgr, 'getMenuItem').mockReturnValue(item(['posts']));
  vi.spyOn(api, 'getMenuItem').mockImplementation(() => answer(item(['posts'])));
  const getPosts = vi.spyOn(api, 'getMenuItemNewsfeed').mockImplementation(() => page([post('old')]));
  const feed = new LegacyFeedPage();
  feed.show({ menuItemID: 'm' });
  vi.advanceTimersByTime(100);
  // The first refresh gets a promise that never settles. If the second one waited for it or was
  // dropped meanwhile, the card would still be "old".
  getPosts.mockReturnValueOnce(new Deferred().promise() as never);
  feed.refresh();
  getPosts.mockImplementation(() => page([post('new')]));
  feed.refresh();
  expect(feed.content?.querySelector<HTMLElement>('.feed-post')?.dataset.postId).toBe('new');
  feed.dispose();
});

test('an archive continues from its offset, and is not loaded again when it is reopened', () => {
  const record = channel({ unreadMarker: { ref: 'r' } } as Partial<Installation>);
  const getChannel = vi.spyOn(api, 'getInstallation').mockReturnValue(answer(record));
  // Names the posts after their position in the archive: offset 3 returns p3 to p12, out of 25.
  const load = vi.spyOn(api, 'getChannelArticles').mockImplementation((_id, params) =>
    page(
      Array.from({ length: 10 }, (_, index) => post(`p${(params?.offset ?? 0) + index}`)),
      25,
    ),
  );
  const markRead = vi.spyOn(unreadManager, 'markRead').mockReturnValue(true);
  const archive = new LegacyArchivePage();
  archive.show({ installationID: 'c1', offset: 3 });
  // Opened from offset 3, the archive has the longer title and marks nothing as read. Further
  // down, the same channel opened from 0 has the plain title and is marked once.
  expect([archive.title, markRead.mock.calls.length]).toEqual(['archive.title.articles: Nord', 0]);
  // The offset may also be a string. "3" has to count as the same place as 3, or the list would be
  // requested a second time.
  archive.show({ installationID: 'c1', offset: '3' });
  vi.advanceTimersByTime(100);
  archive._loadFeed();
  // Two requests for two calls of `show` and one of `_loadFeed`: the second `show` sent none, and
  // the next page starts at 3 + 10 = 13.
  expect(load.mock.calls.map(([, params]) => params?.offset)).toEqual([3, 13]);
  expect(getChannel).toHaveBeenCalledTimes(1);

  archive.show({ installationID: 'c1', offset: 0 });
  expect([archive.title, markRead.mock.calls.length, load.mock.lastCall?.[1]?.offset]).toEqual([
    'Nord',
    1,
    0,
  ]);
  expect(archive.content?.querySelectorAll('.first').length).toBe(1);

  // The channel request is still mocked to succeed, so the refused posts alone must be enough to
  // leave the page.
  load.mockReturnValue(refuse('NotFoundException'));
  archive.show({ installationID: 'gone', offset: 0 });
  vi.advanceTimersByTime(10);
  expect(goTo).toHaveBeenCalledWith('/home');
});
