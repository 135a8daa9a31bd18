/** `we.notificationsMgr`: the app's one notification store. It probes whenever the unread counter changes. */
import { zura } from '~/foundation/app/zura';
import { ACTIONS, unreadManager } from '~/navigation/menus/unreadManager';
import { NotificationStore } from './NotificationStore';

export const notificationsMgr = new NotificationStore();

unreadManager.on(ACTIONS.HAS_UNREADS_CHANGED, () => void notificationsMgr.refreshUpdates());

declare global {
  interface We {
    notificationsMgr?: NotificationStore;
  }
}
zura.deploy('we.notificationsMgr', () => notificationsMgr);
