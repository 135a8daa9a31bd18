/**
 * Leads from an address to a page. In history mode, on a desktop, each navigation becomes an entry of the browser's
 * history and the entry is routed; in direct mode, on a phone, the path is routed at once and the address bar stays.
 */
import type { NavigationOptions } from '../../foundation/app/navigationGlobals';
import uiUtil from '../../ui/util/ui';
import { addHistoryEntry, countDialogEntries } from '../../ui/widgets/dialog/dialogHistory';
import { getOpenDialogs } from '../../ui/widgets/dialog/openDialogs';
import { type LoadPage, type NavigationData, type Page, StopNavigationError } from '../page';
import { MicroFrontendRegistry } from '../routes/MicroFrontendRegistry';
import {
  getPageURL,
  getRoutablePath,
  getRoutedPath,
  getSegments,
  hasViewer,
  splitPath,
  toAppPath,
  trimSlashes,
  withoutArea,
  withoutSegments,
} from './address';
import { confirmChangeDiscard } from './confirmChangeDiscard';
import { browserHistory, type HistoryChange } from './history';
import { PageStack } from './PageStack';
import { setUpPullToRefresh } from './pullToRefresh';

export type RouteRules = (path: string, load: LoadPage, data?: NavigationData) => Promise<unknown>;

/** How long a mark on the next history change holds when the change does not come. */
const MARK_DURATION = 200;
const ROUTING_DELAY = 10;

const isChatPath = (path?: string) => !!path?.startsWith('content/chat');

function closeTopmostDialogs(count: number) {
  for (const dialog of getOpenDialogs().slice(-count).reverse()) {
    if (!dialog.options.preventHide) dialog.cancel();
    // One that stays gets its entry back.
    if (getOpenDialogs().includes(dialog)) addHistoryEntry(dialog.options.type);
  }
}

export abstract class Router extends PageStack {
  readonly browserHistory = browserHistory;
  applyNavigationRules?: RouteRules;
  /** Asked before each navigation; false cancels it. */
  beforeNavigation?: (absoluteURL: string, data?: object) => boolean;
  initialNavigationCallback?: () => unknown;
  /** Paths that only open something above the page and never enter the history of a desktop. */
  preventStateChangeURLs = ['/settings/groups'];
  pageURL = '';
  /** The next history change was made by the app: by `goTo`, or by a closing dialog or viewer. */
  _inAppStateChange: false | number | 'pending' = false;
  protected _currentUrl = '';
  protected _currentData?: NavigationData;
  /** The next history change only corrects the address. */
  private _correctionalStateChange: false | number = false;
  /** No page has come of the current history entry yet. */
  private isEntryOpen = false;
  /** The entry was reached by Back or Forward. */
  private isStep = false;
  private initialData?: NavigationData;

  goTo(url?: string, data: NavigationOptions = {}) {
    const address = toAppPath(url ?? '');
    if (this.beforeNavigation?.(uiUtil.getAbsoluteURL(address), data) === false) return;
    this.emit('queryupdate', new URL(address, location.origin).search);
    const { link, hash } = uiUtil.splitAnchorLink(address);
    const target: NavigationData = hash ? { ...data, hash } : data;

    if (!we.mobile && this.preventStateChangeURLs.includes(link))
      void this.navigate(trimSlashes(link), target);
    else if (this.useHistory) browserHistory.afterStep(() => this.enter(link, target));
    else void this.navigate(trimSlashes(withoutArea(trimSlashes(link))), target);
  }

  historyBack(): false {
    browserHistory.back();
    return false;
  }

  /** The action of a back button that is also a link. */
  goBack(link?: string, event?: Event) {
    if (event?.cancelable) event.preventDefault();
    if (this.useHistory && this.prevPage) return void this.historyBack();
    const anchor = event?.target instanceof Element ? event.target.closest('a') : null;
    this.goTo(link ?? anchor?.getAttribute('href') ?? undefined);
  }

  getCurrentURL(): string {
    return this._currentUrl || (this.useHistory ? location.href : '');
  }

