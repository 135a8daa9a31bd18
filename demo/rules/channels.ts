/** Which channels a person follows, and which posts they hold. */
import type { Id } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import type { DemoState, StoredInstallation, StoredMenuItem, StoredPost } from '../state';
import { canSee, isPublished } from './rights';
import { installationsBelow } from './unread';

/** Somebody who never chose follows every channel; some cannot be left. */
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

/** The published posts of some channels, newest first. */
export const postsOf = (state: DemoState, channelIDs: readonly Id[]): StoredPost[] =>
  [...state.posts.values()]
    .filter(post => channelIDs.includes(post.channelID) && isPublished(post))
    .sort(newestFirst);
