/** The header bar of a page: overlays get a back button, pages the navigation buttons. */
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

/** The clicked header always belongs to the topmost overlay. */
function leaveOverlay({ nativeEvent }: MouseEvent) {
  const overlay = NavigationMgr.getPage();
  if (overlay?._onClose) overlay._onClose(nativeEvent);
  else if (overlay) NavigationMgr.hideOverlay(overlay);
}

/** Replaces the Android menu for visitors, who have no personal entries. */
const AboutButton = () => (
  <IconButton
    className="header-button-about"
    char={IconChar.info}
    label={we.i18n.get('menu.about')}
    onClick={() => NavigationMgr.goTo('/about')}
  />
);

/** Pass `onBack: undefined` to remove the back button. */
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
