/** Starts the notification centre's updates, and reports new notifications to the unread counter. */
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { isNotificationCenterEnabled } from '../isNotificationCenterEnabled';
import { unreadManager } from './unreadManager';

const onUnseenCount = ({ unseen }: { unseen: number }) => unreadManager.toggleUnseenNotifications(unseen > 0);

export async function initializeNotifications() {
  if (!we.authMgr.getUser() || !isNotificationCenterEnabled()) return;
  const { notificationsMgr } = await import('~/user/notifications/notificationsMgr');
  notificationsMgr.off('unseenCount', onUnseenCount);
  notificationsMgr.on('unseenCount', onUnseenCount);

  const update = async () => {
    await notificationsMgr.reload();
    await notificationsMgr.startLiveUpdate();
  };
  AppVisibility.subscribeToResume(() => void update().catch(() => undefined));
  AppVisibility.subscribeToPause(() => notificationsMgr.stopLiveUpdate());
  await update();
}
