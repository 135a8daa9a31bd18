/** An overlay that covers the whole screen of a phone, such as the filters of the people directory. */
import { type ReactNode, useRef } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { ModalStyled } from './ModalStyled';
import { useModalFocus, useModalTransition } from './useModal';

/** In ms. Only iOS and Android have a transition. */
const getDuration = () => (App.isIOS || App.isAndroid ? 300 : 0);

interface FullScreenOverlayProps {
  className?: string;
  onClose?: () => void;
  /** Receives the function that closes the overlay. */
  children: (close: () => void) => ReactNode;
}

export function FullScreenOverlay({ className, onClose, children }: FullScreenOverlayProps) {
  const duration = getDuration();
  const panel = useRef<HTMLElement>(null);
  const { state, close, isClosing } = useModalTransition(duration, onClose);
  useModalFocus(panel, close, isClosing);
  return (
    <OverlayStyled
      ref={panel}
      className={className}
      role="dialog"
      aria-modal
      tabIndex={-1}
      $state={state}
      $duration={duration}
      $kind="page"
    >
      {children(close)}
    </OverlayStyled>
  );
}

const OverlayStyled = styled(ModalStyled)`
  position: fixed;
  z-index: 500;
  inset: 0;
  overflow: auto;
  padding-bottom: var(--custom-safe-area-inset-bottom, 0px);
`;
