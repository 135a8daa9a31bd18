/** Records of posts, with the reader's rights, likes and bookmarks. */
import type { Post, PostLinks } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { link } from '../http/links';
import { present } from '../present';
import { canEditPost, canSeePost } from '../rules/rights';
import { type DemoState, type StoredPost, userLocale } from '../state';
import { installationRecord } from './installations';
import { userRecord } from './people';

/**
 * Pass false for `withChannel` where the receiver already knows the channel; the record then
 * carries only `channelID`. The `...Allowed` fields come from the channel and the `...Enabled`
 * fields from the post.
 */
export function postRecord(state: DemoState, reader: Reader, post: StoredPost, withChannel = true): Post {
  const installation = present(state.installations.get(post.channelID));
  // The settings are required, because the installation that holds a post has to be a channel.
  const settings = present(installation.channel);
  // A post can lack an author id, and the id can belong to someone who is no longer in the state.
  // In both cases `author` is left out, while `authorID` is sent as stored.
  const author = post.authorID ? state.people.get(post.authorID) : undefined;
  // The channel of the original may be gone. The record then still names the original's id, only
  // without its channel.
  const original = post.original && state.installations.get(post.original.channelID);
  // Besides the rights, this decides whether the number of acknowledgements is sent. Other readers
  // learn only whether they have acknowledged the post themselves.
  const mayEdit = canEditPost(state, reader, post);
  return {
    id: post.id,
    entityType: 'post',
    contentType: present(installation.contentType),
    channelID: post.channelID,
    ...(withChannel && { channel: installationRecord(state, reader, installation) as Post['channel'] }),
    contents: post.contents,
    ...(author && { author: userRecord(author, reader.person) }),
    authorID: post.authorID,
    source: sourceOf(state, reader, post),
    ...(post.original && {
      original: {
        id: post.original.id,
        ...(original && { channel: installationRecord(state, reader, original) as Post['channel'] }),
      },
    }),
    published: post.published,
    unpublished: post.unpublished,
    updated: post.updated,
    notificationChannels: post.notificationChannels,
    campaignId: post.campaignId,
    rights: mayEdit ? ['MODIFY', 'DELETE'] : [],
    highlightingAllowed: settings.highlighting,
    highlighted: post.highlighted,
    likingAllowed: settings.liking,
    likingEnabled: post.likingEnabled,
    likes: likesOf(reader, post.likes),
    commentingAllowed: settings.commenting,
    commentingEnabled: post.commentingEnabled,
    comments: {
      total: countComments(state, post),
      rights: canComment(state, reader, post) ? ['CREATE'] : [],
    },
    acknowledgingAllowed: settings.acknowledging,
    acknowledgingEnabled: post.acknowledgingEnabled,
    acknowledgements: {
      isAcknowledged: post.acknowledgements.some(({ userID }) => userID === reader.person?.id),
      ...(mayEdit && { total: post.acknowledgements.length }),
    },
    sharingAllowed: settings.sharing,
    sharingEnabled: post.sharingEnabled,
    sharingURLs: post.sharingURLs,
    links: postLinks(state, reader, post),
  };
}

/** The source of a collection contains its posts. That of a post in a collection contains the collection. */
function sourceOf(state: DemoState, reader: Reader, { source }: StoredPost): Post['source'] {
  const { childrenIDs, parentID } = source?.collection ?? {};
  // An id without a post becomes an empty array, which `flatMap` drops, and posts the reader may
  // not see are filtered out. A collection can therefore show fewer posts than it has ids.
  const find = (ids: readonly string[] = []) =>
    ids.flatMap(id => state.posts.get(id) ?? []).filter(post => canSeePost(state, reader, post));
  // Each child is a full record, so this function runs again for it and looks up its parent, the
  // collection.
  const children = childrenIDs && { data: find(childrenIDs).map(post => postRecord(state, reader, post)) };
  // The parent is built from a copy without its source, which ends the recursion. For collection A
  // with post B, A contains B, B contains A, and that inner A contains no further posts.
  const [parent] = find(parentID ? [parentID] : []).map(post =>
    postRecord(state, reader, { ...post, source: undefined }),
  );
  // A post without a source gives undefined. Otherwise the stored ids stay in the collection, next
  // to the records found for them.
  return (
    source && {
      ...source,
      ...(source.collection && { collection: { ...source.collection, children, parent } }),
    }
  );
}

/**
 * Reduces the list of ids to a number and the reader's own state, so who liked something is not
 * sent. A signed-out reader gets the total with `isLiked` false.
 */
export const likesOf = ({ person }: Reader, likes: string[]) => ({
  total: likes.length,
  isLiked: person !== undefined && likes.includes(person.id),
});

/**
 * Needs a signed-in reader, commenting switched on for the post, and commenting allowed by the
 * channel. If the channel forbids it later, the post's own switch no longer has an effect.
 */
export function canComment(state: DemoState, { person }: Reader, post: StoredPost): boolean {
  return Boolean(
    person && post.commentingEnabled && state.installations.get(post.channelID)?.channel?.commenting,
  );
}

/**
 * Follows the same three conditions as `canComment`, with the settings for likes.
 */
export function canLike(state: DemoState, { person }: Reader, post: StoredPost): boolean {
  return Boolean(person && post.likingEnabled && state.installations.get(post.channelID)?.channel?.liking);
}

function countComments(state: DemoState, post: StoredPost): number {
  let count = 0;
  for (const comment of state.comments.values()) {
    // Replies are not counted here, as each comment's record has its own total for them. A post
    // with two published comments and three replies gives 2.
    if (comment.postID === post.id && !comment.parentID && comment.published) count++;
  }
  return count;
}

function postLinks(state: DemoState, reader: Reader, post: StoredPost): PostLinks {
  const { person } = reader;
  // Each link below is an action or a view for a person, so signed-out readers get an empty
  // object.
  if (!person) return {};
  const path = `/api/posts/${post.id}`;
  // Bookmarks are kept in one list for all people, so both ids have to match. The result decides
  // between the links of an existing bookmark and the link that creates one.
  const bookmark = state.bookmarks.find(({ userID, postID }) => userID === person.id && postID === post.id);
  const isLiked = post.likes.includes(person.id);
  // `like` and `unlike` exclude each other, and both are missing if liking is off. A translation
  // is offered only if the post has no contents under the reader's locale.
  return {
    ...(canLike(state, reader, post) &&
      (isLiked ? { unlike: link('DELETE', `${path}/likes`) } : { like: link('POST', `${path}/likes`) })),
    ...(bookmark
      ? {
          bookmark: link('GET', `/api/bookmarks/${bookmark.id}`),
          delete_bookmark: link('DELETE', `/api/bookmarks/${bookmark.id}`),
        }
      : {
          create_bookmark: link('POST', '/api/bookmarks', {
            targetID: { value: post.id, required: true },
            targetType: { value: 'post', required: true },
          }),
        }),
    accessors: link('GET', `${path}/accessors`),
    ...(!(userLocale(state, person) in post.contents) && { translate: link('GET', `${path}/translation`) }),
  };
}
