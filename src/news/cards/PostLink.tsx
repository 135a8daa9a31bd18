/** A link to a post, or to a part of it such as its comments. */
import type { ReactNode, SyntheticEvent } from 'react';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { classNames } from '~/ui/util/classNames';
import type { PostModel } from '../models/PostModel';
import { withQuery } from '../models/paths';

interface PostLinkProps {
  post: PostModel;
  /** Appended to the post's path, such as "/likes". */
  queryString?: string;
  classes?: string[];
  /** Tooltip and accessible name. */
  title?: string;
  /** Pass -1 if another link to the same post is next to this one. */
  tabIndex?: number;
  /** Handles clicks and key presses instead of the link. */
  onAction?: (event: SyntheticEvent) => void;
  children?: ReactNode;
}

/** Opens a post and records where it was opened from. */
export function openPost(event: SyntheticEvent, link: string) {
  event.preventDefault();
  event.stopPropagation();
  postReferrerMgr.derivePostReferrerFromEvent(event);
  NavigationMgr.goTo(link);
}

export function PostLink({
  post,
  queryString = '',
  classes = [],
  title,
  tabIndex,
  onAction,
  children,
}: PostLinkProps) {
  const href = withQuery(post.path + queryString);
  const handle = (event: SyntheticEvent) => {
    // Check the key first: Tab must leave the link even if clicks are prevented.
    if (!Accessibility.isTriggerEvent(event) || Accessibility.cancelEventIfPrevented(event)) return;
    if (onAction) onAction(event);
    else openPost(event, href);
  };
  return (
    <a
      className={classNames('internal-link news-feed-post-link clickable', ...classes)}
      href={href}
      title={title}
      aria-label={title}
      tabIndex={tabIndex}
      onClick={handle}
      onKeyDown={handle}
    >
      {children}
    </a>
  );
}
