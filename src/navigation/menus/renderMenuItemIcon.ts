/** The icon of a menu entry: its logo where it has one, else a character of the icon font. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { Installation, MenuItem, Plugin } from '~/foundation/server/records';
import type { MenuEntry } from './MenuEntry';
import './menuItemIcon.css';

interface IconSources {
  installation?: Partial<Installation> | null;
  plugin?: Pick<Plugin, 'config'> | null;
  /** The entry stands on a dark ground. */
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
  // Rendered by the style, so that the character does not count as a part of the entry's title.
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
