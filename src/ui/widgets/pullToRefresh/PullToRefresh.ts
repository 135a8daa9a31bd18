/** Reloads pages of the older screens when the user pulls them down at the top. */
import { zura } from '~/foundation/app/zura';
import { retryLoads } from '~/foundation/runtime/retryLoads';
import { IconChar } from '../../icons/IconChar';
import { injectIconFont } from '../../icons/iconFont';
import { Spinner } from '../spinner/Spinner';
import './pullToRefresh.css';

interface PullToRefreshOptions {
  /** Reloads the page; `isPull` is true if the user has pulled. */
  callback: (isPull?: boolean) => unknown;
}

/** Shorter pulls (px) are ignored as accidental movements. */
const SMALLEST_PULL = 10;
const getThreshold = () => (we.platform === 'ios' ? 80 : 90);

export class PullToRefresh {
  /** The indicator, inserted at the top of the element. Pages may move it. */
  readonly el = document.createElement('div');
  private readonly wrapper = document.createElement('div');
  private readonly spinner: Spinner;
  private start: number | null = null;
  private distance = 0;
  private isLoading = false;
  private isEnabled = true;
  private scrollOffset = 0;

  constructor(
    private readonly element: HTMLElement,
    private readonly options: PullToRefreshOptions,
  ) {
    injectIconFont(document);
    this.el.className = 'ptr';
    this.wrapper.className = 'ptr__wrapper';
    const icon = document.createElement('span');
    icon.className = 'ptr__icon we-icon';
    icon.ariaHidden = 'true';
    icon.textContent = IconChar.reload;
    this.wrapper.append(icon);
    this.spinner = new Spinner({ parent: this.wrapper, cssClass: 'ptr__spinner' }, { radius: 5, length: 4 });
    this.spinner.hide();
    this.el.append(this.wrapper);
    element.prepend(this.el);

    element.addEventListener('touchstart', this.handleStart, { passive: true });
    element.addEventListener('touchmove', this.handleMove, { passive: false });
    element.addEventListener('touchend', this.handleEnd);
    element.addEventListener('touchcancel', this.reset);
  }

  /** Refreshes without a gesture. */
  load = () => {
    this.showLoading();
    this.options.callback();
  };

  afterLoad = () => this.hideLoading();

  showLoading = () => {
    this.isLoading = true;
    this.spinner.show();
    this.renderPull(getThreshold());
  };

  hideLoading = () => {
    this.isLoading = false;
    this.spinner.hide();
    this.reset();
  };

  enable = () => {
    this.isEnabled = true;
  };

  disable = () => {
    this.isEnabled = false;
    this.reset();
  };

  /** Sets the scroll position up to which a pull counts. */
  updateScrollOffset = (pixels: number) => {
    this.scrollOffset = pixels;
  };

  dispose = () => {
    this.element.removeEventListener('touchstart', this.handleStart);
    this.element.removeEventListener('touchmove', this.handleMove);
    this.element.removeEventListener('touchend', this.handleEnd);
    this.element.removeEventListener('touchcancel', this.reset);
    this.el.remove();
  };

  /** On a desktop the window scrolls, not the element. */
  private get scrollTop() {
    return Math.max(this.element.scrollTop, window.scrollY);
  }

  private get isAtTop() {
    return this.scrollTop <= this.scrollOffset;
  }

  private handleStart = (event: TouchEvent) => {
    const canPull = this.isEnabled && !this.isLoading && event.touches.length === 1 && this.isAtTop;
    this.start = canPull ? event.touches[0].screenY : null;
  };

  private handleMove = (event: TouchEvent) => {
    if (this.start === null || !this.isAtTop) return;
    const pull = Math.min(event.touches[0].screenY - this.start, getThreshold());
    if (pull <= SMALLEST_PULL && !this.distance) return;
    // Keeps the page from bouncing while it is at the top.
    if (event.cancelable && this.scrollTop <= 0) event.preventDefault();
    this.renderPull(Math.max(pull, 0));
  };

  private handleEnd = () => {
    const isPulled = this.start !== null && this.distance >= getThreshold() && this.isAtTop;
    this.reset();
    if (!isPulled) return;
    this.showLoading();
    this.options.callback(true);
    retryLoads();
  };

  /** Resets the pull at every end of a touch. */
  private reset = () => {
    this.start = null;
    if (!this.isLoading) this.renderPull(0);
  };

  private renderPull(distance: number) {
    this.distance = distance;
    this.el.classList.toggle('ptr--state-loading', this.isLoading);
    this.el.classList.toggle('ptr--state-active', !this.isLoading && distance > 0);
    this.el.style.height = distance ? `${distance}px` : '';
    this.wrapper.style.transform = `scale(${Math.max(distance / getThreshold(), 0.3)})`;
    this.wrapper.style.setProperty('--ptr-turn', `${2 * distance}deg`);
  }
}

declare global {
  interface WeUiWidget {
    PullToRefresh?: typeof PullToRefresh;
  }
}
export default PullToRefresh;
zura.deploy('we.ui.widget.PullToRefresh', () => PullToRefresh);
