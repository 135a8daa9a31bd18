// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { Post } from '~/foundation/server/records';
import { channel, post, setUp } from '../../models/testNews';
import { changeFollowedChannels } from '../feedScope';
import { FeedRenderer, type FeedRendererOptions } from './FeedRenderer';

beforeEach(() => setUp());

/**
 * Cards are rendered synchronously by default, so a test can read them right after `render`.
 * Options given by a test override these defaults.
 */
const create = (options: Partial<FeedRendererOptions> = {}) =>
  new FeedRenderer({ parent: document.body, useSynchronousRendering: true, ...options });
/**
 * Consecutive ids from `start`: `posts(2, 3)` gives p3 and p4. Overlapping ranges stand for the
 * same posts loaded twice.
 */
const posts = (count: number, start = 0) =>
  Array.from({ length: count }, (_, index) => post(`p${start + index}`));
/**
 * Reads the ids from the DOM, so the expectations cover the order of the cards and not just the
 * renderer's records.
 */
const ids = ({ root }: FeedRenderer) =>
  [...root.querySelectorAll<HTMLElement>('.feed-post')].map(({ dataset }) => dataset.postId);
/**
 * Without an explicit total, the channel has no more posts than those given.
 */
const articles = (data: Post[], total = data.length, limit = 3) => ({
  articles: { data, total, limit, offset: 0 },
});

test('appends pages of posts without duplicates', () => {
  const feed = create({ type: 'posts' });
  // Before the first page, `hasMore` is already true, although no total is known.
  expect([feed.hasMore(), feed.getOffset()]).toEqual([true, 0]);
  feed.render({ data: posts(3), total: 5, limit: 3 });
  expect([feed.hasMore(), feed.isEOF, feed.getOffset()]).toEqual([true, false, 3]);
  const lost = { ...post('lost'), channel: undefined };
  // The offset counts the entries received, not the cards: 3 + 4 = 7 reaches the total, although
  // p2 is a duplicate and two entries cannot be shown. Counting cards would give 4 and request the
  // same posts again.
  feed.render({ data: [post('p2'), null, lost, post('p3')], total: 7, limit: 5 });
  expect([feed.hasMore(), feed.isEOF, feed.getOffset()]).toEqual([false, true, 7]);
  expect(ids(feed)).toEqual(['p0', 'p1', 'p2', 'p3']);

  feed.empty();
  expect([ids(feed), feed.hasMore(), feed.isEmpty]).toEqual([[], true, true]);
});

test('a reloaded first page keeps the posts or channels below it', () => {
  const feed = create({ type: 'posts' });
  feed.render({ data: posts(5), total: 9, limit: 5 });
  // The page ends at p1 in the old list, so p2 to p4 stay below it: 3 + 3 = 6.
  feed.replace({ data: [post('new'), ...posts(2)], total: 10, limit: 3 });
  expect([ids(feed), feed.getOffset()]).toEqual([['new', 'p0', 'p1', 'p2', 'p3', 'p4'], 6]);
  // The end of the page is decided by its last known row, p0, and not by p3, which has moved up
  // from further down. Otherwise p1 and p2 would be lost. The old p3 is dropped as a duplicate.
  feed.replace({ data: [post('p3'), post('new'), post('p0')], total: 10, limit: 3 });
  expect([ids(feed), feed.getOffset()]).toEqual([['p3', 'new', 'p0', 'p1', 'p2', 'p4'], 6]);
  // No post of this page was in the old list. There may be a gap between the two, so nothing is
  // kept.
  feed.replace({ data: posts(3, 20), total: 30, limit: 3 });
  expect([ids(feed), feed.getOffset()]).toEqual([['p20', 'p21', 'p22'], 3]);
  // The same id with another publishing date counts as moved and does not mark the page's end. If
  // the id alone were compared, p22 would stay below.
  const again = post('p21', { published: '2030-01-01T00:00:00Z' });
  feed.replace({ data: [post('new'), again], total: 31, limit: 2 });
  expect(ids(feed)).toEqual(['new', 'p21']);

  const dashboard = create();
  // On a dashboard the rows are channels, so each block needs its own id.
  const block = (id: string, ...names: string[]) => ({
    ...channel(),
    id,
    ...articles(names.map(name => post(name))),
  });
  dashboard.render({ data: [block('a', 'a1', 'a2'), block('b', 'b1'), block('c', 'c1')], total: 4 });
  // Block a is replaced as a whole, which drops a2, while b and c stay. The offset counts
  // channels: 1 + 2 = 3.
  dashboard.replace({ data: [block('a', 'a0', 'a1')], total: 4 });
  expect([ids(dashboard), dashboard.getOffset()]).toEqual([['a0', 'a1', 'b1', 'c1'], 3]);
});

