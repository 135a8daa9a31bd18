/** Records of comments, with their replies and the reader's rights. */
import type { Comment, CommentLinks } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { link } from '../http/links';
import { present } from '../present';
import { canManage } from '../rules/rights';
import { isForeign } from '../rules/translation';
import { type DemoState, type StoredComment, userLocale } from '../state';
import { userRecord } from './people';
import { canComment, likesOf, postRecord } from './posts';

/**
 * Compares with the operands swapped, so the later `created` string comes first. Two comments with
 * the same `created` fall back to the id, also descending, so their order does not depend on when
 * they entered the map.
 */
export const newestFirst = (one: StoredComment, other: StoredComment) =>
  other.created.localeCompare(one.created) || other.id.localeCompare(one.id);

/**
 * Unpublished replies are left out for every reader, moderators included. The filter yields a new
 * array, so sorting it in place leaves the state untouched.
 */
export const repliesTo = (state: DemoState, id: string) =>
  [...state.comments.values()]
    .filter(({ parentID, published }) => parentID === id && published)
    .sort(newestFirst);

/**
 * Caps only the replies sent along with a comment. With five published replies, `total` is 5 while
 * `data` holds the two newest.
 */
const SHOWN_REPLIES = 2;

export function commentRecord(
  state: DemoState,
  reader: Reader,
  comment: StoredComment,
  withParent = false,
): Comment {
  // Taking `likes` out of `shared` keeps the ids of the people who liked the comment out of the
  // record; `likesOf` puts back a total and the reader's own like, and only if the channel has
  // liking turned on.
  const { postID, parentID, authorID, likes, ...shared } = comment;
  const post = present(state.posts.get(postID));
  const channel = present(state.installations.get(post.channelID));
  const author = state.people.get(authorID);
  // With `withParent`, the record climbs from a reply to its comment and from there to the post. A
  // reply whose parent is no longer in the state gets the post as its parent instead.
  const parent = parentID ? state.comments.get(parentID) : undefined;
  // A reply gets an empty list here, which ends the recursion through `data` after one level.
  const replies = parentID ? [] : repliesTo(state, comment.id);
  const isOwn = reader.person?.id === authorID;
  return {
    ...shared,
    entityType: 'comment',
    parentType: parentID ? 'comment' : 'post',
    parentID: parentID ?? postID,
    rootID: postID,
    ...(author && { author: userRecord(author, reader.person) }),
    authorID,
    ...(channel.channel?.liking && { likes: likesOf(reader, likes) }),
    comments: {
      total: replies.length,
      rights: canComment(state, reader, post) && !parentID ? ['CREATE'] : [],
      data: replies.slice(0, SHOWN_REPLIES).map(reply => commentRecord(state, reader, reply)),
    },
    rights: isOwn ? ['MODIFY'] : [],
    ...(withParent && {
      parent: parent ? commentRecord(state, reader, parent, true) : postRecord(state, reader, post),
    }),
    links: linksOf(
      comment,
      isOwn,
      canManage(state, reader, channel),
      !!reader.person && !isOwn && isForeign(comment.text, userLocale(state, reader.person)),
    ),
  };
}

/**
 * Moderators get exactly one of `publish` and `unpublish`, depending on the current state. Authors
 * who are not moderators can only delete.
 */
function linksOf(
  { id, published }: StoredComment,
  isOwn: boolean,
  isModerator: boolean,
  canTranslate: boolean,
): CommentLinks {
  const path = `/api/comments/${id}`;
  return {
    ...(canTranslate && { translate: link('GET', `${path}/translation`) }),
    ...(isModerator &&
      (published
        ? { unpublish: link('DELETE', `${path}/publication`) }
        : { publish: link('POST', `${path}/publication`) })),
    ...((isOwn || isModerator) && { delete: link('DELETE', path) }),
  };
}
