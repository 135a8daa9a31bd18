/**
 * Keeps the page from scrolling while something is open above it, without the layout shift of a disappearing
 * scrollbar.
 */
export function lockBodyScroll(): () => void {
  const { body, documentElement: root } = document;
  const wrapper = document.getElementById('wrapper');
  const offset = (window.scrollY || root.scrollTop) - (root.clientTop || 0);
  const scrollbarWidth = window.innerWidth - root.clientWidth;

  const pageStyle = { position: 'relative', top: `${-offset}px` };
  const bodyStyle = {
    width: `calc(100vw - ${scrollbarWidth}px)`,
    overflow: 'hidden',
    position: 'fixed',
    transform: 'translateZ(0)',
  };
  if (wrapper) Object.assign(wrapper.style, pageStyle);
  Object.assign(body.style, bodyStyle);
  // For the page's title, which is outside the wrapper on a desktop.
  body.style.setProperty('--scroll-lock-offset', `${offset}px`);

  return () => {
    for (const name of Object.keys(pageStyle)) wrapper?.style.removeProperty(name);
    for (const name of Object.keys(bodyStyle)) body.style.removeProperty(name);
    body.style.removeProperty('--scroll-lock-offset');
    if (offset) window.scrollTo(0, offset);
  };
}

/** The page's scroll position, also while it is locked. */
export const getPageScroll = (): number =>
  window.scrollY || Number.parseFloat(document.body.style.getPropertyValue('--scroll-lock-offset')) || 0;

let holders = 0;
let unlock: (() => void) | undefined;

/** Locks the page's scrolling until all callers have released it, as several overlays may be open at once. */
export function acquireScrollLock(): () => void {
  holders += 1;
  unlock ??= lockBodyScroll();
  let isHolding = true;
  return () => {
    if (!isHolding) return;
    isHolding = false;
    holders -= 1;
    if (holders) return;
    unlock?.();
    unlock = undefined;
  };
}
