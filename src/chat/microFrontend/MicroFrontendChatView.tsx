/** The root of the chat micro-frontend's page. On a phone it updates the sidebar's unread marker. */
import { useSyncExternalStore } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { HeaderBar } from '~/navigation/shell/header/HeaderBar';
import { shouldShowUnreadBadge } from '~/navigation/shell/header/unreadBadge';
import { chatServices } from './chatServices';
import { MicroFrontend, type MicroFrontendProps } from './MicroFrontend';

function watchUnreads(onChange: () => void) {
  if (App.isMobile) unreadManager.on('hasUnreadsChanged', onChange);
  return () => unreadManager.off('hasUnreadsChanged', onChange);
}

export function MicroFrontendChatView(props: MicroFrontendProps) {
  const sidebarHasUnreads = useSyncExternalStore(watchUnreads, shouldShowUnreadBadge);
  const { onOpenSidebar, onOpenMenu } = chatServices;
  return (
    <>
      {App.isMobile && <StyledHeader aria-hidden onOpenSidebar={onOpenSidebar} onOpenMenu={onOpenMenu} />}
      <MicroFrontend {...props} sidebarHasUnreads={sidebarHasUnreads} />
    </>
  );
}

/** The micro-frontend renders its own header. */
const StyledHeader = styled(HeaderBar)`
  &&& {
    display: none;
  }
`;
