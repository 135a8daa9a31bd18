/** Manages keyboard focus in and around dialogs. */
import type { KeyboardEvent as ComponentKeyEvent, MouseEvent as ComponentMouseEvent } from 'react';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { getFocusedElement } from '~/foundation/runtime/accessibility/focus';
import { getTopmostDialog } from './openDialogs';

interface FocusTrapOwner {
  trapFocus(): void;
  untrapFocus(): void;
}

/** The rich-text editor releases the topmost dialog's focus trap while it shows a window of its own. */
export const focusTrapHelpers = {
  getTopmostDialog,
  trapFocus: (owner?: FocusTrapOwner | null) => owner?.trapFocus(),
  untrapFocus: (owner?: FocusTrapOwner | null) => owner?.untrapFocus(),
};

const getFocusableElements = (container: Element) =>
  [...container.querySelectorAll<HTMLElement>('*')].filter(
    element =>
      element.tabIndex >= 0 && Accessibility.isFocusable(element) && element.checkVisibility?.() !== false,
  );

/** Returns a function that restores the focus after the dialog, unless another element has received it by then. */
export function rememberFocus(dialog: Element): () => void {
  const opener = getFocusedElement();
  return () => {
    const active = document.activeElement;
    const isFree = !active || active === document.body || dialog.contains(active);
    if (isFree && opener?.isConnected) opener.focus({ preventScroll: true });
  };
}

type TabEvent = Pick<KeyboardEvent, 'key' | 'shiftKey' | 'preventDefault'>;

/** Keeps the Tab key inside the container, from the last element back to the first. */
export function focusTrapKeyHandler(
  container: Element,
  event: TabEvent,
  listFocusable: (container: Element) => HTMLElement[] = getFocusableElements,
) {
  if (event.key !== 'Tab') return;
  const elements = listFocusable(container);
  if (!elements.length) event.preventDefault();
  const [first, last] = [elements[0], elements.at(-1)];
  const [edge, next] = event.shiftKey ? [first, last] : [last, first];
  if (!next || document.activeElement !== edge) return;
  event.preventDefault();
  next.focus();
}

type ClickHandler = (event: ComponentMouseEvent | ComponentKeyEvent) => void;

/** Props that make an element handle clicks, Enter and Space. */
export const getClickProps = (onClick: ClickHandler) => ({
  tabIndex: 0,
  onClick,
  onKeyDown(event: ComponentKeyEvent) {
    if (!Accessibility.isTriggerKey(event)) return;
    event.preventDefault();
    onClick(event);
  },
});
