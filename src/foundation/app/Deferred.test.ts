/*
 * Checks where a deferred behaves like a promise and where it does not. Callbacks run inside the
 * call that settles it, so the tests can look at mocks and `state()` without waiting. Results of
 * `then` and `when` are awaited like promises, which covers chaining, errors and the combined
 * outcome.
 */
import { expect, test, vi } from 'vitest';
import { Deferred } from './Deferred';

test('calls back synchronously, also when already settled, and ignores later outcomes', async () => {
  const call = new Deferred<number>();
  const [done, fail, always] = [vi.fn(), vi.fn(), vi.fn()];
  const promise = call.promise().done(done).fail(fail).always(always);
  expect(promise.state()).toBe('pending');
  call.resolve(1).reject('too late').resolve(2);
  expect([done.mock.calls, always.mock.calls, fail.mock.calls]).toEqual([[[1]], [[1]], []]);
  // Already resolved, so the callback runs within this call and the count is 2 on the next line.
  promise.done(done);
  expect(done).toHaveBeenCalledTimes(2);
  expect(await promise).toBe(1);
});

test('`then` can return another Deferred, and rejects if its callback throws', async () => {
  const first = new Deferred<number>().resolve(1);
  expect(await first.then(value => new Deferred<number>().resolve(value + 1))).toBe(2);
  const failing = first.then(() => {
    throw new Error('broken');
  });
  await expect(failing).rejects.toThrow('broken');
  expect(await new Deferred<number>().reject('no').then(null, reason => `${reason}!`)).toBe('no!');
  // The run fails if this rejection is also reported as unhandled.
  await expect(first.then(() => Promise.reject(new Error('later')))).rejects.toThrow('later');
});

test('`when` resolves after all, and rejects after the first failure', async () => {
  const [a, b] = [new Deferred<string>(), new Deferred<string>()];
  const both = Deferred.when(a, b);
  b.resolve('b');
  expect(both.state()).toBe('pending');
  // The values follow the order of the arguments, although `b` was resolved first.
  a.resolve('a');
  expect(await both).toEqual(['a', 'b']);
  // The first part never settles; one failure is enough.
  expect(Deferred.when(new Deferred(), new Deferred().reject('no')).state()).toBe('rejected');
  expect(await Deferred.when(a)).toBe('a');
  expect(Deferred.when().state()).toBe('resolved');
});
