/** Hover handlers for drop-downs: `mouseenter` is delayed, `mouseleave` is not. */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';

type HoverEvent = 'mouseenter' | 'mouseleave';
type Handlers = Partial<Record<HoverEvent, (event: MouseEvent) => void>>;

const DELAY = 200;

/** Returns the element and its setter, which must be passed as `ref`. */
export function useHoverDelay<E extends HTMLElement = HTMLElement>(handlers: Handlers) {
  // The element is kept in state, not in a ref, so that the effect below runs again when it is
  // mounted or replaced.
  const [element, setElement] = useState<E | null>(null);
  const latest = useRef(handlers);
  // Runs after every render, so the listeners call the newest handlers without being registered
  // again.
  useLayoutEffect(() => {
    latest.current = handlers;
  });

  useEffect(() => {
    if (!element) return;
    let timer: ReturnType<typeof setTimeout>;
    const enter = (event: MouseEvent) => {
      timer = setTimeout(() => latest.current.mouseenter?.(event), DELAY);
    };
    // Leaving within 200 ms drops the pending `mouseenter`, but the `mouseleave` handler still
    // runs. It must therefore cope with a leave that had no enter before it.
    const leave = (event: MouseEvent) => {
      clearTimeout(timer);
      latest.current.mouseleave?.(event);
    };
    element.addEventListener('mouseenter', enter);
    element.addEventListener('mouseleave', leave);
    return () => {
      clearTimeout(timer);
      element.removeEventListener('mouseenter', enter);
      element.removeEventListener('mouseleave', leave);
    };
  }, [element]);

  return [element, setElement] as const;
}
