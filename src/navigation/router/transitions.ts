/** How overlays come and go. The styles move them; this module knows which way, and when they have arrived. */

export type Transition = 'slide-right' | 'slide-bottom' | 'scale' | 'none';

const kinds = ['slide-right', 'slide-bottom', 'scale'] as const;

/** Longer than any transition: for a browser that has nothing to move, such as one that shows another tab. */
const LONGEST_TRANSITION = 1000;

export function getTransition({ classList }: HTMLElement): Transition {
  if (classList.contains('skip-transition')) return 'none';
  return kinds.find(kind => classList.contains(kind)) ?? 'none';
}

/** Calls back once when the element itself, not something inside it, has ended its style transition. */
export function onTransitionEnd(element: HTMLElement, callback: () => void) {
  const finish = () => {
    clearTimeout(timer);
    element.removeEventListener('transitionend', handleEnd);
    callback();
  };
  const handleEnd = (event: Event) => event.target === element && finish();
  const timer = setTimeout(finish, LONGEST_TRANSITION);
  element.addEventListener('transitionend', handleEnd);
}
