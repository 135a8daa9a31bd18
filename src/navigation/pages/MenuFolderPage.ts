/** Page of a menu folder: its picture, description and entries. On phones nested folders open as overlays. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { MenuItem } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { toPlainText } from '~/ui/util/text/plainText';
import { getPublicLoginHint } from '~/ui/util/ui/signInHint';
import { Growl } from '~/ui/widgets/growl/Growl';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { showWritten, writtenText } from '~/ui/written/writtenContent';
import { onMenuClick } from '../menus/onMenuClick';
import { renderItem } from '../menus/renderItem';
import { unreadManager } from '../menus/unreadManager';
import type { NavigationData, Page } from '../page';
import type { Header, HeaderButton } from '../shell/header/Header';
import { createPageHeader } from './createPageHeader';
import { closeOverlay, getMenuPageButtons, getOverlayTransition } from './pageButtons';
import { titleFailedPage } from './titleFailedPage';
import './menuFolder.css';

/**
 * Shows one menu folder, from the data that authMgr has or else from the server, as a page or an
 * overlay. show picks the mode first, because the element's classes, the header and its buttons
 * depend on it, and then renders. renderContent is the hub: without folder data it calls load,
 * whose response returns to it through applyMenuItem; with a folder but no entries it calls
 * loadChildren. Both requests share _apiCall and the spinner, and both end in finishCall.
 */
export class MenuFolderPage implements Page {
  readonly id = 'menuPage';
  widget: HTMLElement | null = null;
  content: HTMLElement | null = null;
  scroller: HTMLElement | null = null;
  header: HTMLElement | null = null;
  menuItemID?: string;
  menuItemData?: MenuItem | null;
  /** Whether it is shown as a page or as an overlay. */
  renderAsPage = false;
  title?: string;
  headerTitle?: string;
  pullToRefresh?: Page['pullToRefresh'];
  /** Set only while the page is an overlay. */
  _onClose?: Page['_onClose'];
  _headerRef: Header | null = null;
  _list: HTMLElement | null = null;
  /**
   * Holds the request for the folder or the one for its entries, so a single abort covers
   * whichever was started last.
   */
  _apiCall: object | null = null;
  spinner: Spinner | null = null;
  /** The entry to focus again when the list has been rendered anew. */
  private focusedID?: string | null;

  show(data?: NavigationData): unknown {
    if (!data?.menuItemID) {
      // Without an id there is nothing to show: the user is sent to the home page after 10 ms, and
      // show returns undefined.
      setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
      return;
    }
    this.menuItemID = String(data.menuItemID);
    this.menuItemData = we.authMgr.getMenuItem(this.menuItemID);
    const isTopLevel = !!this.menuItemData && !this.menuItemData.parent;
    // On a phone, a folder that has a parent or that authMgr does not know becomes an overlay; a
    // known top-level folder does so only if forced or while a search overlay is open. On a
    // desktop only forceOverlay has this effect.
    const isOverlay =
      !!data.forceOverlay || (App.isMobile && (!isTopLevel || NavigationMgr.hasSearchOverlay()));
    this.renderAsPage = !isOverlay;
    if (isOverlay) this._onClose = (event, options) => closeOverlay(this, event, options);

    this.getWidget();
    // If the folder is already known, renderContent does not build a header, so the first one is
    // made here. It needs the widget, to which it is added on phones.
    if (!this.header) this.refreshHeader();
    this.renderContent();
    return isOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
  }

  getWidget(): HTMLElement {
    this.widget ??= this.initUI();
    return this.widget;
  }

  refresh() {
    // load shows its spinner only in an empty scroller, so clearing it makes the reload visible.
    // This also removes an earlier error message, whose presence would keep showError from
    // reporting a new failure.
    this.scroller?.replaceChildren();
    this.load();
  }

  refreshOnPull() {
    this.refresh();
  }

  refreshHeader() {
    // The titles must be stored before createPageHeader is given headerTitle. While the folder is
    // unknown there is no localization, and the titles stay as they are.
    const localization = this.menuItemData?.config.localization;
    const titles = localization && NavigationMgr.getPageTitles(this, localization);
    if (titles) Object.assign(this, titles);
    this._headerRef?.dispose();
    this.header?.remove();
    this._headerRef = createPageHeader(this.headerTitle, this.getHeaderButtons(), !this.renderAsPage);
    this.header = this._headerRef.getWidget();
    if (App.isMobile) this.widget?.append(this.header);
    else NavigationMgr.updatePageHeader(this);
    Accessibility.focusHeader(this.header);
  }

  /** The first count is only the initial value and needs no reload. */
  readonly handleUnreadUpdate = ({ oldValue }: { oldValue?: string }) => {
    if (oldValue !== undefined) this.load();
  };

  dispose() {
    this._apiCall = we.api.abortCall(this._apiCall);
    // The handler is an arrow function created once per instance, so this is the same reference
    // that initUI registered.
    unreadManager.off('hasUnreadsChanged', this.handleUnreadUpdate);
    this.widget?.remove();
    this._headerRef?.dispose();
    // Cleared last, because the widget and the header are needed above to remove them. Without
    // menuItemID and scroller, a later call of load returns at once.
    Object.assign(this, {
      widget: null,
      content: null,
      scroller: null,
      header: null,
      menuItemID: undefined,
      menuItemData: null,
      renderAsPage: false,
      title: undefined,
      headerTitle: undefined,
      pullToRefresh: null,
      _onClose: undefined,
      _headerRef: null,
      _list: null,
      spinner: null,
    });
  }

