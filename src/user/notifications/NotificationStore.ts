/** The user's notification inbox: loads it page by page, checks for updates and marks entries as seen or read. */

import { Emitter } from '~/foundation/app/Emitter';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { Markup } from '~/foundation/app/markup';
import { retrying } from '~/foundation/runtime/retryLoads';
import type { NotificationEntry } from '~/foundation/server/records';
import { notificationsApi } from '~/foundation/server/rest/NotificationsApi';
import { Growl } from '~/ui/widgets/growl/Growl';
import { mergeUpdates } from './mergeUpdates';
import { LIVE_UPDATE_INTERVAL_MS } from './NotificationCenterConstants';

const UPDATES_PER_PAGE = 10;

type LoadingType = 'reload' | 'loadMore' | 'loadUpdates';
type Update = Pick<NotificationEntry, 'id' | 'updatedAt'>;

interface NotificationEvents {
  startedLoading: { type: LoadingType };
  finishedLoading: { type: LoadingType };
  entriesUpdated: { entries: NotificationEntry[]; updates: { id: string; index: number }[] };
  unseenCount: { unseen: number };
  pendingUpdates: { hasPendingUpdates: boolean };
}

/**
 * The timestamp is compared too, since the same entry can be updated again. Without `other` the
 * result is false, so a store that has merged nothing yet never skips a check.
 */
const isSameUpdate = (one: Update, other?: Update) =>
  one.id === other?.id && one.updatedAt === other.updatedAt;

/** Resolves to undefined if the request fails. */
const fetchInbox = (query: Parameters<typeof notificationsApi.inbox>[0]) =>
  notificationsApi.inbox(query).catch(() => undefined);

/**
 * The caller has already started the request. A rejection becomes a growl and `false`, so callers
 * change local state only after the server has accepted the receipt.
 */
async function sendReceipt(request: Promise<unknown>, errorText: Markup): Promise<boolean> {
  try {
    await request;
    return true;
  } catch {
    new Growl(errorText);
    return false;
  }
}

/**
 * Entries arrive in three ways: `reload` replaces the list, `loadMore` appends older pages, and
 * `refreshUpdates` probes for the latest change before `loadUpdates` and `applyEntryUpdates` merge
 * it. All of them end in `setEntries`, which keeps the index map and the measured heights in step
 * with the list.
 */
export class NotificationStore extends Emitter<NotificationEvents> {
  /** Newest first. Immutable: replaced with each change. */
  entries: NotificationEntry[] = [];
  entryIdToIndex = new Map<string, number>();
  cursor?: string;
  /**
   * The id that `markAsSeen` sends. It is cleared after a successful receipt, and nothing can be
   * marked as seen until a later response sets it again.
   */
  newestId?: string;
  liveUpdateTimer?: ReturnType<typeof setTimeout>;
  /** The latest update that has been merged. */
  lastUpdated?: Update;
  /** Measured row heights by index. Stored here, so that they survive when the list is unmounted. */
  readonly cellMeasurerCache = new Map<number, number>();
  hasPendingReload = false;
  isInitialized = false;
  hasReloadFailed = false;

  /**
   * `pagesLoading` is a counter rather than a flag, because a reload and a next page can be
   * loading at the same time.
   */
  private readonly state = { unseen: 0, isInboxActive: false, hasPendingNewEntries: false, pagesLoading: 0 };
  /** Incremented by newer requests, so that stale responses are ignored. */
  private readonly tokens = { reload: 0, unseen: 0, liveUpdate: 0 };

  get hasMore() {
    return !!this.cursor;
  }

  /** Whether a reload or the next page is loading. */
  get isLoading() {
    return this.state.pagesLoading > 0;
  }

  get hasPendingUpdates() {
    return this.isInboxActive && this.hasPendingNewEntries;
  }

  get unseen() {
    return this.state.unseen;
  }
  set unseen(unseen) {
    // Raised even if the number stays the same, so that a count query still under way cannot
    // overwrite this newer value.
    this.tokens.unseen++;
    if (unseen === this.unseen) return;
    this.state.unseen = unseen;
    this.emit('unseenCount', { unseen });
    if (this.isInboxActive && unseen > 0) this.hasPendingNewEntries = true;
  }

  /** While the inbox is visible, new entries are held back, so that no row moves. */
  get isInboxActive() {
    return this.state.isInboxActive;
  }
  set isInboxActive(isActive) {
    if (isActive === this.isInboxActive) return;
    this.state.isInboxActive = isActive;
    // `hasPendingUpdates` combines both flags, so a change of either one has to be announced.
    this.emit('pendingUpdates', { hasPendingUpdates: this.hasPendingUpdates });
    if (!isActive && this.hasPendingNewEntries) void this.forceRefreshUpdates();
  }

