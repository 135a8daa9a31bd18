/** The plain people directory: an alphabetical list, on phones with a search field. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { Id, MenuItem, User } from '~/foundation/server/records';
import type { NavigationData } from '~/navigation/page';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { titleFailedPage } from '~/navigation/pages/titleFailedPage';
import { ViewBase } from '~/navigation/pages/ViewBase';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Search } from '~/ui/widgets/search/Search';
import { getPendingParameter } from './getPendingParameter';
import { NetworkList } from './NetworkList';
import './network.css';

/**
 * There are two ways to open the page. If the menu item is already known, init runs before the
 * page is shown; otherwise the page opens with a provisional header, and loadMenuItem calls init
 * when the item arrives. Search field, click handler and list share the same content element.
 */
export class NetworkPage extends ViewBase {
  override id = 'network';
  installationID?: Id;
  private list?: NetworkList;
  private _search?: Search;

  override show(data?: NavigationData): unknown {
    this.menuItemID = data?.menuItemID as Id | undefined;
    this.installationID = data?.installationID as Id | undefined;
    // Without either id there is nothing to load. The page is not shown at all, and the redirect
    // to the home page starts shortly after this method has returned.
    if (!this.menuItemID && !this.installationID)
      return void setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);

    const item = this.menuItemID ? we.authMgr.getMenuItem(this.menuItemID) : undefined;
    // A menu item that is unknown or lies below a parent asks for an overlay; forceOverlay
    // enforces one in any case.
    this._asOverlay = !!data?.forceOverlay || this._renderAsOverlay(!item || !!item.parent);
    this._classes = this._asOverlay ? [getOverlayTransition()] : [];
    this.getWidget();
    // Has to come before the page is shown, because restoring a visit registers a listener for the
    // navigation that is just beginning.
    if (item) this.init(item, true);
    else {
      this.refreshHeader();
      this.loadMenuItem();
    }
    return super.show();
  }

  override _initUI() {
    super._initUI();
    const { widget, content } = this;
    if (!widget || !content) return;
    // One handler on the container covers items that the list adds later. The place is saved
    // before navigating, while the list and its scroll position still exist. A click can hit the
    // picture or the name, so the item is looked up from the target.
    domUtil.on(content, 'click', 'a.user-item', event => {
      event.preventDefault();
      this.list?.keepPlace();
      const item = (event.target as Element).closest<HTMLElement>('.user-item');
      NavigationMgr.goTo(`/profile/${item?.dataset.userId}`);
    });
    if (!App.isMobile || !we.api.search.available) return;
    // The list does not exist yet at this point. The callbacks look it up when they run, so they
    // also work with the list that init creates later, and do nothing until then.
    this._search = new Search({
      searchFn: term => this.list?.search(term),
      clearFn: () => this.list?.search(''),
      framed: false,
      skipFocus: true,
      activeByDefault: true,
    });
    widget.classList.add('with-search');
    this._search.widget.classList.add('search-subheader');
    this._search.widget.setAttribute('role', 'search');
    content.prepend(this._search.widget);
  }

  refreshHeader() {
    Object.assign(this, NavigationMgr.getPageTitles(this, this.installationData?.config?.localization));
    this._refreshHeader();
  }

  /**
   * Does nothing while the menu item is still loading; loadMenuItem calls it again once the
   * installation data is there.
   */
  afterShow() {
    if (this.installationData)
      NavigationMgr.togglePageSpecificStates(this.installationData, { pageEl: this.widget });
  }

  /** Call it after the user has saved their profile. */
  updateUser(user: User) {
    this.list?.updateUser(user);
  }

  _onDispose() {
    NavigationMgr.togglePageSpecificStates(this.installationData, { pageEl: this.widget }, true);
    this.list?.dispose();
    this._search?.dispose();
    // Cleared after disposal, so that callbacks still running find neither list nor search.
    this.list = undefined;
    this._search = undefined;
  }

  private init(item: MenuItem, isOpening = false) {
    const { widget, content, scroller } = this;
    const { installationID, installation } = item;
    // An item without an installation cannot be listed and is treated like a failed load.
    if (!widget || !content || !scroller || !installationID) return this.onLoadError();
    Object.assign(this, {
      menuItemID: item.id,
      menuItemData: item,
      installationID,
      installationData: installation,
    });
    widget.classList.add(`plugin-${installationID}`, `plugin-${item.id}`);
    this.list = new NetworkList({
      installationID,
      pending: getPendingParameter(installation),
      content,
      scroller,
    });
    // A saved place is restored only during opening, since after a delayed load the navigation
    // that triggers the scrolling may be over. In all other cases the list starts with whatever
    // the user has typed so far, or with everyone if that is empty.
    if (!isOpening || !this.list.restore()) this.list.search(this._search?.term ?? '');
    this.refreshHeader();
  }

  private loadMenuItem() {
    // If only the installation is known, its first menu item is used. An installation without menu
    // items yields undefined and ends in the error view.
    const call: ApiCall<MenuItem | undefined> = this.menuItemID
      ? we.api.getMenuItem(this.menuItemID)
      : we.api.getInstallationMenuItems(this.installationID ?? '').then(({ data }) => data[0]);
    this._showLoading(this.scroller);
    this._apiCall = call;
    call
      .always(() => this._hideLoading())
      .done(item => {
        if (!item) return this.onLoadError();
        // This order matters: init sets the installation data and the titles that the two
        // following calls read.
        this.init(item);
        this.afterShow();
        NavigationMgr.updateTitle(this);
      })
      .fail(error => this.onLoadError(error));
  }

  private onLoadError(error?: ApiError) {
    // An aborted load stays silent. Calls without an error come from a missing item or incomplete
    // data and do show the message, whose button loads the menu item again.
    if (isAborted(error)) return;
    this.scroller?.append(createBlankSlate(we.i18n.get('network.error'), () => this.loadMenuItem()));
    titleFailedPage(this, () => this._refreshHeader());
  }
}

declare global {
  interface WeUi {
    network?: typeof NetworkPage;
  }
}
zura.deploy('we.ui.network', () => NetworkPage);
