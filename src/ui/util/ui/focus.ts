/** Moves the keyboard focus, and distinguishes key presses. */
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';

/** Removes the focus; on a phone this closes the keyboard. */
export function blur() {
  const element = document.activeElement;
  if (element instanceof HTMLElement && element !== document.body) element.blur();
}

type Focusable = { focus(): void };

export function delayedFocus(element: Focusable | null | (() => Focusable | null | undefined), delay = 0) {
  setTimeout(() => (typeof element === 'function' ? element() : element)?.focus(), delay);
}

/** Whether Enter or Space on the element also triggers a click. */
function isClickedByKey(element: EventTarget | null): boolean {
  if (!(element instanceof Element)) return false;
  const isButton = Accessibility.accessibilityModeEnabled && Accessibility.shouldActAsButton(element);
  return isButton || element.matches('button, a[href]');
}

/**
 * For handlers that listen to both clicks and key presses, and have to ignore events for which this returns true: all
 * keys but Enter and Space, and those two if a click follows anyway. Each press is then handled once.
 */
export const eventWasPressEnter = (event: Event): boolean =>
  Accessibility.isKeyboardEvent(event) &&
  (!Accessibility.isTriggerKey(event) || isClickedByKey(event.target));
