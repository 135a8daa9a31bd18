/**
 * Manages unread counts. Menus and pages report the markers that they show and those whose content was opened; the menu
 * is then reloaded, which brings the new counts.
 */
import { Emitter } from '~/foundation/app/Emitter';
import { zura } from '~/foundation/app/zura';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { MenuItem, UnreadMarker } from '~/foundation/server/records';

export const ACTIONS = { HAS_UNREADS_CHANGED: 'hasUnreadsChanged' } as const;

/** The global count before and after. Both are the same if only the notification centre has changed. */
interface UnreadEvents {
  hasUnreadsChanged: { oldValue?: string; newValue?: string };
}

const POLL_DISTANCE = 1000;

class Unreads extends Emitter<UnreadEvents> {
  readonly ACTIONS = ACTIONS;
  _globalUnreadCount?: string;
  _hasUnseenNotifications = false;
  /** Timestamp of the last menu refresh. */
  lastPollTime = 0;
  pollTimeout?: ReturnType<typeof setTimeout>;
  /** Whether something was marked as read while the menu was loading, so that the response may lack it. */
  private isOutdated = false;

  constructor() {
    super();
    we.authMgr.on('menuRefreshed', root => this.refreshGlobalUnreadCount(root));
    // Its markers are current, and are reported right after this event.
    we.authMgr.on('menuChanged', () => {
      this.lastPollTime = Date.now();
    });
  }

  /** Reloads the menu: one request at a time, at most one per second. */
  pollUnreads() {
    if (this.pollTimeout) return;
    // The system clock may have been set back.
    const elapsed = Math.max(0, Date.now() - this.lastPollTime);
    this.pollTimeout = setTimeout(
      () => {
        this.isOutdated = false;
        we.authMgr.refreshMenu().always(() => {
          this.lastPollTime = Date.now();
          this.pollTimeout = undefined;
          if (this.isOutdated) this.pollUnreads();
        });
      },
      Math.max(0, POLL_DISTANCE - elapsed),
    );
  }

  /** Call it for every marker that is shown. */
  discoveredUnreadMarker(marker: Partial<UnreadMarker>) {
    this.pollUnreads();
    linksStore.addLinksFromEntity(marker);
  }

  /** As formatted by the backend, for example "99+". */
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

  /** Returns false if the marker was never reported or cannot be marked as read. */
  markRead(ref: string): boolean {
    const link = linksStore.getLink(ref, 'delete');
    link?.perform().done(this.pollAfterReading);
    return !!link;
  }

  /** Returns undefined if the marker cannot be marked as read. */
  markAsRead(marker: Partial<UnreadMarker>) {
    return linksStore.performAction(marker, 'delete')?.done(this.pollAfterReading);
  }

  refreshGlobalUnreadCount(root: MenuItem) {
    const oldValue = this._globalUnreadCount;
    const newValue = root.unreadMarker?.label;
    if (newValue === oldValue) return;
    this._globalUnreadCount = newValue;
    this.emit(ACTIONS.HAS_UNREADS_CHANGED, { oldValue, newValue });
  }

  /** Call it when the marker's content has been opened. */
  handleUnread(marker?: Partial<UnreadMarker> | null) {
    if (!marker) return;
    this.discoveredUnreadMarker(marker);
    if (marker.ref) this.markRead(marker.ref);
  }

  private readonly pollAfterReading = () => {
    this.isOutdated = true;
    this.pollUnreads();
  };
}

export const unreadManager = new Unreads();
export { unreadManager as UnreadManager };

zura.deploy('trovane.unreadManager', () => unreadManager);
