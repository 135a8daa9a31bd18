/** Options and data of `FeedRenderer`. */
import type { Channel, EntityList, Post } from '~/foundation/server/records';

/** Channels with their latest posts, a list of posts, or a single post in full. */
export type FeedRendererType = 'dashboard' | 'posts' | 'postView';

export interface FeedRendererOptions {
  /** The root element is appended to it. */
  parent: HTMLElement;
  type?: FeedRendererType;
  /** The pages contain channels even if the type is not "dashboard". */
  postsWithChannel?: boolean;
  /** Posts show the channel they are listed under instead of their own. */
  forceParentChannel?: boolean;
  /** If false, the owner inserts the root element itself. */
  autoInsertIntoDOM?: boolean;
  /** Always stays the first child of the root element. */
  firstFeedItem?: HTMLElement | null;
  /** Stops at a channel without posts and shows the blank slate. */
  cancelOnEmptyChannel?: boolean;
  useChannelHeadlines?: boolean;
  useArchiveLink?: boolean;
  usePostCount?: boolean;
  useFirstPostEnlarging?: boolean;
  useGeneralPostEnlarging?: boolean;
  /** Hides counters, acknowledge badges and actions. */
  noInteractions?: boolean;
  noAuthor?: boolean;
  /** Shows the cards of picture channels in rows of two. */
  allowSmallPicturePosts?: boolean;
  perPostChannelLinks?: boolean;
  listenForPostsChanges?: boolean;
  /** Renders everything at once instead of one card per frame. */
  useSynchronousRendering?: boolean;
  preventPostCaching?: boolean;
  noCollectionInfo?: boolean;
}

export const defaultOptions = {
  type: 'dashboard' as FeedRendererType,
  autoInsertIntoDOM: true,
  useChannelHeadlines: true,
};

/** A response of the server. Entries can be missing. */
export type FeedResponse = Partial<Omit<EntityList<Post | Channel>, 'data'>> & {
  data?: (Post | Channel | null | undefined)[] | null;
};

export interface RenderedPost {
  /** The record from which the card was rendered. */
  data: Post;
  /** Stored separately, because the records of changed posts may not include it. */
  channel: Channel;
  el: HTMLElement;
  /** Index in its page. */
  pIdx: number;
  /** Index in the whole list. */
  gIdx: number;
}
