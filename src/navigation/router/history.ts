/**
 * The browser's history as the app keeps it. Everybody who writes an entry does it here, because the browser itself
 * tells nobody about them; the navigation hears of each push, replacement and step.
 */
import type { BrowserHistory, NavigationOptions } from '~/foundation/app/navigationGlobals';

export type HistoryChange = 'push' | 'replace' | 'step';
type Listener = (change: HistoryChange) => void;

/** A browser that has no earlier entry never reports the step. */
const LONGEST_STEP = 500;

/** App paths count from the root, with or without a leading slash. */
const resolve = (address: string) => new URL(address, `${location.origin}/`).href;

const listeners = new Set<Listener>();
let waiting: (() => void)[] = [];
let running: ReturnType<typeof setTimeout> | undefined;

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

  /** Whether the app itself made the entry, coming from another one. */
  get isOwnEntry(): boolean {
    return !!history.state?.isPushed;
  },

  isCurrent: (address: string) => resolve(address) === location.href,

  push(data: NavigationOptions | null, address: string) {
    history.pushState({ data, isPushed: true }, '', resolve(address));
    notify('push');
  },

  replace(data: NavigationOptions | null, address: string) {
    history.replaceState({ data, isPushed: browserHistory.isOwnEntry }, '', resolve(address));
    notify('replace');
  },

  /** One step back. The browser takes its time for it and would mix up a second one meanwhile, which is dropped. */
  back() {
    if (running) return;
    running = setTimeout(() => {
      finishStep();
      continueWaiting();
    }, LONGEST_STEP);
    history.back();
  },

  /** Runs the action at once, or after the step back under way: an entry written before its end would be lost. */
  afterStep(action: () => void) {
    if (running) waiting.push(action);
    else action();
  },

  subscribe(listener: Listener): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

// With each step the browser would move the page that still stands there to where the next one was left.
history.scrollRestoration = 'manual';
window.addEventListener('popstate', () => {
  finishStep();
  notify('step');
  continueWaiting();
});
