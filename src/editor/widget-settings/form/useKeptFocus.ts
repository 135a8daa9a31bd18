/** Keeps the focus when controls replace each other during an upload. */
import { type FocusEvent, useEffect, useRef } from 'react';

/** Returns the props for the surrounding element. */
export function useKeptFocus() {
  const ref = useRef<HTMLDivElement>(null);
  const hasFocus = useRef(false);

  useEffect(() => {
    const area = ref.current;
    if (!area || !hasFocus.current || ![document.body, area].includes(document.activeElement as HTMLElement))
      return;
    const control = area.querySelector<HTMLElement>('[tabindex="0"]') ?? area.querySelector('button');
    (control ?? area).focus({ preventScroll: true });
  });

  return {
    ref,
    tabIndex: -1,
    onFocus() {
      hasFocus.current = true;
    },
    onBlur({ relatedTarget }: FocusEvent) {
      if (relatedTarget) hasFocus.current = false;
    },
  };
}
