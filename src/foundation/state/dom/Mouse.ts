/** Tells a list that the user has scrolled to its end or back to its top, so that it loads more. */
import { zura } from '../../app/zura';

type ScrollEvent = 'scrollend' | 'scrollstart';

/** So far from either end more is asked for. At the bottom it is a screenful, to be there when a flick arrives. */
const nearness = 300;

export class Mouse {
  private readonly element: Element;
  /** The page itself reports its scrolling to the window. */
  private readonly source: EventTarget;
  private readonly handlers = { scrollend: new Set<() => void>(), scrollstart: new Set<() => void>() };
  /** The height at which each end was last announced; it is announced again once the list has grown. */
  private readonly announcedAt: { [event in ScrollEvent]?: number } = {};

  constructor(target: Element | Window) {
    const page = document.scrollingElement ?? document.documentElement;
    const isPage = !(target instanceof Element) || target === page || target === document.documentElement;
    this.element = isPage ? page : target;
    this.source = isPage ? window : target;
  }

  on(event: ScrollEvent, handler: () => void) {
    this.handlers[event].add(handler);
    this.source.addEventListener('scroll', this.check, { passive: true });
  }

  off(event: ScrollEvent, handler: () => void) {
    this.handlers[event].delete(handler);
    if (!this.handlers.scrollend.size && !this.handlers.scrollstart.size)
      this.source.removeEventListener('scroll', this.check);
  }

  private readonly check = () => {
    const { scrollTop, scrollHeight, clientHeight } = this.element;
    this.announce(
      'scrollend',
      scrollHeight - clientHeight - scrollTop <= Math.max(nearness, clientHeight),
      scrollHeight,
    );
    this.announce('scrollstart', scrollTop <= nearness, scrollHeight);
  };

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
