/** The footer of a post: its counts, and buttons to like, bookmark, share and comment. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { defaultOnError } from '~/ui/util/ui/feedback';
import type { PostModel } from '../models/PostModel';
import { offersComments } from '../models/postState';
import { CommentCount, LikeCount } from './PostCounts';
import { toggleBookmark, toggleLike } from './postActions';
import { SocialButton } from './SocialButton';
import { sharePost } from './share';
import { SocialInteractionWrapperStyled, StyledSocialButtonBar } from './socialStyles';
import { useCommentActions } from './useCommentActions';

/**
 * Decides from the post, the app's mode and a feature flag which actions are offered, and renders
 * a button for each. `getOffered` is the one place for these rules; the count and the footer both
 * use it and so cannot disagree. The buttons hold no state of the post: an action changes the
 * store, and a new model brings the new icon and checked state.
 */
interface PostSocialActionsProps {
  /** Must be created from the store's latest record (`useStoredPost`), because the actions update the store. */
  post: PostModel;
  /** Whether the post is shown in full. Only then can it be bookmarked. */
  isDetail?: boolean;
  showLabel?: boolean;
}

/**
 * In a public app sharing is all that can remain. A post that is bookmarked already keeps its
 * button even if it could not be bookmarked anew, so that the bookmark can be removed.
 */
function getOffered(post: PostModel, isDetail: boolean) {
  const isMember = !App.isPublic;
  const hasBookmarks = isMember && isDetail && !FlagMgr.has(FeatureFlag.NO_BOOKMARKING);
  return {
    like: isMember && post.likesActive,
    bookmark: hasBookmarks && (post.isBookmarked || post.canBeBookmarked),
    share: post.shareActive,
    comment: isMember && offersComments(post.data),
  };
}

/**
 * Lets callers learn the number of buttons without rendering them. A post that offers liking and
 * sharing gives 2. Pass the same `isDetail` as to the component, or the bookmark may be counted
 * wrongly.
 */
export const countSocialActions = (post: PostModel, isDetail = false): number =>
  Object.values(getOffered(post, isDetail)).filter(Boolean).length;

export function PostSocialActions({ post, isDetail = false, showLabel = true }: PostSocialActionsProps) {
  // Hooks must run in the same order on each render, so this one stands before the early return.
  const { showComments, writeComment } = useCommentActions(post, isDetail);
  const count = countSocialActions(post, isDetail);
  // Without a button the counts are left out too, even if comments are active.
  if (!count) return null;
  const { like, bookmark, share, comment } = getOffered(post, isDetail);
  // Separate from `comment`: the number can be shown where writing a comment is not offered.
  const hasCommentCount = !App.isPublic && post.commentsActive;
  // The results of `toggleLike` and `toggleBookmark` are promises, so `SocialButton` shows them as
  // loading and reports their errors. Sharing discards its promise with `void`: its button stays
  // usable meanwhile, and its errors have to be caught here.
  return (
    <SocialInteractionWrapperStyled
      className={classNames('news-feed-post-social-footer', isDetail && 'is-detail')}
    >
      {(like || hasCommentCount) && (
        <div className="news-feed-post-social-counts">
          {like && <LikeCount post={post} />}
          {hasCommentCount && <CommentCount post={post} onAction={showComments} />}
        </div>
      )}
      <StyledSocialButtonBar className="news-feed-post-social-actions" data-count={count}>
        {like && (
          <SocialButton
            className="action-like"
            icon={we.i18n.get(post.likedByMe ? 'icon.like.active' : 'icon.like')}
            label={we.i18n.get('post.like.action')}
            showLabel={showLabel}
            isChecked={post.likedByMe}
            onAction={() => toggleLike(post)}
          />
        )}
        {bookmark && (
          <SocialButton
            className="action-bookmark"
            icon={post.isBookmarked ? IconChar.starFilled : IconChar.star}
            label={we.i18n.get('post.bookmark.action')}
            showLabel={showLabel}
            isChecked={post.isBookmarked}
            onAction={() => toggleBookmark(post)}
          />
        )}
        {share && (
          <SocialButton
            className="action-share"
            icon={IconChar.shareAndroid}
            label={we.i18n.get('post.share.action')}
            showLabel={showLabel}
            onAction={() => void sharePost(post).catch(defaultOnError)}
          />
        )}
        {comment && (
          <SocialButton
            className="action-comment"
            icon={IconChar.commentBubble}
            label={we.i18n.get('post.comments.action')}
            showLabel={showLabel}
            onAction={writeComment}
          />
        )}
      </StyledSocialButtonBar>
    </SocialInteractionWrapperStyled>
  );
}
