/**
 * Shared behaviour of hand-built pages: page element with scrolling content, header with the usual buttons, spinner,
 * error messages, closing and disposing. `extend` adds the missing members to a page object.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import { classNames } from '~/ui/util/classNames';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { CloseOptions, Page } from '../page';
import { Header, type HeaderButton } from '../shell/header/Header';
import { closeOverlay, getPageButtons } from './pageButtons';

/** Properties that the view reads from the page or stores in it. */
export interface ViewState extends Omit<Page, 'show' | 'dispose' | 'getWidget'> {
  id: string;
  _classes?: string[] | null;
  /** The content element does not scroll. */
  _preventPageContentScrolling?: boolean;
  _asOverlay?: boolean;
  /** Makes `show` do nothing. */
  _skipNavigation?: boolean;
  headerButtons?: (HeaderButton | null)[] | null;
  /** Builds the page instead of `_initUI`. */
  render?(): void;
  /** Called when the header is built, before it is added to the page. */
  _beforeAppendHeader?(): void;
  _onDispose?(keep?: boolean): void;
  /** Aborted when the page is disposed of. */
  _apiCall?: object | null;
  _headerRef?: Header | null;
  _spinner?: Spinner | null;
}

export interface ViewMembers {
  _initUI(): void;
  _getHeaderButtons(rebuild?: boolean): (HeaderButton | null)[];
  _hasHeaderLogo(): boolean;
  _renderHeader(): void;
  _refreshHeader(): void;
  _showLoading(parent?: Element | null): void;
  _hideLoading(): void;
  _renderAsOverlay(force?: boolean): boolean;
  _onClose(event?: Event, options?: CloseOptions): void;
  _onError(error?: ApiError): void;
  getWidget(): HTMLElement;
  /** With `keep`, the page's element and header are reused the next time. */
  dispose(keep?: boolean): void;
  show(): unknown;
}

/** A page object including the members of the view. */
export type ViewPage = ViewState & ViewMembers;

const members: ViewMembers & ThisType<ViewPage> = {
  _initUI() {
    const classes = ['page', this.id, ...(this._classes ?? [])];
    const scrolling = this._preventPageContentScrolling ? '' : ' scrolling';
    this.widget = domUtil.createEl('div', classNames(...classes));
    this.content = domUtil.createEl('div', `page-content${scrolling}`, null, null, this.widget);
    this.scroller = domUtil.createEl('div', 'scroller', null, null, this.content);
  },

  _getHeaderButtons(rebuild) {
    if (!this.headerButtons || rebuild) this.headerButtons = createHeaderButtons(this);
    return this.headerButtons;
  },

  _hasHeaderLogo() {
    return !this._asOverlay;
  },

  _renderHeader() {
    this._headerRef = new Header({
      title: { text: this.headerTitle },
      buttons: this._getHeaderButtons(),
      withLogo: this._hasHeaderLogo(),
      asOverlay: !!this._asOverlay,
    });
    this.header = this._headerRef.getWidget();
    this._beforeAppendHeader?.();
    if (App.isMobile) this.widget?.prepend(this.header);
    else NavigationMgr.updatePageHeader(this);
    Accessibility.focusHeader(this.header);
  },

  _refreshHeader() {
    this._headerRef?.dispose();
    this.header?.remove();
    this._renderHeader();
  },

  _showLoading(parent) {
    if (!parent) return;
    this._spinner ??= new Spinner({ parent });
    parent.append(this._spinner.wrapper);
  },

  _hideLoading() {
    this._spinner?.wrapper.remove();
  },

  _renderAsOverlay(force) {
    return App.isMobile && (force === true || NavigationMgr.hasSearchOverlay());
  },

  _onClose(event, options) {
    if (!this._asOverlay) return;
    if (App.isMobile) closeOverlay(this, event, options);
    else NavigationMgr.goTo(we.getHomeLink());
  },

  _onError(error) {
    if (error && !isAborted(error)) new Growl(error);
  },

  getWidget() {
    if (!this.widget) {
      if (this.render) this.render();
      else this._initUI();
    }
    return this.widget as HTMLElement;
  },

  dispose(keep) {
    this._apiCall = we.api.abortCall(this._apiCall);
    this._onDispose?.(keep);
    this.scroller?.replaceChildren();
    if (!keep) {
      this.widget?.remove();
      this._headerRef?.dispose();
      Object.assign(this, { widget: null, header: null, content: null, scroller: null });
    }
    Object.assign(this, {
      _spinner: null,
      _asOverlay: false,
      _skipNavigation: false,
      _classes: null,
      headerButtons: null,
      headerTitle: undefined,
    });
  },

  show() {
    if (this._skipNavigation) return;
    return this._asOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
  },
};

function createHeaderButtons(page: ViewPage): (HeaderButton | null)[] {
  if (!App.isMobile) return [null];
  if (!page._asOverlay) return getPageButtons();
  return [{ text: we.i18n.get('back'), action: event => page._onClose(event) }];
}

export const View = {
  ...members,

  /** Does not override members that the page defines itself. */
  extend<T extends object>(page: T & ThisType<T & ViewPage>): T & ViewState & Omit<ViewMembers, keyof T> {
    for (const [name, member] of Object.entries(members))
      if (!(name in page)) Object.assign(page, { [name]: member });
    return page as T & ViewPage;
  },
};

declare global {
  interface Trovane {
    template: { View: typeof View };
  }
}
export default zura.deploy('trovane.template.View', () => View);
