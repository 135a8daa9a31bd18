/** The post fields used by the toolbar. A new post only has a channel. */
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

/** Sets each interaction field that the post does not define to the channel's value. */
export function resolveInteractionFields(post: ToolbarPost) {
  for (const field of Object.keys(channelDefaults) as (keyof typeof channelDefaults)[])
    if (typeof post[field] !== 'boolean') post[field] = post.channel?.[channelDefaults[field]];
}
