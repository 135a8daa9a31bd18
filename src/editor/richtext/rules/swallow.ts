/** Keeps an editor event from the browser and from all later handlers, the editor's own among them. */
export function swallow(event: { preventDefault(): void; stopImmediatePropagation(): void }) {
  event.preventDefault();
  event.stopImmediatePropagation();
}
