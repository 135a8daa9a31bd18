/**
 * Base class of pages with an endless list. At most one request for the first page and one for the next page run at a
 * time; a next page requested during a reload waits for it. The next page loads when the user reaches the end.
 */
import { App } from '~/foundation/app/App';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import { Mouse } from '~/foundation/state/dom/Mouse';
import { createRetryButton } from '~/ui/widgets/endlessScrolling/createRetryButton';
import type { PullToRefresh } from '~/ui/widgets/pullToRefresh/PullToRefresh';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import './skeleton.css';

/** In ms. How long a request blocks another one after its page was rendered. */
const REST = 100;
const NEXT_PAGE_DELAY = 150;
/** In px. Short pages on a desktop are 40 px higher than the window, although their list does not fill it. */
const TOLERANCE = 50;

export abstract class EndlessListPage<ListPage> {
  /** The scroll container on phones. On desktops the window scrolls. */
  content: HTMLElement | null = null;
  /** The list element. */
  scroller: HTMLElement | null = null;
  /** Set by the router on touch devices. */
  pullToRefresh?: PullToRefresh | null;
  /** The request for the first page, or for data needed before it. */
  _apiCall: ApiCall<unknown> | null = null;
  /** The request for the next page. */
  _apiCallBottom: ApiCall<unknown> | null = null;
  _queuedLoadFeed = false;
  scrollHandler: Mouse | null = null;
  spinner: Spinner | null = null;
  /** Called before the next first page is rendered; it returns a function to call afterwards. */
  watchChange?: () => () => void;
  private hasMissedEnd = false;
  private retryButton?: HTMLElement;
  private nextPageTimer?: ReturnType<typeof setTimeout>;
  private frame = 0;

  protected abstract requestPage(isFirst: boolean): ApiCall<ListPage>;
  protected abstract renderPage(page: ListPage, isFirst: boolean): void;
  protected abstract hasMorePages(): boolean;
  abstract _onError(error: ApiError): void;

  /** Loads the next page or, with `isFirst`, reloads the first one. */
  _loadFeed(isFirst = false) {
    if (!this.mayLoad(isFirst)) return;
    const slot = isFirst ? '_apiCall' : '_apiCallBottom';
    if (!isFirst) {
      this.retryButton?.remove();
      this._showLoading(this.scroller);
    }
    const call = this.requestPage(isFirst);
    this[slot] = call;
    call
      .always(() => this._hideLoading())
      .done(page => {
        this.retryButton?.remove();
        const afterChange = isFirst && this.watchChange?.();
        this.renderPage(page, isFirst);
        if (isFirst) this.pullToRefresh?.afterLoad();
        if (afterChange) afterChange();
        this.hasMissedEnd = false;
        this._addScrollHandler(isFirst && this._queuedLoadFeed);
        setTimeout(() => {
          if (this[slot] !== call) return;
          this[slot] = null;
          if (isFirst) this.loadQueued();
          else if (this.hasMissedEnd) this._loadFeed();
        }, REST);
      })
      .fail(error => {
        this._onError(error);
        if (this[slot] === call) this[slot] = null;
        const wasAborted = isAborted(error);
        if (!isFirst) {
          if (wasAborted) return;
          this.retryButton = createRetryButton(() => this._loadFeed());
          this.scroller?.append(this.retryButton);
          // The next scroll retries, too, even if the list does not fill the screen yet.
          this._addScrollHandler(true);
          return;
        }
        this.watchChange = undefined;
        this.pullToRefresh?.afterLoad();
        if (wasAborted) this._queuedLoadFeed = false;
        else this.loadQueued();
      });
  }

  _addScrollHandler(skipCheck = false) {
    if (!this.hasMorePages()) {
      this._removeScrollHandler();
      return;
    }
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => {
      const { scroller } = this;
      const element = this.getScrollContainer();
      if (!element || !scroller) return;
      scroller.classList.add('more');
      const { scrollHeight, clientHeight, scrollTop } = element;
      const fits = scrollHeight <= clientHeight + TOLERANCE;
      if (!skipCheck && (fits || clientHeight + Math.ceil(scrollTop) >= scrollHeight)) {
        clearTimeout(this.nextPageTimer);
        this.nextPageTimer = setTimeout(() => this._loadFeed(), NEXT_PAGE_DELAY);
        return;
      }
      this.scrollHandler ??= new Mouse(element);
      this.scrollHandler.on('scrollend', this._onScrollEnd);
    });
  }

  _removeScrollHandler() {
    cancelAnimationFrame(this.frame);
    this.scroller?.classList.remove('more');
    this.scrollHandler?.off('scrollend', this._onScrollEnd);
    this.scrollHandler = null;
  }

  /** If the last request still blocks, the next page is loaded right after it. */
  readonly _onScrollEnd = () => {
    if (this._apiCallBottom) this.hasMissedEnd = true;
    else this._loadFeed();
  };

  /** Shows a spinner, or a skeleton if the list is empty. */
  _showLoading(container?: Element | null) {
    if (!container) return;
    const isEmpty = !container.querySelector(':scope > :not(.spinner, .public-login-hint)');
    this.spinner ??= new Spinner({ parent: container });
    const { wrapper } = this.spinner;
    wrapper.classList.toggle('list-skeleton', isEmpty);
    container.append(wrapper);
  }

  _hideLoading() {
    this.spinner?.wrapper.remove();
  }

  /** Null until the list is shown. */
  protected getScrollContainer(): HTMLElement | null {
    return App.isMobile || !this.content ? this.content : document.documentElement;
  }

  protected abortRequests() {
    clearTimeout(this.nextPageTimer);
    this._queuedLoadFeed = false;
    this.watchChange = undefined;
    this._apiCall = we.api.abortCall(this._apiCall);
    this._apiCallBottom = we.api.abortCall(this._apiCallBottom);
  }

  /** Whether a request may start now. A reload cancels a pending next page; a next page waits for a reload. */
  private mayLoad(isFirst: boolean): boolean {
    if (isFirst && this._apiCallBottom) {
      this._apiCallBottom = we.api.abortCall(this._apiCallBottom);
      return true;
    }
    if (!isFirst && this._apiCall) {
      this._queuedLoadFeed = true;
      return false;
    }
    if (!this[isFirst ? '_apiCall' : '_apiCallBottom']) return true;
    // Ends the pull-to-refresh animation; the reload is already running.
    if (isFirst) this.pullToRefresh?.afterLoad();
    return false;
  }

  private loadQueued() {
    if (!this._queuedLoadFeed) return;
    this._queuedLoadFeed = false;
    this._loadFeed();
  }
}
