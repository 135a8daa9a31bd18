/** Renders a sheet or dialog above the page, wherever its component is mounted, and traps the focus in it. */
import { type KeyboardEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import styled from 'styled-components';
import { Accessibility } from '../accessibility/Accessibility';
import { addOpenModal } from '../openModals';

export function Layer({ children }: { children: ReactNode }) {
  return createPortal(<Cover>{children}</Cover>, document.body);
}

/** Props for the dialog element: it takes the focus, and restores it when it is unmounted. */
export function useDialogProps(label: string, onCancel: () => void) {
  const ref = useRef<HTMLDivElement>(null);
  const cancel = useRef(onCancel);
  cancel.current = onCancel;

  useLayoutEffect(() => addOpenModal(() => cancel.current()), []);
  useLayoutEffect(() => {
    const dialog = ref.current;
    if (!dialog) return;
    const before = document.activeElement;
    const trap = Accessibility.trapFocus(dialog);
    dialog.focus();
    return () => {
      const hasFocus = dialog.contains(document.activeElement);
      Accessibility.untrapFocus(trap);
      if (hasFocus && before instanceof HTMLElement) before.focus();
    };
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    // Otherwise a dialog beneath would close as well.
    event.preventDefault();
    onCancel();
  };
  return { ref, role: 'dialog', 'aria-modal': true, 'aria-label': label, tabIndex: -1, onKeyDown } as const;
}

/** The same z-index as the dialogs, so that the one opened later is on top. */
const Cover = styled.div`
  position: fixed;
  z-index: 520;
  inset: 0;
  pointer-events: none;
`;
