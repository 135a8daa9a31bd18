/** Each comment has its own entry in the query cache, from which every view of it renders. */
import type { Comment, Id } from '~/foundation/server/records';
import type { ListPage } from '~/foundation/state/queries/usePagedQuery';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';

export function cacheComment(comment: Comment) {
  queryClient.setQueryData([NewsQueryKey.SINGLE_COMMENT, comment.id], comment);
}

export const cacheComments = ({ data = [] }: ListPage<Comment>) => data.forEach(cacheComment);

/** The parent learns its number of replies from their page. */
export function cacheReplies(parentId: Id, page: ListPage<Comment>) {
  queryClient.setQueryData<Comment>(
    [NewsQueryKey.SINGLE_COMMENT, parentId],
    parent => parent && { ...parent, comments: { ...parent.comments, ...page } as Comment['comments'] },
  );
  cacheComments(page);
}

export function changeComment(id: Id, changes: Partial<Comment>) {
  queryClient.setQueryData<Comment>(
    [NewsQueryKey.SINGLE_COMMENT, id],
    comment => comment && { ...comment, ...changes },
  );
}
