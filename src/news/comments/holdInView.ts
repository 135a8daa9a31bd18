/**
 * Scrolls to a comment or form, and again while replies or pictures above it are still loading. Ends when the user acts.
 * Returns a function that ends it earlier.
 */
import { mayTakeFocus } from '~/foundation/runtime/lastInput';
import { whenAttached } from './whenAttached';

/** In ms. Later changes are no longer part of opening the page. */
const DURATION = 10_000;
const userActions = ['wheel', 'touchstart', 'mousedown', 'keydown'] as const;

/** Aborts as soon as the user scrolls, taps, clicks or types. */
export function abortOnAction(end: AbortController) {
  // The second press of a double click belongs to the one that has opened the page.
  const onAction = ({ detail }: UIEvent) => detail > 1 || end.abort();
  for (const action of userActions)
    window.addEventListener(action, onAction, { capture: true, passive: true, signal: end.signal });
}

/**
 * Whether comments that arrive late may scroll to themselves and take the focus. Whoever writes keeps it, and so does
 * whoever uses something outside their page.
 */
export function mayShowComments(thread: Element | null | undefined): boolean {
  const isWriting = document.activeElement?.matches('input, textarea, [contenteditable]');
  return mayTakeFocus(NavigationMgr.askedAt, isWriting ? null : thread?.closest('.page'));
}

export function holdInView(element: HTMLElement | null, onShown: (element: HTMLElement) => void) {
  const end = new AbortController();
  const { signal } = end;
  const stopWaiting = whenAttached(element, target => {
    if (!mayShowComments(target)) return;
    const scroll = () => target.scrollIntoView({ block: 'center' });
    scroll();
    onShown(target);
    const observer = new ResizeObserver(scroll);
    observer.observe(target.closest('.feed-styling') ?? target);
    const timer = setTimeout(() => end.abort(), DURATION);
    abortOnAction(end);
    signal.addEventListener('abort', () => {
      observer.disconnect();
      clearTimeout(timer);
    });
  });
  return () => {
    stopWaiting();
    end.abort();
  };
}
