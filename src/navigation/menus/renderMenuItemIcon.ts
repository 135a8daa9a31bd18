/** Renders the icon of a menu entry: its logo, or a character of the icon font. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { Installation, MenuItem, Plugin } from '~/foundation/server/records';
import type { MenuEntry } from './MenuEntry';
import './menuItemIcon.css';

interface IconSources {
  installation?: Partial<Installation> | null;
  plugin?: Pick<Plugin, 'config'> | null;
  /** Whether the entry has a dark background. */
  preferLightIcon?: boolean;
}

export function renderMenuItemIcon(entry: MenuEntry, sources: IconSources = {}): HTMLElement | null {
  const { installation, plugin, preferLightIcon } = sources;
  const { icon, logo, logoDark } = {
    ...plugin?.config,
    ...installation?.config,
    ...entry.config,
  } as Partial<MenuItem['config']>;
  const picture = preferLightIcon ? (logo ?? logoDark) : (logoDark ?? logo);
  const url = (picture?.icon ?? picture?.original)?.url;
  if (url) return domUtil.createEl('img', 'menu-item-logo', null, { src: url, alt: '' });
  if (!icon) return null;
  // Rendered with CSS, so that the character is not part of the entry's text.
  return domUtil.createEl('span', 'we-icon menu-item-icon', null, {
    'aria-hidden': 'true',
    'data-icon': icon,
  });
}

const util = { renderMenuItemIcon };

declare global {
  interface WeUi {
    rendering?: WeUiRendering;
  }
  interface WeUiRendering {
    util?: typeof util;
  }
}
zura.deploy('we.ui.rendering.util', () => util);
