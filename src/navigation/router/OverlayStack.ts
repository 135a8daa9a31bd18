/**
 * The stack of visible pages, and its overlays: pages that open on top of the others. Only one overlay moves at a time;
 * meanwhile `isTransitioning` is set and other requests are ignored.
 */
import { App } from '~/foundation/app/App';
import { Emitter } from '~/foundation/app/Emitter';
import type { NavigationEvents, PageSettings } from '~/foundation/app/navigationGlobals';
import { getBranchStatusBarStyle, resetStatusBarStyle, setStatusBarStyle } from '~/ui/theme/statusBar';
import uiUtil from '~/ui/util/ui';
import type { CloseOptions, Page } from '../page';
import * as layers from './layers';
import { removePageMarkers, togglePageStates, writeMarkers } from './pageMarkers';
import { disposePullToRefresh } from './pullToRefresh';
import type { SidebarPart } from './shellParts';
import { closeDrawer, openDrawer, resetDrawer } from './slideRight';
import { getTransition, onTransitionEnd } from './transitions';

/**
 * The class is added in `showOverlay` and removed when closing finishes, so a page counts as an
 * overlay during both transitions.
 */
const isOverlay = ({ widget }: Page) => !!widget?.classList.contains('overlay');
const getWidget = (page: Page) => page.widget ?? page.getWidget?.();
/**
 * Undefined gives an empty list, and `'news'` gives `['news']`.
 */
const toList = <T>(value: T | T[] | undefined): T[] =>
  value === undefined ? [] : Array.isArray(value) ? value : [value];

/**
 * Opening runs through `showOverlay`, `open` and `afterOpening`, closing through `hideOverlay`,
 * `close` and `afterClosing`. Both paths meet in `endTransition`, which allows the next request.
 */
export class OverlayStack extends Emitter<NavigationEvents> {
  /** The topmost page is last. */
  history: Page[] = [];
  /**
   * The current page below the overlays. Opening an overlay does not change it, so it is not
   * necessarily the last entry of `history`.
   */
  page?: Page | null;
  prevPage?: Page | null;
  /**
   * Must be reset by `endTransition` after each opening or closing, otherwise later overlay
   * requests are ignored for good.
   */
  isTransitioning: null | { method: unknown; page: Page } = null;
  hasSidebar?: boolean;
  clientSidebar?: SidebarPart;

  readonly docRootEl = document.documentElement;
  readonly pageContainer = uiUtil.wrapperEl;
  readonly overlayContainer = document.body;
  /**
   * The resolvers handed out by `whenStill`, called by the next `endTransition`.
   */
  private waiting: (() => void)[] = [];

  showOverlay(page?: Page | null) {
    if (!page || this.isLocked) return;
    if (this.history.includes(page)) {
      if (page === this.page || getWidget(page)?.isConnected) return;
      // Its element was removed, so it could not be closed any more.
      this._removeFromHistory(page);
    }
    this.showPageIdentifierToDocRootEl(page);
    const widget = getWidget(page);
    if (!widget) return;
    // `updateTitle` recognises an open overlay by this role when its title arrives late.
    widget.setAttribute('role', 'dialog');
    widget.setAttribute('aria-label', page.headerTitle ?? page._headerTitle ?? '');
    (page.scroller ?? page.content ?? widget).tabIndex = 0;
    if (this.isTransitioning) return;

    layers.markAsMain(page);
    uiUtil.blur();
    this.isTransitioning = { method: this.showOverlay, page };
    // Appending an element that is already in the body moves it to the end, so a reopened overlay
    // comes after its siblings.
    if (this.overlayContainer.lastElementChild !== widget) {
      layers.hideAllOverlays(this, true);
      this.overlayContainer.append(widget);
    }
    widget.style.removeProperty('display');
    widget.classList.add('overlay');
    // Forces a layout, so that the transition starts from the closed state.
    widget.getBoundingClientRect();
    // Comes before `open`, because without a transition `open` finishes synchronously and the
    // layer functions already receive this stack.
    this._addToHistory(page);
    this.open(page, widget);
  }