test('cards held back by a pause are added in order, unless the list was cleared', async () => {
  const [kept, emptied] = [create({ type: 'posts' }), create({ type: 'posts' })];
  const until = Promise.resolve();
  for (const feed of [kept, emptied]) {
    // After two cards, the rest waits for `until`. The offset is 4 at once, so the next request
    // does not ask for the waiting posts again.
    feed.pause = { afterCards: 2, until };
    feed.render({ data: posts(4), total: 9 });
    expect([ids(feed), feed.getOffset()]).toEqual([['p0', 'p1'], 4]);
  }
  // Refreshing must keep the waiting cards, whereas clearing must discard them, or they would
  // appear in an empty list.
  kept.refreshPosts();
  emptied.empty();
  await until;
  expect([ids(kept), ids(emptied)]).toEqual([['p0', 'p1', 'p2', 'p3'], []]);
  expect(kept.posts.get('p2')?.el.isConnected).toBe(true);
});

test('stops loading if the backend has fewer posts than announced', () => {
  const feed = create({ type: 'posts' });
  // One more post is announced than arrives. The empty page lowers the total to 20, which equals
  // the offset and ends the loading.
  feed.render({ data: posts(20), total: 21 });
  feed.render({ data: [], total: 20 });
  expect([feed.hasMore(), feed.getOffset(), ids(feed).length]).toEqual([false, 20, 20]);
  // Trimming takes the offset back below the total, so the removed posts can be loaded again.
  feed.trim();
  expect(feed.hasMore()).toBe(true);
});

test('shortens a hidden list to 15 cards, but not for a single card more', () => {
  const feed = create({ type: 'posts' });
  feed.render({ data: posts(16), total: 40 });
  feed.trim();
  expect([ids(feed).length, feed.getOffset()]).toEqual([16, 16]);
  feed.render({ data: posts(4, 16), total: 40 });
  feed.trim();
  // Cards, records and offset shrink together from 20 to 15. If the offset stayed at 20, the next
  // page would skip five posts.
  expect([ids(feed).length, feed.posts.size, feed.getOffset()]).toEqual([15, 15, 15]);
});

test('a dashboard shows its channels, with a link to the archive if there are more posts', () => {
  const feed = create({ useArchiveLink: true, usePostCount: true, useFirstPostEnlarging: true });
  const data = [
    channel({ id: 'a', externalID: 'x 1', ...articles(posts(3), 9) }),
    channel({ id: 'empty', ...articles([]) }),
    channel({ id: 'b', contentType: 'updates', ...articles([{ ...post('u'), channel: undefined }]) }),
  ];
  // Channel "empty" gets no block but still counts for the offset of 3. The space in "x 1" is
  // removed, as it would split the class name in two.
  feed.render({ data, total: 3, limit: 15 });
  const blocks = [...feed.root.querySelectorAll('.feed-channel')];
  expect(blocks.map(({ className }) => className)).toEqual([
    'feed-channel channel-a channel-x1 posts-3 with-archive-link',
    'feed-channel channel-b posts-1',
  ]);
  // The headline links to the start of the archive. The archive link continues after the three
  // posts shown, and block b has none because its single post is all there is.
  const links = [...feed.root.querySelectorAll('.channel-headline > a, .archive-link')];
  expect(links.map(link => [link.getAttribute('href'), link.textContent])).toEqual([
    ['/content/news/archive/a/articles/0', 'Nord & South'],
    ['/content/news/archive/a/articles/3', '\uE809feed.archive.articles(in Nord & South)'],
    ['/content/news/archive/b/updates/0', 'Nord & South'],
  ]);
  expect([...feed.root.querySelectorAll('.first')].length).toBe(2);
  // A post that arrives without a channel gets the one of its block.
  expect(feed.posts.get('u')?.data.channel).toMatchObject({ id: 'b' });
  expect([feed.getOffset(), feed.channels.size]).toEqual([3, 0]);
});

