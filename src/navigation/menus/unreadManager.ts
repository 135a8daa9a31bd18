/**
 * Knows how much is unread. Menus and pages report each marker that they show and each one whose content has been
 * opened; the counts then come again with the menu.
 */
import { Emitter } from '~/foundation/app/Emitter';
import { zura } from '~/foundation/app/zura';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { MenuItem, UnreadMarker } from '~/foundation/server/records';

export const ACTIONS = { HAS_UNREADS_CHANGED: 'hasUnreadsChanged' } as const;

/** The global count before and after; the same when only the notification centre has changed. */
interface UnreadEvents {
  hasUnreadsChanged: { oldValue?: string; newValue?: string };
}

const POLL_DISTANCE = 1000;

class Unreads extends Emitter<UnreadEvents> {
  readonly ACTIONS = ACTIONS;
  _globalUnreadCount?: string;
  _hasUnseenNotifications = false;
  /** When the last refresh of the menu ended. */
  lastPollTime = 0;
  pollTimeout?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    we.authMgr.on('menuRefreshed', root => this.refreshGlobalUnreadCount(root));
    // Its markers are as new as can be, and are reported right after this.
    we.authMgr.on('menuChanged', () => {
      this.lastPollTime = Date.now();
    });
  }

  /** Asks for the menu again: one request at a time, and not more than one a second. */
  pollUnreads() {
    if (this.pollTimeout) return;
    // A clock that was set back must not keep the counts from coming.
    const elapsed = Math.max(0, Date.now() - this.lastPollTime);
    this.pollTimeout = setTimeout(
      () =>
        we.authMgr.refreshMenu().always(() => {
          this.lastPollTime = Date.now();
          this.pollTimeout = undefined;
        }),
      Math.max(0, POLL_DISTANCE - elapsed),
    );
  }

  /** Whoever shows a marker reports it here. */
  discoveredUnreadMarker(marker: Partial<UnreadMarker>) {
    this.pollUnreads();
    linksStore.addLinksFromEntity(marker);
  }

  /** As the backend words it, for example "99+". */
  getGlobalUnreadCount(): string | undefined {
    return this._globalUnreadCount;
  }

  getGlobalUnreadCountNumber(): number | undefined {
    const count = Number.parseInt(this._globalUnreadCount ?? '', 10);
    return Number.isNaN(count) ? undefined : count;
  }

  hasUnseenNotifications(): boolean {
    return this._hasUnseenNotifications;
  }

  toggleUnseenNotifications(hasUnseen: boolean) {
    if (hasUnseen === this._hasUnseenNotifications) return;
    this._hasUnseenNotifications = hasUnseen;
    const count = this._globalUnreadCount;
    this.emit(ACTIONS.HAS_UNREADS_CHANGED, { oldValue: count, newValue: count });
  }

  /** False for a marker that has not been reported, or cannot be marked read. */
  markRead(ref: string): boolean {
    const link = linksStore.getLink(ref, 'delete');
    link?.perform().done(() => this.pollUnreads());
    return !!link;
  }

  markAsRead(marker: Partial<UnreadMarker>) {
    linksStore.performAction(marker, 'delete')?.done(() => this.pollUnreads());
  }

  refreshGlobalUnreadCount(root: MenuItem) {
    const oldValue = this._globalUnreadCount;
    const newValue = root.unreadMarker?.label;
    if (newValue === oldValue) return;
    this._globalUnreadCount = newValue;
    this.emit(ACTIONS.HAS_UNREADS_CHANGED, { oldValue, newValue });
  }

  /** What the marker counts has just been opened. */
  handleUnread(marker?: Partial<UnreadMarker> | null) {
    if (!marker) return;
    this.discoveredUnreadMarker(marker);
    if (marker.ref) this.markRead(marker.ref);
  }
}

export const unreadManager = new Unreads();
export { unreadManager as UnreadManager };

zura.deploy('trovane.unreadManager', () => unreadManager);
