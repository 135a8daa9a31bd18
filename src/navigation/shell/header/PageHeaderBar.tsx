/** The header bar of one page: an overlay can be left, a page leads to the navigation. */
import { type MouseEvent, useSyncExternalStore } from 'react';
import { App } from '../../../foundation/app/App';
import { unreadManager } from '../../menus/unreadManager';
import { HeaderBar, type HeaderBarProps } from './HeaderBar';

export interface PageHeaderBarProps extends HeaderBarProps {
  asOverlay?: boolean;
}

const hasUnreadCount = () => !!unreadManager.getGlobalUnreadCountNumber();

function watchUnreads(onChange: () => void) {
  unreadManager.on('hasUnreadsChanged', onChange);
  return () => unreadManager.off('hasUnreadsChanged', onChange);
}

/** The header that was clicked belongs to the overlay on top. */
function leaveOverlay({ nativeEvent }: MouseEvent) {
  const overlay = NavigationMgr.getPage();
  if (overlay?._onClose) overlay._onClose(nativeEvent);
  else if (overlay) NavigationMgr.hideOverlay(overlay);
}

/** An `onBack` given as missing takes the back button away. */
export function PageHeaderBar({ asOverlay, ...props }: PageHeaderBarProps) {
  const hasUnreads = useSyncExternalStore(watchUnreads, hasUnreadCount);
  const navigation: HeaderBarProps = asOverlay
    ? { onBack: leaveOverlay }
    : {
        withLogo: true,
        onOpenSidebar: ({ nativeEvent }) => NavigationMgr.openSidebar(nativeEvent),
        onOpenMenu: App.isAndroid ? () => void NavigationMgr.openMenu() : undefined,
      };
  return <HeaderBar hasUnreads={hasUnreads} {...navigation} {...props} />;
}
