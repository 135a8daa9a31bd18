/** `we.notificationsMgr`: the app's notification store. It checks for updates whenever the unread count changes. */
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