test('an archive appends its pages to one block, with two pictures per row', () => {
  const options = { type: 'posts', postsWithChannel: true, useChannelHeadlines: false } as const;
  const feed = create({ ...options, allowSmallPicturePosts: true, cancelOnEmptyChannel: true });
  // The channel's own total of 25 is what counts in an archive. The outer total is smaller than
  // the offset reached below and would end the loading at once.
  const page = (data: Post[]) => ({
    data: [channel({ contentType: 'pictures', ...articles(data, 25, 10) })],
    total: data.length,
  });
  const pictures = (count: number, start = 0) =>
    posts(count, start).map(entry => ({ ...entry, channel: undefined }));
  // The offset is given as a string and must be added as a number: 3 + 3 = 6, not "33". It also
  // counts the posts and not the single channel record.
  feed.setOffset('3');
  feed.render(page(pictures(3)));
  expect([feed.getOffset(), feed.hasMore()]).toEqual([6, true]);
  // Three pictures fill one row of two and leave one in a second row.
  const rows = [...feed.root.querySelectorAll('.feed-channel > *')];
  expect(rows.map(row => [row.className, row.childElementCount])).toEqual([
    ['picture-container posts-2', 2],
    ['picture-container posts-1', 1],
  ]);
  // The second page contains the same channel record again, but its posts go into the existing
  // block.
  feed.render(page(pictures(2, 3)));
  expect([feed.root.querySelectorAll('.feed-channel').length, ids(feed).length]).toEqual([1, 5]);
});

describe('without posts', () => {
  // The message has to wait while channels are still to come: with one empty channel out of two,
  // the next page may have posts. With one out of one it is shown.
  const empty = channel(articles([]));
  test.each([
    ['no entries', {}, { data: [], total: 0 }, true],
    ['entries that the total denies', {}, { data: posts(1), total: 0 }, true],
    ['only empty channels', {}, { data: [empty], total: 1 }, true],
    ['more channels to come', {}, { data: [empty], total: 2 }, false],
    [
      'an empty archive',
      { type: 'posts', postsWithChannel: true, cancelOnEmptyChannel: true },
      { data: [empty], total: 1 },
      true,
    ],
  ] as const)('%s', (_name, options, page, isShown) => {
    const feed = create(options);
    feed.render(page as never);
    expect(!!feed.root.querySelector('.blank-slate')).toBe(isShown);
  });

  test('an error has a retry button, and is replaced by posts', () => {
    const hint = document.createElement('aside');
    const feed = create({ type: 'posts', firstFeedItem: hint });
    const retry = vi.fn();
    feed.render({ data: posts(1), total: 1 });
    feed.showError(retry);
    // The error removes the cards but not the hint, which stays first. `hasMore` is false, so a
    // list that asks it before loading does not repeat the failed request by itself.
    expect([ids(feed), feed.hasMore(), feed.root.firstChild]).toEqual([[], false, hint]);
    feed.root.querySelector('button')?.click();
    expect([retry.mock.calls.length, feed.blankSlate]).toEqual([1, null]);
    // Without a callback there is nothing to retry, so the message has no button.
    feed.showError();
    expect(feed.root.querySelector('button')).toBeNull();
    feed.render({ data: posts(1), total: 1 });
    expect(feed.root.querySelector('.blank-slate')).toBeNull();
  });
});

