/**
 * Resolves URLs to pages. On desktops (history mode) each navigation writes a browser history entry, which is then
 * routed. On phones (direct mode) the path is routed immediately and the address bar does not change.
 */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { NavigationOptions } from '~/foundation/app/navigationGlobals';
import { closeTopmostModal } from '~/foundation/runtime/openModals';
import uiUtil from '~/ui/util/ui';
import { type LoadPage, type NavigationData, type Page, StopNavigationError } from '../page';
import { applyPageBackgroundClasses } from '../pageBackground';
import { MicroFrontendRegistry } from '../routes/MicroFrontendRegistry';
import { confirmChangeDiscard } from './confirmChangeDiscard';
import { alignWithURL, leaveClosedEntry } from './dialogEntries';
import { browserHistory, type HistoryChange } from './history';
import { PageStack } from './PageStack';
import {
  getArea,
  getPageURL,
  getRoutablePath,
  getRoutedPath,
  getSegments,
  hasViewer,
  isExternalPath,
  splitPath,
  toAppPath,
  trimSlashes,
  withArea,
  withoutAdmin,
  withoutSegments,
  withoutSharedLinkPrefix,
} from './paths';
import { setUpPullToRefresh } from './pullToRefresh';

export type RouteRules = (path: string, load: LoadPage, data?: NavigationData) => Promise<unknown>;

/** How long `markNextChange` waits for the history change, in ms. */
const MARK_DURATION = 200;
const ROUTING_DELAY = 10;

/** These open on top of any page, so they neither cancel another navigation nor are cancelled by one. */
const independentPaths = ['lock', 'welcome', 'settings/groups'];

const isChatPath = (path?: string) => !!path?.startsWith('content/chat');

export abstract class Router extends PageStack {
  readonly browserHistory = browserHistory;
  applyNavigationRules?: RouteRules;
  /** Called before each navigation; return false to cancel it. */
  beforeNavigation?: (absoluteURL: string, data?: object) => boolean;
  initialNavigationCallback?: () => unknown;
  /** Paths that only open a dialog above the page. On desktops they get no history entry. */
  preventStateChangeURLs = ['/settings/groups', '/welcome'];
  pageURL = '';
  /**
   * Set while the next history change is expected from the app itself: from `goTo`, or from a closing dialog or viewer.
   */
  _inAppStateChange: false | number | 'pending' = false;
  protected _currentUrl = '';
  _currentData?: NavigationData;
  /** Set while the next history change only corrects the URL. */
  private _correctionalStateChange: false | number = false;
  /** State of the current history entry. */
  private entry: { hasPage: boolean; isRouted: boolean; page?: Page } = { hasPage: true, isRouted: true };
  /** Whether the entry was reached by Back or Forward. */
  isStep = false;
  private initialData?: NavigationData;
  /** The latest navigation, and its page once the route rules have found it. */
  private latest: { page?: Page | null } = {};
  /** The path with which each page was last opened. */
  private readonly paths = new WeakMap<Page, string>();

  goTo(url?: string, data: NavigationOptions = {}) {
    if (this.isLocked) return;
    const address = toAppPath(url ?? '');
    const { href, pathname, search } = new URL(address, location.origin);
    if (this.beforeNavigation?.(href, data) === false) return void this.emit('onNavigationEnd');
    // Other pages and viewers leave this page's own query as it is. It may have been opened by another address.
    if ([this._currentUrl, we.currentURL].includes(trimSlashes(pathname))) this.emit('queryupdate', search);
    const { link, hash } = uiUtil.splitAnchorLink(address);
    const target: NavigationData = hash ? { ...data, hash } : data;

    if (!we.mobile && this.preventStateChangeURLs.includes(link))
      void this.navigate(trimSlashes(link), target);
    else if (this.useHistory) browserHistory.afterStep(() => this.enter(withArea(link), target));
    else void this.navigate(withoutAdmin(trimSlashes(link)), target);
  }

  historyBack(): false {
    browserHistory.back();
    return false;
  }

  /** Click handler for back buttons that are also links. */
  goBack(link?: string, event?: Event) {
    if (event?.cancelable) event.preventDefault();
    if (this.useHistory && this.prevPage) return void this.historyBack();
    const anchor = event?.target instanceof Element ? event.target.closest('a') : null;
    this.goTo(link ?? anchor?.getAttribute('href') ?? undefined);
  }

  getCurrentURL(): string {
    return this._currentUrl || (this.useHistory ? location.href : '');
  }

  /** The path of the current page, without a leading slash. */
  getRoutedURL = () => this._currentUrl;

