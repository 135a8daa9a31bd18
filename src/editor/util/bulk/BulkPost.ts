/** Posts and channels as the bulk operations read them. */
import type { Channel, Post } from '~/foundation/server/records';

export type BulkPost = Pick<Post, 'id'> & Partial<Omit<Post, 'channel'>>;
export type BulkChannel = Partial<Pick<Channel, 'id' | 'contentType' | 'notificationChannelsAllowed'>>;

/** A selection may have gaps. */
export type PostSelection = readonly (BulkPost | null | undefined)[] | null | undefined;

export const getSelectedPosts = (selection: PostSelection): BulkPost[] =>
  selection?.filter(post => !!post) ?? [];
