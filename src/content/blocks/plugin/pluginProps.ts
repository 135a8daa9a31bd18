/** The attributes of the plugin block. */
import type { AttributeSpec } from '../BlockDefinition';
import { ContentBlockUtil } from '../ContentBlockUtil';

/**
 * All fields are optional, since the view also has to cope with a block that names no
 * installation.
 */
export interface PluginProps {
  installationId?: string;
  height?: number;
  heightMobile?: number;
  disableInteraction?: boolean;
  disableScrolling?: boolean;
}

export const pluginBlockName = 'plugin-block';
/**
 * Serves both as the attribute's default and as the view's fallback for the frame height.
 */
export const DEFAULT_PLUGIN_HEIGHT = 400;

/**
 * `heightMobile` has no default on purpose of the fallback in `PluginFrame`: with 400 here, a
 * block with `height` 300 would be 400 high on mobile instead of 300.
 */
export const pluginAttributes: AttributeSpec[] = [
  { name: 'installationId', attr: 'installation-id', type: 'string' },
  { name: 'height', attr: 'height', type: 'number', defaultValue: DEFAULT_PLUGIN_HEIGHT },
  { name: 'heightMobile', attr: 'height-mobile', type: 'number' },
  { name: 'disableInteraction', attr: 'disable-interaction', type: 'boolean', defaultValue: false },
  { name: 'disableScrolling', attr: 'disable-scrolling', type: 'boolean', defaultValue: false },
];

export const getPluginProps = (block: Element) =>
  ContentBlockUtil.parseAttributes<PluginProps>(block, pluginAttributes);