  getOpenPath(): string | undefined {
    // Some overlays, such as the editor, have no path.
    const page = this.history.findLast(entry => this.paths.has(entry));
    return page && (page.openPath ?? this.paths.get(page));
  }

  /** Changes the path of the current history entry without routing it. */
  replaceURL(path: string) {
    if (!this.useHistory) return;
    this.correct(withArea(path) + getSegments(location.pathname), browserHistory.state.data);
    this._currentUrl = trimSlashes(path);
    this.pageURL = getPageURL();
  }

  removeURLParameter(name: string) {
    const source = we.mobile ? this._currentData?.search : new URL(browserHistory.state.url).search;
    const parameters = new URLSearchParams(source);
    // On phones the page may be beneath another one, or was until now: then this is the query of that one.
    if (!we.mobile && !parameters.has(name)) return;
    parameters.delete(name);
    const search = parameters.size ? `?${parameters}` : '';
    if (we.mobile) this._currentData = { ...this._currentData, search };
    else this.correct(location.pathname + search + location.hash, browserHistory.state.data);
    this.emit('queryupdate', search);
  }

  confirmChangeDiscard(onOk?: unknown, onCancel?: unknown) {
    confirmChangeDiscard(onOk, onCancel);
  }

  override async showPage(page?: Page | null) {
    await super.showPage(page);
    if (page && this.useHistory) this.pageURL = getPageURL();
  }

  /** Shows a page. Called by the route rules. */
  _load = async (
    page?: Page | null,
    data?: NavigationData,
    canonicalURL?: string,
    force = false,
    isOvertaken = () => false,
  ): Promise<void> => {
    if (isOvertaken()) return;
    const { entry } = this;
    const { hasPage } = entry;
    entry.hasPage = true;
    if (!page) return this.runInitialCallback();
    if (this.useHistory && !force && !data?.ignoreHasChanged && this.page?.hasChanged?.()) {
      this._inAppStateChange = false;
      const goOn = () => {
        entry.hasPage = hasPage;
        return this._load(page, data, canonicalURL, true);
      };
      return this.confirmChangeDiscard(goOn, this.stay);
    }
    this._inAppStateChange = false;
    try {
      const preparation = page.beforeShow?.(data);
      await preparation;
      if (preparation && isOvertaken()) return this.discard(page);
      while (this.isTransitioning) await this.whenStill();
      // Not earlier, or the previous page would change its width before it disappears.
      if (FlagMgr.has(FeatureFlag.PAGES_REWORK)) applyPageBackgroundClasses();
      await page.show(data);
    } catch (error) {
      if (error instanceof StopNavigationError) return page.dispose?.();
      entry.hasPage = hasPage;
      throw error;
    }
    entry.page = page;
    await setUpPullToRefresh(page);
    this.emit('onNavigate', { page, targetURL: canonicalURL });
    this.runInitialCallback();
    this.closeMenu();
    if (this.useHistory) this.finishEntry(page, data, canonicalURL);
  };

  abstract closeMenu(): void;

  /** Routes the browser's current URL. */
  protected start(data?: NavigationData) {
    if (this.useHistory) {
      this.initialData = data;
      we.currentURL = undefined;
      this.handleHistoryChange('step');
      browserHistory.claimEntry();
    } else this.startDirectly(data);
  }

  protected navigate(address: string, givenData?: NavigationData | null): Promise<unknown> {
    const { path, search } = splitPath(address);
    const data = search === undefined ? (givenData ?? undefined) : { ...givenData, search };
    if (!this.applyNavigationRules) return Promise.resolve();
    this.askedAt = Date.now();
    if (!isExternalPath(path)) {
      this._currentUrl = withoutSharedLinkPrefix(path);
      this._currentData = data;
    }
    const load = independentPaths.includes(path) ? this._load : this.beginNavigation(path);
    const { latest } = this;
    return this.applyNavigationRules(path, load, data).finally(() => {
      if (latest === this.latest) this.emit('onNavigationEnd');
    });
  }

  /**
   * If two navigations overlap, the later one wins, whichever page loads first. While no page is shown yet, any is
   * accepted.
   */
  private beginNavigation(path: string): LoadPage {
    const navigation: typeof this.latest = {};
    this.latest = navigation;
    const isOvertaken = () => this.latest !== navigation && !!this.page;
    return (page, data, canonicalURL) => {
      navigation.page = page;
      if (page) this.paths.set(page, path);
      return this._load(page, data, canonicalURL, false, isOvertaken);
    };
  }

