/** Notifies a list when the user has scrolled near its end or top, so that it loads more. */
import { zura } from '../../app/zura';

type ScrollEvent = 'scrollend' | 'scrollstart';

/**
 * The distance (px) from the top at which more is requested. At the bottom it is at least a screenful, because of fast
 * scrolling.
 */
const nearness = 300;
/** After such a pause (ms), scrolling notifies again for both ends: the previous request may have failed. */
const gesturePause = 200;
/** At the very end, the page no longer fires "scroll", but the user may still try to scroll. */
const gestures = ['scroll', 'wheel', 'touchmove'];

export class Mouse {
  private readonly element: Element;
  /** For the page itself, "scroll" fires on the window. */
  private readonly source: EventTarget;
  private readonly handlers = { scrollend: new Set<() => void>(), scrollstart: new Set<() => void>() };
  /** The list's height when the current gesture notified for each end; once the list has grown, it notifies again. */
  private announcedAt: { [event in ScrollEvent]?: number } = {};
  private lastGesture = Number.NEGATIVE_INFINITY;

  constructor(target: Element | Window) {
    const page = document.scrollingElement ?? document.documentElement;
    const isPage = !(target instanceof Element) || target === page || target === document.documentElement;
    this.element = isPage ? page : target;
    this.source = isPage ? window : target;
  }

  on(event: ScrollEvent, handler: () => void) {
    this.handlers[event].add(handler);
    for (const gesture of gestures) this.source.addEventListener(gesture, this.onGesture, { passive: true });
  }

  off(event: ScrollEvent, handler: () => void) {
    this.handlers[event].delete(handler);
    if (this.handlers.scrollend.size || this.handlers.scrollstart.size) return;
    for (const gesture of gestures) this.source.removeEventListener(gesture, this.onGesture);
  }

  private readonly onGesture = ({ type }: Event) => {
    const now = performance.now();
    const isNew = now - this.lastGesture > gesturePause;
    this.lastGesture = now;
    if (isNew) this.announcedAt = {};
    if (isNew || type === 'scroll') this.check();
  };

  private check() {
    const { scrollTop, scrollHeight, clientHeight } = this.element;
    this.announce(
      'scrollend',
      scrollHeight - clientHeight - scrollTop <= Math.max(nearness, clientHeight),
      scrollHeight,
    );
    this.announce('scrollstart', scrollTop <= nearness, scrollHeight);
  }

  private announce(event: ScrollEvent, isNear: boolean, height: number) {
    if (!isNear) this.announcedAt[event] = undefined;
    else if (this.announcedAt[event] !== height) {
      this.announcedAt[event] = height;
      for (const handler of [...this.handlers[event]]) handler();
    }
  }
}

declare global {
  interface WeUtil {
    Mouse: typeof Mouse;
  }
}
zura.deploy('we.util.Mouse', () => Mouse);
