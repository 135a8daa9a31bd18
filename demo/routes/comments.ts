/** Comments and replies: reading, writing, liking, hiding and translating them. */
import type { ImageVariants } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import type { Call, UserCall } from '../http/call';
import { accessDenied, invalidParameter, notFound } from '../http/errors';
import { link } from '../http/links';
import { listPage } from '../http/lists';
import { newId } from '../ids';
import { present } from '../present';
import { notifyOfComment, notifyOfLike } from '../rules/notifications';
import { canManage } from '../rules/rights';
import { translateText } from '../rules/translation';
import { type StoredComment, type StoredPost, stamp, userLocale } from '../state';
import { commentRecord, newestFirst, repliesTo } from '../views/comments';
import { canComment, likesOf } from '../views/posts';
import { findPost, likeEntry, setLiked } from './posts';

/**
 * The greatest number of characters in a comment. A text of exactly this length is still accepted.
 */
const LONGEST = 10_000;

function find(call: Call): StoredComment {
  const comment = call.state.comments.get(call.param('id'));
  if (!comment) throw notFound('comment');
  // The result is not used. The post is looked up so that the checks in findPost also apply to its
  // comments.
  findPost(call, comment.postID);
  // A hidden comment looks as if it did not exist, even to its author. Moderators still reach it,
  // which they need in order to publish it again.
  if (!comment.published && !isModerator(call, comment)) throw notFound('comment');
  return comment;
}

/**
 * The right comes from the channel of the post, not from the comment. Both lookups throw if the
 * post or channel is gone, so comments must be deleted together with their post.
 */
function isModerator({ state, reader }: Call, comment: StoredComment): boolean {
  const post = present(state.posts.get(comment.postID));
  return canManage(state, reader, present(state.installations.get(post.channelID)));
}

/** A comment needs a text or a picture. */
function readComment(call: UserCall, present?: StoredComment): Pick<StoredComment, 'text' | 'image'> {
  // Here, present is the comment being edited and hides the imported function of that name. A text
  // that is not sent keeps its old value, and a new comment starts with an empty one.
  const text = call.text('text') ?? present?.text ?? '';
  if (text.length > LONGEST) throw invalidParameter('text', 'length');
  const { image } = call.body;
  // Null is allowed and removes the picture, an absent image keeps it, and arrays are refused
  // because their type is object too.
  if (image !== undefined && (typeof image !== 'object' || Array.isArray(image)))
    throw invalidParameter('image');
  const picture = image === undefined ? present?.image : ((image as ImageVariants | null) ?? undefined);
  // Tests the combined result and not just the request: removing the picture from a comment
  // without text fails, although the request itself names no text.
  if (!text.trim() && !picture) throw invalidParameter('text');
  return { text, image: picture };
}

/**
 * Serves comments and replies, which differ only in parentID. The right and the input are checked
 * before the comment is stored, so a refused one leaves no trace and notifies nobody.
 */
function write(call: UserCall, post: StoredPost, parentID?: string) {
  const { state, reader, me } = call;
  if (!canComment(state, reader, post)) throw accessDenied('Comments are closed here.');
  const comment: StoredComment = {
    ...readComment(call),
    id: newId(),
    postID: post.id,
    parentID,
    authorID: me.id,
    created: stamp(state),
    published: true,
    likes: [],
  };
  state.comments.set(comment.id, comment);
  notifyOfComment(state, comment);
  return commentRecord(state, reader, comment);
}

export function commentRoutes(api: Api) {
  api.visitor('GET', '/api/articles/:id/comments', call => {
    const { state, reader } = call;
    const { id } = findPost(call, call.param('id'));
    // Replies are left out, as they have their own route. Hidden comments are missing here for
    // moderators as well.
    const comments = [...state.comments.values()]
      .filter(({ postID, parentID, published }) => postID === id && !parentID && published)
      .sort(newestFirst);
    return listPage(call, comments, comment => commentRecord(state, reader, comment));
  });
  api.user('POST', '/api/articles/:id/comments', call => write(call, findPost(call, call.param('id'))));

  api.visitor('GET', '/api/comments/:id', call => commentRecord(call.state, call.reader, find(call)));
  api.user('POST', '/api/comments/:id', call => {
    const comment = find(call);
    if (comment.authorID !== call.me.id) throw accessDenied();
    // Only the text and picture are replaced, so the ID, date, likes and replies survive. An
    // invalid request throws before the assignment. Moderators may hide or delete a comment of
    // someone else but not reword it.
    Object.assign(comment, readComment(call, comment));
    return commentRecord(call.state, call.reader, comment);
  });
  api.user('DELETE', '/api/comments/:id', call => {
    const comment = find(call);
    if (comment.authorID !== call.me.id && !isModerator(call, comment)) throw accessDenied();
    // The replies go first, together with their parent. One level is enough, because the route for
    // replies does not nest them any deeper.
    for (const { id } of repliesTo(call.state, comment.id)) call.state.comments.delete(id);
    call.state.comments.delete(comment.id);
  });

  api.visitor('GET', '/api/comments/:id/comments', call =>
    listPage(call, repliesTo(call.state, find(call).id), reply =>
      commentRecord(call.state, call.reader, reply),
    ),
  );
  api.user('POST', '/api/comments/:id/comments', call => {
    const parent = find(call);
    // An answer to a reply is attached to the comment at the top. If r1 replies to c1, an answer
    // to r1 also gets c1 as its parent.
    return write(call, findPost(call, parent.postID), parent.parentID ?? parent.id);
  });

  api.user('GET', '/api/comments/:id/translation', call => {
    const comment = find(call);
    const record = commentRecord(call.state, call.reader, comment);
    // Takes the translate link out of the record and offers the way back instead: retranslate
    // loads the plain comment with its original text. The stored comment is not changed.
    const { translate, ...links } = record.links;
    return {
      ...record,
      text: translateText(comment.text, userLocale(call.state, call.me)),
      links: { ...links, retranslate: link('GET', `/api/comments/${comment.id}`) },
    };
  });

  for (const method of ['POST', 'DELETE'] as const) {
    api.user(method, '/api/comments/:id/publication', call => {
      const comment = find(call);
      if (!isModerator(call, comment)) throw accessDenied();
      // Publishing and hiding share this handler and differ only in the method. Hiding keeps the
      // comment and its likes, so it can be undone.
      comment.published = method === 'POST';
      return commentRecord(call.state, call.reader, comment);
    });
    api.user(method, '/api/comments/:id/likes', call => {
      const comment = find(call);
      // Passes the stored list itself, which is changed in place and then counted for the answer.
      // Only a like notifies, not its withdrawal.
      setLiked(comment.likes, call.me.id, method === 'POST');
      if (method === 'POST') notifyOfLike(call.state, call.me.id, comment);
      return likesOf(call.reader, comment.likes);
    });
  }
  api.user('GET', '/api/comments/:id/likes', call => listPage(call, find(call).likes, likeEntry(call)));
}