  /** Some page objects are reused for every visit, so the cancelled one may be in use. */
  private discard(page: Page) {
    if (page !== this.latest.page && !this.history.includes(page)) page.dispose?.();
  }

  protected readonly handleHistoryChange = (change: HistoryChange) => {
    const routed = getRoutedPath();
    const isNew = !!this.applyNavigationRules && routed !== we.currentURL;
    if (isNew && MicroFrontendRegistry.get()?.chat && isChatPath(we.currentURL) && isChatPath(routed)) {
      // The chat micro-frontend handles its own URLs.
      we.currentURL = routed;
      return;
    }
    if (isNew && !this._correctionalStateChange) return this.routeEntry(change, routed);

    we.currentURL = routed;
    const isAnswered = change === 'step' || !!this._inAppStateChange;
    this._inAppStateChange = false;
    this._correctionalStateChange = false;
    // If a dialog has just added its own entry, no other one needs to close.
    if (isAnswered && !alignWithURL()) return void this.historyBack();
    this.updateTitle(this.getPage());
  };

  private enter(link: string, data: NavigationData) {
    // A second click on a link navigates no further, but asks for the same page again.
    this.askedAt = Date.now();
    this.markNextChange('_inAppStateChange');
    const { isRouted, page } = this.entry;
    // Some pages find nothing to show and redirect, too.
    const hasPage = this.entry.hasPage && (!page || this.history.includes(page));
    // If the last navigation showed no page, for example without a connection, the same URL can be opened again.
    if (!hasPage && isRouted) we.currentURL = undefined;
    // Redirects and repeated visits to the current page get no history entry of their own.
    if (!hasPage || browserHistory.isCurrent(link)) browserHistory.replace(data, link);
    else browserHistory.push(data, link);
  }

  private routeEntry(change: HistoryChange, routed: string) {
    if (!we.minimalUI && leaveClosedEntry(change)) return;
    if (change !== 'replace') this.isStep = change === 'step';
    // Back closes an open modal, such as a document, and the page stays.
    if (change === 'step' && this.page && closeTopmostModal()) return this.stay();
    if (change === 'step' && browserHistory.isOthersEntry)
      return browserHistory.replace(null, we.getHomeLink());
    if (!hasViewer(location.pathname)) globalThis.pswp?.close();
    we.currentURL = routed;
    const { ignoreHasChanged, ...data }: NavigationData = {
      ...browserHistory.state.data,
      ...this.initialData,
      ...(location.hash.length > 1 && { hash: location.hash }),
    };
    this.initialData = undefined;
    const entry = { hasPage: false, isRouted: false };
    this.entry = entry;
    this.latest = {};
    // `ignoreHasChanged` applies only to this navigation, not when Back or Forward returns to the entry.
    if (change !== 'step' && ignoreHasChanged) data.ignoreHasChanged = true;
    const path = getRoutablePath();
    const route = () =>
      this.navigate(path, Object.keys(data).length ? data : null).finally(() => {
        entry.isRouted = true;
      });
    setTimeout(route, ROUTING_DELAY);
  }

  /** Restores the URL of the current page when the user stays, for example because of unsaved changes. */
  private stay = () =>
    browserHistory.afterStep(() => {
      if (getPageURL() === this.pageURL) return;
      this.markNextChange('_correctionalStateChange');
      if (this.isStep) this.goTo(this.pageURL);
      else this.historyBack();
    });

  private finishEntry(page: Page, data?: NavigationData, canonicalURL?: string) {
    this.updateTitle(page);
    const { pathname, search } = location;
    const address = canonicalURL && withArea(canonicalURL);
    // Keeps the URL segments of dialogs that the page has opened.
    if (address && (withoutSegments(pathname) || '/') !== address)
      this.correct(address.replace(/\/$/, '') + getSegments(pathname) + search, data ?? null);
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

  /** Direct mode: the address bar only shows the front end's root path. */
  private startDirectly(givenData?: NavigationData) {
    const { pathname, search, hash } = location;
    const { path } = splitPath(withoutAdmin(trimSlashes(pathname)));
    let data = givenData;
    if (!we.native) {
      const isSimulated = this.docRootEl.classList.contains('simulated');
      if (search) data = { ...data, search };
      if (hash && !isSimulated) data = { ...data, hash };
      browserHistory.replace(null, `/${getArea()}${we.minimalUI ? path : ''}${isSimulated ? search : ''}`);
    }
    void this.navigate(path, data);
    const title = we.i18n.get('app.title');
    if (!we.native && document.title !== title) document.title = title;
  }
}
