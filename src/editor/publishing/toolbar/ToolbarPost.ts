/** The post as the toolbar reads it. A new post has only its channel. */
import type { Channel, NewsContentType, Post, Timestamp } from '~/foundation/server/records';

export interface ToolbarChannel extends Partial<Omit<Channel, 'published'>> {
  published?: boolean | Timestamp;
  type?: NewsContentType;
}

export interface ToolbarPost extends Partial<Omit<Post, 'channel'>> {
  channel?: ToolbarChannel;
}

const channelDefaults = {
  commentingAllowed: 'commentingAllowed',
  commentingEnabled: 'commentingEnabledDefault',
  likingAllowed: 'likingAllowed',
  likingEnabled: 'likingEnabledDefault',
  acknowledgingAllowed: 'acknowledgingAllowed',
  acknowledgingEnabled: 'acknowledgingEnabledDefault',
  sharingAllowed: 'sharingAllowed',
  sharingEnabled: 'sharingEnabledDefault',
  highlightingAllowed: 'highlightingAllowed',
  highlighted: 'highlightingEnabledDefault',
} as const;

/** Writes the channel's value into each interaction field that the post leaves open. */
export function resolveInteractionFields(post: ToolbarPost) {
  for (const field of Object.keys(channelDefaults) as (keyof typeof channelDefaults)[])
    if (typeof post[field] !== 'boolean') post[field] = post.channel?.[channelDefaults[field]];
}
