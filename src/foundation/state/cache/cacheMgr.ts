/**
 * `we.cacheMgr`: the record cache of the older screens. It keeps one object per user, group or post, so that saving a
 * newer record updates it everywhere. Posts are also copied to the state container.
 */
import { App } from '../../app/App';
import { Emitter } from '../../app/Emitter';
import { zura } from '../../app/zura';
import type { Channel, Conversation, Group, Post, User } from '../../server/records';
import { clearPostCache, removePost, selectPost, updatePost } from '../store/posts';
import { store } from '../store/store';

interface CacheEvents {
  /** Usually the post's id. */
  postsChanged: unknown;
}
type ById<T> = Map<string, T>;
type PostKeys = Partial<Pick<Post, 'id' | 'externalID'>>;

/**
 * Matches only at the end and in any case: "ext-PUBLIC" becomes "ext", while "public-ext" stays as
 * it is.
 */
const publicEnding = /-public$/i;

class CacheMgr extends Emitter<CacheEvents> {
  private readonly users: ById<User> = new Map();
  private readonly groups: ById<Group> = new Map();
  /**
   * One post can be filed under up to three keys: its id, its external id and the latter without
   * its public ending. The number of entries is therefore not the number of posts.
   */
  private readonly posts: ById<Post> = new Map();
  private readonly views: ById<object> = new Map();
  private readonly channelLists: ById<unknown> = new Map();
  private readonly channels: ById<Channel> = new Map();
  /**
   * Installation id first, then conversation id.
   */
  private readonly conversations: ById<ById<Conversation>> = new Map();
  private readonly images = new Set<string>();

  /**
   * Empties one map only. For posts, the store keeps its records and `getPost` still finds them
   * there; `cleanPosts` empties both.
   */
  cleanCache(
    kind: 'users' | 'groups' | 'posts' | 'views' | 'channelLists' | 'channels' | 'conversations' | 'images',
  ) {
    this[kind].clear();
  }

  /**
   * A new user is copied, so later changes to the caller's object do not reach the cache; the
   * caller gets its own object back, not the copy. From the second save on, the held object is
   * updated in place.
   */
  saveUser(user: User): User | null {
    if (!user?.id) return null;
    const held = this.users.get(user.id);
    if (held) return held === user ? held : we.util.common.replaceObject(held, user);
    this.users.set(user.id, we.util.common.copy(user));
    return user;
  }

  getUser(id: string): User | null {
    return this.users.get(id) ?? null;
  }

  saveGroup(group: Group): Group | null {
    if (!group?.id) return null;
    const held = this.groups.get(group.id);
    if (held) return held === group ? held : we.util.common.replaceObject(held, group);
    // Unlike a user, a new group is not copied: the caller's object itself becomes the shared one.
    this.groups.set(group.id, group);
    return group;
  }

  getGroup(id: string): Group | null {
    return this.groups.get(id) ?? null;
  }

  /** Returns the object that all screens share for this post. */
  savePost(post: Post): Post | null {
    if (!post?.id && !post?.externalID) return null;
    // Has to be looked up before the dispatch below, after which the store may return the new
    // record and the object that screens hold could be missed.
    const shared = this.findPost(post);
    // An object already in use wins over the new record, which becomes the shared one only if the
    // post is unknown under both ids.
    const held = this.posts.get(post.id) ?? this.posts.get(post.externalID ?? '') ?? shared ?? post;
    store.dispatch(updatePost(post));
    // The map and the store may hold different objects for one post, and screens may use either,
    // so both get the new contents. The set avoids doing it twice when they are the same object.
    for (const known of new Set([held, shared]))
      if (known && known !== post) we.util.common.replaceObject(known, post);
    // Runs after the replacement, because the object is filed under the ids it has now.
    this.keepPost(held);
    return held;
  }

  /** By id or external id. The record in the state container takes precedence. */
  getPost(id?: string): Post | null {
    if (!id) return null;
    return selectPost(store.getState(), id) ?? this.posts.get(id) ?? null;
  }

  removePost(post: PostKeys): true | null {
    const found = this.findPost(post);
    if (!found) return null;
    store.dispatch(removePost(found));
    for (const id of [post.id, post.externalID]) if (id) this.posts.delete(id);
    return true;
  }

