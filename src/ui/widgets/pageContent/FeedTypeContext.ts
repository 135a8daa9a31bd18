/** Passes the current kind of feed from a news page to its content, and the function that changes it. */
import { createContext } from 'react';
import type { FeedType } from '~/foundation/server/session/user';

interface FeedTypeSetting {
  /** Undefined until the page has decided. */
  feedType?: FeedType;
  setFeedType: (feedType: FeedType) => void;
}

export const FeedTypeContext = createContext<FeedTypeSetting>({ setFeedType: () => undefined });
