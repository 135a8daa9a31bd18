// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { api } from '~/foundation/server/api';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { selectPost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { noteLikes } from '~/news/social/ownLikes';
import { buildChannel, buildPost, setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';
import { loadWidgetClass } from '../widgetCatalogue';

/**
 * Prefixes the setting names with "conf-", so { limit: '3' } is passed to widgetMarkup as
 * "conf-limit". The third argument is spread afterwards without a prefix, for attributes such as
 * the title that are not settings.
 */
const markup = (type: string, conf: Record<string, string>, attributes = {}) =>
  widgetMarkup(type, {
    ...Object.fromEntries(Object.entries(conf).map(([key, value]) => [`conf-${key}`, value])),
    ...attributes,
  });
/**
 * The unread marker is what markSourceRead looks for. Without it handleUnread is not called, and
 * the tests that count its calls would prove nothing.
 */
const articles = buildChannel({ id: 'c', contentType: 'articles', unreadMarker: { ref: 'r' } as never });
const updates = buildChannel({ id: 'u', contentType: 'updates' });
/**
 * The title is stored with an HTML entity, while the tests wait for "R&D 1". They therefore also
 * check that titles are decoded before they are shown.
 */
const post = (id: string, channel = articles) =>
  buildPost({
    id,
    channel,
    contentType: channel.contentType,
    contents: { en_US: { title: `R&amp;D ${id}` } },
  });
/**
 * The total equals the number of entries, so a response claims no further posts unless a test
 * overrides it.
 */
const list = (...data: unknown[]) => ({ data, total: data.length });
const isHidden = (root: Element) => !!root.querySelector('.hide-widget');
/**
 * Polls because a widget hands over its element before its posts have arrived.
 */
const shows = (root: Element, text: string) =>
  vi.waitFor(() => expect(root.textContent).toContain(text), 10_000);

const getChannelArticles = vi.fn();
const getMenuItemNewsfeed = vi.fn();
const handleUnread = vi.fn();

/**
 * Can be called again within a test to switch on feature flags. The module's mocks are installed
 * again, so responses set before or after the call both apply. Each record request resolves to the
 * articles channel, whatever the id.
 */
function setUp(options?: Parameters<typeof setUpApp>[0]) {
  const app = setUpApp(options);
  const getRecord = async () => articles;
  const requests = {
    getChannelArticles,
    getMenuItemNewsfeed,
    getInstallation: getRecord,
    getMenuItem: getRecord,
  };
  // Spreads the real api into a new object, so only these four requests are replaced and the
  // imported api is not changed.
  Object.assign(we, { api: { ...api, ...requests } });
  trovane.unreadManager = { handleUnread };
  return app;
}

beforeEach(() => {
  // Drops responses that an earlier test queued but did not use up.
  vi.resetAllMocks();
  setUp();
});

// Several cases hold values that are replaced on reading, such as the limit "x", which counts as
// 5, or the layout "odd". The editor still has to give back the stored text and not the value read
// from it.
test.each([
  markup('NewsStage', {}),
  markup('NewsStage', { design: '2', 'channel-id': 'c', limit: '3', 'show-dots': 'false', speed: '900' }),
  markup('NewsStage', { 'newspage-id': 'a/b', layout: 'odd', limit: 'x', 'hide-if-empty': 'false' }),
  markup('NewsFeed', { 'endless-scrolling': 'true', limit: '8', 'show-all-link': 'R&amp;D', offset: '' }),
  markup(
    'NewsFeed',
    { 'show-read-more': 'true', 'read-more-string': 'More' },
    { 'visible-onlyif-groups': 'g' },
  ),
  markup('CreatePost', { 'channel-id': 'c', type: 'fab', text: '<b>{{user.firstName}}' }, { title: 'Write' }),
  '<news-slider-block source-id="c" limit="2"></news-slider-block>',
])('stored markup survives the editor: %s', stored => {
  // The slider element in the last case gets its posts through NewsApi, which setUp does not
  // replace.
  vi.spyOn(NewsApi.prototype, 'getChannelPosts').mockResolvedValue({ total: 0 });
  return expectRoundTrip(stored);
});

describe.each(['NewsStage', 'NewsFeed'])('%s', type => {
  test('without a source it shows a hint, or is hidden', async () => {
    expect((await renderContent(markup(type, {}))).textContent).toContain('configuration of this content');
    expect(isHidden(await renderContent(markup(type, { 'hide-if-empty': 'true' })))).toBe(true);
  });

  test('marks the language of its posts, but not of its title', async () => {
    // Has to be set before rendering, because getWidget copies the page's language at that moment.
    document.documentElement.lang = 'en';
    const content = markup(type, {}, { title: 'News' });
    const marked = (await renderContent(content)).querySelectorAll('[lang=en]');
    // Comparing the whole list checks two things: exactly one element is marked, and it is the
    // widget itself, not the wrapper with the title.
    expect([...marked].map(element => element.matches('.content-widget'))).toEqual([true]);
    expect((await renderContent(content, { isEditor: true })).querySelector('[lang]')).toBeNull();
  });

  test('shows posts after retrying a failed request, and marks the source as read', async () => {
    // The first request fails and all later ones succeed, so the retry button is what leads to the
    // posts.
    getChannelArticles.mockRejectedValueOnce(new Error('offline')).mockResolvedValue(list(post('1')));
    const root = await renderContent(
      markup(type, { 'channel-id': '/c?', limit: '-1', 'hide-if-empty': 'true' }),
    );
    await shows(root, 'error while loading');
    // An error counts as having no posts, so the widget is hidden. Its button is still in the
    // document, which lets the next step click it.
    expect(isHidden(root)).toBe(true);
    root.querySelector('button')!.click();
    await shows(root, 'R&D 1');
    expect([isHidden(root), root.querySelector('.blank-slate')]).toEqual([false, null]);
    // The limit "-1" becomes Math.max(0, -1) = 0 and then the default 5, the missing offset
    // becomes 0, and the id "/c?" is reduced to "c".
    expect(getChannelArticles).toHaveBeenLastCalledWith('c', { limit: 5, offset: 0 });
    // The failed request must not mark anything as read, so two requests lead to one call.
    expect(handleUnread).toHaveBeenCalledOnce();
  });

  test('keeps its posts if a refresh fails', async () => {
    getChannelArticles.mockResolvedValueOnce(list(post('1'))).mockRejectedValue(new Error('offline'));
    const Widget = await loadWidgetClass(`trovane.content.widgets.${type}`);
    const widget = new Widget({ 'channel-id': 'c' });
    const element = await widget.getWidget();
    await shows(element, 'R&D 1');
    // Awaited so that the failure has been handled before the content is checked. The error
    // message must not replace posts that are already visible.
    await widget.refresh?.();
    expect([element.textContent?.includes('R&D 1'), element.querySelector('.blank-slate')]).toEqual([
      true,
      null,
    ]);
    // Also ends the retry that the failed refresh may have registered.
    widget.dispose?.();
  });

  test('starts at its offset, and shows newer posts after a refresh', async () => {
    getChannelArticles.mockResolvedValueOnce(list(post('1'))).mockResolvedValue(list(post('2')));
    const Widget = await loadWidgetClass(`trovane.content.widgets.${type}`);
    const widget = new Widget({ 'channel-id': 'c', offset: '3' });
    const element = await widget.getWidget();
    document.body.append(element);
    await shows(element, 'R&D 1');
    await widget.refresh?.();
    await shows(element, 'R&D 2');
    // Compares the complete list of calls, so a third request, or a refresh that starts at offset
    // 0, would fail the test.
    expect(getChannelArticles.mock.calls).toEqual(Array(2).fill(['c', { limit: 5, offset: 3 }]));
    widget.dispose?.();
    element.remove();
  });
});

test('a feed of limited length does not grow with new posts', async () => {
  // A total of 9 says that more posts exist than were loaded, so the limit is the only reason for
  // the feed to stay short.
  const load = (...ids: string[]) => ({ ...list(...ids.map(id => post(id))), total: 9 });
  getMenuItemNewsfeed.mockResolvedValueOnce(load('2', '1')).mockResolvedValue(load('3', '2'));
  const Widget = await loadWidgetClass('trovane.content.widgets.NewsFeed');
  const widget = new Widget({ 'newspage-id': 'p', limit: '2' });
  const element = await widget.getWidget();
  await shows(element, 'R&D 1');
  await widget.refresh?.();
  await shows(element, 'R&D 3');
  // Adding the refreshed posts 3 and 2 to the shown 2 and 1 would make three. The limit of 2 has
  // to push out post 1.
  expect(element.querySelectorAll('.feed-post')).toHaveLength(2);
  widget.dispose?.();
});

test('a like stays if the feed was requested before it', async () => {
  setUp({ flags: [FeatureFlag.NEWS_FEED_V2] });
  getChannelArticles.mockImplementation(async () => list(post('1')));
  const Widget = await loadWidgetClass('trovane.content.widgets.NewsFeed');
  const widget = new Widget({ 'channel-id': 'c' });
  await shows(await widget.getWidget(), 'R&D 1');
  const now = Date.now();
  const likes = { isLiked: true, total: 1 };
  // The like is noted while the request is under way. The clock is moved ahead by a second, so the
  // like is clearly later than the request time, which loadSourcePosts takes before it sends the
  // request.
  getChannelArticles.mockImplementationOnce(async () => {
    vi.spyOn(Date, 'now').mockReturnValue(now + 1000);
    noteLikes('1', likes);
    return list(post('1'));
  });
  await widget.refresh?.();
  expect(selectPost(store.getState(), '1')?.likes).toEqual(likes);
  widget.dispose?.();
});

test('the classic stage leaves out updates of a dashboard, and does not mark it as read', async () => {
  // A dashboard response lists channels with their posts nested in "articles", not the posts
  // themselves.
  getMenuItemNewsfeed.mockResolvedValue(
    list({ ...updates, articles: list(post('1', updates)) }, { ...articles, articles: list(post('2')) }),
  );
  const root = await renderContent(markup('NewsStage', { 'newspage-id': 'p', 'feed-type': 'dashboard' }));
  await shows(root, 'R&D 2');
  const links = [...root.querySelectorAll('.swiper-slide')].map(slide => slide.getAttribute('href'));
  expect(links).toEqual(['/content/news/article/2']);
  // The loaded record does have an unread marker, so it is the dashboard check in markSourceRead
  // that prevents the call.
  expect(handleUnread).not.toHaveBeenCalled();
});

test('the slider leaves out updates, and keeps its slides if a reload fails', async () => {
  setUp({ flags: [FeatureFlag.NEWS_SLIDER] });
  const getPosts = vi.spyOn(NewsApi.prototype, 'getChannelPosts').mockRejectedValue(new Error('offline'));
  // The queued response is used first and the rejection applies from the second request on, so
  // only the reload fails.
  getPosts.mockResolvedValueOnce(list(post('1', updates), post('2')) as never);
  const root = await renderContent(markup('NewsStage', { 'channel-id': 'c', 'hide-if-empty': 'true' }));
  // Two posts were delivered. A count of one shows that the update was left out.
  await shows(root, '1 of 1');
  // Does the same as refresh() of the news stage, which reloads the slider by changing this
  // attribute.
  root.querySelector('news-slider-block')!.setAttribute('updated', '1');
  await vi.waitFor(() => expect(getPosts).toHaveBeenCalledTimes(2));
  // The request has been made at this point but its rejection may not have been handled. A timer
  // runs after pending promise callbacks, so the check sees the final state.
  await new Promise(resolve => setTimeout(resolve));
  expect([isHidden(root), root.querySelector('h2')?.textContent]).toEqual([false, 'R&D 2']);
});

// The first entry of each case only completes the test's name. The second stands in for the
// request for the channel.
test.each([
  ['has no right to write', async () => ({ ...articles, rights: [] })],
  ['cannot load the channel', () => Promise.reject(new Error('gone'))],
])('hides the create-post widget if the user %s', async (_, getById) => {
  vi.spyOn(InstallationsApi.prototype, 'getById').mockImplementation(getById as never);
  const root = await renderContent(
    markup('CreatePost', { 'channel-id': 'c' }, { title: 'Write', 'on-card': 'true' }),
  );
  // The title and the card around the widget have to be gone too, otherwise an empty box would
  // remain.
  expect([root.textContent, root.querySelector('.widget-on-card')]).toEqual(['', null]);
});
