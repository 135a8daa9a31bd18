// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { Comment } from '~/foundation/server/records';
import { CommentModel } from './CommentModel';

/**
 * Fills in the fields a record needs, which a row can override. The global user has the id "me",
 * so a comment is the user's own if its authorID is "me".
 */
const read = (record: object) => {
  Object.assign(we, { authMgr: { getUser: () => ({ id: 'me' }), getWebURL: () => '' } });
  return new CommentModel({ id: '1', rootID: 'post', text: '', ...record } as Comment);
};

// Each row gives a property, the record fields it depends on and the expected value. Editing needs
// both authorship and the right, hence three rows. A like flag of 1 does not count, because the
// model compares with true. Markup without text becomes a non-breaking space.
it.each([
  ['allowsReplies', { parentType: 'post', comments: { rights: ['CREATE'] } }, true],
  ['allowsReplies', { parentType: 'comment', comments: { rights: ['CREATE'] } }, false],
  ['allowsReplies', { parentType: 'post' }, false],
  ['replyCount', {}, 0],
  ['allowsEditing', { authorID: 'me', rights: ['MODIFY'] }, true],
  ['allowsEditing', { authorID: 'me' }, false],
  ['allowsEditing', { authorID: 'other', rights: ['MODIFY'] }, false],
  ['allowsDeletion', { links: { delete: { href: '/' } } }, true],
  ['isLiked', { likes: { total: 1, isLiked: 1 } }, false],
  ['likesLink', { parentType: 'post' }, '/content/news/article/post/comments/1/likes'],
  ['content', { text: '<b></b>' }, '&nbsp;'],
  ['content', { text: 'one\ntwo & three' }, 'one\ntwo &amp; three'],
] as const)('%s of %j', (property, record, expected) => {
  expect(read(record)[property]).toBe(expected);
});
