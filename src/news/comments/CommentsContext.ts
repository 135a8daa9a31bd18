/** What a list of comments tells everything that is rendered inside it. */
import { createContext } from 'react';
import type { Id } from '~/foundation/server/records';

interface CommentsContextValue {
  /** Names and pictures lead to profiles. */
  linkProfiles: boolean;
  /** Each comment names the post it belongs to. */
  showPostLinks: boolean;
  /** What to bring into view: one of the comments, all of them, or the form for a new one. */
  focusTarget?: Id | 'stream' | 'create';
}

export const CommentsContext = createContext<CommentsContextValue>({
  linkProfiles: true,
  showPostLinks: true,
});
