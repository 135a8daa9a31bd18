/** Finds the channels that a person follows, and the posts of channels. */
import type { Id } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import type { DemoState, StoredInstallation, StoredMenuItem, StoredPost } from '../state';
import { canSee, isPublished } from './rights';
import { installationsBelow } from './unread';

/** Until a person changes their selection, they follow all channels. Some channels cannot be unfollowed. */
export function isFollowed({ person }: Reader, channel: StoredInstallation): boolean {
  if (!person?.channelIDs || channel.channel?.forced) return true;
  return person.channelIDs.includes(channel.id);
}

export function channelsOfPage(state: DemoState, reader: Reader, page: StoredMenuItem): StoredInstallation[] {
  return installationsBelow([page])
    .map(id => state.installations.get(id))
    .filter(channel => channel?.pluginID === 'news')
    .filter(channel => channel !== undefined)
    .filter(channel => canSee(state, reader, channel) && isFollowed(reader, channel));
}

const newestFirst = (one: StoredPost, other: StoredPost) =>
  (other.published ?? '').localeCompare(one.published ?? '') || other.id.localeCompare(one.id);

/** Returns the published posts of the channels, newest first. */
export const postsOf = (state: DemoState, channelIDs: readonly Id[]): StoredPost[] =>
  [...state.posts.values()]
    .filter(post => channelIDs.includes(post.channelID) && isPublished(post))
    .sort(newestFirst);
