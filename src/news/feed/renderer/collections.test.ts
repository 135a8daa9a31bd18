// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import type { Post } from '~/foundation/server/records';
import { post, setUp } from '../../models/testNews';
import { FeedRenderer } from './FeedRenderer';

beforeEach(() => setUp({}, { tags: ['a', 'b'] }));

/**
 * The type `postView` is needed because other types render only a preview, without the list of a
 * collection.
 */
const create = () =>
  new FeedRenderer({ parent: document.body, type: 'postView', useSynchronousRendering: true });
const inCollection = (collection: object): Partial<Post> => ({ source: { collection } });

// Entries of a list are alternatives, while tags joined by a comma must all match. For a reader
// with the tags a and b, `a,b` applies and `a,c` doesn't; in the fifth case `c` fails, but
// `user-tag:b` is enough. Missing or empty conditions apply to everybody, a prefix without a tag
// to nobody.
test.each<[string[] | undefined, boolean, boolean]>([
  [undefined, true, true],
  [[], true, true],
  [['a,b'], true, false],
  [['a,c'], false, false],
  [['c', 'user-tag:b'], true, false],
  [['branch-tag:a'], true, false],
  [['user-tag:'], false, false],
])('applies the conditions %j', (conditions, forReader, forVisitor) => {
  const child = post('p', inCollection({ conditions }));
  expect(create()._appliesToConditions(child)).toBe(forReader);
  // Sets up the state again without a user, so the same post is now checked for a visitor.
  setUp({}, null);
  expect(create()._appliesToConditions(child)).toBe(forVisitor);
});

test("a collection lists the posts in its text that match the reader's tags", () => {
  const preview = (id: string) => `<div data-type="postPreview" data-post-id="${id}">${id}</div>`;
  const condition = (tag: string, html: string) =>
    `<div data-type="condition" data-cond="${tag}">${html}</div>`;
  // Covers nested conditions that both match (three), one that fails (four), a repeated post
  // (one), a post without data (unknown) and the collection itself (all).
  const content = [
    '<p>Before</p>',
    preview('one'),
    condition('a', preview('two') + condition('b', preview('three'))),
    condition('c', preview('four')),
    preview('one'),
    preview('unknown'),
    preview('all'),
    '<p class="editorial">First</p>',
  ].join('');
  // `childrenIDs` below names only the first post, yet three are expected: the previews in the
  // text decide what is listed.
  const children = { data: ['one', 'two', 'three', 'four'].map(id => post(id)) };
  const collection = post('all', inCollection({ childrenIDs: ['one'], children }), { content });

  const result = create()._getCollectionPosts(collection, content);
  expect(result.posts.map(({ id }) => id)).toEqual(['one', 'two', 'three']);
  // Previews of listed posts and the block with the failed condition are gone from the text, while
  // the two previews that couldn't be listed stay.
  expect(result.content).toBe(
    `<p>Before</p>${preview('unknown')}${preview('all')}<p class="editorial">First</p>`,
  );

  const text = create()._initPost(collection, 0, 0).querySelector('.content');
  // The editorial paragraph comes last in the markup, but is moved to the front when the
  // collection is rendered.
  expect(text?.firstElementChild?.textContent).toBe('First');
  const cards = [...(text?.querySelectorAll<HTMLElement>('.post-collection .feed-post') ?? [])];
  expect(cards.map(({ dataset }) => dataset.postId)).toEqual(['one', 'two', 'three']);
});

test('a post links to its collection', () => {
  const parent = post('abc', {}, { feedTitle: 'Birds &amp; bees', kicker: 'Spring' });
  const link = (collection: object) => create()._getCollectionLink(post('p', inCollection(collection)));
  // The parent isn't cached yet, so its ID alone yields no link. The same ID works after
  // `savePost`.
  expect(link({ parentID: 'abc-PUBLIC' })).toBeNull();
  we.cacheMgr.savePost(parent);
  // The parent may be embedded or given by ID. The suffix `-PUBLIC` is dropped, so both lead to
  // the path with `abc`.
  for (const collection of [{ parent }, { parentID: 'abc-PUBLIC' }])
    expect([link(collection)?.getAttribute('href'), link(collection)?.textContent]).toEqual([
      '/content/news/collection/abc',
      'post.title.collectionpost.title.collection.separatorSpring: Birds & bees',
    ]);
});
