/** Loads older messages when the user scrolls to the top, and while the conversation does not fill its area. */
import { isAborted } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { MessageList } from '~/foundation/server/records';
import { Mouse } from '~/foundation/state/dom/Mouse';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { createRetryButton } from '~/ui/widgets/endlessScrolling/createRetryButton';
import type { MessageCache } from './MessageCache';

/**
 * Compared with scrollTop in pixels. Content that is too short to scroll has a scrollTop of 0 and
 * so counts as near the top.
 */
const NEAR_TOP = 150;
const DELAY = 150;

export class OlderMessages {
  /**
   * Not null while a page is being loaded, which keeps load from starting a second request.
   */
  private _apiCall: ApiCall<MessageList> | null = null;
  private readonly scrollWatcher: Mouse;
  private timer?: ReturnType<typeof setTimeout>;
  private retryButton?: HTMLElement;

  constructor(
    private readonly content: HTMLElement,
    private readonly cache: MessageCache,
    private readonly onLoaded: () => void,
  ) {
    this.scrollWatcher = new Mouse(content);
  }

  /** Call it after each render. */
  check() {
    // Clears the former timer and handler first, so that repeated renders do not add up to several
    // of them.
    this.stopWatching();
    if (!this.cache.links?.prev) return;
    this.scrollWatcher.on('scrollstart', this.load);
    // Calling check again after the loaded page is rendered repeats this, until the user is
    // further than 150 pixels from the top or no link to an earlier page is left.
    this.timer = setTimeout(() => this.content.scrollTop <= NEAR_TOP && this.load(), DELAY);
  }

  dispose() {
    this._apiCall = we.api.abortCall(this._apiCall);
    this.stopWatching();
  }

  private stopWatching() {
    clearTimeout(this.timer);
    this.retryButton?.remove();
    this.scrollWatcher.off('scrollstart', this.load);
  }

  /**
   * An arrow function in a field, so that on, off and the retry button all get the same bound
   * function; off could not find a newly bound one.
   */
  private readonly load = () => {
    if (this._apiCall) return;
    const { links } = this.cache;
    this.retryButton?.remove();
    this._apiCall = linksStore.performAction<MessageList>({ links }, 'prev');
    this.content.classList.toggle('loading-older', !!this._apiCall);
    this._apiCall
      ?.always(() => {
        // Runs before the done handler, so that a load started as a result of onLoaded is not
        // turned away.
        this._apiCall = null;
        this.content.classList.remove('loading-older');
      })
      .done(page => {
        // A reload may have reset the cache in the meantime.
        if (links === this.cache.links) this.cache.addOlder(page);
        this.onLoaded();
      })
      .fail(error => {
        // Aborting the call in dispose also ends here, and needs neither a message nor a retry
        // button.
        if (isAborted(error)) return;
        defaultOnError(error);
        // Scrolling again retries, too; there is no timer.
        clearTimeout(this.timer);
        this.retryButton = createRetryButton(this.load);
        this.content.prepend(this.retryButton);
      });
  };
}
