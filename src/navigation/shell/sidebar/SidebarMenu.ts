/**
 * Content of the side menu: the user and a search field (phones only), the branch's menu with its channels, and a
 * sign-in button for visitors.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { logger } from '~/foundation/app/logger';
import type { MenuItem, User } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import uiUtil from '~/ui/util/ui';
import { isNotificationCenterEnabled } from '../../isNotificationCenterEnabled';
import { loadBell } from '../../menus/loadBell';
import { SidebarChannelListMode } from '../../menus/MenuItem';
import { getAboutEntry, showsIconsOnly } from '../../menus/menuEntries';
import '../../menus/navUtil';
import { renderItem } from '../../menus/renderItem';
import { SidebarChannels } from './SidebarChannels';

const NARROW = 360;
/** In px. The "about" entry also sticks to the bottom if the list is only this much longer than the screen. */
const TOLERANCE = 10;

export abstract class SidebarMenu extends SidebarChannels {
  /** Picture and name of the signed-in user, on phones. Also contains the bell. */
  userEl?: HTMLElement;
  /** Contains the bell if no user is shown. */
  profileHeaderEl?: HTMLElement;
  /** The icons next to the name on small iPhones. */
  menuList?: HTMLElement;
  readonly aboutItemRepositionEnabled = showsIconsOnly() && isNotificationCenterEnabled();
  disposed = false;
  protected searchField?: HTMLElement;
  /** The URL of the current page. Some entries can only be matched by URL. */
  protected targetURL?: string;
  private bell?: Promise<HTMLElement>;

  _renderActor(user: User | undefined = we.authMgr.getUser()) {
    if (!user || !this.widget) return;
    const isNarrow = document.documentElement.clientWidth < NARROW;
    const header = domUtil.createEl('div', 'profile-header');
    const actor = uiUtil.renderActor(user, {
      withImage: true,
      imageSize: 28,
      linkAll: true,
      separate: App.isIOS && App.isCompact && isNarrow,
      allowEmptyName: true,
    });
    // Keeps the icons and the bell.
    header.append(actor, ...[...(this.userEl?.children ?? [])].slice(1));
    if (this.userEl) this.userEl.replaceWith(header);
    else this.widget.append(header);
    this.userEl = header;
  }

  _appendNotificationItem(element: HTMLElement) {
    if (this.userEl) return this.userEl.append(element);
    const header = domUtil.createEl('div', 'profile-header');
    header.append(element);
    if (this.profileHeaderEl) this.profileHeaderEl.replaceWith(header);
    else this.widget?.prepend(header);
    this.profileHeaderEl = header;
  }

  _createPluginList(): HTMLElement {
    return domUtil.createEl('div', classNames('plugin-list', App.isMobile && 'scroller'));
  }

  _renderPlugins(nodes: MenuItem[]): HTMLElement {
    const list = this._createPluginList();
    const subtitles = App.getWhitelabelOption('sidebarSubtitles');
    for (const [index, node] of nodes.entries()) {
      const item = renderItem(node, { parent: list });
      if (index === 0 && we.isPublic && !we.authMgr.getUser()) nameAfterApp(item);
      const subtitle = subtitles?.[node.id];
      if (subtitle) addSubtitle(item, subtitle);

      const isNewsFolder = node.nodeType === 'folder' && node.restrictedPluginID === 'news';
      if (!isNewsFolder || node.sidebarChannelList === SidebarChannelListMode.NEVER) continue;
      const isHidden = node.sidebarChannelList === SidebarChannelListMode.ACTIVE;
      if (isHidden && App.isTouchDevice) item.classList.add('with-channels-when-selected');
      this._addChannelList(list, node.id, isHidden);
    }
    return list;
  }

  readonly _refreshPlugins = async () => {
    if (!this.plugins || this.disposed) return;
    const list = this._renderPlugins(we.authMgr.getMenu() ?? []);
    if (!we.authMgr.getUser()) this._renderLoginSection(list);
    else if (App.isIOS)
      await this.addPersonalEntries(list).catch(error =>
        logger.warn('The personal entries could not be added to the menu.', error),
      );
    if (!this.plugins || this.disposed) return;

    if (this.searchField) list.prepend(this.searchField);
    this.replaceList(this.plugins, list);
    if (this.widget)
      this._setSelection({ element: this.widget, page: NavigationMgr.page, targetURL: this.targetURL });
  };

