/** Author and date of a comment. Picture and name link to the profile if the list allows it. */
import { type AnchorHTMLAttributes, type SyntheticEvent, useContext } from 'react';
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { User } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import type { CommentModel } from '../CommentModel';
import { CommentsContext } from '../CommentsContext';
import { CommentDate } from './CommentDate';

/**
 * Shows who wrote a comment and when, or nothing if the comment has no author, in which case
 * CommentFooter shows the date. Picture and name both go through CommentAuthorLink, which renders
 * a profile link or a plain span depending on the CommentsContext around it. ParentPostLine uses
 * the same link for the author of the parent comment.
 */
interface CommentAuthorLinkProps extends AnchorHTMLAttributes<HTMLElement> {
  author: User;
  /** Links to the profile regardless of the list's setting. */
  force?: boolean;
}

export function CommentAuthorLink({ author, force, className, tabIndex, ...rest }: CommentAuthorLinkProps) {
  const { linkProfiles } = useContext(CommentsContext);
  const props = { ...rest, className: classNames('author-link', className), 'data-author-id': author.id };
  // The disableProfile option outweighs force. The span does not receive tabIndex, which was taken
  // out of the props above, so a name without a link is no tab stop.
  if (!(linkProfiles || force) || App.getWhitelabelOption('disableProfile')) return <span {...props} />;
  const href = `/profile/${author.id}`;
  const open = (event: SyntheticEvent) => {
    // For events that are rejected here the real href still works. The others are kept from the
    // browser and from surrounding handlers, and go through NavigationMgr.
    if (!Accessibility.isTriggerEvent(event)) return;
    event.preventDefault();
    event.stopPropagation();
    NavigationMgr.goTo(href);
  };
  return (
    <a
      {...props}
      className={`internal-link ${props.className}`}
      href={href}
      onClick={open}
      onKeyDown={open}
      tabIndex={tabIndex}
    />
  );
}

export function CommentHeader({ comment }: { comment: CommentModel }) {
  const { author, authorName, isReply } = comment;
  if (!author) return null;
  // Picture and name lead to the same profile, so the picture is hidden from screen readers and
  // skipped by the Tab key. The heading of a reply is one level below that of a comment, 3 instead
  // of 2.
  return (
    <>
      <CommentAuthorLink author={author} tabIndex={-1} aria-hidden>
        <UserAvatar user={author} size={isReply ? 28 : 40} />
      </CommentAuthorLink>
      <h4 aria-level={isReply ? 3 : 2}>
        <CommentAuthorLink author={author} className="author bold">
          {authorName}
        </CommentAuthorLink>{' '}
        {comment.creationDate && <CommentDate comment={comment} />}
      </h4>
    </>
  );
}
