// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Channel, MenuItem, Post } from '~/foundation/server/records';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { openEditor } from '~/navigation/routed/openEditor';
import { getTitle, header, resetRoute, routePage, showRoute } from '~/navigation/routed/testRoute';
import { CommentSection } from './comments/CommentSection';
import { cacheListedPosts } from './queries/cachePosts';
// Imported in advance, so that loading does not count towards a test's time limit.
import './feed/NewsPageRoute';
import './posts/NewsPostRoute';

// Opens real news routes with the server calls stubbed, then checks which requests were made, what
// the header shows and what the mocked modules were given. The comment section renders nothing
// here, so tests read its props from the last recorded call. Loading is asynchronous, which is why
// most expectations are polled. The page is reset after each test, and recorded calls are cleared
// before the next, so `lastCall` belongs to the running test.
vi.mock('./comments/CommentSection', () => ({
  CommentSection: vi.fn(() => null),
  // The factory replaces the whole module, so this export has to be supplied as well, or reading
  // it would throw.
  getCommentSort: () => 'asc',
}));
vi.mock('~/navigation/routed/openEditor', () => ({ openEditor: vi.fn(), openStatistics: vi.fn() }));

const id = (letter: string) => letter.repeat(24);
/**
 * `more` is spread last and so overrides the defaults: `{ rights: [] }` makes a channel in which
 * the user may not write.
 */
const channel = (letter: string, more?: Partial<Channel>) =>
  ({
    id: id(letter),
    pluginID: 'news',
    entityType: 'installation',
    config: { localization: { en_US: { title: `Channel ${letter}` } } },
    rights: ['CONTRIBUTE'],
    ...more,
  }) as Channel;

// Restoring puts back the spied methods, and clearing empties the call records of the module
// mocks. Both come before the tracking spy below, which would otherwise be undone at once.
beforeEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
  Object.assign(we, { mobile: false, platform: 'web' });
  Object.assign(globalThis, { NavigationMgr: { getPage: () => null } });
  vi.spyOn(ActivityTracker, 'trackActivity').mockReturnValue();
});
afterEach(resetRoute);

/**
 * Has no commenting flags, so it stands for a post without comments. Tests that need them spread
 * the flags in.
 */
const post = { id: id('a'), contentType: 'articles', contents: { en_US: { title: 'Road' } }, rights: [] };

test.each([
  ['', undefined],
  ['/comments', 'stream'],
  ['/comments/create', 'create'],
  [`/comments/${id('c')}`, id('c')],
])('a post opened with "%s" has the focus target %s', async (ending, focusTarget) => {
  const discussed = { ...post, commentingAllowed: true, commentingEnabled: true } as unknown as Post;
  vi.spyOn(NewsApi.prototype, 'getPost').mockResolvedValue(discussed);
  vi.spyOn(NewsApi.prototype, 'getPostComments').mockResolvedValue({ total: 0, data: [] } as never);
  await showRoute(`/content/news/article/${post.id}${ending}`);
  // Until the first render `lastCall` is undefined and the match fails, which makes `waitFor` try
  // again.
  await vi.waitFor(() =>
    expect(vi.mocked(CommentSection).mock.lastCall?.[0]).toMatchObject({ parentId: post.id, focusTarget }),
  );
});

test('comments are loaded again if the reloaded feed counts others than the loaded ones', async () => {
  const answer = (total: number) =>
    ({ ...post, commentingAllowed: true, commentingEnabled: true, comments: { total } }) as unknown as Post;
  const getComments = vi.spyOn(NewsApi.prototype, 'getPostComments');
  // Reads the total of the first loaded page of comments. It is undefined while they load, so the
  // caller polls it.
  const getShown = () => vi.mocked(CommentSection).mock.lastCall?.[0].data.data?.[0].total;
  for (const total of [0, 1]) {
    // In the second round the feed counts 1 comment while the comments loaded in the first round
    // say 0. The new answer is in place before the route is shown, so a total of 1 can appear only
    // if the comments are requested again.
    getComments.mockResolvedValue({ total, data: [] } as never);
    cacheListedPosts({ data: [answer(total)], total: 1 } as never);
    await showRoute(`/content/news/article/${post.id}`);
    await vi.waitFor(() => expect(getShown()).toBe(total));
  }
});

test('does not load comments if the post has none enabled', async () => {
  const getPost = vi.spyOn(NewsApi.prototype, 'getPost').mockResolvedValue({ ...post } as unknown as Post);
  const getComments = vi.spyOn(NewsApi.prototype, 'getPostComments');
  await showRoute(`/content/news/article/${post.id}/comments`);
  // Texts appear as their keys here: the type, the separator and then the post's own title,
  // "Road". Waiting for it ensures that the post has arrived, so the missing comment request is
  // not merely a late one.
  await vi.waitFor(() => expect(getTitle()).toBe('post.title.articlepost.title.collection.separatorRoad'));
  await routePage.refreshRef.current?.refresh();
  // The post is requested on opening and again on refreshing, and neither leads to a request for
  // comments.
  expect([getPost.mock.calls.length, getComments.mock.calls.length]).toEqual([2, 0]);
});

