/** A button below a post. It shows a loading state until its action has finished, and reports errors. */
import { type SyntheticEvent, useEffect, useRef, useState } from 'react';
import { IconStyled } from '~/ui/icons/Icon';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { StyledSocialButton } from './socialStyles';

/**
 * Runs an action on click and, if that returns a promise, disables the button and shows a loader
 * until the promise settles. Because disabling costs the button its focus, it notes beforehand
 * whether it had the focus, and an effect gives it back afterwards. With `isChecked` set, even to
 * false, it is announced as a switch, otherwise as a plain button.
 */
interface SocialButtonProps {
  className: string;
  icon: string;
  label: string;
  showLabel?: boolean;
  /** Makes the button a toggle. */
  isChecked?: boolean;
  /**
   * Return the promise to get the loading state and error report; any other result ends the click
   * at once.
   */
  onAction: (event: SyntheticEvent) => unknown;
}

export function SocialButton({
  className,
  icon,
  label,
  showLabel = true,
  isChecked,
  onAction,
}: SocialButtonProps) {
  const [isLoading, setLoading] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const hadFocus = useRef(false);

  // A disabled button loses the focus. Restore it unless the user has moved on.
  useEffect(() => {
    if (isLoading || !hadFocus.current) return;
    hadFocus.current = false;
    // The body is the active element when nothing else has the focus.
    if (document.activeElement === document.body) button.current?.focus({ preventScroll: true });
  }, [isLoading]);

  const run = (event: SyntheticEvent) => {
    const request = onAction(event);
    if (!(request instanceof Promise)) return;
    // Must be read before `setLoading`, which disables the button.
    hadFocus.current = document.activeElement === button.current;
    setLoading(true);
    // Caught first, so the loading state also ends after a failure.
    request.catch(defaultOnError).finally(() => setLoading(false));
  };

  return (
    <StyledSocialButton
      ref={button}
      type="button"
      className={`social-button light no-styles ${className}`}
      disabled={isLoading}
      role={isChecked === undefined ? undefined : 'switch'}
      aria-checked={isChecked}
      aria-label={showLabel ? undefined : label}
      onClick={run}
    >
      {isLoading ? (
        <Loader
          asRelative
          className="news-feed-post-social-action-loader"
          spinOptions={{ radius: 3, lines: 10 }}
        />
      ) : (
        <IconStyled className="we-icon" aria-hidden data-glyph={icon} />
      )}
      {showLabel && <span className="description">{label}</span>}
    </StyledSocialButton>
  );
}
