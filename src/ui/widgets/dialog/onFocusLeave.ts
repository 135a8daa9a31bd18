/** For drop-downs: an `onBlur` handler that closes them when the focus moves to another control. */
import type { FocusEvent } from 'react';

export const onFocusLeave =
  (close: () => void) =>
  ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Without a target, the window has lost the focus or the focused element was removed.
    if (relatedTarget && !currentTarget.contains(relatedTarget)) close();
  };
