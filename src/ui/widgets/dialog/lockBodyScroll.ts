/** Holds the page still while something stands above it, without the jump that a vanishing scrollbar causes. */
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
  // For the page's title, which stands outside the wrapper on a desktop.
  body.style.setProperty('--scroll-lock-offset', `${offset}px`);

  return () => {
    for (const name of Object.keys(pageStyle)) wrapper?.style.removeProperty(name);
    for (const name of Object.keys(bodyStyle)) body.style.removeProperty(name);
    body.style.removeProperty('--scroll-lock-offset');
    if (offset) window.scrollTo(0, offset);
  };
}

let holders = 0;
let unlock: (() => void) | undefined;

/** For everything that may stand above the page at the same time: the last to let go frees the page. */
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
