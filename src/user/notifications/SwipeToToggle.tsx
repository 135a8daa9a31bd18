/** A row that can be swiped to the right to mark it as read or unread. */
import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { Icon } from '~/ui/icons/Icon';
import { NOTIFICATION_BELL_ICON } from './NotificationCenterConstants';

/** In px. Shorter movements have no clear direction yet. */
const MIN_DISTANCE = 8;
/** These two are fractions of the window's width. */
const MAX_MOVE = 1 / 2;
/**
 * Smaller than `MAX_MOVE`, so the row can visibly pass it. In a window of 400 px the row moves by
 * up to 200 px, and releasing it beyond 150 px toggles the entry.
 */
const TOGGLE_THRESHOLD = 3 / 8;

/**
 * `mode` is decided once per gesture and then kept. `distance` counts only movement to the right
 * and is never negative.
 */
interface Gesture {
  x: number;
  y: number;
  distance: number;
  mode: 'none' | 'horizontal' | 'vertical';
}

interface SwipeToToggleProps {
  isUnread: boolean;
  disabled: boolean;
  onToggle: () => void;
  children: ReactNode;
}

export function SwipeToToggle({ isUnread, disabled, onToggle, children }: SwipeToToggleProps) {
  const container = useRef<HTMLDivElement>(null);
  // The listeners are attached only once. Effect events let them read the current props without
  // being attached again in the middle of a gesture.
  const isDisabled = useEffectEvent(() => disabled);
  const toggle = useEffectEvent(onToggle);

  // React's touch listeners are passive and cannot prevent the page from scrolling.
  useEffect(() => {
    const element = container.current;
    if (!element) return;
    let gesture: Gesture | undefined;

    const start = ({ touches: [{ clientX, clientY }] }: TouchEvent) => {
      // Without a gesture, `move` does nothing and `end` cannot toggle. The state is checked only
      // here, so a row that is disabled during a swipe still finishes it.
      gesture = isDisabled() ? undefined : { x: clientX, y: clientY, distance: 0, mode: 'none' };
    };
    const move = (event: TouchEvent) => {
      if (!gesture || gesture.mode === 'vertical') return;
      const [dx, dy] = [event.touches[0].clientX - gesture.x, event.touches[0].clientY - gesture.y];
      // Equal distances count as vertical, which leaves the touch to scrolling: 6 px in both
      // directions is about 8.5 px in total, enough to decide.
      if (gesture.mode === 'none' && Math.hypot(dx, dy) >= MIN_DISTANCE)
        gesture.mode = Math.abs(dx) > Math.abs(dy) ? 'horizontal' : 'vertical';
      if (gesture.mode !== 'horizontal') return;
      // Once the browser is scrolling, the event can no longer be cancelled.
      if (event.cancelable) event.preventDefault();
      gesture.distance = Math.max(dx, 0);
      element.classList.add('swiping');
      element.style.transform = `translateX(${Math.min(gesture.distance, innerWidth * MAX_MOVE)}px)`;
    };
    const end = ({ type }: TouchEvent) => {
      // A cancelled touch only resets the row. The distance is compared without the limit that
      // applies to the visible movement.
      if (type === 'touchend' && gesture && gesture.distance > innerWidth * TOGGLE_THRESHOLD) toggle();
      gesture = undefined;
      element.classList.remove('swiping');
      element.style.transform = '';
    };

    const listeners = new AbortController();
    const { signal } = listeners;
    element.addEventListener('touchstart', start, { signal, passive: true });
    element.addEventListener('touchmove', move, { signal, passive: false });
    element.addEventListener('touchend', end, { signal });
    element.addEventListener('touchcancel', end, { signal });
    // One abort removes all four listeners.
    return () => listeners.abort();
  }, []);

  return (
    // Prevents the router's own swipe gesture from starting on a row.
    <div ref={container} className="swipe-container" onPointerDown={event => event.stopPropagation()}>
      <div className="swipe-underlay" aria-hidden>
        <Icon char={NOTIFICATION_BELL_ICON} className="swipe-icon">
          {isUnread ? <Icon name="checkmark" className="swipe-mark" /> : <span className="swipe-mark dot" />}
        </Icon>
        {we.i18n.get(
          isUnread
            ? 'notifications.entry.mark-as-read.hint.mobile'
            : 'notifications.entry.mark-as-unread.hint.mobile',
        )}
      </div>
      {children}
    </div>
  );
}
