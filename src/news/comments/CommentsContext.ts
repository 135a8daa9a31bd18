/** Options that a list of comments passes to its comments and replies. */
import { createContext } from 'react';
import type { Id } from '~/foundation/server/records';

interface CommentsContextValue {
  /** Links names and pictures to profiles. */
  linkProfiles: boolean;
  /** Shows the post that each comment belongs to. */
  showPostLinks: boolean;
  /** What to scroll to: a comment, the comment list, or the form for a new one. */
  focusTarget?: Id | 'stream' | 'create';
}

export const CommentsContext = createContext<CommentsContextValue>({
  linkProfiles: true,
  showPostLinks: true,
});