  _renderLoginSection(list: HTMLElement) {
    list.lastElementChild?.classList.add('last-of-category');
    if (!App.isAndroid) {
      const about = this.renderAboutItem();
      about.classList.add('last-of-category');
      list.append(about);
    }
    list.append(uiUtil.getPublicLoginHint({ buttonClass: App.isMobile ? 'neutral' : 'positive' }));
  }

  renderAboutItem({ sticky = false } = {}): HTMLElement {
    const item = renderItem(getAboutEntry() ?? { id: 'about' });
    if (sticky) item.classList.add('sticky-info');
    return item;
  }

  /** On small iPhones the "about" entry stays at the bottom of the screen, if the list leaves room for it. */
  refreshAboutItem() {
    const { pluginListContainer: container, plugins } = this;
    if (!this.aboutItemRepositionEnabled || !container || !plugins || we.authMgr.getUser()) return;
    const sticky = container.scrollHeight <= container.clientHeight + TOLERANCE;
    const parent = sticky ? container : plugins;
    const items = [...container.querySelectorAll('[data-menu-item-id="about"]')];
    if (items.length === 1 && items[0].parentElement === parent) return;
    for (const item of items) item.remove();
    parent.append(this.renderAboutItem({ sticky }));
  }

  protected async addBell() {
    try {
      this.bell ??= createBell();
      const bell = await this.bell;
      if (!this.widget?.contains(bell)) this._appendNotificationItem(bell);
    } catch (error) {
      // Retried when the menu opens next time.
      this.bell = undefined;
      logger.warn('The notifications could not be added to the menu.', error);
    }
  }

  /** iOS has no menu in the header, so bookmarks, settings and the other personal entries are listed here. */
  private async addPersonalEntries(list: HTMLElement) {
    const { menu } = await import('../../menus/Menu');
    const entries = menu.getList();
    if (!entries) return;
    if (showsIconsOnly()) {
      entries.className = `menu-list items-${entries.childElementCount}`;
      if (this.userEl) this.userEl.append(entries);
      else if (!this.widget?.contains(entries)) this.widget?.prepend(entries);
      this.menuList = entries;
      return;
    }
    list.lastElementChild?.classList.add('last-of-category');
    for (const entry of entries.querySelectorAll('a:not(.notification-bell)')) {
      const copy = entry.cloneNode(true) as HTMLElement;
      copy.removeAttribute('role');
      list.append(copy);
    }
    if (isNotificationCenterEnabled()) void this.addBell();
  }

  /** Replaces the list and keeps its focus and scroll position. */
  private replaceList(former: HTMLElement, list: HTMLElement) {
    const { scrollTop } = former;
    const { activeElement } = document;
    const focused = former.contains(activeElement) && (activeElement as HTMLElement).dataset.menuItemId;
    former.replaceWith(list);
    this.plugins = list;
    list.scrollTop = scrollTop;
    if (focused) this.getMenuItem(focused, list)?.focus({ preventScroll: true });
  }
}

async function createBell(): Promise<HTMLElement> {
  const { renderNotificationBell } = await loadBell();
  const holder = domUtil.createEl('div', 'menu-list');
  holder.append(renderNotificationBell());
  return holder;
}

function nameAfterApp({ lastChild }: HTMLElement) {
  if (lastChild instanceof Text && !lastChild.data.trim()) lastChild.data = we.i18n.get('app.title');
}

function addSubtitle(item: HTMLElement, subtitle: string) {
  const key = /^\{\{(.*)\}\}$/s.exec(subtitle)?.[1];
  item.classList.add('with-subtitle');
  domUtil.createEl('span', 'subtitle', null, null, item).textContent = key
    ? (we.i18n.find(key) ?? key)
    : subtitle;
}
