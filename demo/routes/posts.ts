/** Reads posts, and handles likes, acknowledgements and bookmarks. */
import type { AcknowledgementEntry, BookmarkEntry, LikeEntry } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import type { Call, Reader } from '../http/call';
import { accessDenied, invalidParameter, notFound } from '../http/errors';
import { listPage, matches } from '../http/lists';
import { newId } from '../ids';
import { present } from '../present';
import { postsOf } from '../rules/channels';
import { notifyOfLike } from '../rules/notifications';
import { canEditPost, canSee, canSeePost } from '../rules/rights';
import { translated } from '../rules/translation';
import { type Bookmark, type DemoState, type StoredPost, stamp } from '../state';
import { fullName, userDetails, userRecord } from '../views/people';
import { canLike, likesOf, postRecord } from '../views/posts';

/**
 * The common entry to a single post for the handlers below. It throws the same error for an
 * unknown post as for one that the reader may not see.
 */
export function findPost({ state, reader }: Call, id: string): StoredPost {
  const post = state.posts.get(id);
  if (!post || !canSeePost(state, reader, post)) throw notFound('post');
  return post;
}

/**
 * Embeds the whole post, so the post must exist in the state. The list of bookmarks filters for
 * this beforehand, and creating a bookmark goes through `findPost`.
 */
const bookmarkRecord = (state: DemoState, reader: Reader, bookmark: Bookmark): BookmarkEntry => ({
  id: bookmark.id,
  targetID: bookmark.postID,
  targetType: 'post',
  target: postRecord(state, reader, present(state.posts.get(bookmark.postID))),
});

/**
 * Takes the call first and returns a function from ID to entry, which fits `listPage` directly. A
 * like by a person who no longer exists gives an empty entry instead of an error, so the entries
 * still agree with the number of likes.
 */
export const likeEntry =
  ({ state, reader }: Call) =>
  (id: string): LikeEntry => {
    const person = state.people.get(id);
    return person ? { user: userRecord(person, reader.person) } : {};
  };

/** Adds or removes a person's like, if necessary. */
export function setLiked(likes: string[], id: string, isLiked: boolean) {
  // Changes the given array in place. New likes go to the front, so the latest comes first, and
  // repeating a request changes nothing: a second like finds the index and adds no duplicate.
  const index = likes.indexOf(id);
  if (isLiked && index < 0) likes.unshift(id);
  if (!isLiked && index >= 0) likes.splice(index, 1);
}

