/** `we.notificationsMgr`: the entries of the notification centre; so far there are none. */
import { Emitter } from '~/foundation/app/Emitter';
import { zura } from '~/foundation/app/zura';

class Notifications extends Emitter<{ unseenCount: { unseen: number } }> {
  unseen = 0;

  async reload() {}
  async startLiveUpdate() {}
  stopLiveUpdate() {}
  async markAsSeen() {}
}

export const notificationsMgr = new Notifications();

declare global {
  interface We {
    notificationsMgr?: Notifications;
  }
}
zura.deploy('we.notificationsMgr', () => notificationsMgr);
