/** The branch's channels by folder, with the user's subscriptions and a search by title. */
import type { ChannelTreeNode } from '~/foundation/server/records';
import { escapeRegExp } from '~/ui/util/common';
import { toPlainText } from '~/ui/util/text/plainText';
import { readSubscription, type Subscription } from '../subscriptions/Subscription';

export interface ChannelEntry {
  id: string;
  title: string;
  /** Only folders have them. */
  children?: ChannelEntry[];
  /** The part of the title that matches the search. */
  match?: string;
}

export class ChannelTree {
  readonly entries: ChannelEntry[];
  /** Keyed by id, in tree order. A channel can be in several folders. */
  readonly subscriptions = new Map<string, Subscription>();
  private readonly channelIDs = new Set<string>();
  private folderCount = 0;

  constructor(nodes: ChannelTreeNode[] = []) {
    this.entries = this.register(nodes);
  }

  getSubscribedIDs(): string[] {
    return [...this.subscriptions].filter(([, { subscribed }]) => subscribed).map(([id]) => id);
  }

  subscribeAll() {
    for (const id of this.channelIDs)
      this.subscriptions.set(id, { subscribed: true, forcedSubscription: false });
  }

  /** Returns entries with a word that starts with the term, inside their folders. */
  search(term: string): ChannelEntry[] {
    const pattern = new RegExp(`(?:^| )${escapeRegExp(term)}`, 'i');
    const find = (entry: ChannelEntry, isTopLevel: boolean): ChannelEntry[] => {
      const match = pattern.exec(entry.title)?.[0];
      const hits = entry.children?.flatMap(child => find(child, false)) ?? [];
      if (!match) return hits.length ? [{ ...entry, children: hits }] : [];
      // A matching folder shows all its entries. A nested folder with matches of its own shows only those.
      const all = entry.children?.map(child => hits.find(({ id }) => id === child.id) ?? child);
      return [{ ...entry, match, children: hits.length && !isTopLevel ? hits : all }];
    };
    return this.entries.flatMap(entry => find(entry, true));
  }

  private register(nodes: ChannelTreeNode[]): ChannelEntry[] {
    const entries = new Map<string, ChannelEntry>();
    for (const { installationID, localization, rights, children } of nodes) {
      const id = installationID ?? `folder-${this.folderCount++}`;
      if (entries.has(id)) continue;
      if (installationID) this.channelIDs.add(id);
      const subscription = readSubscription(rights);
      if (subscription) this.subscriptions.set(id, subscription);
      const title = toPlainText(we.i18n.getContent(localization)?.title);
      entries.set(id, { id, title, children: children && this.register(children) });
    }
    return [...entries.values()];
  }
}
