/** What a list of posts tells its cards. */
import { createContext } from 'react';

export interface FeedListOptions {
  /** Which cards show their picture or video large. Without it, each post's layout decides. */
  bigMedia?: 'all' | 'first' | 'none';
  /** Each card names its channel. */
  perPostChannelLinks: boolean;
  channelHeadlines: boolean;
  /** A channel with more posts than it shows links to the others. */
  showArchiveLink: boolean;
}

export const defaultFeedListOptions: FeedListOptions = {
  perPostChannelLinks: false,
  channelHeadlines: true,
  showArchiveLink: true,
};

export const FeedListOptionsContext = createContext(defaultFeedListOptions);
