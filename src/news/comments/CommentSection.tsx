/** The comments of a post or the replies to a comment, with a "load more" button and the form for a new one. */
import { memo, useContext, useEffect, useEffectEvent, useMemo, useRef } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { Comment } from '~/foundation/server/records';
import type { PagedQuery } from '~/foundation/state/queries/usePagedQuery';
import { flattenPages } from '~/foundation/state/store/newsQueries';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { StyledLoadMoreButton } from '~/ui/widgets/inputs/StyledLoadMoreButton';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { useComment, useCommentReplies } from '../queries/newsHooks';
import { CommentPlaceKeeper } from './CommentPlaceKeeper';
import { CommentsContext } from './CommentsContext';
import { PostCommentForm, ReplyCommentForm } from './form/commentForms';
import { mayShowComments } from './holdInView';
import { CommentWithReplies } from './item/CommentWithReplies';
import './comments.css';

interface CommentSectionProps {
  data: PagedQuery<Comment>;
  parentId: string;
  parentType: 'post' | 'comment';
  showPostLinks?: boolean;
  linkProfiles?: boolean;
  /** Renders the form even if there are no comments. */
  allowEmpty?: boolean;
  /**
   * With "asc", the button for older comments comes first, then the list with the newest comment
   * last, then the form; "desc" turns all three round.
   */
  sort: 'asc' | 'desc';
  /** What to scroll to: "stream" for the comments, "create" for the form, or a comment's id. */
  focusTarget?: string;
}

/** In ms. Longer than the page's opening transition. */
const SCROLL_DELAY = 300;

export const CommentSection = memo(function CommentSection({
  data: query,
  parentId,
  parentType,
  showPostLinks = true,
  linkProfiles = true,
  allowEmpty,
  sort,
  focusTarget,
}: CommentSectionProps) {
  const root = useRef<HTMLDivElement>(null);
  const isReply = parentType === 'comment';
  const isLoaded = !!query.data;
  // The target comment may be a reply.
  const outerTarget = useContext(CommentsContext).focusTarget;
  // A target of "create" given by an outer section means the form of that section, so a reply
  // section must not take it over. A comment's id is handed down, because the comment may be in
  // any of the threads.
  const target = focusTarget ?? (outerTarget === 'create' ? undefined : outerTarget);
  // Memoized so that the comments reading this context do not render again whenever the query
  // changes.
  const context = useMemo(
    () => ({ linkProfiles, showPostLinks, focusTarget: target }),
    [linkProfiles, showPostLinks, target],
  );

  // An effect event sees the latest query without being a dependency, so the effect below runs for
  // a new target only, not after every render. With `cancelRefetch: false`, a request already
  // under way is kept instead of being restarted.
  const refetch = useEffectEvent(() => void query.refetch({ cancelRefetch: false }));
  useEffect(() => {
    if (focusTarget) refetch();
  }, [focusTarget]);
  // Depends on `focusTarget` rather than `target`, so a reply section that merely inherits a
  // target never scrolls itself. If the data arrives after the target was set, `isLoaded` starts
  // the effect again.
  useEffect(() => {
    if (!focusTarget || !isLoaded) return;
    const timer = setTimeout(() => {
      if (!mayShowComments(root.current)) return;
      // The target scrolls to itself. It is missing if it is an older comment, or if the user may not write one.
      const target = `[data-comment-id=${JSON.stringify(focusTarget)}]`;
      // "stream" is no comment's id, so it finds nothing here and the section itself is scrolled
      // to.
      if (root.current?.querySelector(focusTarget === 'create' ? '.post-comment-form' : target)) return;
      root.current?.scrollIntoView();
      // The section can take the focus because of its `tabIndex` of -1. Without `preventScroll`,
      // focusing could move the page again.
      root.current?.focus({ preventScroll: true });
    }, SCROLL_DELAY);
    return () => clearTimeout(timer);
  }, [focusTarget, isLoaded]);

  // If a later request fails, the loaded comments and the current input stay.
  if (!isLoaded && query.isError) return <LoadFailure onRetry={() => void query.refetch()} />;
  // Replies show no loader: while they load there are no ids, so the section is either absent or,
  // with `allowEmpty`, just the form.
  if (!isLoaded && !isReply) return <Loader asRelative />;
  // Pages can overlap when comments are added between two requests, and a repeated id would give
  // two children the same key. The set keeps the first occurrence, and with it the order.
  const ids = [...new Set(flattenPages(query.data)?.map(({ id }) => id))];
  if (!ids.length && !allowEmpty) return null;

  const isAscending = sort === 'asc';
  const Form = isReply ? ReplyCommentForm : PostCommentForm;
  const moreKey =
    `rendering.comments.${isReply ? 'replies.' : ''}${isAscending ? 'load-older' : 'load-more'}` as const;
  // The keys let React move the parts instead of mounting them anew when the order is reversed, so
  // typed text survives. The form's key contains the parent's id, so another parent gets a fresh
  // form.
  const parts = [
    query.canFetchMore && (
      <StyledLoadMoreButton key="more" label={we.i18n.get(moreKey)} onClick={() => void query.fetchMore()} />
    ),
    ids.length > 0 && (
      <div key="list" className="comments-list">
        {(isAscending ? ids.toReversed() : ids).map(id => (
          <CommentWithReplies key={id} commentId={id} Thread={isReply ? undefined : CommentReplyThread} />
        ))}
      </div>
    ),
    <Form key={`${parentType}-comment-form-${parentId}`} parentId={parentId} />,
  ];
  return (
    <CommentsContext value={context}>
      <Section ref={root} className={`comments-section sort-${sort}`} tabIndex={-1}>
        {isAscending ? parts : parts.toReversed()}
      </Section>
    </CommentsContext>
  );
});

/**
 * Given as `Thread` to the comments of a post but not to replies, which limits the nesting to one
 * level.
 */
export function CommentReplyThread({ commentId, allowEmpty }: { commentId: string; allowEmpty: boolean }) {
  const total = useComment(commentId).data?.comments?.total;
  const replies = useCommentReplies(commentId);
  // Compares the count stored with the comment to the total of the last loaded page. If the
  // comment says 3 and that page says 2, a reply is missing here and the thread is loaded again.
  const refetchIfStale = useEffectEvent((count: number) => {
    if (count !== replies.data?.at(-1)?.total) void replies.refetch({ cancelRefetch: false });
  });
  useEffect(() => {
    if (total) refetchIfStale(total);
  }, [total]);
  // Must stay below the hooks, which React requires to run in the same order on every render.
  if (App.isPublic) return null;
  return (
    <>
      <CommentSection
        data={replies}
        parentId={commentId}
        parentType="comment"
        showPostLinks={false}
        sort={getCommentSort()}
        allowEmpty={allowEmpty}
      />
      <CommentPlaceKeeper pages={replies.data} />
    </>
  );
}

/**
 * A function rather than a constant, so the flag is read at the time of use and not when the
 * module loads.
 */
export const getCommentSort = () => (FlagMgr.has(FeatureFlag.COMMENT_ORDER) ? 'desc' : 'asc');

const Section = styled.div`
  .mobile & {
    scroll-margin-top: 12px;
  }

  &:empty {
    display: none;
  }

  > .comment-form + .comments-list {
    margin-top: 20px;
  }
`;
