/**
 * The module registry. It places each module under a dotted global name and makes the app's start wait for the
 * modules' own asynchronous initialisation.
 */
import { Deferred, type DeferredPromise } from './Deferred';
import { getGrowl } from './growlStore';
import { isChunkLoadError } from './isChunkLoadError';
import { logger } from './logger';

type Initialiser = () => unknown;
type WithDeferred = { _dfd?: PromiseLike<unknown> };
type LoadedModule = { default?: WithDeferred };

/** Initialisation still running, and start functions that wait for all of it. */
const pending: (PromiseLike<unknown> | { start: Initialiser })[] = [];
let initialiser: Initialiser | undefined;
let working = false;

/** Sets the global unless the name is already taken, and returns `value` in either case. */
function place<T>(name: string, value: T): T {
  const parts = name.split('.');
  const leaf = parts.pop() as string;
  let target = globalThis as unknown as Record<string, unknown>;
  for (const part of parts) target = (target[part] ||= {}) as Record<string, unknown>;
  if (!(leaf in target)) target[leaf] = value;
  return value;
}

/** Processes the pending list asynchronously and in order: a start function runs after everything before it. */
function flushPending() {
  if (working || !pending.length) return;
  working = true;
  setTimeout(async () => {
    for (let entry = pending.shift(); entry; entry = pending.shift()) {
      try {
        if ('start' in entry) entry.start();
        else await entry;
      } catch (error) {
        logger.error('A module failed to initialise.', error);
      }
    }
    working = false;
  }, 0);
}

function runInitialiser(owner?: WithDeferred) {
  const result = initialiser?.() as PromiseLike<unknown> | undefined;
  if (!result) return;
  pending.push(result);
  if (owner) owner._dfd = result;
  flushPending();
}

export const zura = {
  /** Registers the factory's result under a dotted global name and runs the initialiser it asked for. */
  deploy<T>(name: string, factory: () => T): T {
    if (typeof name !== 'string') throw new TypeError('The first argument of zura.deploy must be a string.');
    initialiser = undefined;
    const value = place(name, factory());
    flushPending();
    runInitialiser(value as WithDeferred);
    return value;
  },

  /**
   * With `queued`, `work` is a start function: it runs once all earlier initialisation has ended. Otherwise it is the
   * initialiser of the module being deployed.
   */
  initialize(work: Initialiser, queued = false) {
    if (queued) {
      pending.push({ start: work });
      flushPending();
    } else initialiser = work;
  },

  setModule<T>(name: string, value: T, withInitialiser = false): T {
    place(name, value);
    if (withInitialiser) {
      flushPending();
      runInitialiser();
    }
    return value;
  },

  /** Waits for lazily loaded modules and for their initialisation. */
  loadJS<T extends unknown[]>(...loads: { [K in keyof T]: PromiseLike<T[K]> }): DeferredPromise<T> {
    const loaded = new Deferred<T>();
    const finish = (modules: T) => setTimeout(() => (loaded as Deferred<unknown>).resolve(modules), 0);
    Promise.all(loads).then(
      result => {
        const modules = result as T;
        const waits = modules.map(module => (module as LoadedModule)?.default?._dfd).filter(Boolean);
        if (waits.length) Deferred.when(...waits).always(() => finish(modules));
        else finish(modules);
      },
      (error: unknown) => {
        if (isChunkLoadError(error)) getGrowl().show({ type: 'req-abort-bad-connection' });
        loaded.reject(error);
      },
    );
    return loaded.promise();
  },
};

declare global {
  var zura: typeof import('./zura').zura;
}
globalThis.zura = zura;
