/** Each comment has its own entry in the query cache, which all views use. */
import type { InfiniteData } from '@tanstack/react-query';
import type { Comment, Id } from '~/foundation/server/records';
import type { ListPage } from '~/foundation/state/queries/usePagedQuery';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import { keepOwnLikes } from '../social/ownLikes';

export function cacheComment(comment: Comment) {
  queryClient.setQueryData([NewsQueryKey.SINGLE_COMMENT, comment.id], comment);
}

export const cacheComments = ({ data = [] }: ListPage<Comment>, requested?: number) =>
  data.map(comment => keepOwnLikes(comment, requested)).forEach(cacheComment);

/** Also updates the number of replies in the parent comment. */
export function cacheReplies(parentId: Id, page: ListPage<Comment>, requested?: number) {
  queryClient.setQueryData<Comment>(
    [NewsQueryKey.SINGLE_COMMENT, parentId],
    parent => parent && { ...parent, comments: { ...parent.comments, ...page } as Comment['comments'] },
  );
  cacheComments(page, requested);
}

export function changeComment(id: Id, changes: Partial<Comment>) {
  queryClient.setQueryData<Comment>(
    [NewsQueryKey.SINGLE_COMMENT, id],
    comment => comment && { ...comment, ...changes },
  );
}

type CommentPage = ListPage<Comment>;

const getThreadKey = (parentID: Id, isReply: boolean) => [
  isReply ? NewsQueryKey.SUB_COMMENTS_LIST : NewsQueryKey.POST_COMMENTS_LIST,
  parentID,
];

export const getListedComments = (parentID: Id, isReply: boolean): Comment[] =>
  queryClient
    .getQueryData<InfiniteData<CommentPage>>(getThreadKey(parentID, isReply))
    ?.pages.flatMap(({ data = [] }) => data) ?? [];

export const reloadThread = (parentID: Id, isReply: boolean) =>
  void queryClient.invalidateQueries({ queryKey: getThreadKey(parentID, isReply) });

/** Updates the loaded pages of the comment's thread and the parent's number of replies. */
function changeThread(
  { parentID, parentType }: Comment,
  difference: number,
  change: (comments: Comment[], pageIndex: number) => Comment[],
) {
  const isReply = parentType === 'comment';
  const queryKey = getThreadKey(parentID, isReply);
  queryClient.setQueryData<InfiniteData<CommentPage>>(queryKey, cached => {
    if (!cached) return undefined;
    const pages = cached.pages.map((page, index) => ({
      ...page,
      data: change(page.data ?? [], index),
      total: page.total + difference,
    }));
    return { ...cached, pages };
  });
  if (isReply)
    queryClient.setQueryData<Comment>([NewsQueryKey.SINGLE_COMMENT, parentID], parent => {
      const total = Math.max(0, (parent?.comments?.total ?? 0) + difference);
      return parent && { ...parent, comments: { ...parent.comments, total } as Comment['comments'] };
    });
  void queryClient.invalidateQueries({ queryKey });
  void queryClient.invalidateQueries({ queryKey: [NewsQueryKey.USER_COMMENTS_LIST] });
}

/** Adds a new comment at the top of its thread immediately. The thread is reloaded as well. */
export function addListedComment(comment: Comment) {
  cacheComment(comment);
  changeThread(comment, 1, (comments, pageIndex) => (pageIndex ? comments : [comment, ...comments]));
}

/** Removes a deleted comment from its thread immediately. */
export const dropListedComment = (comment: Comment) =>
  changeThread(comment, -1, comments => comments.filter(({ id }) => id !== comment.id));

/** After a comment was hidden or shown: it stays in the list until this is loaded again, so that it can be changed back. */
export function countListedComment({ rootID }: Comment, difference: number) {
  queryClient.setQueryData<InfiniteData<CommentPage>>(
    [NewsQueryKey.POST_COMMENTS_LIST, rootID],
    cached =>
      cached && {
        ...cached,
        pages: cached.pages.map(page => ({ ...page, total: page.total + difference })),
      },
  );
}
