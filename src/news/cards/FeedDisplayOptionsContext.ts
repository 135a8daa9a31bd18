/** Options that the news stage passes to the card parts in its slides. */
import { createContext } from 'react';
import type { PostVideo } from '~/ui/media/video/PostVideo';

interface FeedDisplayOptions {
  showChannelNames: boolean;
  showKicker: boolean;
  showTeaser: boolean;
  showSocialActions: boolean;
  renderStaticForSingleEntry: boolean;
  /** Called for each mounted player, so that a carousel can stop it. */
  registerVideo?: (video: PostVideo) => void;
  onVideoStartPlaying?: () => void;
}

const defaultFeedDisplayOptions: FeedDisplayOptions = {
  showChannelNames: false,
  showKicker: true,
  showTeaser: false,
  showSocialActions: false,
  renderStaticForSingleEntry: true,
};

export const FeedDisplayOptionsContext = createContext(defaultFeedDisplayOptions);
