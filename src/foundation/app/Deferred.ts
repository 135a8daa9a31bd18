/**
 * The result of the older modules' asynchronous calls: like a promise, but its callbacks run at once, inside
 * the call that settles it. It can be awaited.
 */
export type DeferredState = 'pending' | 'resolved' | 'rejected';
type Callback<T> = (value: T) => void;

/** The read-only side of a deferred. */
export interface DeferredPromise<T = void, E = unknown> extends PromiseLike<T> {
  done(...callbacks: Callback<T>[]): DeferredPromise<T, E>;
  fail(...callbacks: Callback<E>[]): DeferredPromise<T, E>;
  always(...callbacks: Callback<T | E>[]): DeferredPromise<T, E>;
  then<R = T, S = never>(
    onResolved?: ((value: T) => R | PromiseLike<R>) | null,
    onRejected?: ((reason: E) => S | PromiseLike<S>) | null,
  ): DeferredPromise<R | S, E>;
  promise(): DeferredPromise<T, E>;
  state(): DeferredState;
}

const isThenable = (value: unknown): value is PromiseLike<unknown> =>
  typeof (value as PromiseLike<unknown> | null)?.then === 'function';

export class Deferred<T = void, E = unknown> implements DeferredPromise<T, E> {
  private status: DeferredState = 'pending';
  private value?: T | E;
  private waiting: { state: DeferredState; callback: Callback<never> }[] = [];
  private readonly side: DeferredPromise<T, E> = {
    done: (...callbacks) => this.done(...callbacks).promise(),
    fail: (...callbacks) => this.fail(...callbacks).promise(),
    always: (...callbacks) => this.always(...callbacks).promise(),
    // biome-ignore lint/suspicious/noThenProperty: the read-only side can be awaited like a promise
    then: (onResolved, onRejected) => this.then(onResolved, onRejected),
    promise: () => this.side,
    state: () => this.status,
  };

  /** Settles the deferred; only the first `resolve` or `reject` counts. */
  resolve(...value: undefined extends T ? [value?: T] : [value: T]): this {
    return this.settle('resolved', value[0] as T);
  }

  reject(reason?: E): this {
    return this.settle('rejected', reason as E);
  }

  done(...callbacks: Callback<T>[]): this {
    return this.listen('resolved', callbacks);
  }

  fail(...callbacks: Callback<E>[]): this {
    return this.listen('rejected', callbacks);
  }

  always(...callbacks: Callback<T | E>[]): this {
    return this.listen('resolved', callbacks).listen('rejected', callbacks);
  }

  // biome-ignore lint/suspicious/noThenProperty: deferreds can be awaited like promises
  then<R = T, S = never>(
    onResolved?: ((value: T) => R | PromiseLike<R>) | null,
    onRejected?: ((reason: E) => S | PromiseLike<S>) | null,
  ): DeferredPromise<R | S, E> {
    const next = new Deferred<R | S, E>();
    const follow = (value: unknown) => {
      if (isThenable(value)) value.then(follow, reason => void next.reject(reason as E));
      else next.settle('resolved', value as R | S);
    };
    const run =
      <V>(handler: (value: V) => unknown) =>
      (value: V) => {
        try {
          follow(handler(value));
        } catch (error) {
          next.reject(error as E);
        }
      };
    this.done(onResolved ? run(onResolved) : value => next.settle('resolved', value as unknown as R));
    this.fail(onRejected ? run(onRejected) : reason => next.reject(reason));
    return next.promise();
  }

  promise(): DeferredPromise<T, E> {
    return this.side;
  }

  state(): DeferredState {
    return this.status;
  }

  /**
   * Resolves with all values once every part is resolved, rejects as soon as one does. With a single part it resolves
   * with that part's value, not with a list.
   */
  static when(...parts: unknown[]): DeferredPromise<unknown> {
    const all = new Deferred<unknown>();
    const values: unknown[] = new Array(parts.length);
    let open = parts.length;
    if (!open) return all.resolve([]).promise();
    parts.forEach((part, index) => {
      const keep = (value: unknown) => {
        values[index] = value;
        open -= 1;
        if (!open) all.resolve(parts.length === 1 ? value : values);
      };
      if (isThenable(part)) part.then(keep, reason => void all.reject(reason));
      else keep(part);
    });
    return all.promise();
  }

  private settle(state: DeferredState, value: T | E): this {
    if (this.status !== 'pending') return this;
    this.status = state;
    this.value = value;
    const waiting = this.waiting;
    this.waiting = [];
    for (const entry of waiting) if (entry.state === state) (entry.callback as Callback<T | E>)(value);
    return this;
  }

  private listen(state: DeferredState, callbacks: Callback<never>[]): this {
    for (const callback of callbacks) {
      if (this.status === 'pending') this.waiting.push({ state, callback });
      else if (this.status === state) (callback as Callback<T | E>)(this.value as T | E);
    }
    return this;
  }
}

declare global {
  var Deferred: typeof import('./Deferred').Deferred;
}
globalThis.Deferred = Deferred;
