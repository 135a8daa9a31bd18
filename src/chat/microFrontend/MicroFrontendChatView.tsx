/** The root of the chat micro-frontend's page. On a phone it updates the sidebar's unread marker. */
import { useReducer, useSyncExternalStore } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { HeaderBar } from '~/navigation/shell/header/HeaderBar';
import { shouldShowUnreadBadge } from '~/navigation/shell/header/unreadBadge';
import { ErrorBoundary } from '~/ui/ErrorBoundary';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { chatServices } from './chatServices';
import { MicroFrontend, type MicroFrontendProps } from './MicroFrontend';

/**
 * Shows the micro-frontend inside an error boundary and passes it the unread state as an input. On
 * a phone each unread event makes React compare the badge state, and only a changed value renders
 * the view anew; on a desktop nothing is subscribed. `watchUnreads` stands outside the component
 * to keep its identity, as React would otherwise subscribe again on each render.
 */
function watchUnreads(onChange: () => void) {
  if (App.isMobile) unreadManager.on('hasUnreadsChanged', onChange);
  return () => unreadManager.off('hasUnreadsChanged', onChange);
}

export function MicroFrontendChatView(props: MicroFrontendProps) {
  const sidebarHasUnreads = useSyncExternalStore(watchUnreads, shouldShowUnreadBadge);
  // The count is not read. Raising it renders the view again, which gives the boundary new
  // children after a failure.
  const [, retry] = useReducer(count => count + 1, 0);
  const { onOpenSidebar, onOpenMenu } = chatServices;
  return (
    <>
      {App.isMobile && <StyledHeader aria-hidden onOpenSidebar={onOpenSidebar} onOpenMenu={onOpenMenu} />}
      <ErrorBoundary fallback={<LoadFailure onRetry={retry} />}>
        <MicroFrontend {...props} sidebarHasUnreads={sidebarHasUnreads} />
      </ErrorBoundary>
    </>
  );
}

/** The micro-frontend renders its own header. */
const StyledHeader = styled(HeaderBar)`
  &&& {
    display: none;
  }
`;
