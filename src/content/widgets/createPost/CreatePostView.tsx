/** The views of the create-post widget: a field in the page, or a floating round button. */
import { type ReactNode, useEffect, useState } from 'react';
import { Icon } from '~/ui/icons/Icon';
import { classNames } from '~/ui/util/classNames';
import { CreatePostConstants } from './CreatePostConstants';
import './createPost.css';

/**
 * Shows one of two forms, chosen by `type`: a round button, or a row laid out like a field. Both
 * hand `onClick` on unchanged. The scroll state is tracked for both, but only the round button
 * turns it into a class; without `scrollEl` it stays false.
 */
interface CreatePostViewProps {
  type: CreatePostConstants;
  text: string;
  onClick?: () => void;
  userProfile?: ReactNode;
  isEditor?: boolean;
  /** The floating button is hidden while this element scrolls. */
  scrollEl?: Element | Window;
}

const SCROLL_REST_MS = 400;

function useIsScrolling(scrollEl?: Element | Window) {
  const [isScrolling, setIsScrolling] = useState(false);
  useEffect(() => {
    let timer: number | undefined;
    const onScroll = () => {
      setIsScrolling(true);
      // Each scroll event restarts the wait. With events at 0, 100 and 300 ms, the state falls
      // back at 700 ms.
      clearTimeout(timer);
      timer = window.setTimeout(() => setIsScrolling(false), SCROLL_REST_MS);
    };
    scrollEl?.addEventListener('scroll', onScroll, { passive: true });
    // Runs on unmount and when the element changes. A timer left running would still set the state
    // afterwards.
    return () => {
      scrollEl?.removeEventListener('scroll', onScroll);
      clearTimeout(timer);
    };
  }, [scrollEl]);
  return isScrolling;
}

export function CreatePostView({
  type,
  text,
  onClick,
  userProfile,
  isEditor,
  scrollEl,
}: CreatePostViewProps) {
  // Stands before the early return because React needs the same hooks in every render.
  const isScrolling = useIsScrolling(scrollEl);
  if (type === CreatePostConstants.Fab)
    return (
      <button
        type="button"
        className={classNames('ui-commons__create-post-widget fab', isScrolling && 'is-scrolling')}
        aria-label={we.i18n.get('feed.create.long')}
        onClick={onClick}
      >
        <Icon name="edit2" />
      </button>
    );

  const Row = isEditor ? 'div' : 'button';
  return (
    <Row
      type={isEditor ? undefined : 'button'}
      className="ui-commons__create-post-widget field"
      onClick={onClick}
    >
      <span className="create-post-picture" aria-hidden>
        {userProfile ?? <Icon name="person" />}
      </span>
      <span className="create-post-text">{text}</span>
      <Icon name="edit2" />
    </Row>
  );
}
