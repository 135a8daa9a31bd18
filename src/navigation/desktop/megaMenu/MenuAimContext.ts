/** Shared by the entries of a drop-down, of which only one can have an open flyout. */
import { createContext, useEffect, useMemo, useState } from 'react';
import { MenuAim } from './MenuAim';

export const flyoutClass = 'entry-flyout';

interface SharedAim {
  aim: MenuAim<string>;
  /** The id of the entry whose flyout is open. */
  shown?: string;
}

export const MenuAimContext = createContext<SharedAim | null>(null);

export function useMenuAim(container: Element | null): SharedAim {
  const [shown, setShown] = useState<string>();
  const aim = useMemo(
    // The flyout extends beneath the drop-down, but its content starts at the drop-down's edge.
    () => new MenuAim<string>(setShown, () => container?.querySelector(`.${flyoutClass} > *`)),
    [container],
  );
  useEffect(() => () => aim.dispose(), [aim]);
  return useMemo(() => ({ aim, shown }), [aim, shown]);
}
