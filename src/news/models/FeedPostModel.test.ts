// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import type { Post, PostContents, PrimaryMedia } from '~/foundation/server/records';
import { FeedPostModel } from './FeedPostModel';
import { channel, post, setUp } from './testNews';

// Checks how a card shortens a post, when it offers to read more and which cards get large media.
// Each test builds cards through `model` and changes the simulated device with `setUp`, which also
// runs before each test so that no screen setting carries over.
beforeEach(() => setUp());

/**
 * Each "word " has 5 characters, so 400 gives 80 words and, after trimming the last space, 399
 * characters.
 */
const words = (length: number) => 'word '.repeat(length / 5).trim();
/**
 * Post and channel get the same type; `more` comes last and can replace either.
 */
const model = (contentType: Post['contentType'], contents: PostContents, more: Partial<Post> = {}) =>
  new FeedPostModel(post('p', { contentType, channel: channel({ contentType }), ...more }, contents));

test.each<[string, Post['contentType'], PostContents, string, boolean]>([
  ['its own teaser', 'articles', { feedTeaser: 'Feed', teaser: 'Long', content: 'Text' }, 'Feed', true],
  ['a complete teaser', 'articles', { teaser: 'All <b>there</b> is' }, 'All there is', false],
  ['its text', 'articles', { content: '<p>Text</p>' }, 'Text', false],
  [
    'its text without pictures',
    'articles',
    { content: 'Text <img src="/a.jpg">' },
    'Text «rendering.image»',
    true,
  ],
  ['its title', 'pictures', { feedTitle: 'Snow', content: 'Text' }, 'Snow', false],
  ['an update with its markup', 'updates', { content: 'So <b>big</b>' }, 'So <b>big</b>', false],
])('a card shows %s', (_name, type, contents, teaser, hasMore) => {
  // The same card is read before and after the switch to touch, as the device is checked on each
  // access.
  const card = model(type, contents);
  expect([card.teaser, card.shouldRenderReadMore]).toEqual([teaser, hasMore]);
  setUp({ touch: true });
  expect(card.shouldRenderReadMore).toBe(false);
});

test('shortens texts earlier on small screens, except for updates', () => {
  // Builds a new model per call, because the length limit is fixed in the constructor. The 399
  // characters exceed both limits, 150 and 300.
  const lengthOf = (type: Post['contentType']) => model(type, { content: words(400) }).teaser.length;
  expect(lengthOf('articles')).toBeGreaterThan(280);
  setUp({ compact: true });
  expect(lengthOf('articles')).toBeLessThan(160);
  expect(lengthOf('updates')).toBeGreaterThan(280);
});

test.each<[Post['contentType'], PrimaryMedia | undefined, boolean[]]>([
  ['articles', undefined, [true, false]],
  ['articles', 'big', [true, true]],
  ['articles', 'small', [false, false]],
  ['pictures', 'small', [true, true]],
])('%s with the layout %s have large media: %j', (type, primaryMedia, expected) => {
  // Without a layout the post falls back to its channel, which has none either, so "big-first"
  // applies.
  const card = model(type, {}, { layout: primaryMedia && { primaryMedia } });
  // Two positions are enough to tell "big" from "big-first", which differ only after index 0.
  expect([0, 1].map(index => card.shouldUseBigFeedMedia(index))).toEqual(expected);
});

test('an endless title or kicker does not fill the list', () => {
  // The limit is 225 characters; the bound of 240 leaves some room for how the cut is marked.
  const { title, kicker } = model('updates', { title: words(9000), kicker: words(9000) });
  expect(Math.max(title.length, kicker.length)).toBeLessThan(240);
});
