/** The client's side menu: a column on desktops, a drawer beneath the page on phones. There is a single instance. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import uiUtil from '~/ui/util/ui';
import { markFirstContent } from '../../firstContent';
import { isNotificationCenterEnabled } from '../../isNotificationCenterEnabled';
import { showsIconsOnly } from '../../menus/menuEntries';
import { onMenuClick } from '../../menus/onMenuClick';
import type { NavigationData, Page } from '../../page';
import { Drawer, type Side } from '../../router/Drawer';
import type { SidebarPart } from '../../router/shellParts';
import { SidebarMenu } from './SidebarMenu';
import { createSearchField } from './searchField';
import './sidebar.css';

/** The page properties that the sidebar needs. */
type PageBeside = Pick<Page, 'widget' | 'requiresNativeView'>;

/** Above everything in the wrapper, so that taps do not reach the visible part of the page. */
const OPEN_LAYER = '2000';

const getSide = (): Side => (App.isAndroid ? 'left' : 'right');

function getDrawerWidth(): number {
  const width = Math.trunc(document.documentElement.clientWidth * 0.85) || 272;
  return Math.min(width, App.isCompact ? 320 : 300);
}

export class ClientSidebar extends SidebarMenu implements SidebarPart {
  overlayEl?: HTMLElement;
  drawer?: Drawer;
  /** The page element that is dragged to open the drawer. */
  private dragElement?: HTMLElement | null;
  private isSubscribed = false;

  constructor() {
    super();
    const attributes = {
      id: 'sidebar',
      role: 'navigation',
      'aria-label': we.i18n.get('sidebar.title'),
    };
    this.widget = domUtil.createEl('div', App.isMobile ? 'no-header scrolling' : null, null, attributes);
    if (App.isMobile && !we.isPublic && !App.getWhitelabelOption('disableProfile')) this._renderActor();
    this.addAndroidBell();
    this.plugins = this._createPluginList();
    domUtil.on(this.widget, 'click', 'a', event => {
      // Personal entries have their own click handler.
      if (!event.defaultPrevented) onMenuClick(event);
    });
  }

  async init(page: PageBeside | false | null) {
    const { widget } = this;
    if (this.disposed || !widget || !this.plugins) return;
    if (App.isMobile) this.renewSearchField();
    else if (!widget.querySelector('h3'))
      domUtil.createEl('h3', null, we.i18n.get('sidebar.title'), { 'aria-level': 2 }, widget);
    if (!widget.contains(this.plugins)) this.placeList(widget, this.plugins);
    const container = App.isMobile ? document.body : uiUtil.wrapperEl;
    if (!widget.isConnected) container.prepend(widget);
    await this._refreshPlugins();
    if (this.disposed) return;

    if (App.isMobile && page) await this.placeBeneath(page, widget);
    this.subscribe();
    this.adjustContentMinHeight();
  }

  async open() {
    if (!this.drawer || this.disposed) return;
    if (this.isClosed()) {
      this.drawer.open(getSide());
      this.updateAriaSettings();
      this.setVisibility(true);
    }
    // Retries, in case the bundle could not be loaded.
    this.addAndroidBell();
    // Not awaited: the menu is usable without it.
    if (isNotificationCenterEnabled() && we.authMgr.getUser())
      void we.notificationsMgr?.startLiveUpdate().catch(() => undefined);
  }

  close() {
    if (this.isClosed()) return;
    this.updateAriaSettings(true);
    this.drawer?.close();
  }

  /** Called by Android's back button. */
  _onClose() {
    this.close();
  }

  isClosed(): boolean {
    return !this.drawer || this.drawer.state === 'closed';
  }

  enableDrawer() {
    this.drawer?.enable(getSide());
  }

  disableDrawer() {
    this.drawer?.disable();
  }

  async setDragElement(element: HTMLElement) {
    if (this.disposed) return;
    if (!this.drawer) await this.init({ widget: element });
    this.dragElement = element;
    if (this.isClosed()) this.drawer?.configure({ dragElement: element });
  }

  setVisibility(isVisible: boolean) {
    if (!App.isMobile) return;
    if (!isVisible) return this.widget?.setAttribute('hidden', 'true');
    this.widget?.removeAttribute('hidden');
    // Loads the search field and the bell now that the menu is visible.
    markFirstContent();
  }

  /** Makes either the menu or the page accessible to screen readers and keyboard. */
  updateAriaSettings(forceHidden = false) {
    const { widget } = this;
    if (!App.isMobile || !widget) return;
    const isHidden = forceHidden || this.isClosed() || NavigationMgr.getAllOverlays().length > 0;
    hideFromScreenReader(widget, isHidden);
    for (const beside of [NavigationMgr.page?.widget, trovane.ui?.nav?.toolbar?.widget]) {
      hideFromScreenReader(beside, !isHidden);
      beside?.toggleAttribute('inert', !isHidden);
    }
    // Somebody may already be typing in the menu's search.
    if (!isHidden && !widget.contains(document.activeElement)) this._setFocus(widget);
  }

