/** Whether a drop-down is shown. An event outside of it hides it. */
import { useEffect, useRef, useState } from 'react';

export function useDropdownVisibility<E extends HTMLElement = HTMLDivElement>({
  eventName,
}: {
  eventName: 'mousedown' | 'click';
}) {
  /** Belongs on the element around the button and the list. */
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
