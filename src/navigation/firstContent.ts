/**
 * The moment at which the first page has something to read. Code that the first screen does not show waits for it, and
 * so leaves the connection and the processor to the first post.
 */
let shown = Promise.resolve();
let release: (() => void) | undefined;

/** The start calls it before the first navigation. */
export function awaitFirstContent() {
  shown = new Promise(resolve => {
    release = resolve;
  });
}

export const afterFirstContent = () => shown;

export const isBeforeFirstContent = () => !!release;

/** Also when there will be none, or when the person has turned to something else. The browser paints first. */
export function markFirstContent() {
  const waiting = release;
  release = undefined;
  if (waiting) requestAnimationFrame(() => setTimeout(waiting));
}