  get hasPendingNewEntries() {
    return this.state.hasPendingNewEntries;
  }
  set hasPendingNewEntries(isPending) {
    if (isPending === this.hasPendingNewEntries) return;
    this.state.hasPendingNewEntries = isPending;
    this.emit('pendingUpdates', { hasPendingUpdates: this.hasPendingUpdates });
  }

  async reload(force = false) {
    // The first load always passes. Later ones are only noted while the inbox is visible, and
    // `forceRefreshUpdates` makes up for them.
    if (this.isInitialized && this.isInboxActive && !force) {
      this.hasPendingReload = true;
      return;
    }
    const token = ++this.tokens.reload;
    this.hasReloadFailed = false;
    this.startLoading('reload');
    const page = await fetchInbox({ orderBy: 'created' });
    const isCurrent = token === this.tokens.reload;
    if (isCurrent) this.hasReloadFailed = !page;
    if (isCurrent && page) {
      this.cursor = page.cursor;
      this.newestId = page.newestId;
      this.unseen = page.unseen ?? 0;
      // The old reference does not belong to the new list. Without one, `loadUpdates` stops at the
      // newest update itself, usually on its first page.
      this.lastUpdated = undefined;
      this.setEntries(page.data ?? []);
      this.hasPendingReload = false;
      // Must come after `unseen` is set, because that setter can turn this flag on while the inbox
      // is visible.
      this.hasPendingNewEntries = false;
    }
    // Runs for stale and failed responses too, otherwise `isLoading` would stay true.
    this.finishLoading('reload');
  }

  async loadMore() {
    const { cursor } = this;
    if (!cursor) return;
    const { isUnasked } = retrying;
    this.startLoading('loadMore');
    const page = await fetchInbox({ cursor, orderBy: 'created' });
    if (!page) isUnasked || new Growl(we.i18n.get('notifications.inbox.loading-error'));
    else if (cursor === this.cursor) {
      void this.refreshUnseen(page.unseen);
      this.cursor = page.cursor;
      // Pages can overlap with entries that were merged earlier. With c and b loaded, a page of b
      // and a adds only a.
      const added = (page.data ?? []).filter(({ id }) => !this.entryIdToIndex.has(id));
      // Naming one id keeps the other measured heights. If 20 entries are loaded and 10 are added,
      // only the height at index 20 is dropped.
      this.setEntries([...this.entries, ...added], added.length ? [added[0].id] : []);
      this.hasPendingReload = false;
    }
    this.finishLoading('loadMore');
  }

  /**
   * A known zero is applied without a request. Any other count is fetched again together with
   * `newestId`, so that the two belong to the same response. On failure both keep their values.
   */
  async refreshUnseen(unseen?: number) {
    if (unseen === 0) {
      this.unseen = 0;
      return;
    }
    const token = ++this.tokens.unseen;
    const page = await fetchInbox({ limit: 1, orderBy: 'created' });
    if (!page || token !== this.tokens.unseen) return;
    this.newestId = page.newestId;
    this.unseen = page.unseen ?? 0;
  }

  async refreshUpdates(force = false) {
    const probe = await fetchInbox({ limit: 1, orderBy: 'updated' });
    if (!probe) return;
    void this.refreshUnseen(probe.unseen);
    const entry = probe.data?.[0];
    if (!entry) return;
    // With nothing unseen there is no new entry to hold back, so the changes can be merged even
    // while the inbox is visible.
    const isForced = force || probe.unseen === 0;
    if (!this.entries.length) return void this.reload(isForced);

    const isHoldingBack = this.isInboxActive && !isForced;
    // While entries are held back, a known update is loaded anyway, because `applyEntryUpdates`
    // then determines `hasPendingNewEntries` anew.
    if (!isHoldingBack && isSameUpdate(entry, this.lastUpdated)) return;
    this.startLoading('loadUpdates');
    await this.loadUpdates({ id: entry.id, updatedAt: entry.updatedAt }, isForced);
  }

  /** Loads pages until it reaches the last merged update. */
  async loadUpdates(newest: Update, force: boolean, collected: NotificationEntry[] = [], cursor?: string) {
    const page = await fetchInbox({ limit: UPDATES_PER_PAGE, ...(cursor && { cursor }), orderBy: 'updated' });
    if (page) {
      const data = page.data ?? [];
      const updates = [...collected, ...data];
      const reference = this.lastUpdated ?? newest;
      // An older timestamp also ends the search, since the reference may have changed again and
      // moved to the front. If it was updated at 10:00 and now at 10:05, an entry from 09:59 shows
      // that everything newer has been collected.
      const isReached = data.some(
        entry => isSameUpdate(entry, reference) || entry.updatedAt < reference.updatedAt,
      );
      if (page.cursor && data.length && !isReached) {
        await this.loadUpdates(newest, force, updates, page.cursor);
        // The innermost call applies the updates and reports the end, so one start has one finish.
        // If a later page fails, the collected ones are discarded and `lastUpdated` stays, so the
        // next check begins again.
        return;
      }
      this.applyEntryUpdates(updates, newest, force);
    }
    this.finishLoading('loadUpdates');
  }

