/**
 * Base class of hand-built pages that belong to a menu item: its installation, element and header, loading and error
 * state. On phones all items below the menu's top level open as overlays.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { Installation, MenuItem } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import type { NavigationData, Page } from '~/navigation/page';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { closeOverlay, getOverlayTransition } from '~/navigation/pages/pageButtons';
import { titleFailedPage } from '~/navigation/pages/titleFailedPage';
import type { Header, HeaderButton } from '~/navigation/shell/header/Header';
import { classNames } from '~/ui/util/classNames';
import uiUtil from '~/ui/util/ui';
import { Growl } from '~/ui/widgets/growl/Growl';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';

/**
 * Holds what a menu page needs from opening until `dispose`: its data, its DOM nodes and its
 * running request. A subclass's `show` has to call `applyNavigationData` first, because the
 * widget's classes and the header depend on the ids and on `renderAsPage`. `_load` then replaces
 * the cached menu data with the server's answer, and `_onError` puts a slate into `scroller` if
 * that fails. `dispose` clears these fields, so code that runs later finds `widget` and `scroller`
 * null.
 */
export type Failure = Partial<ApiError>;

/**
 * In ms. Applies only if `_onError` is called with `isDelayed`.
 */
const GROWL_DELAY = 300;

export abstract class InstallationPage implements Page {
  abstract readonly id: string;
  data: NavigationData = {};
  menuItemID?: string;
  menuItemData?: MenuItem | null;
  installationID?: string;
  installationData?: Installation | null;
  /** Whether it is shown as a page or as an overlay. */
  renderAsPage = false;
  widget: HTMLElement | null = null;
  content: HTMLElement | null = null;
  scroller: HTMLElement | null = null;
  header: HTMLElement | null = null;
  title?: string;
  headerTitle?: string;
  spinner: Spinner | null = null;
  errorEl: HTMLElement | null = null;
  publicHintEl: HTMLElement | null = null;
  /** Set only while the page is an overlay. */
  _onClose?: Page['_onClose'];
  /**
   * The object behind `header`, kept so that it can be disposed of before a new header replaces
   * it.
   */
  _headerRef: Header | null = null;
  /**
   * The running request, which `dispose` aborts. Null while nothing is loading.
   */
  _apiCall: object | null = null;
  private loading: Promise<void> | null = null;

  abstract show(data?: NavigationData): unknown;
  protected abstract getClasses(): (string | false | undefined)[];
  protected abstract getHeaderButtons(): (HeaderButton | null)[];

  /** Applies the data that the cached menu already has, so that the page is visible immediately. */
  protected applyNavigationData(data: NavigationData) {
    const { menuItemID, installationID } = data as { menuItemID?: string; installationID?: string };
    const item = menuItemID ? we.authMgr.getMenuItem(menuItemID) : undefined;
    const isTopLevel = !!item && !item.parent;
    // On phones an item that the cached menu lacks has no known level, so it opens as an overlay,
    // as does an item with a parent. Elsewhere only `forceOverlay` leads to an overlay.
    const isOverlay =
      !!data.forceOverlay || (App.isMobile && (!isTopLevel || NavigationMgr.hasSearchOverlay()));
    this.data = data;
    this.menuItemID = menuItemID;
    this.menuItemData = item;
    // An id in the navigation data wins over the cached item's. Without a cached item
    // `installationData` stays undefined until `_load` has finished.
    this.installationID = installationID ?? item?.installationID;
    this.installationData = item?.installation;
    this.renderAsPage = !isOverlay;
    if (isOverlay) this._onClose = (event, options) => closeOverlay(this, event, options);
  }

  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  _initUI(): HTMLElement {
    const classes = ['page', this.id, !this.renderAsPage && getOverlayTransition(), ...this.getClasses()];
    const widget = domUtil.createEl('div', classNames(...classes));
    this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    this.scroller = domUtil.createEl('div', 'scroller', null, null, this.content);
    this.addIdClasses(widget);
    return widget;
  }

  private addIdClasses(widget: HTMLElement) {
    // Runs again after loading, because a page opened by one id learns the other only then. Adding
    // a class twice has no effect.
    for (const id of [this.installationID, this.menuItemID]) if (id) widget.classList.add(`plugin-${id}`);
  }

  refreshHeader() {
    // The titles come first, since `_renderHeader` reads `headerTitle`. The old header has to go
    // before the new one is inserted, or a phone page would show both.
    this.setTitles();
    this._headerRef?.dispose();
    this.header?.remove();
    this._renderHeader();
  }

