/** Hooks that load the menu's entries for the mega menu. */
import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import type { MenuItem } from '../../menus/MenuItem';
import { MENU_EVENTS, MenuManager } from '../../menus/MenuManager';
import { MenuNodeType } from '../../menus/menuItemUtil';

const RETRY_DELAY = 5000;

/** Retries the task until it succeeds. Returns a function that stops it. */
function insist(task: () => Promise<unknown>): () => void {
  // Clearing the timer cancels only a retry that is waiting. A task still running when the caller
  // stops can fail later, and the flag keeps that failure from scheduling another attempt.
  let timer: ReturnType<typeof setTimeout>;
  let isOver = false;
  const attempt = () =>
    task().catch(() => {
      if (!isOver) timer = setTimeout(attempt, RETRY_DELAY);
    });
  void attempt();
  return () => {
    isOver = true;
    clearTimeout(timer);
  };
}

/**
 * Undefined stays undefined, so callers can tell a list that is not loaded from an empty one.
 */
const withoutDividers = (items?: MenuItem[]) =>
  items?.filter(({ nodeType }) => nodeType !== MenuNodeType.DIVIDER);

function watchMenu(onChange: () => void) {
  MenuManager.on(MENU_EVENTS.MENU_CHANGED, onChange);
  return () => MenuManager.off(MENU_EVENTS.MENU_CHANGED, onChange);
}

export function useRootMenuItems(): MenuItem[] | undefined {
  // The snapshot must be the cached array itself. Filtering here would return a new array on each
  // call, which React would take for a change every time, so the dividers are removed in the memo
  // below.
  const stored = useSyncExternalStore(watchMenu, () => MenuManager.getRootMenuItems());
  const [hasNoMenu, setHasNoMenu] = useState(false);
  const isMissing = !stored && !hasNoMenu;
  useEffect(() => {
    if (!isMissing) return;
    // A fetch can succeed without storing a menu, and that ends the retries with an empty list.
    // Only a rejected fetch is repeated.
    return insist(async () => setHasNoMenu(!(await MenuManager.fetchRootMenuItems())));
  }, [isMissing]);
  const items = useMemo(() => withoutDividers(stored), [stored]);
  return items ?? (hasNoMenu ? [] : undefined);
}

export function useSubMenuItems(id: string): MenuItem[] | undefined {
  const [items, setItems] = useState(() => MenuManager.getSubMenuItems(id));
  useEffect(() => {
    if (items) return;
    return insist(async () => setItems(await MenuManager.fetchSubMenuItems(id)));
  }, [id, items]);
  return useMemo(() => withoutDividers(items), [items]);
}
