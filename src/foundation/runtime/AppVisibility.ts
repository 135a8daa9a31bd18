/** Tells subscribers when the app comes to the foreground (resume) or goes to the background (pause). */
import { nanoid } from 'nanoid';
import { App } from '../app/App';
import { logger } from '../app/logger';
import { NativeBridge } from './NativeBridge';
import { hasShell } from './shell';

type VisibilityCallback = () => unknown;

/**
 * Each kind of callback has its own map, keyed by a random id, so an id alone is enough to end a
 * subscription, without its kind.
 */
class AppVisibilityService {
  readonly resumeCallbacks = new Map<string, VisibilityCallback>();
  readonly pauseCallbacks = new Map<string, VisibilityCallback>();

  /**
   * Listens to one source only, the shell's events or the document's, so a single switch of apps
   * is not reported through both.
   */
  constructor() {
    if (App.isNative && hasShell()) {
      NativeBridge.addListener('appResumed', this.executeResumeCallbacks);
      NativeBridge.addListener('appPaused', this.executePauseCallbacks);
    } else document.addEventListener('visibilitychange', this.onVisibilityChange);
  }

  subscribeToResume(callback: VisibilityCallback): string {
    return this.subscribe('resume', callback);
  }

  subscribeToPause(callback: VisibilityCallback): string {
    return this.subscribe('pause', callback);
  }

  /** Returns the id to pass to `unsubscribe`. */
  subscribe(kind: 'resume' | 'pause', callback: VisibilityCallback): string {
    const id = nanoid();
    // Keyed by id and not by function: a callback subscribed twice runs twice, and each
    // subscription ends separately.
    (kind === 'pause' ? this.pauseCallbacks : this.resumeCallbacks).set(id, callback);
    return id;
  }

  unsubscribe(id: string): boolean {
    // An id is in at most one map. The result is false when it is unknown or was already removed.
    return this.resumeCallbacks.delete(id) || this.pauseCallbacks.delete(id);
  }

  /**
   * Arrow fields keep `this` when passed as bare listeners, and they are initialised before the
   * constructor body registers them.
   */
  readonly executeResumeCallbacks = () => run(this.resumeCallbacks);
  readonly executePauseCallbacks = () => run(this.pauseCallbacks);

  readonly onVisibilityChange = () => {
    if (document.hidden) this.executePauseCallbacks();
    else this.executeResumeCallbacks();
  };
}

function run(callbacks: Map<string, VisibilityCallback>) {
  // Iterates over a copy, so subscribing or unsubscribing inside a callback takes effect from the
  // next round.
  for (const callback of [...callbacks.values()]) {
    try {
      callback();
    } catch (error) {
      logger.warn('Visibility change handler execution failed!', error);
    }
  }
}

export const AppVisibility = new AppVisibilityService();
