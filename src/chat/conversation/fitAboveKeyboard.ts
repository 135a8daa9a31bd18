/**
 * Shrinks a full-screen overlay to the part that the on-screen keyboard does not cover, as phones do not resize the
 * page for it. Returns the function that ends this.
 */
export function fitAboveKeyboard(overlay: HTMLElement): () => void {
  const viewport = globalThis.visualViewport;
  if (!viewport) return () => {};
  const fit = () => {
    const isCovered = viewport.scale === 1 && document.documentElement.clientHeight - viewport.height > 1;
    overlay.classList.toggle('above-keyboard', isCovered);
    overlay.style.height = isCovered ? `${viewport.height}px` : '';
    overlay.style.top = isCovered ? `${viewport.offsetTop}px` : '';
  };
  const events = ['resize', 'scroll'];
  for (const event of events) viewport.addEventListener(event, fit);
  return () => {
    for (const event of events) viewport.removeEventListener(event, fit);
  };
}
