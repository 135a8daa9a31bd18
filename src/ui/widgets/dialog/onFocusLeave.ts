/** For drop-downs: an `onBlur` handler that closes them when the focus moves to another control. */
import type { FocusEvent } from 'react';

export const onFocusLeave =
  (close: () => void) =>
  ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Without a target, the window has lost the focus or the focused element was removed. An ancestor gets the focus
    // if the user clicks on an empty area inside, and in Safari also on a button.
    if (relatedTarget && !currentTarget.contains(relatedTarget) && !relatedTarget.contains(currentTarget))
      close();
  };
