/** What a feed renderer is told by the page or widget that owns it, and what it is handed to render. */
import type { Channel, EntityList, Post } from '~/foundation/server/records';

/** Channels with their latest posts, a flat list of posts, or one post in full. */
export type FeedRendererType = 'dashboard' | 'posts' | 'postView';

export interface FeedRendererOptions {
  /** Takes the root element. */
  parent: HTMLElement;
  type?: FeedRendererType;
  /** The pages hold channels also where the type is not "dashboard". */
  postsWithChannel?: boolean;
  /** Posts show the channel they are listed under, not their own. */
  forceParentChannel?: boolean;
  /** False: the owner places the root element. */
  autoInsertIntoDOM?: boolean;
  /** Always the first child of the root. */
  firstFeedItem?: HTMLElement | null;
  /** A channel without posts ends the page with the blank slate. */
  cancelOnEmptyChannel?: boolean;
  useChannelHeadlines?: boolean;
  useArchiveLink?: boolean;
  usePostCount?: boolean;
  useFirstPostEnlarging?: boolean;
  useGeneralPostEnlarging?: boolean;
  /** No counters, badges to acknowledge or actions. */
  noInteractions?: boolean;
  noAuthor?: boolean;
  /** Cards of picture channels stand two in a row. */
  allowSmallPicturePosts?: boolean;
  perPostChannelLinks?: boolean;
  listenForPostsChanges?: boolean;
  /** Everything at once, else one card per frame. */
  useSynchronousRendering?: boolean;
  preventPostCaching?: boolean;
  noCollectionInfo?: boolean;
}

export const defaultOptions = {
  type: 'dashboard' as FeedRendererType,
  autoInsertIntoDOM: true,
  useChannelHeadlines: true,
};

/** One response of the server. Entries may be missing. */
export type FeedPage = Partial<Omit<EntityList<Post | Channel>, 'data'>> & {
  data?: (Post | Channel | null | undefined)[] | null;
};

export interface RenderedPost {
  /** What the card was built from. */
  data: Post;
  /** Kept apart, because records of changed posts may come without it. */
  channel: Channel;
  el: HTMLElement;
  /** The post's place in its page. */
  pIdx: number;
  /** Its place in the whole list. */
  gIdx: number;
}
