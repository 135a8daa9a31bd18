// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { Post } from '~/foundation/server/records';
import { FeedRenderer } from '../feed/renderer/FeedRenderer';
import { post, setUp } from '../models/testNews';
import { legacyPostPage as page } from './LegacyPostPage';
import {
  createCommentsRenderer,
  createTarget,
  onCommentAction,
  onCommentSent,
  prepareComments,
  updateComments,
} from './postView/comments';

// Runs the hand-built post page in jsdom and checks what it draws and what it saves. The tests
// share one page object, so each sets the post, and where needed the comments renderer, before it
// acts. They call the page or its comment helpers directly, then read the DOM or the record.
// Server calls are replaced by Deferred objects, which lets a test decide whether an answer is
// already there or arrives later.
vi.mock('~/ui/widgets/growl/Growl', () => ({ Growl: class {} }));

beforeEach(() => {
  setUp();
  // Code that asks for a page gets this one, whatever it asks for.
  vi.stubGlobal('NavigationMgr', { history: [page], getPage: () => page });
  page.renderer = new FeedRenderer({ parent: document.body, type: 'postView' });
});

const preview = (id: string) => `<div data-type="postPreview" data-post-id="${id}"></div>`;

// Of a, b and c, the first has just a next post and the last just a previous one. A collection of
// one post has neither, so its section starts with the full list.
test.each([
  ['a', ['a', 'b', 'c'], ['nextPost:', 'b']],
  ['c', ['a', 'b', 'c'], ['previousPost:', 'b']],
  ['a', ['a'], []],
])('the collection section of post %s in %j shows %j before all posts', (shown, ids, neighbour) => {
  // The title equals the id, so the texts of the links can be compared with the ids directly.
  for (const id of ids) we.cacheMgr.savePost(post(id, {}, { title: id }));
  page.post = post(shown);
  const content = ids.map(preview).join('');
  const parent = post('parent', {}, { title: 'Roads', kicker: 'R&amp;D', content });
  const box = document.createElement('div');
  page._renderCollectionSection(parent, box);

  // Headings and links become one flat list in document order. Translations come back as their
  // keys here, so the heading 'post.collection.nextPost' turns into 'nextPost:', followed by the
  // text of its link.
  const parts = [...box.querySelectorAll('h3, .post-collection-link')].map(({ localName, textContent }) =>
    localName === 'h3' ? `${textContent}:`.replace('post.collection.', '') : textContent,
  );
  expect(parts).toEqual([...neighbour, 'allPosts:', ...ids]);
  expect(box.querySelector('.current')?.textContent).toBe(shown);
  expect(box.querySelector('a')?.textContent).toBe(
    'post.title.collectionpost.title.collection.separatorR&D: Roads',
  );
});

test('updates the comment count only for published comments of this post', () => {
  we.cacheMgr.savePost(post('p', { comments: { total: 5, rights: [] } }));
  page.post = we.cacheMgr.getPost('p');
  const total = () => we.cacheMgr.getPost('p')?.comments.total;
  // Each step starts from the count that the former one left: sending gives 6, another post
  // changes nothing, unpublishing gives 5. Deleting an unpublished comment must not subtract it a
  // second time, whereas deleting a published one gives 4.
  const steps: [() => void, number][] = [
    [() => onCommentSent(page, 'p'), 6],
    [() => onCommentSent(page, 'another'), 6],
    [() => onCommentAction(page, 'unpublish', 'p'), 5],
    [() => onCommentAction(page, 'delete', 'p', { stateBeforeDelete: 'unpublished' }), 5],
    [() => onCommentAction(page, 'delete', 'p', { stateBeforeDelete: 'published' }), 4],
    [() => onCommentAction(page, 'publish', 'p'), 5],
  ];
  for (const [happen, expected] of steps) {
    happen();
    expect(total()).toBe(expected);
  }
});

test('bookmarking a translated post keeps the translation', () => {
  const withLinks = (title: string, ...names: string[]) =>
    post(
      'p',
      { links: Object.fromEntries(names.map(name => [name, { href: name }])) as Post['links'] },
      { title },
    );
  const translated = withLinks('Translated', 'original');
  page.post = translated;
  // The answer is in the original language, and its 'translate' link would not fit the translated
  // text that stays on the page.
  const target = withLinks('As written', 'translate', 'bookmark', 'delete_bookmark');
  vi.spyOn(we.api, 'bookmark').mockReturnValue(new Deferred<object>().resolve({ target }).promise() as never);
  page._onBookmarkClick();
  expect(page.post?.contents).toEqual(translated.contents);
  // The result is a mixture: 'original' survives from the shown record, the bookmark links come
  // from the answer, and 'translate' is left out.
  expect(Object.keys(page.post?.links ?? {})).toEqual(['original', 'bookmark', 'delete_bookmark']);
});

test('has its comment field also if the new record arrives before the timer that loads the comments', () => {
  page.post = post('p', { commentingEnabled: true, comments: { total: 1, rights: ['CREATE'] } });
  page.commentsRenderer = createCommentsRenderer(page, document.body);
  const list = { total: 1, data: [{ id: 'c', parentID: 'p', rootID: 'p', text: 'Hi', author: { id: 'u' } }] };
  vi.spyOn(we.api, 'getArticleComments').mockReturnValue(
    new Deferred<object>().resolve(list).promise() as never,
  );
  // Both calls run in the same task, so no timer can fire between them.
  prepareComments(page);
  updateComments(page);
  expect(page.commentsRenderer.widget.classList.contains('awaits-comments')).toBe(false);
});

test('a double click on a notification leads to an older comment, too', () => {
  Element.prototype.scrollIntoView = vi.fn();
  page.post = post('p', { commentingEnabled: true, comments: { total: 2, rights: [] } });
  page.commentsRenderer = createCommentsRenderer(page, document.body);
  Object.assign(page, { scrollToComments: true, targetComment: createTarget('old') });
  // A request without an offset yields 'new', one with an offset yields 'old'. The target is
  // therefore found on a later page.
  vi.spyOn(we.api, 'getArticleComments').mockImplementation((_id, range) => {
    const data = [{ id: range?.offset ? 'old' : 'new', parentID: 'p', rootID: 'p', author: { id: 'u' } }];
    return new Deferred<object>().resolve({ total: 2, data }).promise() as never;
  });
  const record = new Deferred<object>();
  vi.spyOn(we.api, 'getComment').mockReturnValue(record.promise() as never);
  prepareComments(page);
  page._loadComments();
  // A detail of 2 marks the second press of a double click. It arrives while the target's record
  // is still pending and must not end the search.
  window.dispatchEvent(new MouseEvent('mousedown', { detail: 2 }));
  record.resolve({});
  expect((document.activeElement as HTMLElement).dataset.commentId).toBe('old');
});
