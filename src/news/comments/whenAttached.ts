/**
 * Runs the callback once the element is in the document, and returns a function that cancels the wait.
 * A page whose data is cached renders before it is inserted, when nothing in it can be focused or scrolled to.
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
