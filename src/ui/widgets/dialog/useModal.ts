/** What the newer modals share: how they come and go, and that keyboard and screen reader stay inside. */
import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { addOpenModal } from '~/foundation/runtime/openModals';
import { focusTrapKeyHandler, rememberFocus } from './focusTraps';
import { HotkeyRegistry } from './HotkeyRegistry';
import { acquireScrollLock } from './lockBodyScroll';

export type TransitionState = 'entering' | 'entered' | 'exiting' | 'exited';

/** Enters right after the first rendering; `close` plays the way out and then calls `onClosed`. */
export function useModalTransition(duration: number, onClosed?: () => void) {
  const [state, setState] = useState<TransitionState>('exited');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isClosing = useRef(false);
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
    if (isClosing.current) return;
    isClosing.current = true;
    setState('exited');
    timer.current = setTimeout(() => notify.current?.(), duration);
  }, [duration]);
  return { state, close };
}

/** Holds the page and the focus while the element is shown, and lets Escape and Back close it. */
export function useModalFocus(element: RefObject<HTMLElement | null>, close: () => void) {
  // Gives the focus back as the element goes: a letter typed in between would be lost.
  useLayoutEffect(() => {
    const modal = element.current;
    if (!modal) return;
    const returnFocus = rememberFocus(modal);
    const release = acquireScrollLock();
    const trap = Accessibility.trapFocus(modal);
    const hotkey = HotkeyRegistry.add('esc', close);
    const removeModal = addOpenModal(close);
    const keepInside = (event: KeyboardEvent) => focusTrapKeyHandler(modal, event);
    modal.addEventListener('keydown', keepInside);
    const title = modal.querySelector('h1, h2, h3')?.textContent;
    if (title) modal.setAttribute('aria-label', title);
    if (!modal.contains(document.activeElement)) modal.focus({ preventScroll: true });
    return () => {
      modal.removeEventListener('keydown', keepInside);
      removeModal();
      HotkeyRegistry.remove(hotkey);
      Accessibility.untrapFocus(trap);
      release();
      returnFocus();
    };
  }, [element, close]);
}
