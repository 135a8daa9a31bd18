/** The header bar of one page: an overlay can be left, a page leads to the navigation. */
import { type MouseEvent, useSyncExternalStore } from 'react';
import { App } from '~/foundation/app/App';
import { IconChar } from '~/ui/icons/IconChar';
import { IconButton } from '~/ui/widgets/controls/IconButton';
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

/** In place of the Android menu, which holds a user's own entries. */
const AboutButton = () => (
  <IconButton
    className="header-button-about"
    char={IconChar.info}
    label={we.i18n.get('menu.about')}
    onClick={() => NavigationMgr.goTo('/about')}
  />
);

/** An `onBack` given as missing takes the back button away. */
export function PageHeaderBar({ asOverlay, right = [], ...props }: PageHeaderBarProps) {
  const hasUnreads = useSyncExternalStore(watchUnreads, hasUnreadCount);
  const isVisitor = !we.authMgr.getUser();
  const navigation: HeaderBarProps = asOverlay
    ? { onBack: leaveOverlay }
    : {
        withLogo: true,
        onOpenSidebar: ({ nativeEvent }) => NavigationMgr.openSidebar(nativeEvent),
        onOpenMenu: App.isAndroid && !isVisitor ? () => void NavigationMgr.openMenu() : undefined,
      };
  const needsAbout = App.isAndroid && isVisitor && !asOverlay;
  const buttons = needsAbout ? [...right, <AboutButton key="about" />] : right;
  return <HeaderBar hasUnreads={hasUnreads} {...navigation} right={buttons} {...props} />;
}
