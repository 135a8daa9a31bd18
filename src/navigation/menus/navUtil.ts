/** `we.ui.nav.util`: renders menu entries as links for hand-built screens. */
import { zura } from '~/foundation/app/zura';
import { onMenuClick } from './onMenuClick';
import { addMenuItemIcon, handleLinkPluginClick, renderItem } from './renderItem';
import { markLinkRead, renderUnreadCount } from './unreadCount';

export const navUtil = {
  renderItem,
  _genUnreadNode: renderUnreadCount,
  _addMenuItemIcon: addMenuItemIcon,
  _handleLinkPluginClick: handleLinkPluginClick,
  resetUnreadMarker: markLinkRead,
  onClick: onMenuClick,
};

declare global {
  interface WeUiNav {
    util: typeof navUtil;
  }
}
zura.deploy('we.ui.nav.util', () => navUtil);
