/**
 * `we.ui.nav.menu`: the user's personal entries. On Android the header opens this menu; on iOS the side menu includes
 * its list.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { logger } from '~/foundation/app/logger';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import uiUtil from '~/ui/util/ui';
import { isNotificationCenterEnabled } from '../isNotificationCenterEnabled';
import { loadBell } from './loadBell';
import { getAboutEntry, getPersonalEntries, getProfileEntry, showsIconsOnly } from './menuEntries';
import { onMenuClick } from './onMenuClick';
import { renderItem } from './renderItem';
import './menu.css';

const CLOSING_TIME = 150;

export class Menu {
  readonly id = 'menu';
  widget?: HTMLElement;
  readonly list?: HTMLElement;
  /** Rendered once and moved into each new list. */
  private bell?: ChildNode | null;

  constructor() {
    // Without a user there is no list, and `init` adds an empty menu element.
    if (!we.authMgr.getUser()) return;
    this.list = domUtil.createEl('div', 'menu-list', null, { role: 'menu', 'aria-haspopup': 'menu' });
    this.list.addEventListener('click', onMenuClick);
    this.fillList(this.list);
    // The list element stays the same for the lifetime of the menu and only its children are
    // replaced. So its click listener, and any place that holds the element from `getList`, remain
    // valid.
    we.authMgr.on('menuChanged', () => this.refreshList());
  }

  getList(): HTMLElement | undefined {
    return this.list;
  }

  init() {
    // `open` calls this each time, so the element is created once, at the latest when the menu
    // first opens.
    if (this.widget) return;
    const widget = domUtil.createEl('menu', null, null, { id: 'menu' });
    this.widget = widget;
    if (!we.isPublic) {
      if (this.list) widget.append(this.list);
      // Clicks on entries bubble up to here too, so choosing one also closes the menu.
      if (App.isAndroid) widget.addEventListener('click', () => this.close());
    }
    const container = App.isAndroid && !we.isPublic ? document.body : uiUtil.wrapperEl;
    container.prepend(widget);
  }

  open(event?: Event) {
    this.init();
    // This calls the module's function `open` below, not this method.
    if (this.widget) open(event, this.widget);
  }

  close() {
    const { widget } = this;
    if (!widget) return;
    widget.classList.remove('open');
    if (App.isMobile) widget.setAttribute('aria-hidden', 'true');
    // The element stays displayed for 150 ms after the class is removed, so that a transition can
    // be seen. If the menu is opened again within that time, the check keeps the late callback
    // from hiding it.
    setTimeout(() => {
      if (!widget.classList.contains('open')) widget.style.display = '';
    }, CLOSING_TIME);
  }

  _onClose() {
    this.close();
  }

  private refreshList() {
    if (!this.list) return;
    this.list.replaceChildren();
    this.fillList(this.list);
  }

  /**
   * Only appends, so the parent must be empty. The bell arrives later, after the other entries;
   * where there is no bell, the about entry takes the last place.
   */
  private fillList(parent: HTMLElement) {
    const options = { parent, hideTitle: showsIconsOnly() };
    const profile = getProfileEntry();
    if (profile) renderItem(profile, { parent });
    for (const entry of getPersonalEntries()) renderItem(entry, options);

    if (App.isIOS && isNotificationCenterEnabled())
      this.addBell(parent).catch(error =>
        logger.warn('The notifications could not be added to the menu.', error),
      );
    else {
      const about = getAboutEntry();
      if (about) renderItem(about, options);
    }
    declareEntries(parent);
  }

  private async addBell(list: HTMLElement) {
    // The hidden placeholder holds the bell's position while its code loads. A refresh removes it
    // from the list, so of several overlapping calls only the one for the current content goes on.
    const end = domUtil.createEl('span', null, null, { hidden: '' }, list);
    const { renderNotificationBell } = await loadBell();
    // The list was rendered again while the bell was loading.
    if (end.parentElement !== list) return;
    // Replacing the placeholder moves the existing bell out of the content it was in before. If
    // nothing was rendered, the placeholder gives way to an empty text and the next call renders
    // again.
    this.bell ??= renderNotificationBell().firstChild;
    end.replaceWith(this.bell ?? '');
    // The first pass ran before the bell was there, so its links still need the role.
    declareEntries(list);
  }
}

/** The role "menu" allows only menu items as children. */
function declareEntries(list: HTMLElement) {
  for (const link of list.querySelectorAll('a')) link.setAttribute('role', 'menuitem');
}

export function open(_event: Event | undefined, menu: HTMLElement) {
  menu.style.display = 'block';
  // Forces a layout, so that the transition starts from the closed state.
  void menu.offsetHeight;
  menu.classList.add('open');
  if (App.isMobile) menu.setAttribute('aria-hidden', 'false');
  if (!Accessibility.accessibilityModeEnabled) return;
  menu.setAttribute('aria-live', 'assertive');
  // Must come after the menu is displayed, because hidden elements cannot take the focus. On
  // mobile the first entry of the list gets it, elsewhere the first child of the given menu.
  Accessibility.attemptFocus((App.isMobile ? menu.querySelector('.menu-list') : menu)?.firstElementChild);
}

export const menu = new Menu();

zura.deploy('we.ui.nav.menu', () => menu);
