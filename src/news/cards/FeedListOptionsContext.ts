/** Options that a list of posts passes to its cards. */
import { createContext } from 'react';

export interface FeedListOptions {
  /** Which cards show a large picture or video. By default each post's layout decides. */
  bigMedia?: 'all' | 'first' | 'none';
  /** Whether each card shows its channel. */
  perPostChannelLinks: boolean;
  channelHeadlines: boolean;
  /** Whether a channel with further posts links to them. */
  showArchiveLink: boolean;
}

export const defaultFeedListOptions: FeedListOptions = {
  perPostChannelLinks: false,
  channelHeadlines: true,
  showArchiveLink: true,
};

export const FeedListOptionsContext = createContext(defaultFeedListOptions);
