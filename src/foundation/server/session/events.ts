/** The events of the session manager. */
import { Emitter, type EmitterMembers } from '../../app/Emitter';
import type { BranchConfig, MenuItem, NotificationSettings, User } from '../records';

export interface AuthEvents {
  branchChanged: undefined;
  branchConfigChanged: undefined;
  branchLocalesChanged: BranchConfig;
  userLocaleChanged: undefined;
  /** The same list as `getMenu()`. */
  menuChanged: MenuItem[];
  /** The root item; the label of its `unreadMarker` is the global unread count. */
  menuRefreshed: MenuItem;
  notificationSettingsChanged: NotificationSettings;
  userSystemProfileFieldChanged: User;
}

const emitter = new Emitter<AuthEvents>();

export const events: EmitterMembers<AuthEvents> = {
  on: emitter.on.bind(emitter),
  off: emitter.off.bind(emitter),
  emit: emitter.emit.bind(emitter),
  emitAsync: emitter.emitAsync.bind(emitter),
};
