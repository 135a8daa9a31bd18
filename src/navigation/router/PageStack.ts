/** Replaces the current page, and closes overlays, dialogs and sidebars that belong to the previous one. */
import { App } from '~/foundation/app/App';
import type { PageTitles, TitleLocalization } from '~/foundation/app/navigationGlobals';
import { mayTakeFocus } from '~/foundation/runtime/lastInput';
import { closeAllModals } from '~/foundation/runtime/openModals';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import uiUtil from '~/ui/util/ui';
import { getOpenDialogs } from '~/ui/widgets/dialog/openDialogs';
import type { Page } from '../page';
import { focusPage, markAsMain } from './layers';
import { OverlayStack } from './OverlayStack';
import { removePageMarkers } from './pageMarkers';
import { getPageTitles, getWindowTitle, isMainPage } from './pageTitles';
import { disposePullToRefresh } from './pullToRefresh';
import { getShellParts } from './shellParts';

export class PageStack extends OverlayStack {
  /** Whether navigations create browser history entries. */
  readonly useHistory =
    !we.mobile || ((we.component === 'admin' || we.component === 'control') && !we.minimalUI);
  /** The current page, if it is the branch's home page. */
  mainPage: Page | null = null;
  /** Contains the page headers on desktops. */
  pageHeaderContainer: HTMLElement = this.pageContainer;
  askedAt = 0;
  private turn: Promise<unknown> = Promise.resolve();

  async show(page: Page) {
    if (page.isOverlay === true) this.showOverlay(page);
    else await this.showPage(page);
  }

  /** Concurrent calls run one after another, so that each page is disposed of by the next. */
  async showPage(page?: Page | null) {
    if (!page) return;
    if (!page.widget) page.getWidget?.();
    const placed = this.turn.then(() => this.replacePage(page));
    this.turn = placed.catch(() => undefined);
    await placed;
  }

  private async replacePage(page: Page) {
    const previous = this.page;
    if (!page.widget) page.getWidget?.();
    const keepsSidebar = await this.hidePage(page);
    // An overlay that stays open, such as the screen lock, remains the main content.
    const cover = this.getAllOverlays().find(overlay => overlay !== this.isTransitioning?.page);
    if (!cover) markAsMain(page);
    if (page.widget) await this.place(page, page.widget);
    if (we.authMgr.isPrivilegedArea()) await this.updateAdminPageSidebars(page, keepsSidebar);

    if (page !== this.page || !page.widget) {
      this._removeFromHistory(page);
      if (cover) this.history.splice(this.history.indexOf(cover), 0, page);
      else this._addToHistory(page);
      if (previous?.widget && previous !== page) previous.widget.style.display = 'none';
    }
    page.afterShow?.();
    this.prevPage = this.page;
    this.page = page;
    this.showPageIdentifierToDocRootEl(page);
    this.setMainPage(isMainPage(page) ? page : null);
    if (previous && !cover && !getOpenDialogs().length && mayTakeFocus(this.askedAt)) focusPage(this, page);
  }

  /** Closes and disposes of the current page. Returns whether the administration's sidebar stays for the new one. */
  async hidePage(newPage: Page): Promise<boolean> {
    removePageMarkers();
    const { page } = this;
    if (!page) return false;
    if (App.isMobile) {
      await this.moveSidebar(newPage);
      while (this.isTransitioning) await this.whenStill();
      this.hideAllOverlays(undefined, { skipTransition: 'allExceptLast' });
    }
    this.hideAllDialogs();
    if (newPage === page) {
      this.adjustBannerClass(page);
      return false;
    }

    if (!App.isMobile) page.header?.remove();
    disposePullToRefresh(page);
    const keepsSidebar = this.leaveAdminPage(page, newPage);
    page.dispose?.();
    this._removeFromHistory(page);
    if (!App.isMobile) uiUtil.scrollToTop();
    // A phone's page covers every field, whose keyboard has to close. A dialog that stays open keeps the focus.
    if (!getOpenDialogs().length && (App.isMobile || mayTakeFocus(this.askedAt, page.widget))) uiUtil.blur();
    return keepsSidebar;
  }

  /** Cancels the open dialogs, topmost first, and closes the other modals. Escape and Back cancel without an event. */
  hideAllDialogs({ noAnimations }: { noAnimations?: boolean } = {}) {
    for (const dialog of getOpenDialogs().reverse()) {
      if (dialog.options.keepOnNavigation) continue;
      if (noAnimations) dialog.options.noAnimations = true;
      if (dialog.options.isSending) dialog.hide();
      else dialog.cancel?.(new Event('navigate'));
    }
    closeAllModals();
  }

