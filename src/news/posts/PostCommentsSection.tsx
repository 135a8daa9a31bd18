/** The comments of a post, if the user may see them. */
import { useEffect, useEffectEvent, useState } from 'react';
import { App } from '~/foundation/app/App';
import type { Comment, Id, Post } from '~/foundation/server/records';
import type { PagedQuery } from '~/foundation/state/queries/usePagedQuery';
import { NewsQueryKey } from '~/foundation/state/store/newsQueries';
import { queryClient } from '~/foundation/state/store/queryClient';
import { CommentPlaceKeeper } from '../comments/CommentPlaceKeeper';
import { CommentSection, getCommentSort } from '../comments/CommentSection';
import { isCommentBegun as isBegun } from '../comments/drafts';
import { abortOnAction } from '../comments/holdInView';
import { canComment } from '../models/postState';
import { getListedComments } from '../queries/cacheComments';
import { findParentComment, useCommentReplies, usePost, usePostComments } from '../queries/newsHooks';

export const hasComments = (post?: Post): boolean => !App.isPublic && !!post && canComment(post);

/** Whether somebody has begun a comment, a reply or an edit here, which must not vanish while they write. */
export function isCommentBegun(post?: Post): boolean {
  if (!post || !queryClient.getQueryData([NewsQueryKey.POST_COMMENTS_LIST, post.id])) return false;
  const ids = getListedComments(post.id, false).flatMap(({ id }) => [
    id,
    ...getListedComments(id, true).map(reply => reply.id),
  ]);
  return isBegun([post.id, ...ids]);
}

/** How many pages are loaded to show an older comment, such as that of a notification. */
const MAX_TARGET_PAGES = 5;

/** Loads further pages of a thread until the comment is listed. */
async function loadUntilListed(
  id: Id,
  { canFetchMore, fetchMore, refetch }: PagedQuery<Comment>,
  getListed: () => Comment[],
  signal: AbortSignal,
) {
  let hasMore = canFetchMore;
  const isMissing = () => !signal.aborted && !getListed().some(comment => comment.id === id);
  // While a cached list is refreshed, no further page is loaded.
  if (hasMore && isMissing()) await refetch({ cancelRefetch: false });
  for (let page = 0; hasMore && page < MAX_TARGET_PAGES && isMissing(); page++) {
    const { length } = getListed();
    // A failure is shown once: after it, only the user tries again.
    hasMore = (await fetchMore()) && getListed().length > length;
  }
}

/** Loads older replies until the target is shown, which then scrolls to itself. */
function TargetReplies({ parentId, target }: { parentId: Id; target: Id }) {
  const replies = useCommentReplies(parentId);
  const isLoaded = !!replies.data;
  const load = useEffectEvent((signal: AbortSignal) =>
    loadUntilListed(target, replies, () => getListedComments(parentId, true), signal),
  );
  useEffect(() => {
    if (!isLoaded) return;
    const search = new AbortController();
    void load(search.signal);
    return () => search.abort();
  }, [isLoaded]);
  return null;
}

interface PostCommentsSectionProps {
  postId: string;
  focusTarget?: string;
}

export function PostCommentsSection({ postId, focusTarget }: PostCommentsSectionProps) {
  const post = usePost(postId).data;
  const isActive = hasComments(post);
  const comments = usePostComments(postId, isActive);
  const total = post?.comments?.total;
  // The post can be newer than its cached comments, for example after the feed was reloaded.
  const refetchIfStale = useEffectEvent((count: number) => {
    if (comments.data && count !== comments.data.at(-1)?.total)
      void comments.refetch({ cancelRefetch: false });
  });
  useEffect(() => {
    if (isActive && total !== undefined) refetchIfStale(total);
  }, [isActive, total]);

  const isLoaded = !!comments.data;
  const [search, setSearch] = useState<{ target: Id; parentId?: Id; isOver?: boolean }>();
  const loadTarget = useEffectEvent(async (target: Id, signal: AbortSignal) => {
    const getListed = () => getListedComments(postId, false);
    const isShown = ({ id, comments }: Comment) =>
      id === target || comments?.data?.some(reply => reply.id === target);
    if (getListed().some(isShown)) return;
    const parentId = await findParentComment(target);
    await loadUntilListed(parentId ?? target, comments, getListed, signal);
    const hasParent = getListed().some(({ id }) => id === parentId);
    if (hasParent && !signal.aborted) setSearch({ target, parentId });
  });
  useEffect(() => {
    if (!isLoaded || !focusTarget || ['stream', 'create'].includes(focusTarget)) return;
    // Whoever acts meanwhile keeps their place and the focus.
    const end = new AbortController();
    end.signal.addEventListener('abort', () => setSearch({ target: focusTarget, isOver: true }));
    abortOnAction(end);
    void loadTarget(focusTarget, end.signal);
    return () => end.abort();
  }, [isLoaded, focusTarget]);
  const current = search?.target === focusTarget ? search : undefined;
  if (!isActive && !isCommentBegun(post)) return null;
  return (
    <>
      <CommentSection
        data={comments}
        parentId={postId}
        parentType="post"
        showPostLinks={false}
        allowEmpty
        sort={getCommentSort()}
        focusTarget={current?.isOver ? undefined : focusTarget}
      />
      {current?.parentId && (
        <TargetReplies key={current.target} parentId={current.parentId} target={current.target} />
      )}
      <CommentPlaceKeeper pages={comments.data} />
    </>
  );
}
