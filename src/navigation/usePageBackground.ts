/** How a content page sits on the screen, from its own settings, its installation's and its menu item's. */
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

/** The first source that knows the setting decides. */
export const resolvePageSetting = (
  key: keyof PageSettings,
  { overwrites, installation, menuItem }: Sources,
  fallback: boolean,
): boolean => overwrites?.[key] ?? installation?.config?.[key] ?? menuItem?.config?.[key] ?? fallback;

/** Returns the classes for the page's element. On a desktop there are none: the document root carries them. */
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
