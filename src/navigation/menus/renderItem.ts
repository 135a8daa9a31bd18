/** Renders a menu entry as a link for hand-built screens. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { isForBrowser } from '~/foundation/state/links/browserClicks';
import { classNames } from '~/ui/util/classNames';
import { toPlainText } from '~/ui/util/text/plainText';
import type { MenuEntry } from './MenuEntry';
import { getFolderPath, installationTarget } from './menuLinkTarget';
import { renderMenuItemIcon } from './renderMenuItemIcon';
import { renderUnreadCount, unreadText } from './unreadCount';

interface RenderItemOptions {
  parent?: Element | null;
  preferLightIcon?: boolean;
  /** Shows only the icon. */
  hideTitle?: boolean;
}

type Attributes = Record<string, string | number | boolean | undefined>;
interface RenderedItem {
  title?: string;
  classes: string[];
  attributes: Attributes;
  hasIcon: boolean;
}

const titleOf = (entry: Pick<MenuEntry, 'config'> | undefined) =>
  we.i18n.getContent(entry?.config?.localization)?.title;

export function renderItem(entry: MenuEntry, options: RenderItemOptions = {}): HTMLElement {
  const { parent, preferLightIcon, hideTitle } = options;
  const baseClasses = ['item', App.isTouchDevice && 'clickable', entry.marker && 'with-marker'];
  if (entry.id === 'divider')
    return domUtil.createEl('hr', classNames(...baseClasses), null, { 'aria-hidden': 'true' }, parent);

  const { title, classes, attributes, hasIcon } = renderContent(entry);
  const link = domUtil.createEl('a', classNames(...baseClasses, ...classes), null, {
    tabindex: 0,
    'data-menu-item-id': entry.id,
    ...attributes,
  });
  const text = toPlainText(title);
  let label = text;

  const marker = entry.installation ? entry.installation.unreadMarker : entry.unreadMarker;
  const count = renderUnreadCount(marker, { isBulletNode: entry.level !== 1 });
  if (marker && count) {
    link.classList.add('with-unread-count');
    label += ` ${unreadText(marker)}`;
    link.append(count);
  }
  if (hasIcon) addMenuItemIcon(entry, link, entry.installation, preferLightIcon);
  link.append(hideTitle ? '' : text);
  // On desktops the profile entry is a picture without text.
  if (!label && !App.isMobile && entry.id === 'profile') label = we.i18n.get('menu.profile');
  link.setAttribute('aria-label', label);
  parent?.append(link);

  if (entry.pluginID === 'link') {
    link.addEventListener('click', () => handleLinkPluginClick(entry));
    link.addEventListener('mouseup', event => {
      if (event.button < 2 && isForBrowser(event)) handleLinkPluginClick(entry);
    });
  }
  return link;
}

function renderContent(entry: MenuEntry): RenderedItem {
  if (entry.nodeType === 'folder') return renderFolder(entry);
  if (entry.nodeType === 'installation') return renderInstallation(entry);
  const showsIcon = we.isPublic || App.isIOS || (!App.isMobile && !we.authMgr.getUser());
  return {
    title: entry.title || we.i18n.get(`menu.${entry.id}`, [], titleOf(entry)),
    classes: [],
    attributes: {
      'data-page-id': entry.id,
      href: entry.link || `/${entry.id}`,
      target: entry.target || undefined,
    },
    hasIcon: !!showsIcon,
  };
}

function renderFolder(entry: MenuEntry): RenderedItem {
  const { id, pluginID, restrictedPluginID } = entry;
  return {
    title: titleOf(entry),
    classes: [],
    attributes: {
      'data-page-id': `${restrictedPluginID || 'menu'}-${id}`,
      'data-plugin-type': pluginID || restrictedPluginID || undefined,
      href: getFolderPath(id, restrictedPluginID),
    },
    hasIcon: true,
  };
}

function renderInstallation(entry: MenuEntry): RenderedItem {
  const { id, installation } = entry;
  const pluginID = installation?.plugin?.id || entry.pluginID;
  const { classes, href, target } = installationTarget({
    id,
    pluginID,
    installationID: installation?.id,
    contentType: installation?.contentType,
    targetURL: installation?.targetURL,
    getPluginLink: () => we.api.getPluginLink(installation),
  });
  const attributes: Attributes = {
    'data-page-id': `item-${id}`,
    'data-plugin-type': entry.pluginID || installation?.pluginID || undefined,
    'data-installation-id': installation?.id,
    href,
    target,
  };
  if (pluginID === 'link') {
    if (installation?.enforceNewWindow) classes.push('default-link-handling');
    if (classes.includes('link-external')) attributes.rel = 'noopener noreferrer';
    if (we.native === 'ios') attributes['data-show-ios-navbar'] = installation?.iosNavbar;
    if (App.isNative) attributes['data-enable-basic-auth'] = installation?.basicAuth;
  }
  const title = entry.config?.localization ? titleOf(entry) : titleOf(installation);
  return { title, classes, attributes, hasIcon: pluginID !== 'news' };
}

export function addMenuItemIcon(
  entry: MenuEntry,
  link: Element,
  installation?: MenuEntry['installation'],
  preferLightIcon?: boolean,
) {
  const icon = renderMenuItemIcon(entry, { installation, plugin: installation?.plugin, preferLightIcon });
  if (icon) link.append(icon);
}

/** Tracked here, because the app never shows the linked page itself. */
export function handleLinkPluginClick({ id }: Pick<MenuEntry, 'id'>) {
  ActivityTracker.trackPageView(['content', 'link', id]);
}
