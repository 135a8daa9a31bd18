/** Returns the link target of a menu entry, depending on what it opens. Used by all menus. */
import { App } from '~/foundation/app/App';
import uiUtil from '~/ui/util/ui';
import { requiresNativeView } from './requiresNativeView';

export interface MenuLinkTarget {
  /** "link-internal", "link-external" and "link-external-simple" tell the click handler how to open the link. */
  classes: string[];
  href: string;
  target?: '_blank';
}

interface InstallationEntry {
  id: string;
  pluginID?: string;
  installationID?: string;
  contentType?: string;
  targetURL?: string;
  /** Link to the plugin's own pages, if the app cannot show the plugin itself. */
  getPluginLink(): string;
}

export const getFolderPath = (id: string, restrictedPluginID?: string) =>
  `/content/${restrictedPluginID || 'menu'}/${id}`;

export function installationTarget(entry: InstallationEntry): MenuLinkTarget {
  const { id, pluginID, installationID, contentType, targetURL } = entry;
  if (pluginID === 'link') {
    const path = uiUtil.parseInternalLink(null, targetURL, true);
    if (path) return { classes: ['link-internal'], href: path };
    return { classes: ['link-external'], href: uiUtil.sanitizeURL(targetURL) ?? '', target: '_blank' };
  }
  if (pluginID === 'news') {
    const address = `/content/news/channel/${installationID}/${contentType || 'posts'}/0`;
    return { classes: [], href: App.isMobile ? `${address}/page` : address };
  }
  if (!App.isNative && requiresNativeView(pluginID)) {
    const classes = ['link-external', 'link-external-simple'];
    return { classes, href: uiUtil.sanitizeURL(entry.getPluginLink()) ?? '', target: '_blank' };
  }
  return { classes: [], href: `/content/${pluginID || 'plugin'}/${id}` };
}
