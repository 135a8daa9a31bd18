/** Stops an editor event: no default action, and no later handlers, including the editor's own. */
export function swallow(event: { preventDefault(): void; stopImmediatePropagation(): void }) {
  event.preventDefault();
  event.stopImmediatePropagation();
}