export function postRoutes(api: Api) {
  api.visitor('GET', '/api/posts/:id', call => {
    const post = findPost(call, call.param('id'));
    return postRecord(call.state, call.reader, post);
  });

  api.visitor('GET', '/api/posts/:id/translation', call => {
    const { state, reader } = call;
    const post = findPost(call, call.param('id'));
    // The record is taken apart just for its links. `translate` is removed, and its address
    // without `/translation` becomes `original`, which is added only if there was a `translate`
    // link.
    const { translate, ...links } = postRecord(state, reader, post).links;
    const original = { href: translate?.href.replace('/translation', '') ?? '', method: 'GET' as const };
    return {
      ...postRecord(state, reader, post),
      contents: translated(state, reader, post.contents),
      links: { ...links, ...(translate && { original }) },
    };
  });

  api.visitor('GET', '/api/channels/:id/articles', call => {
    const { state, reader } = call;
    const channel = state.installations.get(call.param('id'));
    // An unknown ID, an installation of another plugin and a hidden channel all give the same
    // error.
    if (channel?.pluginID !== 'news' || !canSee(state, reader, channel)) throw notFound('channel');
    return listPage(call, postsOf(state, [channel.id]), post => postRecord(state, reader, post));
  });

  // Liking and unliking differ only in the method, so both share one handler. The right to like is
  // required for removing a like too.
  for (const method of ['POST', 'DELETE'] as const) {
    api.user(method, '/api/posts/:id/likes', call => {
      const post = findPost(call, call.param('id'));
      if (!canLike(call.state, call.reader, post)) throw accessDenied();
      setLiked(post.likes, call.me.id, method === 'POST');
      if (method === 'POST') notifyOfLike(call.state, call.me.id, post);
      // The list has already been changed, so the answer includes the reader's new choice.
      return likesOf(call.reader, post.likes);
    });
  }
  // Paging runs over the stored IDs, in which the latest like is first.
  api.user('GET', '/api/posts/:id/likes', call =>
    listPage(call, findPost(call, call.param('id')).likes, likeEntry(call)),
  );

  api.user('POST', '/api/posts/:id/acknowledgements', call => {
    const { state, me } = call;
    const post = findPost(call, call.param('id'));
    if (!post.acknowledgingEnabled) throw accessDenied('This post asks for no confirmation.');
    // A repeated confirmation succeeds but adds nothing, so the time of the first one is kept.
    if (!post.acknowledgements.some(({ userID }) => userID === me.id)) {
      post.acknowledgements.unshift({ userID: me.id, created: stamp(state) });
    }
    return { isAcknowledged: true };
  });
  api.user('GET', '/api/posts/:id/acknowledgements', call => {
    const post = findPost(call, call.param('id'));
    // Seeing the post is not enough here: the list of who has confirmed is for those who can edit
    // it.
    if (!canEditPost(call.state, call.reader, post)) throw accessDenied();
    return listPage(call, post.acknowledgements, ({ userID, created }): AcknowledgementEntry => {
      // If the person is no longer in the state, the entry keeps its time and merely lacks `user`.
      const person = call.state.people.get(userID);
      return { created, ...(person && { user: userDetails(person, call.me) }) };
    });
  });

  api.user('GET', '/api/posts/:id/accessors', call => {
    const { state } = call;
    // Access is decided by the channel of the post, so the people listed are those who can see
    // that channel.
    const channel = present(state.installations.get(findPost(call, call.param('id')).channelID));
    const query = call.query('query');
    // Ranks a name 0 if the query matches its beginning, else 1, by cutting the name to the
    // query's length. For `An`, the name `Anna Berg` is cut to `An` and gets 0, while `Jo Anders`
    // is cut to `Jo` and gets 1. Without a query the name stays whole, and all names that passed
    // the filter rank alike.
    const startsWith = (name: string) => (matches(query, name.slice(0, query?.trim().length)) ? 0 : 1);
    // Only activated people are listed, each tested with their own rights. The sort is stable, so
    // names of equal rank stay in the order of the state.
    const people = [...state.people.values()]
      .filter(person => person.status === 'activated' && canSee(state, { person }, channel))
      .filter(person => matches(query, fullName(person)))
      .sort((one, other) => startsWith(fullName(one)) - startsWith(fullName(other)));
    return listPage(call, people, person => userRecord(person, call.me));
  });

  api.user('GET', '/api/bookmarks', call => {
    const { state, reader, me } = call;
    // Leaves out bookmarks whose post is gone or no longer visible to the reader. They stay in the
    // state, and show up again if the post becomes visible.
    const own = state.bookmarks.filter(({ userID, postID }) => {
      const post = state.posts.get(postID);
      return userID === me.id && post && canSeePost(state, reader, post);
    });
    // New bookmarks are appended, so reversing puts the latest first. `filter` has made a new
    // array, so the order in the state is not affected.
    return listPage(call, own.reverse(), bookmark => bookmarkRecord(state, reader, bookmark));
  });
  api.user('POST', '/api/bookmarks', call => {
    const { state, reader, me } = call;
    if (call.required('targetType') !== 'post') throw invalidParameter('targetType');
    const postID = findPost(call, call.required('targetID')).id;
    // There is at most one bookmark per person and post through this route: a second request
    // returns the existing one with its ID.
    let bookmark = state.bookmarks.find(entry => entry.userID === me.id && entry.postID === postID);
    if (!bookmark) {
      bookmark = { id: newId(), userID: me.id, postID };
      state.bookmarks.push(bookmark);
    }
    return bookmarkRecord(state, reader, bookmark);
  });
  api.user('GET', '/api/bookmarks/:id', ({ state, reader, me, params }) => {
    // The owner is part of the search, so the ID of another person's bookmark is answered as if it
    // did not exist.
    const bookmark = state.bookmarks.find(({ id, userID }) => id === params.id && userID === me.id);
    if (!bookmark) throw notFound('bookmark');
    return bookmarkRecord(state, reader, bookmark);
  });
  api.user('DELETE', '/api/bookmarks/:id', ({ state, me, params }) => {
    const index = state.bookmarks.findIndex(({ id, userID }) => id === params.id && userID === me.id);
    // This check must come before `splice`, which would take the index -1 as the last element and
    // remove an unrelated bookmark.
    if (index < 0) throw notFound('bookmark');
    state.bookmarks.splice(index, 1);
  });
}