  hideOverlay(page?: Page | null, options: CloseOptions = {}) {
    if (!page || !this.history.includes(page)) return;
    page.transformOld = undefined;
    removePageMarkers();
    const widget = getWidget(page);
    // Without an element there is nothing to animate, so the page just leaves the stack and none
    // of the closing callbacks run.
    if (!widget) return this._removeFromHistory(page);
    // The request is dropped, not queued. A caller that depends on it has to wait with `whenStill`
    // first.
    if (this.isTransitioning) return;

    page.beforeClose?.();
    // With two entries and the login page at the bottom, closing this overlay uncovers the login
    // page.
    if (this.isIOSClient && this.history.length === 2 && this.history[0].id === 'login')
      resetStatusBarStyle();
    uiUtil.blur();
    this.isTransitioning = { method: this.hideOverlay, page };
    layers.togglePageVisibility(this, true);
    this.close(page, widget, options);
  }

  /** Returns a function that removes the listener. */
  override on<K extends keyof NavigationEvents>(event: K, listener: (data: NavigationEvents[K]) => void) {
    super.on(event, listener);
    return () => this.off(event, listener);
  }

  /** Closes all overlays except `keep`. */
  hideAllOverlays(keep?: Page | Page[], options: CloseOptions = {}) {
    // Goes through each page's `_onClose`, so an overlay without one stays open. The filtered list
    // is a copy, which keeps the loop stable while pages leave `history`. With `allExceptLast` and
    // overlays A, B and C, A and B receive the options, and C receives none, so it keeps its
    // transition.
    const kept = toList(keep);
    const closing = this.getAllOverlays().filter(page => !kept.includes(page) && page._onClose);
    const last = options.skipTransition === 'allExceptLast' ? closing.at(-1) : undefined;
    for (const page of closing) page._onClose?.(undefined, page === last ? {} : options);
  }

  hideTopMostOverlay() {
    // Without overlays this passes undefined, which `hideOverlay` ignores.
    this.hideOverlay(this.getAllOverlays().at(-1), {});
  }

  hideNotificationsOverlay() {
    const page = this.getAllOverlays().find(({ id }) => id === 'notifications');
    if (page?.widget?.classList.contains('show-overlay')) this.hideOverlay(page, { skipTransition: true });
  }

  getAllOverlays(): Page[] {
    return this.history.filter(isOverlay);
  }

  /** The topmost page or overlay. On phones this is the sidebar if it is open and no overlay covers it. */
  getPage(): Page | null {
    // With `[home]` and an open sidebar the result is the sidebar; with `[home, overlay]` it is
    // the overlay, even if the sidebar is open.
    const topmost = this.history.at(-1);
    if (!topmost) return null;
    const sidebar = App.isMobile && this.hasSidebar ? this.clientSidebar : undefined;
    const isSidebarOnTop = sidebar && !sidebar.isClosed() && !isOverlay(topmost);
    return isSidebarOnTop ? (sidebar as unknown as Page) : topmost;
  }

  /** Returns the topmost page with one of the ids. */
  isPageShown(id?: string | string[]): Page | false {
    const ids = toList(id);
    // The order of the stack decides, not that of the ids: for `[a, b]` both `['a', 'b']` and
    // `['b', 'a']` find `b`. Without an id the result is false.
    return this.history.findLast(page => ids.includes(page.id as string)) ?? false;
  }

  hasSearchOverlay(): boolean {
    if (!App.isMobile || we.authMgr.isPrivilegedArea()) return false;
    return this.getAllOverlays().some(({ widget }) => widget?.matches('.searchResult, .search-widget'));
  }

  showPageIdentifierToDocRootEl(page: Page) {
    if (page !== this.page) removePageMarkers();
    writeMarkers(page);
  }

  removeUniqueIdentifier() {
    removePageMarkers();
  }

  togglePageSpecificStates(
    holder?: PageSettings | null,
    { pageEl }: { pageEl?: HTMLElement | null } = {},
    reset = false,
  ) {
    togglePageStates(holder, pageEl, reset);
  }

  _addToHistory(page: Page) {
    // Until a first page is set, entries go to the bottom. An overlay that opened early therefore
    // stays on top: `[overlay]` becomes `[home, overlay]`.
    if (this.page) this.history.push(page);
    else this.history.unshift(page);
  }

