/** A full-screen overlay of the phone's filters: header with "Clear all", content, and a confirm button. */
import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { HeaderBar } from '~/navigation/shell/header/HeaderBar';
import { FullScreenOverlay } from '~/ui/widgets/dialog/FullScreenOverlay';
import { ClearAllButton } from './filterControls';

/**
 * Renders into document.body, so the overlay is not nested in the layout of the component that
 * opens it. FullScreenOverlay hands its render function a `close` callback, which the back button
 * uses, as does the confirm button unless `onConfirm` replaces it. The children sit between header
 * and footer in a flex column.
 */
interface Props {
  title: string;
  confirmTitle: string;
  /**
   * Leave it undefined while there is nothing to clear: the button then stays in place but is
   * marked as disabled.
   */
  clearAll?: () => void;
  onClose: () => void;
  /** By default the button closes this overlay. */
  onConfirm?: () => void;
  children: ReactNode;
}

export const FilterOverlay = ({ title, confirmTitle, clearAll, onClose, onConfirm, children }: Props) =>
  createPortal(
    <Overlay onClose={onClose}>
      {close => (
        <>
          <HeaderBar
            title={title}
            onBack={close}
            backLabel={App.isIOS ? we.i18n.get('network.close') : undefined}
            right={[
              <HeaderAction key="clear">
                <ClearAllButton onClick={clearAll} />
              </HeaderAction>,
            ]}
          />
          {children}
          <Footer>
            <button type="button" className="default" onClick={onConfirm ?? close}>
              {confirmTitle}
            </button>
          </Footer>
        </>
      )}
    </Overlay>,
    document.body,
  );

/**
 * The doubled class selector outranks single-class styles of FullScreenOverlay. Since overflow is
 * hidden, tall children have to scroll by themselves.
 */
const Overlay = styled(FullScreenOverlay)`
  && {
    display: flex;
    flex-direction: column;
    overflow: hidden;
    background: var(--card);
  }
`;

const HeaderAction = styled.div`
  padding: 0 12px;
`;

const Footer = styled.div`
  display: grid;
  padding: 12px 16px;
  border-top: 1px solid var(--hairline);
`;