  applyEntryUpdates(updates: NotificationEntry[], newest: Update, force = false) {
    if (!updates.length || !this.entries.length) return;
    const { merged, changedIds, added } = mergeUpdates(this.entries, updates);
    const isHoldingBack = this.isInboxActive && !force;
    this.hasPendingNewEntries = isHoldingBack && added.length > 0;
    // New entries at the top shift every index, so an empty list of ids is passed to clear all
    // heights. Without them only the changed rows are measured again.
    if (!isHoldingBack) this.setEntries([...added, ...merged], added.length ? [] : changedIds);
    else if (changedIds.length) this.setEntries(merged, changedIds);
    // Otherwise the next check must load the held-back entries again.
    if (!this.hasPendingNewEntries) this.lastUpdated = newest;
  }

  async loadNew() {
    if (!this.isInboxActive) return;
    await this.forceRefreshUpdates();
    await this.markAsSeen();
  }

  forceRefreshUpdates() {
    return this.hasPendingReload ? this.reload(true) : this.refreshUpdates(true);
  }

  async markAsSeen() {
    if (!this.unseen || !this.newestId) return;
    const request = notificationsApi.markAsSeen(this.newestId);
    if (!(await sendReceipt(request, we.i18n.get('notifications.mark-as-seen.error')))) return;
    this.newestId = undefined;
    // The setter also invalidates a running count query, which could otherwise bring the old
    // number back.
    this.unseen = 0;
  }

  async markEntryAsRead(id: string) {
    const { entry } = this.getEntryById(id);
    if (!entry || entry.readAt) return;
    const errorText = we.i18n.get('notifications.entry.mark-as-read.error');
    if (await sendReceipt(notificationsApi.markAsRead(id), errorText))
      this.updateEntry(id, { readAt: new Date().toISOString() });
  }

  async markEntryAsUnread(id: string) {
    if (!this.getEntryById(id).entry?.readAt) return;
    const errorText = we.i18n.get('notifications.entry.mark-as-unread.error');
    if (await sendReceipt(notificationsApi.markAsUnread(id), errorText))
      this.updateEntry(id, { readAt: undefined });
  }

  getEntryById(id: string): { entry?: NotificationEntry; index: number } {
    // An unknown id gives index -1, and `entries[-1]` is undefined, so callers need to check only
    // `entry`.
    const index = this.entryIdToIndex.get(id) ?? -1;
    return { entry: this.entries[index], index };
  }

  /** Without `changedIds`, all rows count as changed. */
  setEntries(entries: NotificationEntry[], changedIds: string[] = []) {
    this.entries = entries;
    this.isInitialized = true;
    this.entryIdToIndex = new Map(entries.map(({ id }, index) => [id, index]));
    // The ids are looked up in the new index map, so it must be rebuilt first. Unknown ids are
    // dropped, and if none is left, all heights are cleared.
    const updates = changedIds
      .map(id => ({ id, index: this.getEntryById(id).index }))
      .filter(({ index }) => index >= 0);
    for (const { index } of updates) this.cellMeasurerCache.delete(index);
    if (!updates.length) this.cellMeasurerCache.clear();
    this.emit('entriesUpdated', { entries, updates });
  }

  updateEntry(id: string, changes: Partial<NotificationEntry>) {
    if (!this.entryIdToIndex.has(id)) return;
    const entries = this.entries.map(entry => (entry.id === id ? { ...entry, ...changes } : entry));
    this.setEntries(entries, [id]);
  }

  async startLiveUpdate() {
    this.stopLiveUpdate();
    if (we.authMgr.hasFlag(FeatureFlag.NO_POLLING)) return;
    // `stopLiveUpdate` raises this token, so a check that is still running when it is called sets
    // no new timer. Each timer is set only after the previous check has ended, so the checks of
    // one chain do not overlap.
    const token = this.tokens.liveUpdate;
    await this.refreshUpdates();
    if (token === this.tokens.liveUpdate)
      this.liveUpdateTimer = setTimeout(() => void this.startLiveUpdate(), LIVE_UPDATE_INTERVAL_MS);
  }

  stopLiveUpdate() {
    this.tokens.liveUpdate++;
    clearTimeout(this.liveUpdateTimer);
    this.liveUpdateTimer = undefined;
  }

  private startLoading(type: LoadingType) {
    if (type !== 'loadUpdates') this.state.pagesLoading++;
    // Emitted after the counter has changed, so that listeners already read the new `isLoading`.
    this.emit('startedLoading', { type });
  }

  private finishLoading(type: LoadingType) {
    if (type !== 'loadUpdates') this.state.pagesLoading--;
    this.emit('finishedLoading', { type });
  }
}