  _renderHeader() {
    this._headerRef = createPageHeader(this.headerTitle, this.getHeaderButtons(), !this.renderAsPage);
    this.header = this._headerRef.getWidget();
    if (App.isMobile) this.widget?.prepend(this.header);
    else NavigationMgr.updatePageHeader(this);
  }

  protected setTitles() {
    const localization = this.installationData?.config?.localization;
    // Without a localization the previous titles stay.
    if (localization) Object.assign(this, NavigationMgr.getPageTitles(this, localization));
  }

  /** Applies the installation's width and background settings. */
  protected togglePageStates() {
    NavigationMgr.togglePageSpecificStates(this.installationData, { pageEl: this.widget });
  }

  /** Concurrent calls share one request. */
  _load(): Promise<void> {
    // Cleared after success and failure alike, so a retry sends a new request instead of getting
    // the old rejection.
    this.loading ??= this.loadItem().finally(() => {
      this.loading = null;
    });
    return this.loading;
  }

  private async loadItem() {
    const { menuItemID, installationID = '' } = this;
    const call = menuItemID
      ? we.api.getMenuItem(menuItemID)
      : we.api.getInstallationMenuItems(installationID);
    this._apiCall = call;
    try {
      const answer: MenuItem | { data: MenuItem[] } = await call;
      // The installation request answers with a list, of which the first entry counts. An empty
      // list gives undefined and ends in the same NotFoundException as an item without an
      // installation.
      const item = answer && 'data' in answer ? answer.data[0] : answer;
      // The entry of a deleted page has no installation.
      if (!item?.installation) throw { type: 'NotFoundException' };
      this.menuItemID = item.id;
      this.menuItemData = item;
      this.installationID = item.installationID;
      this.installationData = item.installation;
      if (this.widget) this.addIdClasses(this.widget);
      NavigationMgr.showPageIdentifierToDocRootEl(this);
    } finally {
      this._apiCall = null;
    }
  }

  protected showSpinner() {
    if (!this.scroller) return;
    // Created once. Appending the same wrapper again moves it to the end of the scroller, and
    // callers hide it by removing the wrapper.
    this.spinner ??= new Spinner({ parent: this.scroller });
    this.scroller.append(this.spinner.wrapper);
  }

  /**
   * Aborted requests leave no trace. For a signed-in user a missing page gets a slate with a way
   * out, and no growl; every other failure gets a slate with `retry`, plus a growl.
   */
  _onError(error: Failure, isDelayed = false, retry?: () => void) {
    if (isAborted(error)) return;
    const isMissing = isGone(error);
    // Visitors may only have to sign in.
    const isRemoved = isMissing && !App.isPublic;
    this.errorEl?.remove();
    this.errorEl = isRemoved
      ? this.createGoneSlate()
      : createBlankSlate(we.i18n.get('page.error'), retry, undefined, !isMissing);
    this.scroller?.prepend(this.errorEl);
    titleFailedPage(this, () => this.refreshHeader());
    this._addPublicHint();
    // The slate says enough if it could be inserted. Without a scroller it is nowhere to be seen,
    // so the growl has to follow.
    if (isRemoved && this.scroller) return;
    if (isDelayed) setTimeout(() => new Growl(error), GROWL_DELAY);
    else new Growl(error);
  }

  private createGoneSlate() {
    const { _onClose: close } = this;
    // `close` is called detached from the page, which works because `applyNavigationData` stores
    // an arrow function.
    const leave = close ? () => close() : () => NavigationMgr.goTo(we.getHomeLink());
    return createBlankSlate(we.i18n.get('menu.gone'), leave, we.i18n.get(close ? 'back' : 'external.home'));
  }

  _addPublicHint() {
    if (!App.isPublic || !App.isMobile || !this.scroller) return;
    this.publicHintEl ??= uiUtil.getPublicLoginHint();
    // Prepending an existing element moves it, so the hint ends up above an error slate that was
    // inserted before it.
    this.scroller.prepend(this.publicHintEl);
  }

  dispose() {
    this._apiCall = we.api.abortCall(this._apiCall);
    // Has to run before the fields are cleared, since it needs the installation and the widget.
    NavigationMgr.togglePageSpecificStates(this.installationData, { pageEl: this.widget }, true);
    this.widget?.remove();
    this._headerRef?.dispose();
    Object.assign(this, {
      data: {},
      menuItemID: undefined,
      menuItemData: null,
      installationID: undefined,
      installationData: null,
      widget: null,
      content: null,
      scroller: null,
      header: null,
      title: undefined,
      headerTitle: undefined,
      spinner: null,
      errorEl: null,
      publicHintEl: null,
      _onClose: undefined,
      _headerRef: null,
    });
  }
}
