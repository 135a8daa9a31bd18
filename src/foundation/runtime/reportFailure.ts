/** Passes an unhandled failure to the page's global error callback, if one is set. */
export function reportFailure(error: unknown) {
  const { message = String(error) } = (error ?? {}) as { message?: string };
  const failure = error instanceof Error ? error : new Error(message);
  globalThis.window?.onerror?.(failure.message, undefined, undefined, undefined, failure);
}
