/** A link in the phone's bottom toolbar: icon, title and unread count of a menu entry. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { classNames } from '~/ui/util/classNames';
import { toPlainText } from '~/ui/util/text/plainText';
import type { MenuEntry } from '../MenuEntry';
import { installationTarget, type MenuLinkTarget } from '../menuLinkTarget';
import { navUtil } from '../navUtil';
import { renderMenuItemIcon } from '../renderMenuItemIcon';
import { isSelectable, type ShownPage } from '../ShownPage';

interface ToolbarLink extends Omit<MenuLinkTarget, 'target'> {
  target?: string;
}

export class ToolbarItem {
  readonly id = 'toolbarItem';
  /** Undefined if the entry has no id. */
  readonly widget?: HTMLAnchorElement;
  private unsubscribe?: () => void;

  constructor(readonly item: MenuEntry) {
    if (!item.id) return;
    this.widget = this.render();
    this._updateSelection({ skipResetUnread: true });
    this.unsubscribe = NavigationMgr.on('onNavigate', ({ page }) => this._updateSelection({ page }));
  }

  dispose() {
    this.unsubscribe?.();
    this.widget?.remove();
  }

  _getTitle(): string {
    const texts = we.i18n.getContent(this.item.config?.localization);
    const title = typeof texts?.shortTitle === 'string' ? texts.shortTitle : texts?.title;
    return toPlainText(title);
  }

  _getIcon(): HTMLElement | null {
    const { installation } = this.item;
    const icon = renderMenuItemIcon(this.item, { installation, plugin: installation?.plugin });
    icon?.classList.add('toolbar-item-icon');
    return icon;
  }

  _getLink(): ToolbarLink {
    const { id, nodeType, pluginID, restrictedPluginID, installation, link, target } = this.item;
    if (nodeType === 'folder')
      return { classes: [], href: `/content/${pluginID || restrictedPluginID || 'menu'}/${id}` };
    if (nodeType !== 'installation') return { classes: [], href: link || `/${id}`, target };
    const found = installationTarget({
      id,
      pluginID: installation?.plugin?.id || pluginID,
      installationID: installation?.id,
      contentType: installation?.contentType,
      targetURL: installation?.targetURL,
      getPluginLink: () => we.api.getPluginLink(installation),
    });
    const opensOutside = found.classes.includes('link-external') && installation?.enforceNewWindow;
    return opensOutside ? { ...found, classes: [...found.classes, 'default-link-handling'] } : found;
  }

  _getUnreadMarker() {
    return this.item.installation?.unreadMarker ?? this.item.unreadMarker;
  }

  _updateSelection({ page, skipResetUnread }: { page?: ShownPage; skipResetUnread?: boolean } = {}) {
    const { widget } = this;
    const shown = page ?? NavigationMgr.page;
    if (!widget || !isSelectable(shown)) return;
    const isSelected = this.belongsTo(shown);
    widget.classList.toggle('selected', isSelected);
    if (isSelected) widget.setAttribute('aria-current', 'page');
    else widget.removeAttribute('aria-current');
    if (isSelected && !skipResetUnread && widget.classList.contains('with-unread-marker'))
      navUtil.resetUnreadMarker(widget);
  }

  render(): HTMLAnchorElement {
    const { id, pluginID, restrictedPluginID, installation } = this.item;
    const { classes, href, target } = this._getLink();
    const link = domUtil.createEl('a', classNames('toolbar-item clickable', ...classes), null, {
      'data-menu-item-id': id,
      'data-installation-id': installation?.id,
      'data-plugin-type': pluginID || restrictedPluginID,
      'data-show-ios-navbar': installation?.iosNavbar,
      href,
      target,
      rel: target === '_blank' ? 'noopener noreferrer' : undefined,
    });

    const icon = this._getIcon();
    if (icon) link.append(icon);
    else link.classList.add('no-icon');

    const title = this._getTitle();
    if (title.trim()) domUtil.createEl('span', 'toolbar-item-title', null, null, link).textContent = title;
    else link.classList.add('no-title');

    const count = navUtil._genUnreadNode(this._getUnreadMarker());
    if (count) {
      link.classList.add('with-unread-marker');
      link.append(count);
    }
    link.addEventListener('click', navUtil.onClick);
    return link;
  }

  private belongsTo({ menuItemID, installationID, channelID }: ShownPage): boolean {
    const { id, installation } = this.item;
    return menuItemID === id || (!!installation && [installationID, channelID].includes(installation.id));
  }
}

declare global {
  interface TrovaneUi {
    nav?: TrovaneUiNav;
  }
  interface TrovaneUiNav {
    toolbarItem?: typeof ToolbarItem;
  }
}
zura.deploy('trovane.ui.nav.toolbarItem', () => ToolbarItem);
