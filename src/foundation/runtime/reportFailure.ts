/** Passes a failure that nobody waits for to the page's global error callback, when one is set. */
export function reportFailure(error: unknown) {
  const failure = error instanceof Error ? error : new Error(String(error));
  globalThis.window?.onerror?.(failure.message, undefined, undefined, undefined, failure);
}
