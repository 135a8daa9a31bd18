/**
 * Calls back once the element is in the document, and returns a function that cancels the wait. Pages with cached data
 * render before they are inserted, when nothing can be focused or scrolled to.
 */
export function whenAttached(element: HTMLElement | null, callback: (element: HTMLElement) => void) {
  let frame = 0;
  const check = () => {
    if (element?.isConnected) callback(element);
    else if (element) frame = requestAnimationFrame(check);
  };
  check();
  return () => cancelAnimationFrame(frame);
}
