/** Base class of component pages that belong to a menu item: applies the item's title and page settings. */
import { createElement, type ReactNode } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ApiCall } from '~/foundation/server/api';
import type { Installation, MenuItem } from '~/foundation/server/records';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { classNames } from '~/ui/util/classNames';
import type { NavigationData, Page } from '../page';
import { Header } from '../shell/header/Header';
import { getPageButtons } from './pageButtons';

/**
 * Shows a component tree, supplied by subclasses through render, together with a header for one
 * menu item. show uses the item at once if authMgr knows it; otherwise load requests it while the
 * page is already being shown. Either way init stores the item's installation, which updateHeader
 * and renderComponent read. getWidget builds the elements once and calls both; if it ran before
 * the item arrived, init renews the header and load renders the components.
 */
export abstract class MenuItemPage implements Page {
  id = '';
  menuItemID?: string;
  installation?: Installation;
  installationID?: string;
  title?: string;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  /** The scroll container on phones. */
  content: HTMLElement | null = null;
  /** Contains the component tree. */
  componentContainer: HTMLElement | null = null;
  apiCall: ApiCall<unknown> | null = null;
  private headerRef?: Header;

  abstract render(): ReactNode;
  /** Rendered if the menu item cannot be loaded. */
  renderError?(error: unknown): ReactNode;

  /** Additional classes for the page's element. */
  get classNames(): string {
    return '';
  }

  show(data?: NavigationData): unknown {
    this.menuItemID = data?.menuItemID as string | undefined;
    const item = this.menuItemID && we.authMgr.getMenuItem(this.menuItemID);
    if (item) this.init(item);
    else void this.load(data?.installationID as string | undefined);
    return NavigationMgr.showPage(this);
  }

  init(item: MenuItem) {
    this.menuItemID = item.id;
    this.installationID = item.installationID;
    this.installation = item.installation;
    // An existing element may have been built before the item was known, so its header is renewed.
    // Otherwise getWidget below builds the header itself, which is why the installation is stored
    // first.
    if (this.widget) this.updateHeader();
    const pageEl = this.getWidget();
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    NavigationMgr.togglePageSpecificStates(this.installation, { pageEl });
    NavigationMgr.updateTitle(this);
  }

  /** The URL can contain an installation's id instead of its menu item's. */
  async loadMenuData(installationID?: string): Promise<MenuItem> {
    const { menuItemID } = this;
    if (menuItemID) return this.track(we.api.getMenuItem(menuItemID));
    // If the list is empty, the result is undefined. init then throws at item.id, before it has
    // changed a field, and load handles that like a failed request.
    return (await this.track(we.api.getInstallationMenuItems(installationID ?? ''))).data[0];
  }

  /** Stores the call itself, because the promise returned by `then` cannot be aborted. */
  private async track<T>(call: ApiCall<T>): Promise<T> {
    this.apiCall = call;
    try {
      return await call;
    } finally {
      // A newer attempt may have stored its own call by now. Clearing that one would make load
      // take the abort for a real failure, and dispose could no longer abort the newer call.
      if (this.apiCall === call) this.apiCall = null;
    }
  }

  getWidget(): HTMLElement {
    if (this.widget) return this.widget;
    this.widget = domUtil.createEl('div', classNames('page', this.id, this.classNames));
    if (App.isMobile)
      this.content = domUtil.createEl('div', 'page-content scrolling', null, null, this.widget);
    // On phones the header is put into the widget, so the components need an element of their own.
    // On desktops the header is handed to NavigationMgr, and they use the page element itself.
    this.componentContainer = this.content ?? this.widget;
    this.updateHeader();
    this.renderComponent();
    return this.widget;
  }

  updateHeader(fallbackTitle = '') {
    const localization = this.installation?.config.localization;
    // Without an installation this is undefined and the header shows fallbackTitle: empty while
    // loading, the not-found title after a failure.
    this.title = localization && NavigationMgr.getPageTitles(this, localization).headerTitle;
    this.headerRef?.dispose();
    this.header?.remove();
    this.headerRef = new Header({
      title: { text: this.title ?? fallbackTitle },
      buttons: App.isMobile ? getPageButtons() : [],
      withLogo: true,
      bypassComponent: true,
    });
    this.header = this.headerRef.getWidget();
    if (App.isMobile) this.widget?.prepend(this.header);
    else NavigationMgr.updatePageHeader(this);
  }

  renderComponent() {
    // Does nothing until an installation is known, so getWidget can call it before the item has
    // arrived.
    if (this.componentContainer && this.installation)
      mount(this.componentContainer, createElement(AppProviders, null, this.render()));
  }

  dispose() {
    this.apiCall = we.api.abortCall(this.apiCall);
    safeUnmount(this.componentContainer);
    this.widget?.remove();
    this.headerRef?.dispose();
    this.widget = null;
    this.content = null;
    this.header = null;
    this.componentContainer = null;
  }

  protected async load(installationID?: string) {
    // The rejection of the aborted attempt is handled asynchronously, whereas loadMenuData stores
    // the new call before it first waits. The older attempt's catch block therefore finds apiCall
    // set and returns.
    this.apiCall = we.api.abortCall(this.apiCall);
    try {
      this.init(await this.loadMenuData(installationID));
      this.renderComponent();
    } catch (error) {
      // Aborted by a newer attempt.
      if (this.apiCall) return;
      // After dispose the widget and the container are null, so a load that was aborted by it
      // changes nothing on the screen.
      if (this.widget) this.updateHeader(we.i18n.get('notfound.title'));
      if (this.componentContainer && this.renderError)
        mount(this.componentContainer, createElement(AppProviders, null, this.renderError(error)));
    }
  }
}
