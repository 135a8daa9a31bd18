/** Holds the place of the comments below a post as the newer pages show them. */
import type { Comment } from '~/foundation/server/records';
import type { PagedQuery } from '~/foundation/state/queries/usePagedQuery';

export interface CommentSectionProps {
  data: PagedQuery<Comment>;
  parentId: string;
  parentType: 'post' | 'comment';
  showPostLinks?: boolean;
  /** Offers to write the first comment. */
  allowEmpty?: boolean;
  sort: 'asc' | 'desc';
  /** Scrolled to: "stream" for the comments, "create" for the form, or the id of a comment. */
  focusTarget?: string;
}

export const CommentSection = (_: CommentSectionProps) => null;
