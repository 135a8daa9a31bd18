/** Puts a sheet or dialog above the page, wherever its component is mounted, and keeps the keyboard in it. */
import { type KeyboardEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import styled from 'styled-components';
import { Accessibility } from '../accessibility/Accessibility';
import { addOpenModal } from '../openModals';

export function Layer({ children }: { children: ReactNode }) {
  return createPortal(<Cover>{children}</Cover>, document.body);
}

/** Props for the element that is the dialog: it gets the focus and gives it back when it goes. */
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
    // A dialog beneath would close as well.
    event.preventDefault();
    onCancel();
  };
  return { ref, role: 'dialog', 'aria-modal': true, 'aria-label': label, tabIndex: -1, onKeyDown } as const;
}

/** On one level with the dialogs: whichever opens later stands above. */
const Cover = styled.div`
  position: fixed;
  z-index: 520;
  inset: 0;
  pointer-events: none;
`;
