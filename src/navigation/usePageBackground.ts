/** Layout settings of a content page, from its own configuration, its installation's or its menu item's. */
import { useLayoutEffect } from 'react';
import { App } from '~/foundation/app/App';
import type { Installation, MenuItem } from '~/foundation/server/records';
import { applyPageBackgroundClasses } from './pageBackground';

interface PageSettings {
  showPageBackground: boolean;
  wideMode: boolean;
}
type Overwrites = Partial<PageSettings> | null;

interface Sources {
  overwrites?: Overwrites;
  installation?: Pick<Installation, 'config'>;
  menuItem?: Partial<Pick<MenuItem, 'config'>>;
}

/** The first source that defines the setting wins. */
export const resolvePageSetting = (
  key: keyof PageSettings,
  { overwrites, installation, menuItem }: Sources,
  fallback: boolean,
): boolean => overwrites?.[key] ?? installation?.config?.[key] ?? menuItem?.config?.[key] ?? fallback;

/** Returns classes for the page's element. Empty on desktops, where they are set on the root element. */
export function usePageBackground(
  installation?: Pick<Installation, 'config'>,
  menuItem?: Pick<MenuItem, 'config'>,
  overwrites?: Overwrites,
): string[] {
  const sources = { overwrites, installation, menuItem };
  const showsBackground = resolvePageSetting('showPageBackground', sources, true);
  const isWide = resolvePageSetting('wideMode', sources, false);
  useLayoutEffect(() => applyPageBackgroundClasses(showsBackground, isWide), [showsBackground, isWide]);

  if (!App.isMobile) return [];
  return [...(showsBackground ? [] : ['without-page-background']), ...(isWide ? ['wide-mode'] : [])];
}
