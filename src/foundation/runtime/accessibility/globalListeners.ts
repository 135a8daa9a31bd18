/** Page-wide listeners: focus outlines only for keyboard users, and Enter or Space on elements that act as buttons. */
import { isAccessibilityModeEnabled } from './focus';
import { isKeyboardNavEvent, isKeyboardSubmitEvent } from './keys';

const usingMouse = 'using-mouse';
const buttonRoles = ['button', 'listitem', 'checkbox', 'option'];
/**
 * Set only once the listeners are in place, so a call made while accessibility mode is off can be
 * repeated later, and a repeat after success adds nothing twice.
 */
let isInstalled = false;

export const shouldActAsButton = (element: Element | null | undefined) =>
  buttonRoles.includes(element?.getAttribute('role') ?? '');

export function setupGlobalListeners() {
  if (isInstalled) return;
  document.body.classList.add(usingMouse);
  if (!isAccessibilityModeEnabled()) return;
  isInstalled = true;
  document.body.addEventListener('mousedown', () => document.body.classList.add(usingMouse));
  document.addEventListener('keydown', clickByKey);
  document.body.addEventListener('keyup', event => {
    if (!isKeyboardNavEvent(event)) return;
    // After Tab, keyup arrives at the newly focused element. If that is a field with text in it,
    // the mouse class stays; an empty field or any other element removes it and so shows the
    // outline.
    const field = (event.target as Element).closest<HTMLInputElement>('input, textarea');
    document.body.classList.toggle(usingMouse, !!field?.value);
  });
}

function clickByKey(event: KeyboardEvent) {
  const { target } = event;
  if (event.defaultPrevented || !isKeyboardSubmitEvent(event)) return;
  // The role must be on the target itself, so Enter typed in a field inside a list item does not
  // click the item.
  if (!(target instanceof Element) || !shouldActAsButton(target)) return;
  // Without this, Space would also scroll the page.
  event.preventDefault();
  target.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
}
