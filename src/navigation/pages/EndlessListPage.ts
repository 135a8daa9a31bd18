/**
 * What pages with an endless list share. One request for the first page and one for the next run at a time; a next page
 * that is wanted during a reload waits for it. More is loaded when the end comes near, and one spinner tells of it.
 */
import { App } from '~/foundation/app/App';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import { Mouse } from '~/foundation/state/dom/Mouse';
import type { PullToRefresh } from '~/ui/widgets/pullToRefresh/PullToRefresh';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import './skeleton.css';

/** So long a request keeps its place after its page was rendered. */
const REST = 100;
const NEXT_PAGE_DELAY = 150;
/** A list that is longer than the screen by no more than this has nothing to scroll. */
const TOLERANCE = 10;

export abstract class EndlessListPage<ListPage> {
  /** What scrolls on a phone; on a desktop the window does. */
  content: HTMLElement | null = null;
  /** The list itself. */
  scroller: HTMLElement | null = null;
  /** Given by the navigation on touch devices. */
  pullToRefresh?: PullToRefresh | null;
  /** For the first page, or for what must be known before it. */
  _apiCall: ApiCall<unknown> | null = null;
  /** For the next page. */
  _apiCallBottom: ApiCall<unknown> | null = null;
  _queuedLoadFeed = false;
  scrollHandler: Mouse | null = null;
  spinner: Spinner | null = null;
  private hasMissedEnd = false;
  private nextPageTimer?: ReturnType<typeof setTimeout>;

  protected abstract requestPage(isFirst: boolean): ApiCall<ListPage>;
  protected abstract renderPage(page: ListPage, isFirst: boolean): void;
  protected abstract hasMorePages(): boolean;
  abstract _onError(error: ApiError): void;

  /** Loads the first page again, or the next one. */
  _loadFeed(isFirst = false) {
    if (!this.mayLoad(isFirst)) return;
    const slot = isFirst ? '_apiCall' : '_apiCallBottom';
    if (!isFirst) this._showLoading(this.scroller);
    const call = this.requestPage(isFirst);
    this[slot] = call;
    call
      .always(() => this._hideLoading())
      .done(page => {
        this.renderPage(page, isFirst);
        if (isFirst) this.pullToRefresh?.afterLoad();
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
        const isAborted = error.type === 'req-abort-by-user';
        if (!isFirst) {
          // The next scroll retries, also where the list had not filled the screen yet.
          if (!isAborted) this._addScrollHandler(true);
          return;
        }
        this.pullToRefresh?.afterLoad();
        if (isAborted) this._queuedLoadFeed = false;
        else this.loadQueued();
      });
  }

  _addScrollHandler(skipCheck = false) {
    if (!this.hasMorePages()) {
      this._removeScrollHandler();
      return;
    }
    requestAnimationFrame(() => {
      const { content, scroller } = this;
      if (!content || !scroller) return;
      scroller.classList.add('more');
      const element = App.isMobile ? content : document.documentElement;
      const position = App.isMobile ? content.scrollTop : window.scrollY;
      const { scrollHeight, clientHeight } = element;
      const fits = scrollHeight <= clientHeight + TOLERANCE;
      if (!skipCheck && (fits || clientHeight + Math.ceil(position) >= scrollHeight)) {
        clearTimeout(this.nextPageTimer);
        this.nextPageTimer = setTimeout(() => this._loadFeed(), NEXT_PAGE_DELAY);
        return;
      }
      this.scrollHandler ??= new Mouse(element);
      this.scrollHandler.on('scrollend', this._onScrollEnd);
    });
  }

  _removeScrollHandler() {
    this.scroller?.classList.remove('more');
    this.scrollHandler?.off('scrollend', this._onScrollEnd);
    this.scrollHandler = null;
  }

  /** While the last request still rests, the end is remembered. */
  readonly _onScrollEnd = () => {
    if (this._apiCallBottom) this.hasMissedEnd = true;
    else this._loadFeed();
  };

  /** An empty list shows its shape while it loads. */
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

  protected abortRequests() {
    clearTimeout(this.nextPageTimer);
    this._queuedLoadFeed = false;
    this._apiCall = we.api.abortCall(this._apiCall);
    this._apiCallBottom = we.api.abortCall(this._apiCallBottom);
  }

  /** A reload comes before a next page, and nothing is loaded twice. */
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
    // Whoever pulled sees that the page is up to date.
    if (isFirst) this.pullToRefresh?.afterLoad();
    return false;
  }

  private loadQueued() {
    if (!this._queuedLoadFeed) return;
    this._queuedLoadFeed = false;
    this._loadFeed();
  }
}
