/**
 * The app's access to the browser history. All entries must be written here: browsers fire no event for them, and the
 * router listens for each push, replace and step.
 */
import type { BrowserHistory, NavigationOptions } from '~/foundation/app/navigationGlobals';

export type HistoryChange = 'push' | 'replace' | 'step';
type Listener = (change: HistoryChange) => void;

/** In ms. If there is no previous entry, or it belongs to a frame in the page, the browser never fires `popstate`. */
const LONGEST_STEP = 500;

/** Resolves app paths from the root, with or without a leading slash. */
const resolve = (address: string) => new URL(address, `${location.origin}/`).href;

const listeners = new Set<Listener>();
let waiting: (() => void)[] = [];
let running: ReturnType<typeof setTimeout> | undefined;

const getUserID = () => we.authMgr.getUser()?.id;

function notify(change: HistoryChange) {
  for (const listener of [...listeners]) listener(change);
}

function finishStep() {
  clearTimeout(running);
  running = undefined;
}

function continueWaiting() {
  const actions = waiting;
  waiting = [];
  for (const action of actions) browserHistory.afterStep(action);
}

export const browserHistory = {
  get state(): BrowserHistory['state'] {
    const { href, pathname, search } = location;
    return { data: history.state?.data ?? null, url: href, hash: pathname + search };
  },

  /** Whether the app pushed this entry itself. */
  get isOwnEntry(): boolean {
    return !!history.state?.isPushed;
  },

  /** Distinguishes several visits to the same URL. Undefined for an entry that the app has not written. */
  get entryID(): number | undefined {
    return history.state?.id;
  },

  /** Whether the entry is left from another person who has used the app in this tab. */
  get isOthersEntry(): boolean {
    const owner = history.state?.userID;
    return !!owner && !!getUserID() && owner !== getUserID();
  },

  /** For the first entry, which the app has not written. */
  claimEntry() {
    if (getUserID()) history.replaceState({ ...history.state, userID: getUserID() }, '');
  },

  isCurrent: (address: string) => resolve(address) === location.href,

  push(data: NavigationOptions | null, address: string) {
    const state = { id: Math.random(), data, isPushed: true, userID: getUserID() };
    history.pushState(state, '', resolve(address));
    notify('push');
  },

  replace(data: NavigationOptions | null, address: string) {
    const { entryID: id, isOwnEntry: isPushed } = browserHistory;
    const state = { id, data, isPushed, userID: getUserID() };
    history.replaceState(state, '', resolve(address));
    notify('replace');
  },

  /**
   * Goes one step back. Browsers do this asynchronously, so further calls are ignored until it is done. `onStay` is
   * called if the app has stayed at its entry.
   */
  back(onStay?: () => void) {
    if (running) return;
    running = setTimeout(() => {
      finishStep();
      onStay?.();
      continueWaiting();
    }, LONGEST_STEP);
    history.back();
  },

  /** Runs the action now, or after a pending step back, which would discard a new entry. */
  afterStep(action: () => void) {
    if (running) waiting.push(action);
    else action();
  },

  subscribe(listener: Listener): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

// Otherwise the browser scrolls the old page to the new entry's position before it is replaced.
history.scrollRestoration = 'manual';
window.addEventListener('popstate', () => {
  finishStep();
  notify('step');
  continueWaiting();
});
