/** Renders menu entries as links in components: URL, attributes, classes, unread badge and click handling. */

import type { ReactElement } from 'react';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { classNames } from '~/ui/util/classNames';
import uiUtil from '~/ui/util/ui';
import { type MenuItem, SidebarChannelListMode } from './MenuItem';
import { getFolderPath, installationTarget } from './menuLinkTarget';
import { onMenuClick } from './onMenuClick';
import { unreadLabel, unreadText } from './unreadCount';
import { unreadManager } from './unreadManager';

export const MenuNodeType = {
  DIVIDER: 'divider',
  FOLDER: 'folder',
  INSTALLATION: 'installation',
  OTHER: 'internal-page',
} as const;

export interface MenuItemLinkProps {
  type: string[];
  attrs: {
    tabIndex: number;
    href: string;
    target?: string;
    'aria-label'?: string;
    'data-menu-item-id': string;
    'data-page-id'?: string;
    'data-plugin-type'?: string | null;
    'data-installation-id'?: string;
  };
}

type SanitizeOptions = Parameters<typeof uiUtil.sanitize>[2];

/** Removes markup from a search term but keeps its entities. For titles use `toPlainText`. */
export const sanitizeTitle = (text = '', options?: SanitizeOptions): string =>
  uiUtil.sanitize(text, 'flat', options);

export function getMenuItemLinkProps(item: MenuItem): MenuItemLinkProps {
  const { id, nodeType, pluginId, restrictedPluginId } = item;
  const common = { tabIndex: 0, 'data-menu-item-id': id };
  if (nodeType === MenuNodeType.INSTALLATION) {
    const { classes, ...link } = installationTarget({
      id,
      pluginID: pluginId,
      installationID: item.installationId,
      contentType: item.contentType,
      targetURL: item.targetUrl,
      getPluginLink: () => we.api.getPluginLink(item, '', ''),
    });
    const attrs = {
      ...common,
      ...link,
      'aria-label': item.title || we.i18n.get(`menu.${pluginId}`),
      'data-plugin-type': pluginId || null,
      'data-page-id': `item-${id}`,
      'data-installation-id': item.installationId,
    };
    return { type: classes, attrs };
  }
  if (nodeType === MenuNodeType.FOLDER) {
    const attrs = {
      ...common,
      href: getFolderPath(id, restrictedPluginId),
      'data-plugin-type': pluginId || restrictedPluginId || null,
      'data-page-id': `${restrictedPluginId || 'menu'}-${id}`,
    };
    return { type: [], attrs };
  }
  return { type: [], attrs: { ...common, href: `/${id}`, target: item.target, 'data-page-id': id } };
}

/** Entries are rendered again whenever the pointer moves over them, but each report loads the menu. */
const reportedMarkers = new WeakSet<object>();

/** Also adds the unread count to the link's label. */
export function getUnreadBadge(
  { unreadMarker, isTopLevelItem }: MenuItem,
  title: string,
  linkProps: MenuItemLinkProps,
): ReactElement | undefined {
  if (!unreadMarker?.number || !unreadMarker.ref || unreadMarker.present !== true) return undefined;
  if (!reportedMarkers.has(unreadMarker)) unreadManager.discoveredUnreadMarker(unreadMarker);
  reportedMarkers.add(unreadMarker);
  linkProps.attrs['aria-label'] = `${title} ${unreadText(unreadMarker)}`;
  const label = { label: unreadLabel(unreadMarker) };
  return (
    <span
      className={isTopLevelItem ? 'unread-count' : 'unread-count bullet-unread'}
      data-ref={unreadMarker.ref}
      data-value={unreadMarker.number}
      {...label}
    />
  );
}

export const getMenuItemClassNames = (
  item: MenuItem,
  isSelected: boolean,
  linkProps: MenuItemLinkProps,
  hasUnreadCount: boolean,
): string =>
  classNames(
    'item',
    item.marker && 'with-marker',
    App.isTouchDevice && 'clickable',
    item.nodeType === MenuNodeType.FOLDER && 'folder',
    isSelected && 'selected',
    ...linkProps.type,
    hasUnreadCount && 'with-unread-count',
  );

export const isNewsFolder = (item: MenuItem) => item.restrictedPluginId === 'news';

/** In some branches folders only group their entries and have no page. */
export const isFolderClickable = (item: MenuItem) =>
  !item.hasChildren ||
  isNewsFolder(item) ||
  !we.authMgr.hasFlag(FeatureFlag.INTRANET_MEGA_MENU_FOLDER_CLICKABILITY);

export const isLeafMenuItem = (item: MenuItem) =>
  !item.hasChildren || item.sidebarChannelList === SidebarChannelListMode.NEVER;

export const onMenuItemClick = (event: Event | { nativeEvent: Event }) =>
  onMenuClick('nativeEvent' in event ? event.nativeEvent : event);

export const menuItemUtil = {
  getMenuItemLinkProps,
  getUnreadBadge,
  getMenuItemClassNames,
  sanitizeTitle,
  isNewsFolder,
  isFolderClickable,
  isLeafMenuItem,
  onMenuItemClick,
};
