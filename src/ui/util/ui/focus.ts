/** Moving the keyboard focus, and telling key presses apart. */
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';

/** Takes the focus away; on a phone this closes the keyboard. */
export function blur() {
  const element = document.activeElement;
  if (element instanceof HTMLElement && element !== document.body) element.blur();
}

type Focusable = { focus(): void };

export function delayedFocus(element: Focusable | null | (() => Focusable | null | undefined), delay = 0) {
  setTimeout(() => (typeof element === 'function' ? element() : element)?.focus(), delay);
}

/** Whether Enter or Space on the element arrives as a click as well. */
function isClickedByKey(element: EventTarget | null): boolean {
  if (!(element instanceof Element)) return false;
  const isButton = Accessibility.accessibilityModeEnabled && Accessibility.shouldActAsButton(element);
  return isButton || element.matches('button, a[href]');
}

/**
 * For handlers that listen to clicks and key presses alike and pass over an event for which this is true: any other
 * key than Enter and Space, and those two where a click follows anyway. So each press acts exactly once.
 */
export const eventWasPressEnter = (event: Event): boolean =>
  Accessibility.isKeyboardEvent(event) &&
  (!Accessibility.isTriggerKey(event) || isClickedByKey(event.target));
