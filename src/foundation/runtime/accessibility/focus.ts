/** Moves keyboard focus to elements of a screen. */
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';

/** True only while `attemptFocus` itself moves focus; focus traps then do nothing. */
export const focusState = { ignoreFocusChanges: false };

export const isAccessibilityModeEnabled = () => FlagMgr.has(FeatureFlag.ACCESSIBILITY) || !App.isMobile;

export function isFocusable(node: unknown): node is HTMLElement {
  if (!(node instanceof HTMLElement)) return false;
  const isEnabled = !(node as HTMLButtonElement).disabled;
  const role = node.getAttribute('role') ?? '';
  if (node.tabIndex > 0 || (node.tabIndex === 0 && node.hasAttribute('tabindex'))) return true;
  if (node instanceof HTMLAnchorElement) return !!node.href && node.rel !== 'ignore';
  if (node instanceof HTMLInputElement || role === 'input')
    return isEnabled && !['hidden', 'file'].includes((node as HTMLInputElement).type);
  const isControl =
    node.matches('button, select, textarea') || ['button', 'select', 'textbox'].includes(role);
  return isControl && isEnabled;
}

/** The focused element. Looks into the editor's frame as well: focusing only the frame would not restore the caret. */
export function getFocusedElement(): HTMLElement | null {
  const element = document.activeElement;
  const inner = element instanceof HTMLIFrameElement ? element.contentDocument?.activeElement : null;
  return (inner ?? element) as HTMLElement | null;
}

/** Returns whether the element now has the focus. */
export function attemptFocus(element: unknown): boolean {
  if (!isFocusable(element) || !isAccessibilityModeEnabled()) return false;
  focusState.ignoreFocusChanges = true;
  try {
    // Natively focusable controls keep their place in the tab order.
    if (!element.getAttribute('tabindex') && element.tabIndex < 0) element.setAttribute('tabindex', '-1');
    element.focus();
  } catch {
    // The return value reports the failure.
  } finally {
    focusState.ignoreFocusChanges = false;
  }
  return document.activeElement === element;
}

const focusDescendant = (element: Node | null | undefined, backwards: boolean): boolean => {
  const children = [...(element?.childNodes ?? [])];
  if (backwards) children.reverse();
  return children.some(child => attemptFocus(child) || focusDescendant(child, backwards));
};
export const focusFirstDescendant = (element: Node | null | undefined) => focusDescendant(element, false);
export const focusLastDescendant = (element: Node | null | undefined) => focusDescendant(element, true);
