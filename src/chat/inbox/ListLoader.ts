/** The requests of the inbox: the first page of a list, further pages on scrolling, and the desktop's polling. */
import { App } from '~/foundation/app/App';
import { type ApiError, isAborted } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { ConversationList, Installation } from '~/foundation/server/records';
import { Mouse } from '~/foundation/state/dom/Mouse';
import { byNewestFirst, type ConversationEntity } from '../ConversationEntity';
import { PollTimer } from '../PollTimer';
import type { ListName } from './ConversationListChooser';

/**
 * Loads the pages of one conversation list at a time and hands them to the host, which renders
 * them. `load` fetches the first page; `loadNextPage` then follows the `next` link of `lastPage`
 * when scrolling ends or the list's end is in view. Both go through `request`, which holds the
 * running call and restarts the polling after success or failure. A poll only notifies the host
 * through `onPoll`. Call `reset` before loading another list and `dispose` at the end.
 */
export type ConversationListPage = Partial<ConversationList> & Pick<ConversationList, 'data'>;

interface ListLoaderHost {
  installation: Installation;
  getScrollingElement(): HTMLElement;
  /** `keepsOlder`: keep the conversations of later pages. */
  onFirstPage(
    conversations: ConversationEntity[],
    options: { byPolling: boolean; keepsOlder: boolean },
  ): void;
  onNextPage(conversations: ConversationEntity[]): void;
  onFailure(error: ApiError, byPolling: boolean): void;
  /** Called after `onFailure`. */
  onFirstPageFailure(keepsOlder: boolean): void;
  /** Called after `onFailure`. `retry` loads the page again. */
  onNextPageFailure(retry: () => void): void;
  onPoll(): void;
}

const NEXT_PAGE_DELAY = 150;
const getPageSize = () => (App.isMobile ? 10 : 15);
/** Shared by all inboxes. */
const pollTimer = new PollTimer();

export class ListLoader {
  private _apiCall: ApiCall<ConversationListPage> | null = null;
  /**
   * The tag of the first page last taken; a poll that returns the same one changes nothing.
   */
  private _lastETag?: string;
  /**
   * The deepest page loaded so far, whose `next` link leads on. It is not always the page last
   * received, as a poll can leave it in place.
   */
  private lastPage?: ConversationListPage;
  private hasSeveralPages = false;
  private scrollWatcher?: Mouse;
  private nextPageTimer?: ReturnType<typeof setTimeout>;
  private isDisposed = false;

  constructor(private readonly host: ListLoaderHost) {}

  get hasMore() {
    return linksStore.hasAction(this.lastPage, 'next');
  }

  /**
   * `keepsOlder`: keep the conversations of later pages, which the user has scrolled to. `reloadedRows`: load at least
   * so many at once, instead of keeping them.
   */
  load(list: ListName, byPolling = false, keepsOlder = byPolling, reloadedRows = 0) {
    // A running request, also one for a next page, would otherwise deliver its rows into the new
    // list.
    this.abort();
    this.stopPolling();
    // On a desktop, 40 reloaded rows give a limit of 40, while 0 or 8 give the page size of 15.
    const limit = Math.max(getPageSize(), reloadedRows);
    const call = linksStore.performAction<ConversationListPage>(this.host.installation, list, { limit });
    // Without such a link the list counts as empty. No request is made, so polling stays stopped.
    if (!call) return this.takeFirstPage({ data: [] }, false, false);
    this.request(call, byPolling, page => {
      if (!byPolling || (page && page.etag !== this._lastETag))
        this.takeFirstPage(page, byPolling, keepsOlder);
      else pollTimer.unchangedPolls += 1;
    });
    // Registered after the handlers in `request`, which gives the host `onFailure` first.
    call.fail(error => isAborted(error) || this.host.onFirstPageFailure(keepsOlder));
  }

