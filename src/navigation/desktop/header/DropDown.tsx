/** A drop-down panel of the desktop header. Its content stays mounted while it is closed. */
import type { ReactNode, Ref } from 'react';
import { styled } from 'styled-components';
import { classNames } from '~/ui/util/classNames';
import { useEscape } from '~/ui/widgets/dialog/useEscape';

/**
 * Shows or hides a panel below its positioned ancestor, with the open state held by the parent.
 * Closing changes only the visibility, so the children keep their state but cannot take focus.
 * Escape is reported through onClose, and the parent has to set open to false.
 */
export interface DropDownProps {
  open: boolean;
  onClose: () => void;
  children?: ReactNode;
  ref?: Ref<HTMLDivElement>;
}

export function DropDown({ open, onClose, children, ref }: DropDownProps) {
  useEscape(open, onClose);
  return (
    <PanelStyled
      ref={ref}
      className={classNames('menu-list notification-dropdown', open && 'open')}
      style={{ display: 'block', visibility: open ? 'visible' : 'hidden' }}
      role="region"
      aria-live="polite"
      aria-label={we.i18n.get('notifications.title')}
    >
      {children}
    </PanelStyled>
  );
}
DropDown.displayName = 'DropDown';

/**
 * In a window of 400 px, the width is limited to 400 - 32 = 368 px, and the fixed position leaves
 * 16 px on both sides.
 */
const PanelStyled = styled.div`
  position: absolute;
  z-index: 1;
  top: calc(100% + 8px);
  right: 0;
  width: 420px;
  max-width: calc(100vw - 32px);
  max-height: calc(100vh - var(--top-bar-height) - 24px);
  overflow-y: auto;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow-raised);
  color: var(--text);

  @media (max-width: 560px) {
    position: fixed;
    top: calc(var(--top-bar-height) + 4px);
    right: 16px;
  }
`;
