/** Creates, saves, moves and deletes posts, and notifies readers again. */
import type { Api } from '../http/api';
import type { UserCall } from '../http/call';
import { accessDenied, invalidParameter, missingParameter } from '../http/errors';
import { newId } from '../ids';
import { notifyReaders } from '../rules/notifications';
import { canEditPost, isPublished } from '../rules/rights';
import { channelForWriting, savePost } from '../rules/saving';
import { type StoredPost, stamp } from '../state';
import { postRecord } from '../views/posts';
import { findPost } from './posts';

/**
 * The right to edit decides here, not the authorship alone, so the name is narrower than the test.
 */
function findOwn(call: UserCall): StoredPost {
  const post = findPost(call, call.param('id'));
  if (!canEditPost(call.state, call.reader, post)) throw accessDenied();
  return post;
}

export function editingRoutes(api: Api) {
  api.user('POST', '/api/channels/:id/articles', call => {
    const { state, reader, me } = call;
    const { id: channelID, channel, visibleInPublicArea } = channelForWriting(call, call.param('id'));
    if (call.body.contents === undefined) throw missingParameter('contents');
    const now = stamp(state);
    // The post starts with the settings of its channel and without contents, and savePost then
    // applies the request to it. Sharing needs both the channel's setting and its visibility in
    // the public area.
    const post: StoredPost = {
      id: newId(),
      channelID,
      contents: {},
      authorID: me.id,
      created: now,
      updated: now,
      notificationChannels: channel?.notifications,
      highlighted: false,
      likingEnabled: channel?.liking ?? false,
      commentingEnabled: channel?.commenting ?? false,
      acknowledgingEnabled: false,
      sharingEnabled: !!channel?.sharing && !!visibleInPublicArea,
      likes: [],
      acknowledgements: [],
      visits: 0,
    };
    savePost(call, post);
    // Stored only after savePost has succeeded, so an invalid request leaves no half-finished
    // post.
    state.posts.set(post.id, post);
    if (post.notificationChannels?.length) notifyReaders(state, post);
    return postRecord(state, reader, post);
  });

  api.user('POST', '/api/posts/:id', call => {
    const post = findOwn(call);
    const target = call.text('channelID');
    // Naming the current channel does not count as a move, so channel stays undefined and the
    // right to write there is not asked for again.
    const channel = target && target !== post.channelID ? channelForWriting(call, target) : undefined;
    const present = call.state.installations.get(post.channelID);
    // A post can move only between channels with the same type of content. This is checked before
    // savePost, so a refused move leaves the post as it was.
    if (channel && channel.contentType !== present?.contentType) throw invalidParameter('channelID');
    // Must be read before savePost, which may change the publication. Readers are then notified
    // when the post was not public before, but not after each correction of a published one.
    const wasPublished = isPublished(post);
    savePost(call, post);
    if (channel) post.channelID = channel.id;
    if (!wasPublished && post.notificationChannels?.length) notifyReaders(call.state, post);
    return postRecord(call.state, call.reader, post);
  });

  api.user('DELETE', '/api/posts/:id', call => {
    const { id } = findOwn(call);
    const { posts, comments } = call.state;
    posts.delete(id);
    call.state.bookmarks = call.state.bookmarks.filter(({ postID }) => postID !== id);
    // Comments cannot outlive their post, because the check for moderators throws if the post is
    // missing. Deleting entries of a Map while looping over it is allowed.
    for (const comment of comments.values()) if (comment.postID === id) comments.delete(comment.id);
  });

  api.user('POST', '/api/posts/:id/notifications', call => {
    const post = findOwn(call);
    if (!call.texts('notificationChannels')?.length) throw missingParameter('notificationChannels');
    notifyReaders(call.state, post);
  });
}
