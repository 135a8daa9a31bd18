/** What the person has done last. It is in the start bundle, so put everything that is needed later into `userActivity`. */

/** In ms since 1970. `typed` is 0 once the person has pressed a button, such as "Send". */
export const lastInput = { typed: 0, any: 0 };

/**
 * A button such as "Send". The editor's buttons, such as "Bold", are pressed while writing, and a link opens a page, which
 * would close the waiting dialog again.
 */
export const isButton = ({ target }: Event) =>
  target instanceof Element && !!target.closest('button') && !target.closest('[role=toolbar], .tox');

/** Double clicks, shortcuts and the keys of screen readers do not count; text that they insert fires "input". */
function noteInput(event: UIEvent & { ctrlKey?: boolean; altKey?: boolean; metaKey?: boolean }) {
  if (event.detail > 1 || event.ctrlKey || event.altKey || event.metaKey) return;
  lastInput.any = Date.now();
  if (isButton(event)) lastInput.typed = 0;
  else if (event.type !== 'mousedown') lastInput.typed = lastInput.any;
}

/** The document does not see what happens in its frames, so the editor's frame is watched, too. */
export function watchInput(target: Document) {
  for (const type of ['keydown', 'input', 'mousedown'] as const)
    target.addEventListener(type, noteInput as EventListener, true);
}

/**
 * Whether a page or panel may take the focus. Somebody who has done anything since asking for it keeps the focus, unless
 * it is in what the new page or panel replaces or covers.
 */
export function mayTakeFocus(askedAt: number, replaced?: Element | null): boolean {
  const { activeElement, body } = document;
  return (
    lastInput.any <= askedAt ||
    !activeElement ||
    activeElement === body ||
    !!replaced?.contains(activeElement)
  );
}

watchInput(document);