  _setFocus(element: HTMLElement) {
    if (this.isClosed() || !Accessibility.accessibilityModeEnabled) return;
    const startsWithSearch = !!element.firstElementChild?.querySelector('.search-widget');
    if (we.isPublic || startsWithSearch) Accessibility.attemptFocus(this._findFirstLink(element));
    else Accessibility.focusFirstDescendant(element);
  }

  _findFirstLink(element: HTMLElement): HTMLElement | null {
    return element.querySelector('a');
  }

  dispose() {
    if (this.disposed) return;
    this.disposed = true;
    const { drawer } = this;
    if (drawer) {
      this.close();
      drawer.disable();
      this._onAfterFinish();
      drawer.off('animated', this._onAfterFinish);
      this.drawer = undefined;
    }
    window.removeEventListener('resize', this.handleResize);
    this.widget?.remove();
    this.widget = null;
    this.plugins = null;
  }

  _initDrawer(dragElement?: HTMLElement | null) {
    if (this.drawer || !this.widget) return;
    const width = getDrawerWidth();
    this.widget.style.width = `${width}px`;
    this.overlayEl = domUtil.createEl('div', 'drawer-overlay');
    this.overlayEl.addEventListener('click', this.handleOverlayTap);
    uiUtil.wrapperEl.prepend(this.overlayEl);
    this.dragElement = dragElement;
    this.drawer = new Drawer({
      element: uiUtil.wrapperEl,
      dragElement,
      min: -width,
      max: width,
      disabledSide: App.isAndroid ? 'right' : 'left',
      touchToDrag: App.isTouchDevice,
    });
    this.drawer.on('animated', this._onAfterFinish);
    this.drawer.on('start', this._onSwipeStart);
  }

  readonly _onAfterFinish = () => {
    const isOpen = !this.isClosed();
    if (this.overlayEl) this.overlayEl.style.zIndex = isOpen ? OPEN_LAYER : '';
    // The overlay now covers the page, so it is dragged instead.
    this.drawer?.configure({ dragElement: isOpen ? this.overlayEl : this.dragElement });
    // Only from the part that is now out of reach. The menu's search may have been tapped while the menu was moving.
    const hidden = isOpen ? uiUtil.wrapperEl : this.widget;
    if (hidden?.contains(document.activeElement)) uiUtil.blur();
    this.widget?.classList.toggle('open', isOpen);
    this.updateAriaSettings();
    this.setVisibility(isOpen);
  };

  readonly _onSwipeStart = () => {
    if (this.isClosed()) this.setVisibility(true);
  };

  private readonly handleOverlayTap = () => {
    const page = NavigationMgr.page as Page | undefined;
    // The page's native view is hidden while the menu is open, so show it again.
    if (App.isNative && page?.requiresNativeView) page.show(page.data as NavigationData);
    else this.close();
  };

  private readonly handleResize = () => this.adjustContentMinHeight();

  private renewSearchField() {
    we._globalSearch?.dispose?.();
    const field = createSearchField();
    this.searchField = field;
    we._globalSearch = field;
  }

  private addAndroidBell() {
    if (we.authMgr.getUser() && isNotificationCenterEnabled() && App.isAndroid) void this.addBell();
  }

  /** On small iPhones the list scrolls below the profile header. */
  private placeList(widget: HTMLElement, list: HTMLElement) {
    if (!showsIconsOnly() || we.isPublic) return widget.append(list);
    this.pluginListContainer = domUtil.createEl('div', 'plugin-list-container scrolling');
    this.pluginListContainer.append(list);
    widget.append(this.pluginListContainer);
    widget.classList.remove('scrolling');
  }

  private async placeBeneath({ widget, requiresNativeView }: PageBeside, sidebar: HTMLElement) {
    if (!this.drawer) {
      this._initDrawer(widget);
      if (App.isTouchDevice) this.watchLongPresses(sidebar);
    }
    if (requiresNativeView) {
      await this.open();
      this.disableDrawer();
    }
    this.updateAriaSettings();
    this.setVisibility(!this.isClosed());
  }

  private subscribe() {
    if (this.isSubscribed) return;
    this.isSubscribed = true;
    we.authMgr.on('menuChanged', this._refreshPlugins);
    if (App.isMobile)
      we.authMgr.on('userSystemProfileFieldChanged', user => this.userEl && this._renderActor(user));
    else {
      window.addEventListener('resize', this.handleResize);
      this.widget?.addEventListener('mouseleave', () => this.widget?.classList.remove('folded'));
    }
    NavigationMgr.on('onNavigate', ({ page, targetURL }) => {
      if (!this.widget) return;
      // Where the menu opens above the page, it does not cover what the user has just opened with it.
      if (!App.isMobile && this.widget.matches(':hover')) this.widget.classList.add('folded');
      this.targetURL = targetURL;
      this._setSelection({ element: this.widget, page, targetURL, hasNavigated: true });
    });
  }
}

function hideFromScreenReader(element: HTMLElement | null | undefined, isHidden: boolean) {
  if (isHidden) element?.setAttribute('aria-hidden', 'true');
  else element?.removeAttribute('aria-hidden');
}

export const clientSidebar = new ClientSidebar();

export default clientSidebar;
