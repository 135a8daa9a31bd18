/**
 * Tells when the first page has content. Code that the first screen does not need waits for it, to leave network and
 * CPU to the first post.
 */
let shown = Promise.resolve();
let release: (() => void) | undefined;

/** Called before the first navigation. */
export function awaitFirstContent() {
  shown = new Promise(resolve => {
    release = resolve;
  });
}

export const afterFirstContent = () => shown;

export const isBeforeFirstContent = () => !!release;

/** Also call it if there will be no content, or if the user has moved on. Waiting code runs after the next paint. */
export function markFirstContent() {
  const waiting = release;
  release = undefined;
  if (waiting) requestAnimationFrame(() => setTimeout(waiting));
}
