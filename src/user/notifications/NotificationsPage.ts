/** The notification centre on a phone: the inbox as an overlay or a page, with pull-to-refresh. */
import { createElement } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { BasicPage } from '~/navigation/pages/BasicPage';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { getCloseButtons } from '~/navigation/pages/getCloseButtons';
import { closeOverlay, getMenuButton, getSidebarButton } from '~/navigation/pages/pageButtons';
import type { Header } from '~/navigation/shell/header/Header';
import { AppProviders } from '~/ui/AppProviders';
import { classNames } from '~/ui/util/classNames';
import { NOTIFICATIONS_PAGE_ID } from './NotificationCenterConstants';
import { NotificationInbox } from './NotificationInbox';
import { notificationsMgr } from './notificationsMgr';

class Notifications extends BasicPage implements Page {
  isOverlay = false;
  headerTitle = this.title;
  headerRef?: Header;
  content?: HTMLElement;
  pullToRefresh?: Page['pullToRefresh'];

  show({ asPage }: NavigationData = {}) {
    if (!App.isMobile) return;
    // The two values are equal exactly when the mode changes: a widget built as an overlay has
    // `isOverlay` true, and a call with `asPage` true then discards it. Its classes, header and
    // buttons depend on the mode, so it cannot be reused.
    if (this.widget && this.isOverlay === !!asPage) this.dispose();
    // Has to be set before `build` runs, which reads it for the class names and the header.
    this.isOverlay = !asPage;
    return this.isOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
  }

  getWidget(): HTMLElement {
    // Built once and then reused until `dispose` sets it to null.
    this.widget ??= this.build();
    return this.widget;
  }

  /**
   * An arrow function, because it is handed to the inbox as a callback and must keep its `this`.
   * The pull indicator is told only after the new entries are loaded and the request to mark them
   * as seen has ended.
   */
  refreshOnPull = async () => {
    await notificationsMgr.loadNew();
    this.pullToRefresh?.afterLoad();
  };

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.isOverlay) closeOverlay(this, event, options);
  }

  dispose() {
    this.headerRef?.dispose();
    // The React tree is unmounted while `content` still refers to its container. Afterwards the
    // references are reset, so that the next `getWidget` builds everything anew.
    safeUnmount(this.content);
    this.widget?.remove();
    Object.assign(this, { widget: null, header: null, headerRef: undefined, content: undefined });
  }

  private build() {
    const widget = domUtil.createEl('div', classNames('page', this.id, this.isOverlay && 'slide-bottom'));
    this.headerRef = createPageHeader(this.title, this.getHeaderButtons(), this.isOverlay);
    this.header = this.headerRef.getWidget();
    this.content = domUtil.createEl('div', 'page-content scrolling no-bottom-padding');
    widget.append(this.header, this.content);
    Accessibility.focusHeader(this.header);

    // `content` is both the container that the inbox is mounted in and the element it receives for
    // scrolling.
    const inbox = createElement(NotificationInbox, {
      scrollEl: this.content,
      refresh: this.refreshOnPull,
      isMobile: App.isMobile,
      native: we.native || false,
    });
    mount(this.content, createElement(AppProviders, null, inbox));
    return widget;
  }

  private getHeaderButtons() {
    if (this.isOverlay) return getCloseButtons(event => this._onClose(event));
    return App.isIOS ? [null, getMenuButton()] : [getSidebarButton()];
  }
}

export const NotificationsPage = new Notifications({
  id: NOTIFICATIONS_PAGE_ID,
  title: we.i18n.get('notifications.title'),
});
