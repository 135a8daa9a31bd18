// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import type { Post } from '~/foundation/server/records';
import { post, setUp } from '../../models/testNews';
import { FeedRenderer, type FeedRendererOptions } from './FeedRenderer';

beforeEach(() => setUp());

const create = (options: Partial<FeedRendererOptions> = {}) =>
  new FeedRenderer({ parent: document.body, type: 'postView', ...options });

// The columns are the total, whether the user is among the likes, the sentence of the full post,
// and whether it links to the list of likes. With a total of 2 including the user, one other
// person remains, hence the single form with 1.
test.each([
  [0, false, 'post.like.count.only(0)', false],
  [1, false, 'post.like.count.single(1)', true],
  [5, false, 'post.like.count(5)', true],
  [1, true, 'post.like.count.isLiked.only(0)', true],
  [2, true, 'post.like.count.isLiked.single(1)', true],
  [9, true, 'post.like.count.isLiked(8)', true],
])("%i likes, including the user's own: %s", (total, isLiked, text, isLink) => {
  const liked = post('p', { likes: { total, isLiked } });
  const element = document.createElement('span');
  create().updateLikeCount(liked, element);
  expect([element.textContent, element.querySelector('a')?.getAttribute('href')]).toEqual([
    text,
    isLink ? '/content/news/article/p/likes' : undefined,
  ]);
  // The same element is passed to a renderer of type posts, which replaces the sentence with icon
  // and number. The number includes the user's own like, so the last case shows 9 here while the
  // sentence, now in aria-label, says 8.
  create({ type: 'posts' }).updateLikeCount(liked, element);
  const icon = isLiked ? 'icon.like.active' : 'icon.like';
  expect([element.textContent, element.getAttribute('aria-label')]).toEqual([icon + total, text]);
  expect(element.classList.contains('liked')).toBe(isLiked);
});

test('updates counters and buttons when the post changes', () => {
  const feed = create();
  // No card has been rendered yet, so this call has no button to change and must not throw.
  feed.updateLikeButton(post('p'));
  const card = feed._initPost(post('p'), 0, 0);
  // Reads the state from the card afresh on each call; the last value tells whether the comment
  // counter still offers to scroll to the comments.
  const read = () => [
    card.querySelector('.action-like')?.getAttribute('aria-checked'),
    card.querySelector('.action-bookmark')?.getAttribute('aria-checked'),
    !!card.querySelector('.scroll-to-comments'),
  ];
  expect(read()).toEqual(['false', 'false', true]);
  // A new record for the same id: liked, bookmarked and without comments. As the total is 0, the
  // scroll-to-comments class has to go.
  const changed = post('p', {
    likes: { total: 3, isLiked: true },
    comments: { total: 0, rights: [] },
    links: { bookmark: { href: 'https://x.example' } } as Post['links'],
  });
  feed.updateLikeButton(changed);
  feed.updateBookmarkButton(changed);
  feed.updateCommentCount(changed);
  expect(read()).toEqual(['true', 'true', false]);
});

/**
 * The order matters, because the names are compared as an array.
 */
const actions = ['like', 'bookmark', 'share', 'comment'];
// The columns are the name, the renderer's options, the screen, the user's flags, changes to the
// post, and the expected actions. Undefined means that no element is created at all, as in the
// preview, whereas a visitor to a public page can still share.
test.each<[string, Partial<FeedRendererOptions>, object, string[], Partial<Post>, string[] | undefined]>([
  ['a reader', {}, {}, [], {}, actions],
  ['a reader without bookmarks', {}, {}, ['no_bookmarking'], {}, ['like', 'share', 'comment']],
  [
    'a post without likes and comments',
    {},
    {},
    [],
    { likingEnabled: false, commentingAllowed: false },
    ['bookmark', 'share'],
  ],
  ['a visitor', { noInteractions: true }, { isPublic: true }, [], {}, ['share']],
  ['a preview', { noInteractions: true }, {}, [], {}, undefined],
])('the actions for %s', (_name, options, screen, flags, more, expected) => {
  setUp(screen, { flags });
  const element = create(options)._getActionButtons(post('p', more));
  // The first class of a button names its action: action-like becomes like.
  const names = element && [...element.children].map(({ classList }) => classList[0].replace('action-', ''));
  expect(names ?? undefined).toEqual(expected);
  // The class also carries the number of buttons, so a reader with all four gets actions-4.
  if (expected) expect(element?.className).toBe(`actions actions-${expected.length}`);
});

test('asks readers to acknowledge a post until they have', () => {
  // Renders a new card for each state and returns the text of its badge and whether the button is
  // there.
  const ask = (isAcknowledged: boolean) => {
    const asked = {
      acknowledgingAllowed: true,
      acknowledgingEnabled: true,
      acknowledgements: { isAcknowledged },
    };
    const card = create()._initPost(post('p', asked), 0, 0);
    return [card.querySelector('.badge')?.textContent, !!card.querySelector('.action-acknowledge')];
  };
  // The badge stays after acknowledging, with another text; only the button disappears.
  expect([ask(false), ask(true)]).toEqual([
    ['post.acknowledge.badge', true],
    ['post.acknowledge.badge.done', false],
  ]);
});
