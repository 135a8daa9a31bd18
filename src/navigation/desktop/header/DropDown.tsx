/** A drop-down panel of the desktop header. Its content stays mounted while it is closed. */
import type { KeyboardEvent, ReactNode, Ref } from 'react';
import { styled } from 'styled-components';
import { classNames } from '~/ui/util/classNames';

export interface DropDownProps {
  open: boolean;
  onClose: () => void;
  children?: ReactNode;
  ref?: Ref<HTMLDivElement>;
}

/** Stops propagation, so that elements around the panel ignore the key. */
export const onEscape = (close: () => void) => (event: KeyboardEvent) => {
  if (event.key !== 'Escape' && event.key !== 'Esc') return;
  event.stopPropagation();
  event.preventDefault();
  close();
};

export function DropDown({ open, onClose, children, ref }: DropDownProps) {
  return (
    <PanelStyled
      ref={ref}
      className={classNames('menu-list notification-dropdown', open && 'open')}
      style={{ display: 'block', visibility: open ? 'visible' : 'hidden' }}
      role="region"
      aria-live="polite"
      aria-label={we.i18n.get('notifications.title')}
      onKeyDown={onEscape(onClose)}
    >
      {children}
    </PanelStyled>
  );
}
DropDown.displayName = 'DropDown';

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
