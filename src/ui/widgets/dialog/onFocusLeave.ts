/** For drop-downs: an `onBlur` handler that closes them when the focus moves on to another control. */
import type { FocusEvent } from 'react';

export const onFocusLeave =
  (close: () => void) =>
  ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Without a target the window has lost the focus, or the focused entry was removed.
    if (relatedTarget && !currentTarget.contains(relatedTarget)) close();
  };