  _removeFromHistory(page: Page) {
    // Assigns a new array, so a loop over the former one is not disturbed. A page that is not in
    // the stack changes nothing.
    this.history = this.history.filter(entry => entry !== page);
  }

  _ariaHideAllOverlays() {
    layers.hideAllOverlays(this);
  }

  _ariaShowTopMostOverlay() {
    layers.showTopmostOverlay(this);
  }

  /**
   * Resolves when the current transition has ended. Check `isTransitioning` again afterwards: another caller may have
   * started the next one.
   */
  protected whenStill(): Promise<void> {
    // Only the end of a transition resolves this, so call it only while `isTransitioning` is set;
    // otherwise it waits for a transition that may never come.
    return new Promise(resolve => this.waiting.push(resolve));
  }

  /** While the lock page is shown, nothing else opens. */
  protected get isLocked() {
    return !!this.isPageShown('lock');
  }

  protected get isIOSClient() {
    return we.authMgr.isClient() && App.isIOS;
  }

  private open(page: Page, widget: HTMLElement) {
    const transition = getTransition(widget);
    const finish = () => {
      if (transition !== 'none') widget.classList.add('after-show-overlay');
      this.afterOpening(page, widget);
    };
    // The end of the transition is watched before the class below starts it. With `none` no such
    // event follows, so `finish` is called directly once the class is set.
    if (transition === 'slide-right') openDrawer(page, widget, finish);
    else if (transition !== 'none') onTransitionEnd(widget, finish);
    widget.classList.add('show-overlay');
    if (transition === 'none') finish();
  }

  private afterOpening(page: Page, widget: HTMLElement) {
    // Runs while `isTransitioning` is still set, so an overlay requested inside this callback
    // would not open.
    page.afterShow?.();
    if (this.isIOSClient && this.page?.id === 'login' && !this.page.header)
      setStatusBarStyle(getBranchStatusBarStyle());
    this.endTransition(widget);
    layers.focusPage(this, page);
    layers.togglePageVisibility(this, false);
  }

  private close(page: Page, widget: HTMLElement, { skipTransition }: CloseOptions) {
    const transition = skipTransition ? 'none' : getTransition(widget);
    const finish = () => {
      // From here on `getAllOverlays` no longer includes the page, although it stays in `history`
      // until `afterClosing` removes it.
      widget.classList.remove('overlay', 'show-overlay', 'after-show-overlay', 'overlay-hiding');
      widget.removeAttribute('role');
      // Has to come before `display` is set, because removing the attribute afterwards would make
      // the element visible again.
      if (skipTransition) widget.removeAttribute('style');
      widget.style.display = 'none';
      this.afterClosing(page, widget, transition !== 'none');
    };
    if (transition === 'none') finish();
    else if (transition === 'slide-right') closeDrawer(page, finish);
    else {
      onTransitionEnd(widget, finish);
      if (App.isAndroid) widget.classList.add('overlay-hiding');
      widget.classList.remove('show-overlay');
    }
  }

  private afterClosing(page: Page, widget: HTMLElement, wasAnimated: boolean) {
    page.afterClose?.();
    disposePullToRefresh(page);
    page.dispose?.();
    resetDrawer(page);
    // Waiting callers continue in microtasks, after this method has returned, and so they find the
    // page already removed from `history`.
    this.endTransition(widget);
    this._removeFromHistory(page);
    const topmost = this.history.at(-1);
    // The closed page's markers were removed in `hideOverlay`; this writes those of the page now
    // on top, if there is one.
    if (wasAnimated && topmost) this.showPageIdentifierToDocRootEl(topmost);
    layers.markAsMain(topmost);
    layers.showTopmostOverlay(this);
    this.emit('onOverlayClosed');
  }

  private endTransition(widget: HTMLElement) {
    this.isTransitioning = null;
    if (App.isMobile && App.isIOS) {
      // Forces a repaint.
      widget.classList.add('transition-done');
      setTimeout(() => widget.classList.remove('transition-done'), 1);
    }
    const waiting = this.waiting;
    // The list is replaced before resolving, so a caller that has to wait again joins the next
    // transition's list.
    this.waiting = [];
    for (const resolve of waiting) resolve();
  }
}