  private initUI(): HTMLElement {
    // With menuItemID 12, a page gets the classes `page menuPage` and `menupage-12`; an overlay
    // gets its transition class as well.
    const classes = [
      'page menuPage',
      this.menuItemID && `menupage-${this.menuItemID}`,
      !this.renderAsPage && getOverlayTransition(),
    ];
    const widget = domUtil.createEl('div', classNames(...classes));
    this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    this.scroller = domUtil.createEl('div', 'scroller', null, null, this.content);
    // Registered on the scroller, which stays in place when renderContent replaces the list, so
    // new entries need no handlers of their own.
    domUtil.on(this.scroller, 'click', 'a', onMenuClick);
    unreadManager.on('hasUnreadsChanged', this.handleUnreadUpdate);
    return widget;
  }

  private getHeaderButtons(): (HeaderButton | null)[] {
    if (!App.isMobile) return [null];
    if (!this.renderAsPage) return [{ action: event => this._onClose?.(event) }];
    return getMenuPageButtons();
  }

  /** Keeps the current content until the response arrives. */
  private load() {
    if (!this.menuItemID || !this.scroller) return;
    // A newer load replaces the pending request, whether that was for the folder or for its
    // entries.
    this._apiCall = we.api.abortCall(this._apiCall);
    if (!this.scroller.firstChild) this.showSpinner(this.scroller);
    const call = we.api.getMenuItem(this.menuItemID);
    this._apiCall = call;
    // The cleanup is registered ahead of the result handler because applyMenuItem can start
    // loadChildren, which stores its own call and shows the spinner again. Cleaning up after that
    // would undo both.
    call
      .always(() => this.finishCall())
      .done(item => {
        if (item) this.applyMenuItem(item);
        else this.showError();
      })
      .fail(error => this.showError(error));
  }

  private applyMenuItem(item: MenuItem) {
    // Must be set first, because renderContent and refreshHeader read the folder from this field.
    // refreshHeader in turn comes before updateTitle, since it stores the new titles.
    this.menuItemData = item;
    if (item.unreadMarker) unreadManager.discoveredUnreadMarker(item.unreadMarker);
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    this.renderContent();
    this.refreshHeader();
    NavigationMgr.updateTitle(this);
  }

  private renderContent() {
    const { menuItemData: folder, scroller } = this;
    if (!folder) return this.load();
    const list = domUtil.createEl('div', 'ma-list');
    this._list = list;
    const { activeElement } = document;
    // Replacing the list removes the focused entry from the document. Its id is kept in a field,
    // because the new entries may arrive only after another request.
    if (scroller?.contains(activeElement)) this.focusedID = activeElement?.getAttribute('data-menu-item-id');
    scroller?.replaceChildren(list);
    if (App.isPublic && App.isMobile) scroller?.prepend(getPublicLoginHint());

    const texts = we.i18n.getContent(folder.config.localization);
    const picture = (texts?.image?.compact ?? texts?.image?.original)?.url;
    // JSON.stringify puts the address in quotes and escapes quotes inside it, so that a bracket
    // cannot end the CSS value early: a(1).png becomes url("a(1).png").
    if (picture)
      domUtil.createEl('figure', null, null, null, list).style.backgroundImage =
        `url(${JSON.stringify(picture)})`;
    if (texts?.description) {
      const description = domUtil.createEl('p', 'ma-list-descr', null, null, list);
      showWritten(description, writtenText(toPlainText(texts.description)));
    }
    // An empty array counts as known entries: it goes to renderChildren, which shows the error
    // message without a request. Only missing data is requested.
    if (folder.children?.data) this.renderChildren(list, folder.children.data);
    else this.loadChildren(list, folder.id);
  }

  private loadChildren(list: HTMLElement, id: string) {
    this.showSpinner(list);
    const call = we.api.getMenuItemChildren(id);
    this._apiCall = call;
    call
      .always(() => this.finishCall())
      .done(({ data }) => this.renderChildren(list, data))
      .fail(error => this.showError(error));
  }

  private renderChildren(list: HTMLElement, children: MenuItem[] | undefined) {
    if (!children?.length) return this.showError();
    const links = children.map(child => renderItem(child));
    for (const link of links) link.classList.add('with-arrow', 'with-icon');
    // There is at least one entry here; a single one gets both classes.
    links[0].classList.add('first');
    links.at(-1)?.classList.add('last');
    list.append(...links);
    // The focus falls back to the body when the focused entry is removed. If it is elsewhere by
    // now, it has moved on and is left there.
    if (document.activeElement === document.body)
      links.find(link => link.dataset.menuItemId === this.focusedID)?.focus({ preventScroll: true });
    this.focusedID = undefined;
  }

  private showSpinner(parent: HTMLElement) {
    // One spinner serves both requests; append moves its element out of the previous parent.
    this.spinner ??= new Spinner({ parent });
    parent.append(this.spinner.wrapper);
  }

  private finishCall() {
    // Runs after success and failure alike, so the pull-to-refresh animation ends in both cases.
    this._apiCall = null;
    this.spinner?.wrapper.remove();
    this.pullToRefresh?.afterLoad();
  }

  private showError(error: Partial<ApiError> = {}) {
    // Requests are aborted when a newer load starts or the page is disposed of, so there is
    // nothing to tell the user.
    if (isAborted(error)) return;
    // Tried again because the unread count has changed: the failure is already on the screen.
    if (this.scroller?.querySelector('.blank-slate')) return;
    // Existing entries stay usable even if they could not be updated.
    if (!this.scroller?.querySelector('.item'))
      // An empty folder has no type of error.
      this.scroller?.append(
        createBlankSlate(we.i18n.get('menuPage.error'), () => this.refresh(), undefined, !!error.type),
      );
    titleFailedPage(this, () => this.refreshHeader());
    new Growl(error);
  }
}

declare global {
  interface WeUi {
    menuPage?: typeof MenuFolderPage;
  }
}
export default zura.deploy('we.ui.menuPage', () => MenuFolderPage);
