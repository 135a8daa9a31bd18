/** Shared by the newer modals: opening and closing, and keeping keyboard and screen reader inside. */
import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { addOpenModal } from '~/foundation/runtime/openModals';
import { focusTrapKeyHandler, rememberFocus } from './focusTraps';
import { HotkeyRegistry } from './HotkeyRegistry';
import { acquireScrollLock } from './lockBodyScroll';

export type TransitionState = 'entering' | 'entered' | 'exiting' | 'exited';

/** Starts the opening transition after the first render. `close` runs the closing one and then calls `onClosed`. */
export function useModalTransition(duration: number, onClosed?: () => void) {
  const [state, setState] = useState<TransitionState>('exited');
  const [isClosing, setIsClosing] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const hasClosed = useRef(false);
  const notify = useRef(onClosed);
  notify.current = onClosed;

  useEffect(() => {
    const frame = requestAnimationFrame(() => setState('entered'));
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer.current);
    };
  }, []);

  const close = useCallback(() => {
    if (hasClosed.current) return;
    hasClosed.current = true;
    setIsClosing(true);
    setState('exited');
    timer.current = setTimeout(() => notify.current?.(), duration);
  }, [duration]);
  return { state, close, isClosing };
}

/**
 * Locks the page's scrolling and the focus while the element is shown. Escape and Back call `dismiss`, which returns
 * false if the element stays open.
 */
export function useModalFocus(
  element: RefObject<HTMLElement | null>,
  close: () => void,
  isClosing = false,
  dismiss: () => unknown = close,
) {
  const freeFocus = useRef<() => void>(undefined);
  useLayoutEffect(() => {
    const modal = element.current;
    if (!modal) return;
    const returnFocus = rememberFocus(modal);
    const release = acquireScrollLock();
    const trap = Accessibility.trapFocus(modal);
    const hotkey = HotkeyRegistry.add('esc', () => void dismiss());
    const removeModal = addOpenModal(close, dismiss);
    const keepInside = (event: KeyboardEvent) => focusTrapKeyHandler(modal, event);
    modal.addEventListener('keydown', keepInside);
    const title = modal.querySelector('h1, h2, h3')?.textContent;
    if (title) modal.setAttribute('aria-label', title);
    if (!modal.contains(document.activeElement)) modal.focus({ preventScroll: true });
    freeFocus.current = () => {
      Accessibility.untrapFocus(trap);
      returnFocus();
    };
    return () => {
      modal.removeEventListener('keydown', keepInside);
      removeModal();
      HotkeyRegistry.remove(hotkey);
      release();
      // Needed again, because the second click of a double click moves the focus back.
      freeFocus.current?.();
    };
  }, [element, close, dismiss]);
  // Releases the focus as soon as the modal starts to close, as letters typed until its end would be lost. A cleanup
  // function would be too late: the focus would return to the modal.
  useLayoutEffect(() => {
    if (isClosing) freeFocus.current?.();
  }, [isClosing]);
}
