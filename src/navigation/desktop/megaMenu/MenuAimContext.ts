/** Lets the entries of a drop-down share one open flyout. */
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
    // What is in the flyout begins at the drop-down's edge; the flyout itself reaches below it.
    () => new MenuAim<string>(setShown, () => container?.querySelector(`.${flyoutClass} > *`)),
    [container],
  );
  useEffect(() => () => aim.dispose(), [aim]);
  return useMemo(() => ({ aim, shown }), [aim, shown]);
}
