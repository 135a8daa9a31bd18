/** The fields of posts and channels that bulk operations use. */
import type { Channel, Post } from '~/foundation/server/records';

export type BulkPost = Pick<Post, 'id'> & Partial<Omit<Post, 'channel'>>;
export type BulkChannel = Partial<Pick<Channel, 'id' | 'contentType' | 'notificationChannelsAllowed'>>;

/** The selection can contain empty entries. */
export type PostSelection = readonly (BulkPost | null | undefined)[] | null | undefined;

export const getSelectedPosts = (selection: PostSelection): BulkPost[] =>
  selection?.filter(post => !!post) ?? [];