  /** The path of the current page, without its first slash. */
  getRoutedURL = () => this._currentUrl;

  removeURLParameter(name: string) {
    const source = we.mobile ? this._currentData?.search : new URL(browserHistory.state.url).search;
    const parameters = new URLSearchParams(source);
    if (!parameters.has(name)) return;
    parameters.delete(name);
    const search = parameters.size ? `?${parameters}` : '';
    if (we.mobile) this._currentData = { ...this._currentData, search };
    else this.correct(location.pathname + search + location.hash, browserHistory.state.data);
    this.emit('queryupdate', search);
  }

  confirmChangeDiscard(onOk?: unknown, onCancel?: unknown) {
    void confirmChangeDiscard(onOk, onCancel);
  }

  override async showPage(page?: Page | null) {
    await super.showPage(page);
    if (page && this.useHistory) this.pageURL = getPageURL();
  }

  /** Brings a page on screen; the route rules call it with the page they have found. */
  _load = async (
    page?: Page | null,
    data?: NavigationData,
    canonicalURL?: string,
    force = false,
  ): Promise<void> => {
    this.isEntryOpen = false;
    if (!page) return this.runInitialCallback();
    if (this.useHistory && !force && !data?.ignoreHasChanged && this.page?.hasChanged?.()) {
      this._inAppStateChange = false;
      const goOn = () => this._load(page, data, canonicalURL, true);
      return this.confirmChangeDiscard(goOn, this.stay);
    }
    this._inAppStateChange = false;
    try {
      await page.beforeShow?.(data);
    } catch (error) {
      if (!(error instanceof StopNavigationError)) throw error;
      page.dispose?.();
      return;
    }
    await this.whenStill();
    await page.show(data);
    await setUpPullToRefresh(page);
    this.emit('onNavigate', { page, targetURL: canonicalURL });
    this.runInitialCallback();
    this.closeMenu();
    if (this.useHistory) this.finishEntry(page, data, canonicalURL);
  };

  abstract closeMenu(): void;

  /** Routes where the browser stands now. */
  protected start(data?: NavigationData) {
    if (this.useHistory) {
      this.initialData = data;
      this.handleHistoryChange('step');
    } else this.startDirectly(data);
  }

  protected navigate(address: string, givenData?: NavigationData | null): Promise<unknown> {
    const { path, search } = splitPath(address);
    const data = search === undefined ? (givenData ?? undefined) : { ...givenData, search };
    if (path.startsWith('external'))
      return import('./externalPage').then(({ externalPage }) => this._load(externalPage, data, '/external'));
    if (!this.applyNavigationRules) return Promise.resolve();
    this._currentUrl = path;
    this._currentData = data;
    return this.applyNavigationRules(path, this._load, data);
  }

  protected readonly handleHistoryChange = (change: HistoryChange) => {
    const routed = getRoutedPath();
    const isNew = routed !== we.currentURL;
    if (isNew && MicroFrontendRegistry.get()?.chat && isChatPath(we.currentURL) && isChatPath(routed)) {
      // The chat follows its own addresses.
      we.currentURL = routed;
      return;
    }
    if (isNew && !this._correctionalStateChange) return this.routeEntry(change, routed);

    we.currentURL = routed;
    const isAnswered = change === 'step' || !!this._inAppStateChange;
    this._inAppStateChange = false;
    this._correctionalStateChange = false;
    // A dialog that has just written its own entry is no reason to close another one.
    if (isAnswered && !this.alignWithAddress()) return;
    this.updateTitle(this.getPage());
  };

  private enter(link: string, data: NavigationData) {
    this.markNextChange('_inAppStateChange');
    // Neither a path that only led on to another one nor the same page once more is a place to come back to.
    if (this.isEntryOpen || browserHistory.isCurrent(link)) browserHistory.replace(data, link);
    else browserHistory.push(data, link);
  }

