/**
 * Requests the next page of a list inside a page when the user scrolls near the end, or while the list does not fill
 * the screen.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { Mouse } from '~/foundation/state/dom/Mouse';

interface EndlessScrollingOptions {
  /** Has the class "more" while there are further pages. It is the scroll container in the administration. */
  scroller: Element;
  /** The scroll container on a phone; on a desktop the window scrolls. */
  content: Element;
  /** Loads the next page, and then has to call `addScrollHandler` again. */
  callback(): void;
  hasMore(): boolean;
  /** Truthy while a request is in flight. */
  getApiCall(): unknown;
}

const NEXT_PAGE_DELAY = 150;
/** In px. Short pages on a desktop are 40 px higher than the window, although their list does not fill it. */
const TOLERANCE = 50;

export class EndlessScrolling {
  private scrollHandler?: Mouse;
  private frame = 0;
  private timer?: number;

  constructor(private readonly options: EndlessScrollingOptions) {}

  get willCallbackSoon(): boolean {
    return this.timer !== undefined;
  }

  addScrollHandler() {
    if (!this.options.hasMore()) return this._removeScrollHandler();
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => {
      const { scroller, content } = this.options;
      scroller.classList.add('more');
      const pageScroller = App.isMobile ? content : document.documentElement;
      const element = we.authMgr.isPrivilegedArea() ? scroller : pageScroller;
      this.scrollHandler ??= new Mouse(element);
      this.scrollHandler.on('scrollend', this._onScrollEnd);
      const { scrollHeight, clientHeight, scrollTop } = element;
      if (clientHeight + scrollTop + TOLERANCE >= scrollHeight) this._onScrollEnd();
    });
  }

  _removeScrollHandler() {
    cancelAnimationFrame(this.frame);
    clearTimeout(this.timer);
    this.options.scroller.classList.remove('more');
    this.scrollHandler?.off('scrollend', this._onScrollEnd);
    this.scrollHandler = this.timer = undefined;
  }

  readonly _onScrollEnd = () => {
    const { content, callback, hasMore, getApiCall } = this.options;
    // A hidden page has no height, and would load everything.
    if (this.willCallbackSoon || getApiCall() || !content.clientHeight) return;
    this.timer = window.setTimeout(() => {
      this.timer = undefined;
      if (hasMore()) callback();
    }, NEXT_PAGE_DELAY);
  };
}

zura.setModule('trovane.ui.widget.EndlessScrolling', EndlessScrolling);