  hideAllTabs() {
    void getRuntimeAdapter().closeAllTabs();
  }

  /** Moves the page's header into the app header. On phones it stays in the page. */
  updatePageHeader(page?: Page | null, force = false) {
    const isElsewhere = !!uiUtil.embedMode || App.isMobile || we.authMgr.isPrivilegedArea();
    if (isElsewhere || !page?.header || (page !== this.page && !force)) return;
    const former = this.pageHeaderContainer.querySelector('.page-header, .page-header-wrapper');
    if (former === page.header) return;
    // After search and tools, so that the Tab key reaches the bar before the page's buttons below it.
    const tools = this.pageHeaderContainer.querySelector(':scope > #menu');
    if (former) former.replaceWith(page.header);
    else if (tools) tools.after(page.header);
    else this.pageHeaderContainer.prepend(page.header);
  }

  async updateAdminPageSidebars(page: Page, keepsSidebar = false) {
    this.docRootEl.classList.add(`page-${page.id}`);
    this.adjustBannerClass(page);
    if (we.authMgr.isControlPanel()) return;
    const { adminHeader, adminToolbar, sidebar } = getShellParts();
    adminHeader?.show(page.header ?? page.title ?? '');
    if (page.sidebar?.content && !keepsSidebar) sidebar?.show(page.sidebar.header, page.sidebar.content);
    if (page.toolbar?.content) adminToolbar?.show(page.toolbar.content);
  }

  adjustBannerClass(page: Page) {
    if (!we.authMgr.isClient()) this.docRootEl.classList.toggle('has-banner', !!page.hasDraftBanner);
  }

  isMainPage(page?: Page | null): boolean {
    return isMainPage(page);
  }

  getPageTitles(
    page?: Page | null,
    localization?: TitleLocalization | null,
    fallback?: string,
    asMainPage = false,
  ): PageTitles {
    return getPageTitles(asMainPage || isMainPage(page ?? this.page), localization, fallback);
  }

  getTitle(page?: Page | null): string {
    return getWindowTitle(page);
  }

  updateTitle(page?: Page | null) {
    if (this.useHistory && page) document.title = this.getTitle(page);
    // An overlay may have opened before its title was loaded.
    const { widget, headerTitle } = page ?? {};
    if (headerTitle && widget?.getAttribute('role') === 'dialog')
      widget.setAttribute('aria-label', headerTitle);
  }

  refreshTopMostPage(ids?: string | string[]) {
    const page = ids ? this.isPageShown(ids) : this.getPage();
    if (page) page.refresh?.();
  }

  refreshAllPages() {
    for (const page of [...this.history]) page.refresh?.();
  }

  setMainPage(page: Page | null) {
    this.mainPage = page;
    this.pageContainer.classList.toggle('on-main-page', !!page);
  }

  private async place(page: Page, widget: HTMLElement) {
    if (!App.isMobile && page.header) this.updatePageHeader(page, true);
    widget.style.removeProperty('display');
    if (!this.pageContainer.contains(widget)) {
      if (we.minimalUI) this.pageContainer.prepend(widget);
      else this.pageContainer.append(widget);
    }
    // Last, because it may have to wait: the page is already visible.
    if (App.isMobile && this.hasSidebar && this.page) await this.clientSidebar?.setDragElement(widget);
  }

  /** Opens the sidebar if the new page needs a native view, otherwise closes it. */
  private async moveSidebar({ requiresNativeView }: Page) {
    if (!this.hasSidebar || !this.clientSidebar) return;
    if (requiresNativeView) {
      await this.clientSidebar.open();
      this.clientSidebar.disableDrawer();
    } else {
      this.clientSidebar.enableDrawer();
      this.clientSidebar.close();
    }
  }

  private leaveAdminPage(page: Page, newPage: Page): boolean {
    if (!we.authMgr.isPrivilegedArea()) return false;
    this.docRootEl.classList.remove(`page-${page.id}`);
    if (we.authMgr.isControlPanel()) return false;
    const { adminToolbar, sidebar } = getShellParts();
    const keepsSidebar =
      !!page.sidebar?.content &&
      newPage.sidebar?.content === page.sidebar.content &&
      newPage.sidebar?.header === page.sidebar.header;
    if (page.sidebar?.content && !keepsSidebar) sidebar?.hide();
    if (page.toolbar?.content) adminToolbar?.hide();
    return keepsSidebar;
  }
}
