/** The date of a comment. "Today" and "Yesterday" are updated when the user returns to the app. */
import { useReducer } from 'react';
import { useAppVisibility } from '../../posts/useAppVisibility';
import type { CommentModel } from '../CommentModel';

export function CommentDate({ comment }: { comment: CommentModel }) {
  const [, refresh] = useReducer((count: number) => count + 1, 0);
  useAppVisibility('resume', refresh);
  return <span className="published">{comment.creationDate}</span>;
}
