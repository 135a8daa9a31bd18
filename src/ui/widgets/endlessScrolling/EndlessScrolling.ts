/** Asks for the next page of a list inside a page when the reader nears the end, or the screen is not yet filled. */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { Mouse } from '~/foundation/state/dom/Mouse';

interface EndlessScrollingOptions {
  /** Has the class "more" while further pages exist. In the administration it is what scrolls. */
  scroller: Element;
  /** What scrolls on a phone; on a desktop the window does. */
  content: Element;
  /** Loads the next page; its owner then calls `addScrollHandler` again. */
  callback(): void;
  hasMore(): boolean;
  /** Truthy while a request is in flight. */
  getApiCall(): unknown;
}

const NEXT_PAGE_DELAY = 150;
/** A list that is longer than the screen by no more than this has nothing to scroll. */
const TOLERANCE = 10;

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
    // A page that is out of sight measures zero, and would load everything.
    if (this.willCallbackSoon || getApiCall() || !content.clientHeight) return;
    this.timer = window.setTimeout(() => {
      this.timer = undefined;
      if (hasMore()) callback();
    }, NEXT_PAGE_DELAY);
  };
}

zura.setModule('trovane.ui.widget.EndlessScrolling', EndlessScrolling);