  private routeEntry(change: HistoryChange, routed: string) {
    if (this.leaveClosedEntry(change)) return;
    if (!hasViewer(location.pathname)) globalThis.pswp?.close();
    we.currentURL = routed;
    if (change !== 'replace') this.isStep = change === 'step';
    const { ignoreHasChanged, ...data }: NavigationData = {
      ...browserHistory.state.data,
      ...this.initialData,
      ...(location.hash.length > 1 && { hash: location.hash }),
    };
    this.initialData = undefined;
    this.isEntryOpen = true;
    // The permission to leave without a question was given once, not for each return to the entry.
    if (change !== 'step' && ignoreHasChanged) data.ignoreHasChanged = true;
    const path = getRoutablePath();
    setTimeout(() => void this.navigate(path, Object.keys(data).length ? data : null), ROUTING_DELAY);
  }

  /** An entry of a dialog or viewer that is no longer open, after a reload for example, leads to the one before it. */
  private leaveClosedEntry(change: HistoryChange): boolean {
    if (we.minimalUI) return false;
    const { pathname, search, hash } = location;
    const isClosed =
      countDialogEntries() > getOpenDialogs().length || (hasViewer(pathname) && !globalThis.pswp);
    if (!isClosed) return false;
    if (change === 'step' && browserHistory.isOwnEntry) browserHistory.back();
    else
      browserHistory.replace(browserHistory.state.data, (withoutSegments(pathname) || '/') + search + hash);
    return true;
  }

  /** Closes what the address no longer names. False when the address names what is not open, and is left. */
  private alignWithAddress(): boolean {
    const { pathname } = location;
    const surplus = getOpenDialogs().length - countDialogEntries();
    if (surplus > 0) closeTopmostDialogs(surplus);
    else if (surplus < 0) return this.historyBack();

    if (!hasViewer(pathname)) globalThis.pswp?.close();
    else if (!globalThis.pswp) return this.historyBack();
    return true;
  }

  /** The person keeps the unsaved page: back to its address. */
  private stay = () =>
    browserHistory.afterStep(() => {
      this.markNextChange('_correctionalStateChange');
      if (this.isStep) this.goTo(this.pageURL);
      else this.historyBack();
    });

  private finishEntry(page: Page, data?: NavigationData, canonicalURL?: string) {
    this.updateTitle(page);
    const { pathname, search } = location;
    // A dialog that the page has opened keeps its place in the address.
    if (canonicalURL && (withoutSegments(pathname) || '/') !== canonicalURL)
      this.correct(canonicalURL.replace(/\/$/, '') + getSegments(pathname) + search, data ?? null);
    this.pageURL = getPageURL();
  }

  private correct(address: string, data: NavigationOptions | null) {
    this.markNextChange('_correctionalStateChange');
    browserHistory.replace(data, address);
  }

  private markNextChange(name: '_inAppStateChange' | '_correctionalStateChange') {
    const stamp = performance.now();
    this[name] = stamp;
    setTimeout(() => {
      if (this[name] === stamp) this[name] = false;
    }, MARK_DURATION);
  }

  private runInitialCallback() {
    const callback = this.initialNavigationCallback;
    this.initialNavigationCallback = undefined;
    callback?.();
  }

  /** The address bar shows only the front end while the app moves between its screens. */
  private startDirectly(givenData?: NavigationData) {
    const { pathname, search } = location;
    const path = splitPath(trimSlashes(pathname).replace(/(^|\/)admin\//, '$1')).path;
    let data = givenData;
    if (!we.native) {
      if (search) data = { ...data, search };
      const { authMgr } = we;
      const area = authMgr.isControlPanel()
        ? 'control/'
        : authMgr.isPrivilegedArea()
          ? 'admin/'
          : authMgr.isAccessPage()
            ? 'access/'
            : '';
      const isSimulated = this.docRootEl.classList.contains('simulated');
      browserHistory.replace(null, `/${area}${we.minimalUI ? path : ''}${isSimulated ? search : ''}`);
    }
    void this.navigate(path, data);
    const title = we.i18n.get('app.title');
    if (!we.native && document.title !== title) document.title = title;
  }
}
