/**
 * The menu for the mega menu and the navigation widget: top-level entries, and the contents of folders, which are
 * loaded on demand. The side menu and the toolbar use the copy in `we.authMgr`.
 */
import { Emitter } from '~/foundation/app/Emitter';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { MenuItem as ServerItem } from '~/foundation/server/records';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { getRecentRootMenuItem } from '~/foundation/server/session/menu';
import { MenuItem } from './MenuItem';

export const MENU_EVENTS = { MENU_CHANGED: 'menuChanged' } as const;

export const ROOT_ITEM = 'root';

export const getChildren = (item: ServerItem): MenuItem[] =>
  (item.children?.data ?? []).map(MenuItem.fromResponseItem);

class Menu extends Emitter<{ menuChanged: undefined }> {
  readonly menuApi = new MenuApi();
  /** The loaded children by item id. */
  readonly cache = new Map<string, MenuItem[]>();
  readonly calls = new Map<string, Promise<unknown>>();
  etag = '';

  /** Returns the root item and resets the cache if the menu has changed. */
  fetchRootMenuItem(): Promise<ServerItem> {
    return this.fetchMenuItem(ROOT_ITEM, async () => {
      const root = getRecentRootMenuItem() ?? (await this.menuApi.getRootMenuItem());
      const etag = root.etag ?? '';
      if (etag === this.etag) return root;
      this.etag = etag;
      if (etag) this.applyMenu(root);
      return root;
    });
  }

  async fetchRootMenuItems(): Promise<MenuItem[] | undefined> {
    await this.fetchRootMenuItem();
    return this.getRootMenuItems();
  }

  getRootMenuItems(): MenuItem[] | undefined {
    return this.cache.get(ROOT_ITEM);
  }

  fetchSubMenuItems(id: string): Promise<MenuItem[]> {
    return this.fetchMenuItem(id, async () => {
      const children = getChildren(await this.menuApi.getMenuItem(id));
      this.cache.set(id, children);
      return children;
    });
  }

  getSubMenuItems(id: string, prefetch = true): MenuItem[] | undefined {
    const children = this.cache.get(id);
    if (children && prefetch) this.prefetchInAdvance(children);
    return children;
  }

  /** Concurrent requests for the same id share one response. */
  async fetchMenuItem<T>(id: string, load: () => Promise<T>): Promise<T> {
    const call = (this.calls.get(id) as Promise<T> | undefined) ?? load();
    this.calls.set(id, call);
    try {
      return await call;
    } finally {
      if (this.calls.get(id) === call) this.calls.delete(id);
    }
  }

  prefetchChildren(items: MenuItem[]) {
    for (const { id, hasChildren } of items)
      if (hasChildren && !this.getSubMenuItems(id, false)) this.fetchSubMenuItems(id).catch(() => undefined);
  }

  private applyMenu(root: ServerItem) {
    this.cache.clear();
    this.calls.clear();
    const items = getChildren(root);
    this.cache.set(ROOT_ITEM, items);
    this.prefetchInAdvance(items);
    this.emit(MENU_EVENTS.MENU_CHANGED);
  }

  /** Lets folders open without a delay. */
  private prefetchInAdvance(items: MenuItem[]) {
    if (FlagMgr.has(FeatureFlag.MENU_PREFETCH)) this.prefetchChildren(items);
  }
}

export const MenuManager = new Menu();
