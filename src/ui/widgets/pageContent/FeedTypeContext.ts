/** Through this a news page tells its content which kind of feed it shows, and hears when the user wants the other. */
import { createContext } from 'react';
import type { FeedType } from '~/foundation/server/session/user';

interface FeedTypeSetting {
  /** Unset until the page has decided. */
  feedType?: FeedType;
  setFeedType: (feedType: FeedType) => void;
}

export const FeedTypeContext = createContext<FeedTypeSetting>({ setFeedType: () => undefined });
