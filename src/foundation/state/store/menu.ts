/** The menu items that screens have loaded, and whether the open menu dims the page below it. */
import type { MenuItem } from '../../server/records';
import { MenuApi } from '../../server/rest/MenuApi';
import type { AppDispatch, RootState } from './store';

export enum MenuActionTypes {
  DROPDOWN_UNDERLAY_VISIBILITY_SET = 'DROPDOWN_UNDERLAY_VISIBILITY_SET',
  MENU_ITEMS_FLUSH = 'MENU_ITEMS_FLUSH',
  MENU_ITEMS_UPDATE_CACHE = 'MENU_ITEMS_UPDATE_CACHE',
  MENU_ITEMS_UPDATE_CACHE_BULK = 'MENU_ITEMS_UPDATE_CACHE_BULK',
}

export type MenuStoreAction =
  | { type: MenuActionTypes.DROPDOWN_UNDERLAY_VISIBILITY_SET; payload: { value: boolean } }
  | { type: MenuActionTypes.MENU_ITEMS_FLUSH }
  | { type: MenuActionTypes.MENU_ITEMS_UPDATE_CACHE; item: MenuItem }
  | { type: MenuActionTypes.MENU_ITEMS_UPDATE_CACHE_BULK; items: MenuItem[] };

export const flush = (): MenuStoreAction => ({ type: MenuActionTypes.MENU_ITEMS_FLUSH });

/**
 * Adds to the stored items and does not replace the table. Items that are missing from the list
 * stay until `flush`.
 */
export const cacheAll = (items: MenuItem[]): MenuStoreAction => ({
  type: MenuActionTypes.MENU_ITEMS_UPDATE_CACHE_BULK,
  items,
});

/** Dispatch it like an action: loads the item from the backend, stores it and resolves with it. */
export const cacheMenuItem =
  (id: string, signal?: AbortSignal) =>
  async (dispatch: AppDispatch): Promise<MenuItem> => {
    // If the request fails or is aborted, the promise rejects before anything is dispatched, and
    // an item stored earlier remains. The stored item is not consulted first, so each call asks
    // the backend.
    const item = await new MenuApi().getMenuItem(id, signal);
    dispatch({ type: MenuActionTypes.MENU_ITEMS_UPDATE_CACHE, item });
    return item;
  };

interface MenuState {
  dropdownUnderlayVisibility: boolean;
  items: Record<string, MenuItem>;
}

/**
 * Shared as the default state, which is possible because the reducer copies and never changes a
 * state in place.
 */
const initialState: MenuState = { dropdownUnderlayVisibility: false, items: {} };

export function menuReducer(state: MenuState = initialState, action: MenuStoreAction): MenuState {
  switch (action.type) {
    case MenuActionTypes.DROPDOWN_UNDERLAY_VISIBILITY_SET:
      return { ...state, dropdownUnderlayVisibility: action.payload.value };
    case MenuActionTypes.MENU_ITEMS_FLUSH:
      // Only the items go. The underlay keeps its visibility, so flushing while a menu is open
      // does not change the dimming.
      return { ...state, items: {} };
    case MenuActionTypes.MENU_ITEMS_UPDATE_CACHE:
      // Copies the table and replaces one entry, so the other items keep their identity and their
      // selectors report no change.
      return { ...state, items: { ...state.items, [action.item.id]: action.item } };
    case MenuActionTypes.MENU_ITEMS_UPDATE_CACHE_BULK: {
      // Of several items with the same id, the last one wins. The result is then laid over the
      // stored table, so newer items replace older ones.
      const items = Object.fromEntries(action.items.map(item => [item.id, item]));
      return { ...state, items: { ...state.items, ...items } };
    }
    default:
      // The store passes actions of other reducers through here as well. Returning the same object
      // tells subscribers that nothing has changed.
      return state;
  }
}

/**
 * Returns the whole table, which is a new object after each caching or flush. For a single item,
 * `selectorMenuItemById` changes only when that item does.
 */
export const selectorMenuItem = (state: RootState) => state.menu.items;
export const selectorMenuItemById = (state: RootState, id: string): MenuItem | undefined =>
  state.menu.items[id];
