/** Tells a list that the user has scrolled to its end or back to its top, so that it loads more. */
import { zura } from '../../app/zura';

type ScrollEvent = 'scrollend' | 'scrollstart';

/** So far from either end more is asked for. At the bottom it is a screenful, to be there when a flick arrives. */
const nearness = 300;
/** Scrolling after such a pause (ms) announces both ends again: what was asked for may have failed. */
const gesturePause = 200;
/** At the very end a page no longer scrolls, but the reader still tries to. */
const gestures = ['scroll', 'wheel', 'touchmove'];

export class Mouse {
  private readonly element: Element;
  /** The page itself reports its scrolling to the window. */
  private readonly source: EventTarget;
  private readonly handlers = { scrollend: new Set<() => void>(), scrollstart: new Set<() => void>() };
  /** The height at which the current gesture announced each end; it does so again once the list has grown. */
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
