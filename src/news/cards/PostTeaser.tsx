/** The beginning of a post's text and, on cards, a "read more" link. */
import type { SyntheticEvent } from 'react';
import { styled } from 'styled-components';
import { RichText } from '~/content/richText/RichText';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { classNames } from '~/ui/util/classNames';
import { sanitize } from '~/ui/util/ui/html';
import { NewsContentType } from '../models/contentTypes';
import type { PostModel } from '../models/PostModel';
import { PostLink } from './PostLink';

/**
 * Renders a post's teaser as a section in the post's language, or nothing if there is no text. On
 * cards, the teaser of an update is sanitized and rendered as rich text; in other cases it is
 * plain text, which React escapes, so markup would appear as characters. The detail view uses its
 * own style and leaves out the "read more" link. With clickable, the section itself opens the
 * post.
 */
interface PostTeaserProps {
  post: PostModel;
  /** Opens the post on a click anywhere in the teaser. */
  clickable?: boolean;
  isDetail?: boolean;
}

export function PostTeaser({ post, clickable, isDetail }: PostTeaserProps) {
  const { teaser } = post;
  if (!teaser) return null;
  // Handles both clicks and key presses, so keys that trigger nothing, such as Tab, must keep
  // their default action. When the "read more" link inside opens the post, openPost stops the
  // event from bubbling, so this handler does not navigate a second time.
  const open = (event: SyntheticEvent) => {
    if (!Accessibility.isTriggerEvent(event)) return;
    event.preventDefault();
    NavigationMgr.goTo(post.link);
  };
  const Section = isDetail ? StyledDetailTeaser : StyledTeaser;
  const isRichText = !isDetail && post.contentType === NewsContentType.Updates;
  return (
    <Section
      className={classNames(
        isDetail ? 'news-detail-post-teaser' : 'news-feed-post-teaser',
        clickable && 'clickable',
      )}
      lang={post.lang}
      dir="auto"
      {...(clickable && { onClick: open, onKeyDown: open })}
    >
      {isRichText ? (
        <RichText content={sanitize(teaser, 'basic')} contentType={post.contentType} skipPostprocessing />
      ) : (
        teaser
      )}
      {!isDetail && post.shouldRenderReadMore && (
        // Hidden from screen readers, because the headline or the date links to the same post.
        <span aria-hidden>
          {' '}
          <PostLink post={post} title={we.i18n.get('feed.read-more.about')} tabIndex={-1}>
            <span className="read-more branch-colored">{we.i18n.get('feed.read-more')}</span>
          </PostLink>
        </span>
      )}
    </Section>
  );
}

/**
 * The doubled ampersand raises the specificity, so that the teaser's font wins over one that the
 * rich text sets for itself. In updates the "read more" link is a block and starts on its own
 * line.
 */
export const StyledTeaser = styled.section`
  margin-top: 6px;
  color: var(--text-secondary);

  && > .rich-text {
    font: inherit;
  }

  .read-more {
    color: var(--branch-dark);
    font-weight: 600;
    white-space: nowrap;
  }

  .post-type-updates & .read-more {
    display: block;
  }
`;

export const StyledDetailTeaser = styled.section`
  margin-top: 10px;
  color: var(--text-secondary);
  font: 400 18px / 27px var(--font);
`;
