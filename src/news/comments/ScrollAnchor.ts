/** Keeps an element at its position on the screen while content is inserted above it. */
const canScroll = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

function findScroller(element: Element): Element | null {
  for (let parent = element.parentElement; parent && parent !== document.body; parent = parent.parentElement)
    if (canScroll(parent)) return parent;
  return document.scrollingElement;
}

export class ScrollAnchor {
  private readonly top: number;

  private constructor(private readonly element: Element) {
    this.top = element.getBoundingClientRect().top;
  }

  static of(element?: Element | null): ScrollAnchor | null {
    return element ? new ScrollAnchor(element) : null;
  }

  /** `element`: what has replaced the original one. */
  restore(element = this.element) {
    // Nothing to do if the element is below the viewport or has been removed.
    if (this.top > window.innerHeight || !element.isConnected) return;
    const moved = element.getBoundingClientRect().top - this.top;
    const scroller = findScroller(element);
    if (moved && scroller) scroller.scrollTop += moved;
  }
}