test('renders one card per frame, and stops if the list was cleared', () => {
  const frames: FrameRequestCallback[] = [];
  // Collects the frame callbacks so that the test can run them one at a time. `push` returns the
  // new length, which serves as the frame's handle.
  vi.stubGlobal('requestAnimationFrame', (step: FrameRequestCallback) => frames.push(step));
  const feed = create({ type: 'posts', useSynchronousRendering: false });
  feed.render({ data: posts(3), total: 3 });
  const next = () => frames.shift()?.(0);
  next();
  next();
  expect(ids(feed)).toEqual(['p0', 'p1']);
  feed.empty();
  // One frame was still pending when the list was cleared. It must neither add p2 nor request
  // another frame.
  next();
  expect([ids(feed), frames.length]).toEqual([[], 0]);
  vi.unstubAllGlobals();
});

test('a post that was deleted or unpublished does not stay below a reloaded first page', () => {
  const feed = create({ type: 'posts' });
  feed.render({ data: posts(5), total: 5, limit: 5 });
  // p2, p3 and p4 would stay below the page. One is now deleted and one has no publishing date, so
  // p2 alone remains and the offset is 2 + 1 = 3.
  we.cacheMgr.removePost({ id: 'p3' });
  we.cacheMgr.savePost(post('p4', { published: undefined }));
  feed.replace({ data: posts(2), total: 3, limit: 2 });
  expect([ids(feed), feed.getOffset()]).toEqual([['p0', 'p1', 'p2'], 3]);
});

test('after the user has followed other channels, nothing stays below a reloaded first page', () => {
  const feed = create({ type: 'posts' });
  feed.render({ data: posts(5), total: 9, limit: 5 });
  // Without this call p2 to p4 would stay, as p0 and p1 are still in place. Posts loaded for other
  // channels may not belong to the feed any more.
  changeFollowedChannels();
  feed.replace({ data: posts(2), total: 9, limit: 2 });
  expect([ids(feed), feed.getOffset()]).toEqual([['p0', 'p1'], 2]);
});

test('a reload skips no channels that were not rendered yet', () => {
  // Frames never run here. Block a is rendered synchronously, then the option is switched off, so
  // b and c are received but stay without cards.
  vi.stubGlobal('requestAnimationFrame', () => 0);
  const feed = create();
  const block = (id: string) => channel({ id, ...articles([post(`in ${id}`)]) });
  feed.render({ data: [block('a')], total: 3 });
  feed.options.useSynchronousRendering = false;
  feed.render({ data: [block('b'), block('c')], total: 3 });
  feed.replace({ data: [block('a')], total: 3 });
  vi.unstubAllGlobals();
  // An offset of 3 would count b and c as loaded, and they would never be requested again. It has
  // to be 1.
  expect([ids(feed), feed.getOffset()]).toEqual([['in a'], 1]);
});

test('renders a changed post again in the same place', () => {
  vi.useFakeTimers();
  const feed = create({ type: 'posts', listenForPostsChanges: true });
  feed.render({ data: posts(2), total: 2 });
  // The changed record comes without its channel, as the cache may receive it that way. The card
  // must still be rendered, in its old position.
  const { channel: _, ...changed } = post('p0', { likes: { total: 7, isLiked: true } });
  we.cacheMgr.savePost(changed as Post);
  we.cacheMgr.dispatchPostsChanged('p0');
  vi.runAllTimers();
  expect(feed.root.querySelector('.likes')?.textContent).toBe('icon.like.active7');
  expect(ids(feed)).toEqual(['p0', 'p1']);
  // After disposal, a further change must not bring the list back into the document. The timers
  // run before the real ones return, so a delayed update would show up here.
  feed.dispose();
  we.cacheMgr.dispatchPostsChanged('p0');
  vi.runAllTimers();
  vi.useRealTimers();
  expect(feed.root.isConnected).toBe(false);
});
