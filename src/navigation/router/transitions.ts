/** Overlay transitions. The style sheets animate them; this module reads their direction and reports their end. */

export type Transition = 'slide-right' | 'slide-bottom' | 'scale' | 'none';

const kinds = ['slide-right', 'slide-bottom', 'scale'] as const;

/** In ms. Fallback for browsers that run no transition, for example in a background tab. */
const LONGEST_TRANSITION = 1000;

export function getTransition({ classList }: HTMLElement): Transition {
  if (classList.contains('skip-transition')) return 'none';
  return kinds.find(kind => classList.contains(kind)) ?? 'none';
}

/** Calls back once when the transition of the element itself has ended, not that of a child. */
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