  /**
   * Both places are emptied, since `getPost` falls back from the store to the map and would
   * otherwise still find the posts.
   */
  cleanPosts() {
    store.dispatch(clearPostCache());
    this.posts.clear();
  }

  /** Notifies feeds and bookmark lists, asynchronously, to render the post again. */
  dispatchPostsChanged(data?: unknown) {
    this.emitAsync('postsChanged', data);
  }

  saveView<T extends object>(kind: string, id: string, view: T): T | null {
    if (!kind || !id || !view) return null;
    // Kind and id form one key, such as "feed-7", so different kinds can use the same id.
    this.views.set(`${kind}-${id}`, view);
    return view;
  }

  /**
   * The type is only asserted: the caller must ask for the type that was saved under this kind and
   * id.
   */
  getView<T extends object>(kind: string, id: string): T | null {
    return (this.views.get(`${kind}-${id}`) as T | undefined) ?? null;
  }

  saveChannelList<T>(key: string, list: T): T | null {
    if (!key || !list) return null;
    this.channelLists.set(key, list);
    return list;
  }

  getChannelList<T>(key: string): T | null {
    return (this.channelLists.get(key) as T | undefined) ?? null;
  }

  saveChannel(id: string, channel: Channel): Channel | null {
    if (!id || !channel) return null;
    // Articles are left out of the cached channel, so `getChannel` never returns them. The result
    // is the cached copy, not the caller's object, and a later save puts a new copy in its place
    // instead of updating this one.
    const { articles, ...rest } = channel;
    const kept = we.util.common.copy(rest);
    this.channels.set(id, kept);
    return kept;
  }

  getChannel(id: string): Channel | null {
    return this.channels.get(id) ?? null;
  }

  /** Returns the URL if it is new, or null if the image was loaded before. */
  cacheImage(url: string): string | null {
    if (this.images.has(url)) return null;
    // Registered as soon as it is asked for, so a second request gets null even if the image is
    // still loading.
    this.images.add(url);
    return url;
  }

  imageCached(url?: string | null): boolean {
    return !!url && this.images.has(url);
  }

  saveConversation(conversation: Conversation, installationId: string) {
    if (!conversation?.id || !installationId) return;
    const known = this.conversations.get(installationId);
    if (known) known.set(conversation.id, conversation);
    else this.conversations.set(installationId, new Map([[conversation.id, conversation]]));
  }

  removeConversation(conversationId: string, installationId: string) {
    this.conversations.get(installationId)?.delete(conversationId);
  }

  getConversation(conversationId: string, installationId: string): Conversation | null {
    return this.conversations.get(installationId)?.get(conversationId) ?? null;
  }

  /**
   * The array is new and may be changed freely, but the conversations in it are the cached
   * objects.
   */
  getConversations(installationId?: string): Conversation[] {
    return [...(this.conversations.get(installationId ?? '')?.values() ?? [])];
  }

  /** Conversations created on this device that the backend does not have yet. */
  getTemporaryConversations(installationId: string): Conversation[] {
    return this.getConversations(installationId).filter(({ id }) => id.includes('new-'));
  }

  cleanConversations(installationId: string) {
    this.conversations.delete(installationId);
  }

  private findPost({ id, externalID }: PostKeys): Post | null {
    return this.getPost(id) ?? this.getPost(externalID);
  }

  private keepPost(post: Post) {
    const { id, externalID } = post;
    if (id) this.posts.set(id, post);
    if (!externalID) return;
    this.posts.set(externalID, post);
    // With the option on, "ext-PUBLIC" can also be found as "ext".
    if (!App.getWhitelabelOption('velmarkAdjustments') || !publicEnding.test(externalID)) return;
    const privateID = externalID.replace(publicEnding, '');
    // A post that is already known under the short id keeps it.
    if (!this.getPost(privateID)) this.posts.set(privateID, post);
  }
}

export const cacheMgr = new CacheMgr();

declare global {
  interface We {
    cacheMgr: CacheMgr;
  }
}
zura.deploy('we.cacheMgr', () => cacheMgr);
