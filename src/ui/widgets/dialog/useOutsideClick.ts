/** For drop-downs: closes them when the user clicks elsewhere. */
import { useEffect, useRef, useState } from 'react';

interface OutsideClickOptions {
  shouldClose: (event: MouseEvent) => boolean;
}

export function useOutsideClick<E extends HTMLElement = HTMLDivElement>({
  shouldClose,
}: OutsideClickOptions) {
  /** Set it on the element that opens and closes the drop-down. */
  const anchor = useRef<E>(null);
  const [isComponentVisible, setIsComponentVisible] = useState(false);
  const decide = useRef(shouldClose);
  decide.current = shouldClose;

  useEffect(() => {
    if (!isComponentVisible) return;
    const handleClick = (event: MouseEvent) => {
      // The anchor toggles by itself; if it were closed here as well, the click would open it again.
      if (anchor.current?.contains(event.target as Node)) return;
      if (decide.current(event)) setIsComponentVisible(false);
    };
    document.addEventListener('click', handleClick);
    return () => document.removeEventListener('click', handleClick);
  }, [isComponentVisible]);

  return { anchor, isComponentVisible, setIsComponentVisible };
}