// An offset of 0 gives the plain channel title, and a higher one the archive title. The content
// type in that title comes from the channel's record or, as for `/pictures/3`, from the path.
test.each([
  ['', 'updates', 'Channel b'],
  ['/posts/0', undefined, 'Channel b'],
  ['/posts/003', 'updates', 'archive.title.updates: Channel b'],
  ['/posts/3', undefined, 'archive.title: Channel b'],
  ['/pictures/3', undefined, 'archive.title.pictures: Channel b'],
] as const)(
  'the channel opened with "%s" that contains %s is titled "%s"',
  async (ending, contentType, expected) => {
    const load = vi.spyOn(NewsApi.prototype, 'getChannelPosts').mockResolvedValue({ total: 0, data: [] });
    vi.spyOn(InstallationsApi.prototype, 'getById').mockResolvedValue(channel('b', { contentType }) as never);
    await showRoute(`/content/news/archive/${id('b')}${ending}`);
    await vi.waitFor(() => expect(getTitle()).toBe(expected));
    // `/posts/003` splits into an empty string, `posts` and `003`, which gives the offset 3. The
    // empty ending has no third part and gives 0.
    await vi.waitFor(() => expect(load.mock.lastCall?.[1]?.offset).toBe(Number(ending.split('/')[2] ?? 0)));
  },
);

/**
 * Stubs the page's menu item and both kinds of content it can load. The returned function tells
 * from the requests made so far which kind is shown, and gives false while there is none, so
 * callers have to poll it.
 */
function stubNewsPage(feedTypes: MenuItem['feedTypes'], channels: Channel[]) {
  const item = {
    id: id('d'),
    nodeType: 'folder',
    restrictedPluginID: 'news',
    feedTypes,
    config: { localization: {} },
  };
  vi.spyOn(MenuApi.prototype, 'getMenuItem').mockResolvedValue(item as unknown as MenuItem);
  const dashboard = vi.spyOn(MenuApi.prototype, 'getNewsPageDashboard');
  dashboard.mockResolvedValue({ total: channels.length, data: channels } as never);
  const recent = vi.spyOn(MenuApi.prototype, 'getNewsPagePosts');
  recent.mockResolvedValue({ total: 0, data: [] } as never);
  /** Ignores the request for the "new post" button, which asks for no posts. */
  const getShown = () =>
    recent.mock.calls.length
      ? 'posts'
      : dashboard.mock.calls.some(([, query]) => query?.postLimit === 3) && 'dashboard';
  return getShown;
}

// A preference counts only if the page offers that type: with `posts` alone, preferring the
// dashboard changes nothing. Without any types the dashboard is shown, whatever the preference.
test.each([
  [['posts'], 'dashboard', 'posts'],
  [['dashboard', 'posts'], 'posts', 'posts'],
  [['dashboard', 'posts'], undefined, 'dashboard'],
  [[], 'posts', 'dashboard'],
] as const)(
  'a news page with the feed types %j and the preference %s shows %s',
  async (types, preference, shown) => {
    vi.spyOn(authMgr, 'getFeedTypePreference').mockReturnValue(preference);
    const getShown = stubNewsPage([...types], []);
    await showRoute(`/content/news/${id('d')}`);
    await vi.waitFor(() => expect(getShown()).toBe(shown));
    expect(!!header.querySelector('.header-feed-type-switch')).toBe(types.length === 2);
  },
);

test('a new post opens in the only channel, or in the chosen one', async () => {
  const button = '[data-testid="header-button-create-post-newspage"]';
  const write = async (...channels: Channel[]) => {
    stubNewsPage([], channels);
    await showRoute(`/content/news/${id('d')}`);
    // The button is added only after the channels have been loaded, so it is polled for.
    const link = await vi.waitUntil(() => header.querySelector<HTMLElement>(button));
    link.click();
  };
  // Channel f grants no right to contribute, which leaves e as the only choice, and the editor
  // opens without asking.
  await write(channel('e'), channel('f', { rights: [] }));
  expect(vi.mocked(openEditor).mock.lastCall?.slice(0, 3)).toEqual(['post', id('e'), 'news']);

  // The second visit has the same address, so the first page and its button must be gone before
  // the channels change.
  resetRoute();
  await write(channel('e'), channel('f'));
  const choices = [...document.querySelectorAll<HTMLElement>('.dialog .item-action')];
  expect(choices.map(({ textContent }) => textContent)).toEqual(['Channel e', 'Channel f']);
  choices[1].click();
  // The last call still names channel e until the choice takes effect, hence the wait.
  await vi.waitFor(() => expect(vi.mocked(openEditor).mock.lastCall?.[1]).toBe(id('f')));
});
