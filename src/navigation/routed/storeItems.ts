/** Hooks for menu items and installations. */
import { useCallback, useEffect, useMemo } from 'react';
import type { Installation, MenuItem as ServerItem } from '~/foundation/server/records';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { measureFetch } from '~/foundation/state/perf/measureFetch';
import { cacheInstallation, selectInstallation } from '~/foundation/state/store/installations';
import { cacheMenuItem, selectorMenuItemById } from '~/foundation/state/store/menu';
import { store } from '~/foundation/state/store/store';
import { MenuItem } from '../menus/MenuItem';
import { type StoreItem, useStoreItem } from './useStoreItem';

/**
 * The hooks for stored records give `useStoreItem` a memoised fetch function and a selector for
 * the same ID. A missing record is fetched and cached, and reaches the component through the
 * selector, so components with the same ID share it. `useLatestInstallation` adds a reload to
 * this, and `useMenuItemModel` a conversion.
 */
const getPluginId = ({ pluginID }: { pluginID?: string }) => pluginID;

/**
 * Fetches without writing to the store; callers that want the record cached must dispatch it
 * themselves.
 */
export const fetchInstallation = (id: string, signal?: AbortSignal): Promise<Installation> =>
  measureFetch('fetch_installation', () => new InstallationsApi().getById(id, signal), getPluginId);

/** Loads nothing without an id. */
export function useInstallation(id?: string): StoreItem<Installation> {
  const fetchItem = useCallback(
    async (signal: AbortSignal) => {
      // The request then ends without a record, so the hook reports neither loading nor an error.
      if (!id) return undefined;
      const installation = await fetchInstallation(id, signal);
      store.dispatch(cacheInstallation(installation));
      return installation;
    },
    [id],
  );
  return useStoreItem(fetchItem, state => selectInstallation(state, id));
}

/** Loads a cached installation again, because an editor may have changed it. */
export function useLatestInstallation(id?: string): StoreItem<Installation> {
  const item = useInstallation(id);
  const { refresh } = item;
  useEffect(() => {
    // Reads the store here instead of depending on `item.result`, which would start another
    // request when the first one delivers the record. If nothing is cached, `useStoreItem` is
    // loading it already.
    if (selectInstallation(store.getState(), id)) void refresh();
  }, [id, refresh]);
  return item;
}

export function useStoreMenuItem(id: string): StoreItem<ServerItem> {
  const fetchItem = useCallback(
    (signal: AbortSignal) =>
      measureFetch('fetch_menu_item', () => store.dispatch(cacheMenuItem(id, signal)), getPluginId),
    [id],
  );
  return useStoreItem(fetchItem, state => selectorMenuItemById(state, id));
}

export function useMenuItemModel(id: string): StoreItem<MenuItem> {
  const { result, ...state } = useStoreMenuItem(id);
  // Keeps the same model between renders until the record changes.
  const model = useMemo(() => result && MenuItem.fromResponseItem(result), [result]);
  return { ...state, result: model };
}
