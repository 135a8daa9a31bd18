/** A comment from the query cache with its replies. */

import { type ComponentType, memo, useContext, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { styled } from 'styled-components';
import { withMarkup } from '~/foundation/app/markup';
import { PerfTracker } from '~/foundation/state/perf/PerfTracker';
import { isCommentEditable, isCommentReplyable } from '~/foundation/state/store/comments';
import type { RootState } from '~/foundation/state/store/store';
import { ErrorBoundary } from '~/ui/ErrorBoundary';
import { GridGallery } from '~/ui/media/gridGallery/GridGallery';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import { classNames } from '~/ui/util/classNames';
import { getFileLinkMarkup, isSafePicture } from '~/ui/written/pictures';
import { withWritten } from '~/ui/written/writtenContent';
import { useComment } from '../../queries/newsHooks';
import { CommentModel } from '../CommentModel';
import { CommentsContext } from '../CommentsContext';
import { getDraft } from '../drafts';
import { CommentEditForm } from '../form/commentForms';
import { holdInView } from '../holdInView';
import { CommentActionsButton } from './CommentActionsButton';
import { CommentFooter } from './CommentFooter';
import { CommentHeader } from './CommentHeader';
import '../comments.css';

/**
 * Looks up a comment by its id in the query cache and renders it, followed by its replies if a
 * Thread component is given. CommentWithReplies wraps the record in a CommentModel and passes it
 * to Comment, which shows either the edit form or the text with image, menu button and footer.
 * Whether the comment is being edited or replied to is read from the store, so other components
 * can open the forms by dispatching. The thread is outside the error boundary, so a comment that
 * fails to render does not take its replies with it.
 */
interface Props {
  commentId: string;
  /** The component that renders the replies. Passed as a prop to avoid a circular import. */
  Thread?: ComponentType<{ commentId: string; allowEmpty: boolean }>;
}

/**
 * With memo, a parent that renders again with the same id and Thread does not render the comment
 * again. Changes to the comment itself arrive through the hooks below.
 */
export const CommentWithReplies = memo(function CommentWithReplies({ commentId, Thread }: Props) {
  const { data } = useComment(commentId);
  const isRequested = useSelector((state: RootState) => isCommentReplyable(state, commentId));
  // Read only once: the form stays if its text is deleted.
  const [isBegun] = useState(() => !!Thread && !!getDraft('compose', commentId));
  // A draft that exists on mounting is enough to open the form, even if the store has no request
  // for it.
  const isReplying = isRequested || isBegun;
  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // every render, with or without data.
  if (!data) return null;
  const comment = new CommentModel(data);
  return (
    <>
      <ErrorBoundary>
        <Comment comment={comment} isReplying={isReplying} />
      </ErrorBoundary>
      {Thread && (comment.hasReplies || isReplying) && (
        <div className="comment-replies" data-parent-comment-id={commentId}>
          <Thread commentId={commentId} allowEmpty={isReplying} />
        </div>
      )}
    </>
  );
});

function Comment({ comment, isReplying }: { comment: CommentModel; isReplying: boolean }) {
  const { id, authorName, isPublished } = comment;
  const element = useRef<HTMLDivElement>(null);
  const isEditing = useSelector((state: RootState) => isCommentEditable(state, id));
  const isTarget = useContext(CommentsContext).focusTarget === id;

  // Started during rendering and finished in an effect without a dependency list, so every
  // committed render is measured, not just the first.
  const measure = PerfTracker.start('render-comment');
  // The void keeps the effect from returning a value, which React would take for a cleanup
  // function.
  useEffect(() => void PerfTracker.finishPaint(measure, { withImage: !!comment.image }));
  // What holdInView returns serves as the cleanup, which runs when the comment is no longer the
  // target or is unmounted. The focus call does not scroll by itself, so the position is left to
  // holdInView.
  useEffect(() => {
    if (!isTarget) return;
    return holdInView(element.current, target => target.focus({ preventScroll: true }));
  }, [isTarget]);
  // The focused form was removed.
  const wasEditing = useRef(false);
  // Acts only when editing ends. On opening, the ref is still false and nothing happens; on
  // closing it is true, and if removing the form has dropped the focus to the body, the comment
  // takes it. If the user has already focused something else, the focus stays there.
  useEffect(() => {
    if (wasEditing.current && document.activeElement === document.body)
      element.current?.focus({ preventScroll: true });
    // Has to come after the check, which needs the value from the previous run.
    wasEditing.current = isEditing;
  }, [isEditing]);

  // Many of these class names and data attributes are also set by _renderComment for the
  // hand-built thread, so a name changed here usually has to change there as well. The tabIndex of
  // -1 allows the focus calls above without adding a tab stop.
  return (
    <StyledCommentItem
      ref={element}
      role="article"
      tabIndex={-1}
      className={classNames(
        'comment',
        comment.hasReplies && 'has-replies',
        comment.allowsEditing && 'can-edit',
        comment.allowsPublishing && 'can-publish',
        comment.allowsUnpublishing && 'can-unpublish',
        comment.allowsDeletion && 'can-delete',
        !isPublished && 'unpublished',
        isEditing && 'editing',
      )}
      data-comment-id={id}
      data-author={authorName}
      data-reply-rights={comment.allowsReplies ? comment.replyRights?.join(',') : undefined}
      aria-label={we.i18n.get(
        isPublished ? 'rendering.comments.status.active' : 'rendering.comments.status.unpublished',
        [authorName],
      )}
    >
      <CommentHeader comment={comment} />
      {isEditing ? (
        <CommentEditForm comment={comment} />
      ) : (
        <>
          <p dir="auto" {...withWritten(comment.content, 'comment-content')} />
          <CommentImage comment={comment} />
          <CommentActionsButton comment={comment} />
          <CommentFooter comment={comment} isReplying={isReplying} />
        </>
      )}
    </StyledCommentItem>
  );
}

function CommentImage({ comment }: { comment: CommentModel }) {
  const original = comment.image?.original;
  // Covers both a comment without an image and an image without an address.
  if (!original?.url) return null;
  const { url, width, height } = original;
  // A missing or zero dimension gives a square, which also avoids dividing by zero. An image of
  // 800 by 600 gives about 1.33.
  const aspectRatio = width && height ? width / height : 1;
  const alt = we.i18n.get('media.image');
  // Addresses that do not pass this check are shown as a file link and not loaded into the
  // gallery.
  if (!isSafePicture(url))
    return <div className="comment-image-container" {...withMarkup(getFileLinkMarkup(url))} />;
  return (
    <div className="comment-image-container">
      <FullscreenPreviewWrapper>
        <GridGallery full data={[{ type: 'image', filename: url, aspectRatio, width, height, alt }]} />
      </FullscreenPreviewWrapper>
    </div>
  );
}

/**
 * The first rule applies to comments without an author: CommentHeader then renders nothing, the
 * text becomes the first child and has to be placed in the second column explicitly. The child
 * selectors keep the rules off deeper elements.
 */
const StyledCommentItem = styled.div`
  > .comment-content:first-child {
    grid-row: auto;
    grid-column: 2;
  }

  > .comment-image-container {
    overflow: hidden;
    max-width: 400px;
    margin-top: 8px;
    border-radius: var(--radius-field);

    .grid-gallery {
      margin: 0;
    }
  }

  .comment-footer .loader {
    width: 16px;
    padding: 0;
  }
`;
