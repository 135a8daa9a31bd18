/** Loads the branch's quick links for the desktop header, and reloads them when the menu changes. */
import { Emitter } from '~/foundation/app/Emitter';
import type { EntityList, MenuItem as ServerItem } from '~/foundation/server/records';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { MenuItem } from '../../menus/MenuItem';

const countKey = 'quicklinks_count';

class QuickLinks extends Emitter<{ quicklinksChanged: undefined }> {
  private readonly menuApi = new MenuApi();
  private items?: MenuItem[];
  private calls = 0;

  constructor() {
    super();
    we.authMgr.on('menuChanged', () => void this.fetchQuicklinks().catch(() => undefined));
  }

  getQuicklinks(): MenuItem[] | undefined {
    return this.items;
  }

  /** The number of links at the last load. */
  getExpectedCount(): number | undefined {
    return LocalStore.getItem<number>(countKey) ?? undefined;
  }

  async fetchQuicklinks(): Promise<void> {
    this.calls += 1;
    const call = this.calls;
    const { data } = await this.menuApi.get<EntityList<ServerItem>>({ endpoint: '/quicklinks' });
    // A newer request is pending.
    if (call !== this.calls) return;
    this.items = data.map(MenuItem.fromResponseItem);
    LocalStore.setItem(countKey, data.length);
    this.emit('quicklinksChanged');
  }
}

export const QuickLinksManager = new QuickLinks();
