/** Running and finished requests by key, so that several callers share one request. */
import type { DeferredPromise } from '../../app/Deferred';
import { Deferred } from '../../app/Deferred';
import { zura } from '../../app/zura';

export type Task<T> = DeferredPromise<T, unknown>;

export const resolved = <T>(value: T): Task<T> =>
  (new Deferred<unknown>().resolve(value) as Deferred<T>).promise();
export const failed = <T>(message: string): Task<T> => new Deferred<T>().reject(new Error(message)).promise();

export class Tasks {
  private readonly tasks = new Map<string, Task<unknown>>();

  /** Replaces the key's previous task, and cancels that one's request if it is still running. */
  run<T>(key: string, task?: Task<T>): Task<T | undefined> {
    if (!task) return resolved(undefined);
    if (this.tasks.get(key) !== task) this.remove(key);
    this.tasks.set(key, task);
    return task;
  }

  getOrRun<T>(key: string, start: () => Task<T>): Task<T> {
    const known = this.get<T>(key);
    if (known) return known;
    const task = start();
    this.run(key, task);
    return task;
  }

  /** A failed task is removed, so that the next caller tries again. */
  get<T>(key: string): Task<T> | undefined {
    const task = this.tasks.get(key);
    if (task?.state() !== 'rejected') return task as Task<T> | undefined;
    this.tasks.delete(key);
    return undefined;
  }

  remove(key: string) {
    const task = this.tasks.get(key);
    this.tasks.delete(key);
    if (task?.state() === 'pending') we.api.abortCall(task);
  }

  removeAll() {
    for (const key of [...this.tasks.keys()]) this.remove(key);
  }
}

declare global {
  interface TrovaneUtil {
    tasks: typeof Tasks;
  }
  interface Trovane {
    util: TrovaneUtil;
  }
}
zura.deploy('trovane.util.tasks', () => Tasks);
