/** Keeps the keyboard focus in a header that is replaced because something in it has changed. */
import { isFocusable } from '~/foundation/runtime/accessibility/focus';

const getName = (element: Element) => element.getAttribute('aria-label') ?? element.textContent;

/** Call it before the header is removed. The returned function focuses the control of the same name in the new one. */
export function keepHeaderFocus(former: Element | null) {
  const focused = document.activeElement;
  const name = focused && former?.contains(focused) ? getName(focused) : null;
  return (header: Element) => {
    if (name === null) return;
    const controls = [...header.querySelectorAll('*')].filter(isFocusable);
    controls.find(control => getName(control) === name)?.focus({ preventScroll: true });
  };
}
