/** Manages whether a drop-down is open. A click outside closes it. */
import { useEffect, useRef, useState } from 'react';

export function useDropdownVisibility<E extends HTMLElement = HTMLDivElement>({
  eventName,
}: {
  eventName: 'mousedown' | 'click';
}) {
  /** For the element that contains both the button and the list. */
  const ref = useRef<E>(null);
  const [isComponentVisible, setIsComponentVisible] = useState(false);

  useEffect(() => {
    if (!isComponentVisible) return;
    const hide = ({ target }: Event) => {
      if (!ref.current?.contains(target as Node)) setIsComponentVisible(false);
    };
    document.addEventListener(eventName, hide);
    return () => document.removeEventListener(eventName, hide);
  }, [eventName, isComponentVisible]);

  return { ref, isComponentVisible, setIsComponentVisible };
}
