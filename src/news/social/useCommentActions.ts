/** Click handlers for the comment count and the comment button of a post. */
import { type SyntheticEvent, useContext } from 'react';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { RoutePageContext } from '~/navigation/routed/RoutePageContext';
import { openPost } from '../cards/PostLink';
import type { CommentsRenderer } from '../comments/CommentsRenderer';
import type { PostModel } from '../models/PostModel';
import { withQuery } from '../models/paths';

interface PageWithComments {
  commentsRenderer?: CommentsRenderer | null;
  scrollToCommentSection(target?: 'textarea', field?: Element | null): void;
}

function getPostPage() {
  const page = NavigationMgr.getPage();
  return page?.id === 'feed-post-page' ? (page as unknown as PageWithComments) : undefined;
}

function focusComposeField() {
  const page = getPostPage();
  const thread = page?.commentsRenderer;
  const field = thread?.getComposeTextarea();
  if (!thread || !field) return page?.scrollToCommentSection();
  page?.scrollToCommentSection('textarea', thread.composeForm);
  field.focus();
}

export function useCommentActions(post: PostModel, isDetail: boolean) {
  const routePage = useContext(RoutePageContext);
  const isOnPostPage = isDetail && !FlagMgr.has(FeatureFlag.PAGES_REWORK);

  /** On phones a routed post stays open and only changes its path, instead of opening again. */
  const goTo = (
    event: SyntheticEvent,
    suffix: string,
    block: ScrollLogicalPosition,
    ...selectors: string[]
  ) => {
    const page = event.currentTarget.closest('.page');
    if (isDetail && routePage?.pushHistoryEntry) {
      event.preventDefault();
      routePage.pushHistoryEntry(post.path + suffix);
    } else openPost(event, withQuery(post.path + suffix));
    if (!isDetail) return;
    // Focus the field directly: the path may not change, and phones open the keyboard only during a tap.
    const target = selectors.map(selector => page?.querySelector<HTMLElement>(selector)).find(found => found);
    target?.scrollIntoView({ block });
    target?.focus({ preventScroll: true });
  };

  return {
    showComments(event: SyntheticEvent) {
      if (!isOnPostPage) return goTo(event, '/comments', 'start', '.comments-section');
      event.preventDefault();
      getPostPage()?.scrollToCommentSection();
    },
    writeComment(event: SyntheticEvent) {
      if (isOnPostPage) focusComposeField();
      else goTo(event, '/comments/create', 'center', '.post-comment-form textarea', '.comments-section');
    },
  };
}