  /** Call it when switching lists, so that the next poll is not compared with the previous list. */
  reset() {
    this.abort();
    this._lastETag = this.lastPage = undefined;
    this.hasSeveralPages = false;
  }

  startPolling() {
    if (!App.isMobile && !this.isDisposed) pollTimer.start(() => this.host.onPoll());
  }

  stopPolling() {
    pollTimer.stop();
  }

  resetPolling() {
    pollTimer.unchangedPolls = 0;
    this.stopPolling();
    this.startPolling();
  }

  dispose() {
    // Set first, as `startPolling` checks it and a late answer must not start the shared timer
    // again.
    this.isDisposed = true;
    this.reset();
    this.stopPolling();
    this.scrollWatcher?.off('scrollend', this.loadNextPage);
  }

  private abort() {
    clearTimeout(this.nextPageTimer);
    this._apiCall = we.api.abortCall(this._apiCall);
  }

  private request(
    call: ApiCall<ConversationListPage>,
    byPolling: boolean,
    onPage: (page: ConversationListPage) => void,
  ) {
    this._apiCall = call;
    call
      .always(() => {
        // Cleared before the page is handled, since `loadNextPage` does nothing while a call is
        // held.
        this._apiCall = null;
      })
      .done(page => {
        onPage(page);
        this.startPolling();
        this.watchListEnd();
      })
      .fail(error => {
        // An aborted call restarts no timer; the `load` that replaced it does that when it ends.
        if (isAborted(error)) return;
        this.host.onFailure(error, byPolling);
        this.startPolling();
        // Waits for the user to scroll. Checking the list's end here would request a failing page
        // over and over.
        this.watchScrolling();
      });
  }

  private takeFirstPage(page: ConversationListPage, byPolling: boolean, keepsOlder: boolean) {
    if (byPolling) pollTimer.unchangedPolls = 0;
    this._lastETag = page.etag;
    // A first page without a `next` link is the entire list, so older rows are dropped even when a
    // poll asks to keep them.
    const keepsPages = this.hasSeveralPages && keepsOlder && linksStore.hasAction(page, 'next');
    // When older pages stay, scrolling has to continue after the deepest one, not after the first.
    if (!keepsPages) this.lastPage = page;
    // A reload of 40 rows counts as several pages, so the next poll, which brings 15, does not cut
    // the list.
    this.hasSeveralPages = keepsPages || page.data.length > getPageSize();
    this.host.onFirstPage(page.data.toSorted(byNewestFirst), { byPolling, keepsOlder: keepsPages });
  }

  /**
   * An arrow function, because the timer, the scroll watcher and the host's retry call it without
   * the loader, and `off` needs the same reference.
   */
  private readonly loadNextPage = () => {
    const call = !this._apiCall && linksStore.performAction<ConversationListPage>(this.lastPage, 'next');
    if (!call) return;
    this.request(call, false, page => {
      this.lastPage = page;
      this.hasSeveralPages = true;
      this.host.onNextPage(page.data);
    });
    call.fail(error => isAborted(error) || this.host.onNextPageFailure(this.loadNextPage));
  };

  private watchListEnd() {
    // Measures in the next frame, after the host has received the rows. As each page leads here
    // again, a short list keeps loading until it fills its element.
    requestAnimationFrame(() => {
      if (!this.hasMore) return;
      const { scrollTop, scrollHeight, clientHeight } = this.host.getScrollingElement();
      this.watchScrolling();
      // A hidden list has no height and loads nothing. With heights of 900 and 600 and a
      // `scrollTop` of 295, 5 px remain, so the next page is loaded.
      if (clientHeight && scrollHeight - clientHeight - scrollTop <= 10)
        this.nextPageTimer = setTimeout(this.loadNextPage, NEXT_PAGE_DELAY);
    });
  }

  private watchScrolling() {
    this.scrollWatcher ??= new Mouse(this.host.getScrollingElement());
    this.scrollWatcher.on('scrollend', this.loadNextPage);
  }
}
