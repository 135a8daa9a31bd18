/** The modal of the newer screens: shows any content above everything that is open. */
import { type ReactNode, useCallback, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { styled } from 'styled-components';
import { watchUnsavedInput } from './unsavedInput';
import { useModalFocus, useModalTransition } from './useModal';
import { ModalInput } from './useUnsavedInput';

const DURATION = 200;

interface ModalHostProps {
  /** Receives the function that closes the modal. */
  render: (close: () => void) => ReactNode;
  onAfterClose?: () => void;
  container?: Element | null;
}

export function ModalHost({ render, onAfterClose, container }: ModalHostProps) {
  const box = useRef<HTMLDivElement>(null);
  const { state, close, isClosing } = useModalTransition(DURATION, onAfterClose);
  const input = useRef<() => boolean>(undefined);
  const hasClosed = useRef(false);
  hasClosed.current = isClosing;
  const hasInput = useCallback(() => !hasClosed.current && !!input.current?.(), []);
  useEffect(() => watchUnsavedInput(hasInput), [hasInput]);
  const dismiss = useCallback(() => {
    if (!hasInput()) return close();
    NavigationMgr.confirmChangeDiscard(close);
    return false;
  }, [close, hasInput]);
  useModalFocus(box, close, isClosing, dismiss);
  return createPortal(
    <Backdrop className="modal-overlay" $isOpen={state === 'entered'}>
      <Box ref={box} role="dialog" aria-modal tabIndex={-1}>
        <ModalInput value={input}>{render(close)}</ModalInput>
      </Box>
    </Backdrop>,
    container ?? document.body,
  );
}

/** The same z-index as the older dialogs, so that the one opened later is on top. */
const Backdrop = styled.div<{ $isOpen: boolean }>`
  position: fixed;
  z-index: 520;
  top: 0;
  left: 0;
  display: flex;
  width: 100vw;
  height: 100dvh;
  overflow: auto;
  padding: 24px 16px;
  background: var(--overlay);
  opacity: ${({ $isOpen }) => ($isOpen ? 1 : 0)};
  overscroll-behavior: contain;
  transition: opacity ${DURATION}ms ease-out;

  @media (max-width: 600px) {
    padding: 24px 0 0;
  }
`;

const Box = styled.div`
  width: fit-content;
  min-width: min(440px, 100%);
  max-width: min(800px, 100%);
  height: fit-content;
  margin: auto;
  padding: 24px;
  border-radius: 16px;
  background: var(--card);
  box-shadow: var(--shadow-raised);
  color: var(--text);
  outline: none;

  /* Its content is still loading. */
  &:empty {
    opacity: 0;
  }

  @media (max-width: 600px) {
    width: 100%;
    margin-bottom: 0;
    padding-bottom: calc(20px + var(--custom-safe-area-inset-bottom, 0px));
    border-radius: 16px 16px 0 0;
  }
`;
